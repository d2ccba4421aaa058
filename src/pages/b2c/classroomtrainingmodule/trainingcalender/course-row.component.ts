/*
 * Shows one course with its dates, leaving out the dash and the end when there is no expiry date,
 * and offers a button to launch it. It launches nothing itself: a press only tells the parent.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { ServerDatePipe } from '@/core/language/server-date';
import type { UserElearnRow } from '../training-records';

/** A course among the classes of a day. */
@Component({
  selector: 'app-course-row',
  imports: [ModuleIconComponent, ServerDatePipe, TranslatePipe],
  template: `
    <div class="what">
      <h3>
        <app-module-icon name="elearn" />
        <bdi>{{ row().Course_Name }}</bdi>
      </h3>
      <p class="small quiet">
        {{ row().CourseStartDate | serverDate }}
        @if (row().CourseExpireDate) {
          – {{ row().CourseExpireDate | serverDate }}
        }
      </p>
      <span class="tag">{{ 'E-LEARNING' | translate }}</span>
    </div>
    <button type="button" class="btn" (click)="launch.emit()">{{ 'Launch' | translate }}</button>
  `,
  styleUrl: './row.css',
})
export class CourseRowComponent {
  /**
   * Required, because the template reads its fields without a check for a missing row.
   */
  readonly row = input.required<UserElearnRow>();
  /**
   * Carries no value, so the parent has to know from its own binding which course was meant.
   */
  readonly launch = output();
}
