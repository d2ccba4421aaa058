import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { FeedbackListService } from '@/core/learning/feedback/feedback-list-service';
import * as StoredKeys from '@/core/session/stored-keys';
import { tourState, WalkthroughService } from '@/core/learning/walkthrough-service';
import { md5Hex } from '@/wire/signing';
import { HomeState } from './home-state';

/** The forms and ratings that were shown, as numbers that say nothing of anybody. They outlast the sign-in. */
const seenKey = 'seenPending';
const keptAtMost = 500;
/** As the page frame knows its own. */
const tour = 'HomepageHeaderTutorialUser';

/**
 * Shows what the learner has still to answer and to rate, once in a sign-in. What they put off comes back only with
 * something new, and nothing of it before they have been greeted.
 */
@Injectable()
export class PendingList {
  private readonly base = inject(BaseComponentHelper);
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
      const forms = (feedback ?? []).filter(({ moduleType }) => moduleType !== 'Platform');
      // Whoever has gone on already hears of it the next time.
      if (!this.isHere) return;
      _commonService.setRatingData(ratings ?? []);
      _commonService.setFeedbackData(forms);
      const due = [
        ...(ratings ?? []).map(({ ModuleType, ModuleID }) => `${ModuleType} ${ModuleID}`),
        ...forms.map((form) => `${form.moduleType} ${form.module_ID} ${form.feedback_FromID}`),
      ];
      if (due.length > 0) await this.show(cameFrom, due);
    } catch (error) {
      _globalErrorHandler.logError(error, 'home', 'HomeComponent', operation);
    }
  }

  private async show(cameFrom: string | undefined, due: string[]): Promise<void> {
    const comesFromList = cameFrom?.includes('feedback/feedbacklist');
    if (comesFromList || localStorage.getItem(StoredKeys.feedbackList) !== null) return;
    const seen = (localStorage.getItem(seenKey) ?? '').split(' ');
    const { owner } = this.base._appSessionObject;
    const marks = due.map((one) => md5Hex(`${owner} ${one}`).slice(0, 12));
    if (marks.every((mark) => seen.includes(mark)) || !(await this.isGreeted())) return;
    if (!this.isHere) return;
    localStorage.setItem(seenKey, [...new Set([...marks, ...seen])].slice(0, keptAtMost).join(' '));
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
