import { inject, Injectable } from '@angular/core';
import { CommonService, MultiTenancy, NavigationService } from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';

/** The way out of the pending feedback, to the learner's home. That asks no more until the next sign-in. */
@Injectable({ providedIn: 'root' })
export class ListExit {
  private readonly common = inject(CommonService);
  private readonly log = activityLog({ section: 'FEEDBACK' });
  private readonly navigation = inject(NavigationService);
  private readonly tenancy = inject(MultiTenancy);

  hideFeedbackList(): void {
    this.common.isFeedbackShown = true;
    localStorage.setItem(StoredKeys.feedbackList, 'true');
    const closed = 'FEEDBACKLISTCLOSED';
    this.log({ type: 'FEEDBACKLIST', action: closed, alert: closed });
    this.navigation.navigate([this.tenancy.homePage]);
  }
}
