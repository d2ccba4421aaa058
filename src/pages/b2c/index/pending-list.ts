import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { FeedbackListService } from '@/core/learning/feedback/feedback-list-service';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';
import * as StoredKeys from '@/core/session/stored-keys';
import { tourState, WalkthroughService } from '@/core/learning/walkthrough-service';
import { HomeState } from './home-state';

/** As the page frame knows its own. */
const tour = 'HomepageHeaderTutorialUser';

/** Shows what the learner has still to answer and to rate, once in a sign-in, and not before they have been greeted. */
@Injectable()
export class PendingList {
  private readonly base = inject(BaseComponentHelper);
  private readonly owed = inject(OwedFeedback);
  private readonly server = inject(FeedbackListService);
  private readonly state = inject(HomeState);
  private readonly tours = inject(WalkthroughService);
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
      const forms = this.owed.shown(feedback ?? []);
      // Whoever has gone on already hears of it the next time.
      if (!this.isHere) return;
      _commonService.setRatingData(ratings ?? []);
      _commonService.setFeedbackData(forms);
      if (forms.length + (ratings ?? []).length > 0) await this.show(cameFrom);
    } catch (error) {
      _globalErrorHandler.logError(error, 'home', 'HomeComponent', operation);
    }
  }

  private async show(cameFrom: string | undefined): Promise<void> {
    const comesFromList = cameFrom?.includes('feedback/feedbacklist');
    const wasShown = localStorage.getItem(StoredKeys.feedbackList) !== null;
    if (comesFromList || wasShown || !(await this.isGreeted()) || !this.isHere) return;
    if (cameFrom) localStorage.setItem(StoredKeys.feedbackList, 'true');
    this.state.isFeedbackVisible.set(true);
  }

  /** The welcome tour comes first, and nothing lies over it. */
  private async isGreeted(): Promise<boolean> {
    const { _appSessionObject, _commonService } = this.base;
    const { domainId, userId } = _appSessionObject;
    const platform = _commonService.isMobile() ? 'MOB' : 'WEB';
    const records = await firstValueFrom(this.tours.walkthroughStatus(domainId, userId, tour));
    return tourState(records ?? [], tour, platform) === 'done';
  }
}
