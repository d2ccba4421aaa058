import { inject, Injectable } from '@angular/core';
import { CommonService, NavigationService } from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';

/** The way out of the pending feedback. The consumers' home then asks no more until the next sign-in. */
@Injectable({ providedIn: 'root' })
export class ListExit {
  private readonly common = inject(CommonService);
  private readonly log = activityLog({ section: 'FEEDBACK' });
  private readonly navigation = inject(NavigationService);

  hideFeedbackList(): void {
    this.common.isFeedbackShown = true;
    localStorage.setItem(StoredKeys.feedbackList, 'true');
    const closed = 'FEEDBACKLISTCLOSED';
    this.log({ type: 'FEEDBACKLIST', action: closed, alert: closed });
    this.navigation.navigate(['index']);
  }
}
