import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal, viewChildren } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Switches } from '@/appservices';
import { NewRatingComponent } from '@/pages/shared/rating/rating.exports';
import { FoldComponent } from '@/ui/fold.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { submissionLog } from '../submission-log';
import { FeedbackFormComponent } from '../form/feedback-form.component';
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
  private readonly recordSubmission = submissionLog();
  private readonly switches = inject(Switches);

  private readonly forms = viewChildren(FeedbackFormComponent);

  readonly pending = input.required<Pending>();

  protected readonly user_data = computed(() => ownFeedback(this.pending().feedback).map(formRow));
  protected readonly team_pending_data = computed(() =>
    this.switches.isOn('rbtManagerFeedBack')
      ? teamFeedback(this.pending().feedback).map(formRow)
      : [],
  );
  protected readonly ratingData = computed(() =>
    this.pending().ratings.map((item) => ({
      item,
      allRating: givenRatings(item),
      isDone: signal(false),
    })),
  );
  protected readonly views = computed(() =>
    [
      { name: 'feedback', heading: 'FEEDBACK', count: this.user_data().length },
      { name: 'ratings', heading: 'RATINGS_OWED', count: this.ratingData().length },
      { name: 'team', heading: 'YOUR_TEAM', count: this.team_pending_data().length },
    ].filter(({ count }) => count > 0),
  );
  /** How many of them must still be answered. */
  protected readonly pendingFeedbackCount = computed(
    () =>
      [...this.user_data(), ...this.team_pending_data(), ...this.ratingData()].filter(
        ({ item, isDone }) => isMandatory(item) && !isDone(),
      ).length,
  );
  protected readonly isMandatory = isMandatory;
  protected readonly kindOf = (type: string) => kinds[type.toUpperCase()] ?? '';

  /** The answers that are not even on their way to the server. */
  unsent(): string[] {
    return this.forms().flatMap((form) => form.unsent());
  }

  protected onFormSubmit(row: ReturnType<typeof formRow>): void {
    row.isDone.set(true);
    this.recordSubmission();
  }
}

/** A form is made when its row first opens, and then keeps what was typed. */
const formRow = (item: FoldedFeedbackItem) => ({
  item,
  wasOpened: signal(false),
  isSubmmitedFeedback: signal(false),
  isDone: signal(false),
});
