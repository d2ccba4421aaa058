import { Component, ViewEncapsulation, inject, signal } from '@angular/core';
import { CommonService, Switches } from '@/appservices';
import { Events } from '@/core/events';
import { SideMenu } from '@/core/navigation/side-menu';
import * as StoredKeys from '@/core/session/stored-keys';
import { AsideNavComponent } from './aside-nav/aside-nav.component';
import { BetweenPages } from './between-pages';
import { FooterComponent } from './footer/footer.component';
import { HeaderNavComponent } from './header/header-nav.component';
import { PageFrameComponent } from './page-frame.component';
import { ScrollTopComponent } from './scroll-top.component';
import { thumbnailHeight } from './thumbnail-height';

/** The frame that every signed-in page of the regular mode sits in. */
@Component({
  selector: 'app-theme',
  imports: [
    AsideNavComponent,
    FooterComponent,
    HeaderNavComponent,
    PageFrameComponent,
    ScrollTopComponent,
  ],
  providers: [BetweenPages],
  template: `
    <app-page-frame>
      <app-header-nav />
      @if (menu.isOffered()) {
        <app-aside-nav />
      }
      <app-footer belowPage class="mainScreen" />
      <app-scroll-top belowPage />
    </app-page-frame>
  `,
  styles: `
    /* Not scoped: pages' thumbnails take the height that the organisation has set. */
    app-theme.sized
      :is(.thumbnail_layer, .responsive_box .m-widget19__pic, .learnigpath_index img) {
      height: var(--thumbnail-height);
    }
    /* What stands above and below a page ends where the page does. */
    app-theme :is(.news, app-footer > footer) {
      max-width: 1280px;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class.sized]': 'thumbnails() !== null',
    '[style.--thumbnail-height]': 'thumbnails()',
  },
})
export class ThemeComponent {
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  readonly menu = inject(SideMenu);
  private readonly switches = inject(Switches);

  readonly thumbnails = signal<string | null>(null);

  constructor() {
    inject(BetweenPages).entered = (address) => this.enterPage(address);
    this.menu.start();
  }

  private enterPage(address: string): void {
    const has = (...parts: string[]) => parts.some((part) => address.includes(part));
    if (!has('usertrainerview', 'clearhistory')) localStorage.setItem(StoredKeys.trailMode, 'USER');
    if (!has('/info', 'clearhistory')) localStorage.removeItem(StoredKeys.administrationSearch);
    if (this.common.isMobile()) this.events.publish('mobileappstatuscheck');
    this.thumbnails.set(thumbnailHeight(this.switches.value('txtTopicImageSize')));
  }
}
