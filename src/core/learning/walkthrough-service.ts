import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { withQuery } from '@/core/server/query';
import { ApiService } from '../server/api-service';

export type TourPlatform = 'WEB' | 'MOB';

export interface WalkthroughRecord {
  /** The stage, such as "ElernHomeTutorialUser". */
  Walkthrough_Caption: string;
  Platform: TourPlatform;
  /** 1 when the learner has finished the tour. */
  IsWalkthroughDone: number | boolean;
}

const server = 'v1/User_Competency';

/** Remembers which guided tours a learner has taken, and when they last saw their notifications. */
@Injectable({ providedIn: 'root' })
export class WalkthroughService {
  private readonly _apiService = inject(ApiService);

  walkthroughStatus(
    Ref_Domain_ID: string,
    Ref_User_ID: string,
    Stage: string,
  ): Observable<WalkthroughRecord[]> {
    const query = { Ref_Domain_ID, Ref_User_ID, Stage };
    return this._apiService.get(`${server}/WalkthroughStatus`, query);
  }

  /** `Status` false starts a learner's record of the tour, true ends it. Answers "Success". */
  updateWalkthroughStatus(
    Ref_User_ID: string,
    Ref_Domain_ID: string,
    Stage: string,
    Status: boolean,
    Platform: TourPlatform,
  ): Observable<string> {
    return this._apiService.post(`${server}/SaveWalkthroughStatus`, {
      // The server wants the whole row; it reads the ids, the stage, the status and the platform.
      Ref_UserWalkthroughStatus_ID: 0,
      UserWalkthroughStatus_Code: 'string',
      Walkthrough_Code: 'string',
      Ref_User_ID,
      IsWalkthroughDone: true,
      Ref_Domain_ID,
      Created_By: 0,
      Created_Datetime: '2018-08-30T09:09:20.083Z',
      Modified_By: 0,
      Modified_Datetime: '2018-08-30T09:09:20.083Z',
      Is_Active: true,
      Is_Deleted: true,
      Walkthrough_Caption: 'string',
      Stage,
      Status,
      Platform,
    });
  }

  postNotificationStoreDateTime(
    Ref_User_ID: string,
    Ref_Domain_ID: string,
    Store_Date_Time: string,
  ): Observable<unknown> {
    const query = { Ref_User_ID, Ref_Domain_ID, Store_Date_Time };
    return this._apiService.post(withQuery('v1/Notification/NotificationStoreDateTime', query), '');
  }
}

/** What a page does about its tour: start it, leave it, or first have the learner's record made. */
export function tourState(
  records: WalkthroughRecord[],
  stage: string,
  platform: TourPlatform,
): 'start' | 'done' | 'unknown' {
  const own = records.filter(
    (record) => record.Walkthrough_Caption === stage && record.Platform === platform,
  );
  if (own.length === 0) return 'unknown';
  return own.some(({ IsWalkthroughDone }) => Number(IsWalkthroughDone) === 1) ? 'done' : 'start';
}
