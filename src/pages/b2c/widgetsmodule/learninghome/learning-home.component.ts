/*
 * Arranges the widgets of the start page and reports the page's entry. The slider is handed to the
 * courses widget as content, so that widget decides where the banners stand. The page passes no
 * data to its widgets.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { WidgetCoursesComponent } from '../courses/widget-courses.component';
import { OwedFeedbackComponent } from '../home/owed-feedback.component';
import { RankComponent } from '../rank/rank.component';
import { SliderComponent } from '../slider/slider.component';

/** The learner's start where the organisation uses the experience interface. */
@Component({
  selector: 'app-learning-home',
  imports: [
    OwedFeedbackComponent,
    RankComponent,
    SliderComponent,
    TranslatePipe,
    WidgetCoursesComponent,
  ],
  template: `
    <h1 class="sr-only">{{ 'HOME' | translate }}</h1>
    <app-owed-feedback />
    <div class="stack">
      <app-widgets-courses-component>
        <app-widgets-slider-component />
      </app-widgets-courses-component>
      <app-widgets-rank-component />
    </div>
  `,
})
export class LearningHomeComponent {
  /**
   * The entry needs a loading function, but the page has nothing of its own to load, so it
   * resolves with null at once.
   */
  protected readonly data = onPageEnter(
    { key: PageKeys.PG_B2C_USER_HOME, view: 'evt_vpv_tracking_home' },
    () => Promise.resolve(null),
  );
}
