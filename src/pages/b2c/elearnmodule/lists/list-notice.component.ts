/*
 * Draws one of four cards, picked by the kind that the parent passes in. The component decides
 * nothing itself: a press on a button goes out through `act`, and the parent has to know from its
 * own state whether that means loading again or clearing the filters, as answerNotice in ListPage
 * does.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Why a list shows nothing: it is on its way, did not come, has no match for the filters, or is empty. */
export type ListNotice = 'loading' | 'failed' | 'no match' | 'empty';

/** Stands in the place of a list, and offers what helps. */
@Component({
  selector: 'app-list-notice',
  imports: [TranslatePipe],
  template: `
    @switch (kind()) {
      @case ('loading') {
        <div class="list" role="status" [attr.aria-label]="'Please wait' | translate">
          @for (place of [1, 2, 3, 4]; track place) {
            <div class="card waiting"></div>
          }
        </div>
      }
      @case ('failed') {
        <div class="card none" role="alert">
          <h2>{{ 'COURSES_FAILED' | translate }}</h2>
          <p class="quiet">{{ 'COURSES_FAILED_TEXT' | translate }}</p>
          <button type="button" class="btn" (click)="act.emit()">
            {{ 'TRY_AGAIN' | translate }}
          </button>
        </div>
      }
      @case ('no match') {
        <div class="card none norecord">
          <h2>{{ 'NOTHING_MATCHES' | translate }}</h2>
          <p class="quiet">{{ 'NOTHING_MATCHES_TEXT' | translate }}</p>
          <button type="button" class="btn" (click)="act.emit()">
            {{ 'SHOW_ALL' | translate }}
          </button>
        </div>
      }
      @case ('empty') {
        <div class="card none norecord">
          <h2>{{ 'NO_COURSES' | translate }}</h2>
          <p class="quiet">{{ 'NO_COURSES_TEXT' | translate }}</p>
        </div>
      }
    }
  `,
  styleUrl: './list-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListNoticeComponent {
  /**
   * Has no value for a list with rows. Where ListPage's notice is null, the parent has to leave
   * this component out.
   */
  readonly kind = input.required<ListNotice>();
  /**
   * Fires from the buttons of 'failed' and 'no match' only, and carries no value.
   */
  readonly act = output();
}
