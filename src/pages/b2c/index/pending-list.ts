import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { FeedbackListService } from '@/core/learning/feedback/feedback-list-service';
import * as StoredKeys from '@/core/session/stored-keys';
import { HomeState } from './home-state';

/** Shows what the learner has still to answer and to rate, once in a sign-in. */
@Injectable()
export class PendingList {
  private readonly base = inject(BaseComponentHelper);
  private readonly server = inject(FeedbackListService);
  private readonly state = inject(HomeState);
  private isHere = true;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isHere = false));
  }

  async getRemainingRatings(): Promise<void> {
    const { _appSessionObject, _commonService, _globalErrorHandler, _navigation } = this.base;
    // Where the learner comes from, not where they are by the time of the answer.
    const cameFrom = _navigation.getPreviousUrl();
    const { domainId } = _appSessionObject;
    let operation = 'getRemainingRatings';
    try {
      const ratings = await firstValueFrom(
        this.server.getRemainingRatings(domainId, 'ALL', 'REMAINING'),
      );
      operation = 'pendingFeedback';
      const feedback = await firstValueFrom(
        this.server.getFeedbackData(domainId, 'ALL', 'REMAINING'),
      );
      const forms = (feedback ?? []).filter(({ moduleType }) => moduleType !== 'Platform');
      // Whoever has gone on already hears of it the next time.
      if (!this.isHere) return;
      _commonService.setRatingData(ratings ?? []);
      _commonService.setFeedbackData(forms);
      if (ratings?.length || forms.length) this.show(cameFrom);
    } catch (error) {
      _globalErrorHandler.logError(error, 'home', 'HomeComponent', operation);
    }
  }

  private show(cameFrom: string | undefined): void {
    const comesFromList = cameFrom?.includes('feedback/feedbacklist');
    if (comesFromList || localStorage.getItem(StoredKeys.feedbackList) !== null) return;
    if (cameFrom) localStorage.setItem(StoredKeys.feedbackList, 'true');
    this.state.isFeedbackVisible.set(true);
  }
}
