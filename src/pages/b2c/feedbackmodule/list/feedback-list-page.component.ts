/*
 * Loads the pending feedback and ratings on entering and shows them, or a notice in their place.
 * The loader fetches both lists together and returns one `Pending` record. Once that is there, its
 * two lengths choose between the rows and the empty notice; until then, the notice bound to `data`
 * stands in. The close button leaves through `ListExit`, the empty notice's action straight to the
 * courses.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { FeedbackListService } from '@/core/learning/feedback/feedback-list-service';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';
import { onPageEnter } from '@/core/navigation/page-entry';
import { answerOf } from '@/core/server/answer-of';
import { rowsOf } from '@/wire/answers';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { NoticeComponent } from '@/ui/notice.component';
import { listLog } from '../submission-log';
import { ListExit } from './list-exit';
import type { Pending } from './pending';
import { PendingFeedbackComponent } from './pending-feedback.component';

/** The pending feedback as a page. It asks the server, since rows handed over may be answered by now. */
@Component({
  selector: 'app-feedbacklist-page',
  imports: [IconButtonComponent, NoticeComponent, PendingFeedbackComponent, TranslatePipe],
  template: `
    <header class="row spread">
      <h1>{{ 'FEEDBACK_OWED' | translate }}</h1>
      <button
        appIcon="close"
        [attr.aria-label]="'CLOSE' | translate"
        (click)="exit.hideFeedbackList()"
      ></button>
    </header>
    @if (data.value(); as pending) {
      @if (pending.feedback.length || pending.ratings.length) {
        <app-pending-feedback [pending]="pending" />
      } @else {
        <app-notice
          kind="empty"
          heading="NOTHING_OWED"
          text="NOTHING_OWED_TEXT"
          action="BACK_TO_COURSES"
          (act)="_base._navigation.navigate(['elearn'])"
        />
      }
    } @else {
      <app-notice [of]="data" />
    }
  `,
  styles: `
    :host {
      max-width: 860px;
    }
    header {
      flex-wrap: nowrap;
    }
    app-notice {
      --place-width: 100%;
      --place-height: 52px;
    }
  `,
  host: { class: 'stack' },
})
export class FeedbackListPageComponent extends BaseComponent {
  protected readonly exit = inject(ListExit);
  /**
   * `listLog` is called here, during construction, and returns the function that writes the entry
   * later.
   */
  private readonly log = listLog();
  private readonly owed = inject(OwedFeedback);
  private readonly server = inject(FeedbackListService);

  /**
   * The record is truthy even with two empty lists, and this is how the template tells "nothing
   * owed" from "not loaded".
   */
  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2B_USER_FEEDBACKLIST,
      failure: ['feedbackList', 'feedbacklist', 'getFeedbackData'],
    },
    async (): Promise<Pending> => {
      const { domainId } = this._base._appSessionObject;
      // The two requests don't wait for each other. If either promise rejects, the loader rejects
      // as a whole, so a half-filled list is never shown as if it were complete.
      const [feedback, ratings] = await Promise.all([
        answerOf(this.server.getFeedbackData(domainId, 'ALL', 'REMAINING')),
        answerOf(this.server.getRemainingRatings(domainId, 'ALL', 'REMAINING')),
      ]);
      // Comes after both answers, so a load that failed leaves no entry for a list that wasn't
      // there.
      this.log();
      // A null answer counts as an empty list. Only the feedback passes through `OwedFeedback`,
      // and the template counts what that returns, not what the server sent: if it leaves no row
      // and there are no ratings, the page says that nothing is owed.
      return {
        feedback: this.owed.shown(rowsOf(feedback ?? [])),
        ratings: rowsOf(ratings ?? []),
      };
    },
  );
}
