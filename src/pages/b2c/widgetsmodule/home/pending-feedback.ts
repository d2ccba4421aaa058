import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Switches } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import {
  FeedbackListService,
  type PendingFeedbackItem,
} from '@/core/learning/feedback/feedback-list-service';

const kinds = ['ELEARN', 'TRAINING'];
const listPage = '/feedback/feedbacklist';
/** The forms that were due when the learner last came by. It goes with the session. */
const seenKey = 'seenFeedback';

/** Opens what learners still have to answer. What they put off comes back only with something new. */
@Injectable()
export class PendingFeedback {
  private readonly base = inject(BaseComponentHelper);
  private readonly service = inject(FeedbackListService);
  private readonly switches = inject(Switches);
  private isHere = true;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isHere = false));
  }

  async checkFeedback(): Promise<void> {
    const cameFrom = this.base._navigation.getPreviousUrl() ?? '';
    const chosen = await this.switches.checked('chkFeedBack');
    const asked = chosen.map((kind) => kind.trim().toUpperCase());
    const wanted = kinds.filter((kind) => asked.includes(kind));
    if (wanted.length === 0) return;
    await this.loadPendingFeedBack(wanted, cameFrom.includes(listPage.slice(1)));
  }

  private async loadPendingFeedBack(wanted: readonly string[], isSeen: boolean): Promise<void> {
    const { _appSessionObject, _commonService, _globalErrorHandler, _navigation } = this.base;
    try {
      const ask = this.service.getFeedbackData(_appSessionObject.domainId, 'ALL', 'REMAINING');
      const rows = (await firstValueFrom(ask)) ?? [];
      // Whoever has gone on already is not called back.
      if (!this.isHere) return;
      const due = rows.filter(({ moduleType }) => wanted.includes(moduleType)).map(formOf);
      const seen = (localStorage.getItem(seenKey) ?? '').split('\n');
      localStorage.setItem(seenKey, due.join('\n'));
      if (isSeen || due.every((form) => seen.includes(form))) return;
      _commonService.setFeedbackData(rows);
      _navigation.navigate([listPage]);
    } catch (error) {
      _globalErrorHandler.logError(error, 'theme', 'theme.component', 'loadPendingFeedBack');
    }
  }
}

/** Tells one form from another: a manager answers the same one for each of their people. */
const formOf = (row: PendingFeedbackItem): string =>
  [row.moduleType, row.module_ID, row.FeedbackType, row.feedback_FromID, row.reporteeCode].join(
    '|',
  );
