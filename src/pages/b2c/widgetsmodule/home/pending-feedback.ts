import { DestroyRef, inject, Injectable } from '@angular/core';
import { BaseComponentHelper } from '@/core/base';
import type { PendingFeedbackItem } from '@/core/learning/feedback/feedback-list-service';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';

const listPage = '/feedback/feedbacklist';
/** The forms that were due when the learner last came by. It goes with the session. */
const seenKey = 'seenFeedback';

/** Opens what learners still have to answer. What they put off comes back only with something new. */
@Injectable()
export class PendingFeedback {
  private readonly base = inject(BaseComponentHelper);
  /** The list can be found again from the page. */
  readonly owed = inject(OwedFeedback);
  private isHere = true;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isHere = false));
  }

  async checkFeedback(): Promise<void> {
    const { _commonService, _globalErrorHandler, _navigation } = this.base;
    const cameFrom = _navigation.getPreviousUrl() ?? '';
    try {
      const rows = await this.owed.load();
      // Whoever has gone on already is not called back.
      if (!this.isHere) return;
      const due = this.owed.rows().map(formOf);
      const seen = (localStorage.getItem(seenKey) ?? '').split('\n');
      localStorage.setItem(seenKey, due.join('\n'));
      const isSeen = cameFrom.includes(listPage.slice(1));
      if (isSeen || due.every((form) => seen.includes(form))) return;
      _commonService.setFeedbackData(rows);
      this.open();
    } catch (error) {
      _globalErrorHandler.logError(error, 'theme', 'theme.component', 'loadPendingFeedBack');
    }
  }

  open(): void {
    this.base._navigation.navigate([listPage]);
  }
}

/** Tells one form from another: a manager answers the same one for each of their people. */
const formOf = (row: PendingFeedbackItem): string =>
  [row.moduleType, row.module_ID, row.FeedbackType, row.feedback_FromID, row.reporteeCode].join(
    '|',
  );
