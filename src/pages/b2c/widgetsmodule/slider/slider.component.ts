/*
 * Loads the organisation's banners once, when the widget is made, and hands them to the shared
 * banner component. Until an answer is there, that component gets an empty list. The page session
 * is recorded before the load and does not depend on its outcome.
 */
import { Component, inject } from '@angular/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { BannersComponent, SliderService } from '@/pages/shared/banner/banner.exports';
import { widgetClass, widgetData } from '../widget-data';

/** The organisation's banners. Without any, nothing stands in their place. */
@Component({
  selector: 'app-widgets-slider-component',
  imports: [BannersComponent],
  providers: [SliderService],
  template: `<app-banners [class]="rbtBanner()" [banners]="data.value() ?? []" />`,
})
export class SliderComponent extends BaseComponent {
  private readonly service = inject(SliderService);
  protected readonly rbtBanner = widgetClass('rbtBanner');
  protected readonly data = widgetData(() => this.service.ownBanners(), undefined, 0);

  constructor() {
    super();
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_SLIDER);
    void this.data.load();
  }
}
