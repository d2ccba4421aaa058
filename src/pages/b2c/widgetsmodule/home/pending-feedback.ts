import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Switches } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { FeedbackListService } from '@/core/learning/feedback/feedback-list-service';

const kinds = ['ELEARN', 'TRAINING'];
const listPage = '/feedback/feedbacklist';

/** Opens what learners still have to answer, once in a sign-in. */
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
    const chosen = await this.switches.checked('chkFeedBack');
    const asked = chosen.map((kind) => kind.trim().toUpperCase());
    const wanted = kinds.filter((kind) => asked.includes(kind));
    const cameFrom = this.base._navigation.getPreviousUrl() ?? '';
    const isShown = localStorage.getItem('isFeedbackShown') === 'true';
    if (wanted.length === 0 || isShown || cameFrom.includes(listPage.slice(1))) return;
    await this.loadPendingFeedBack(wanted);
  }

  private async loadPendingFeedBack(wanted: readonly string[]): Promise<void> {
    const { _appSessionObject, _commonService, _globalErrorHandler, _navigation } = this.base;
    try {
      const ask = this.service.getFeedbackData(_appSessionObject.domainId, 'ALL', 'REMAINING');
      const rows = (await firstValueFrom(ask)) ?? [];
      // Whoever has gone on already is not called back.
      if (!this.isHere || !rows.some(({ moduleType }) => wanted.includes(moduleType))) return;
      _commonService.setFeedbackData(rows);
      _navigation.navigate([listPage]);
    } catch (error) {
      _globalErrorHandler.logError(error, 'theme', 'theme.component', 'loadPendingFeedBack');
    }
  }
}
