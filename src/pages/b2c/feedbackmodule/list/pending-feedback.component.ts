/*
 * Turns the owed forms and ratings into rows that carry their own signals, and sorts them into the
 * views of the page: own feedback, ratings and team feedback. The lists derive from the `pending`
 * input, so a new input value builds new rows with fresh signals. When a form is sent, its row is
 * marked as done and the submission is recorded. The row stays in its list, and only the counts go
 * down.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LeftWords } from '@/core/session/left-words';
import { NewRatingComponent } from '@/pages/shared/rating/rating.exports';
import { FoldComponent } from '@/ui/fold.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { submissionLog } from '../submission-log';
import { answersPlace, FeedbackFormComponent } from '../form/feedback-form.component';
import type { FoldedFeedbackItem } from '../form/form-parts';
import { givenRatings, isMandatory, ownFeedback, type Pending, teamFeedback } from './pending';

/** What a form is about, in a word. */
const kinds: Record<string, string> = {
  ELEARN: 'COURSE',
  ASSESS: 'ASSESSMENT',
  TRAINING: 'CLASS',
  LEARNINGPATH: 'LEARNING_PATH',
  SURVEY: 'SURVEY',
  DOCUMENT: 'DOCUMENT',
};

/** All that a learner owes, to be answered and rated in place. */
@Component({
  selector: 'app-pending-feedback',
  imports: [
    FeedbackFormComponent,
    FoldComponent,
    NewRatingComponent,
    NgTemplateOutlet,
    TabDirective,
    TabsComponent,
    TranslatePipe,
  ],
  templateUrl: './pending-feedback.component.html',
  styles: `
    :host,
    .list {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 10px;
    }
  `,
})
export class PendingFeedbackComponent {
  private readonly leftWords = inject(LeftWords);
  /**
   * Made in a field initializer because `submissionLog` needs an injection context; the function
   * that it returns can run later, outside one.
   */
  private readonly recordSubmission = submissionLog();

  readonly pending = input.required<Pending>();

  /**
   * `rowOf` is a field declared further down. That works because a computed runs its function only
   * when it is first read, after the fields are set.
   */
  protected readonly user_data = computed(() =>
    ownFeedback(this.pending().feedback).map(this.rowOf),
  );
  protected readonly team_pending_data = computed(() =>
    teamFeedback(this.pending().feedback).map(this.rowOf),
  );
  protected readonly ratingData = computed(() =>
    this.pending().ratings.map((item) => ({
      item,
      allRating: givenRatings(item),
      isDone: signal(false),
    })),
  );
  /**
   * A list without rows gives no view. `count` leaves out the rows that are done: of 3 rows with 1
   * done it is 2, and with all done the view stays with 0.
   */
  protected readonly views = computed(() =>
    [
      { name: 'feedback', heading: 'FEEDBACK', rows: this.user_data() },
      { name: 'ratings', heading: 'RATINGS_OWED', rows: this.ratingData() },
      { name: 'team', heading: 'YOUR_TEAM', rows: this.team_pending_data() },
    ]
      .filter(({ rows }) => rows.length > 0)
      .map(({ rows, ...view }) => ({ ...view, count: rows.filter((row) => !row.isDone()).length })),
  );
  /** How many of them must still be answered. */
  protected readonly pendingFeedbackCount = computed(
    () =>
      [...this.user_data(), ...this.team_pending_data(), ...this.ratingData()].filter(
        ({ item, isDone }) => isMandatory(item) && !isDone(),
      ).length,
  );
  protected readonly isMandatory = isMandatory;
  /**
   * The type is put in upper case to fit the keys, so `elearn` gives `COURSE`; a type without an
   * entry gives an empty text.
   */
  protected readonly kindOf = (type: string) => kinds[type.toUpperCase()] ?? '';

  protected onFormSubmit(row: ReturnType<typeof formRow>): void {
    row.isDone.set(true);
    this.recordSubmission();
  }

  /** The row opens whose answers somebody has begun. */
  private readonly rowOf = (item: FoldedFeedbackItem) => {
    // The three values together name the place of the begun answers, so forms about the same
    // module for different reportees are looked up separately.
    const { feedback_FromID, module_ID, reporteeCode } = item;
    const place = answersPlace(feedback_FromID, module_ID, reporteeCode);
    return formRow(item, this.leftWords.find(place) !== undefined);
  };
}

/** A form is made when its row first opens, and then keeps what was typed. */
const formRow = (item: FoldedFeedbackItem, isOpen: boolean) => ({
  item,
  isOpen,
  wasOpened: signal(isOpen),
  isSubmmitedFeedback: signal(false),
  isDone: signal(false),
});
