import { inject, Injectable } from '@angular/core';
import { CommonService, NavigationService } from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { FeedbackLog } from '../feedback-log';

/** The way out of the pending feedback. The consumers' home then asks no more until the next sign-in. */
@Injectable({ providedIn: 'root' })
export class ListExit {
  private readonly common = inject(CommonService);
  private readonly log = inject(FeedbackLog);
  private readonly navigation = inject(NavigationService);

  hideFeedbackList(): void {
    this.common.isFeedbackShown = true;
    localStorage.setItem(StoredKeys.feedbackList, 'true');
    const closed = 'FEEDBACKLISTCLOSED';
    this.log.record('FEEDBACKLIST', 'FEEDBACK', closed, closed, closed, 'SUCCESS');
    this.navigation.navigate(['index']);
  }
}
