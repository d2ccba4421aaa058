import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '../base';
import { answerOf } from '../server/answer-of';
import { Announcements } from '../server/tables/api-constant';
import { enAppSession } from '../session/app-session';
import { Switches } from './switches';

export interface UserAnnouncement {
  Ref_User_Announcements_Id: number | string;
  AnnouncementType: string;
  Message: string;
  /** Empty, an app link ("navigateLink/elearn/7/19") or a web address. */
  Attachment: string;
  ButtonLabel: string;
}

interface AnnouncementList {
  objAnnouncementList: UserAnnouncement[] | null;
}

const ignore = () => undefined;

@Injectable({ providedIn: 'root' })
export class AnnouncementService extends BaseService {
  private readonly switches = inject(Switches);
  /** What was asked ahead, for whom, and what has come of it. */
  private ahead?: { owner: string; answer: Promise<AnnouncementList>; list: UserAnnouncement[] };

  /** Does the organisation make announcements? */
  readonly isInUse = () =>
    this.switches.checked('chkModules').some((name) => /announcement/i.test(name));

  /** For a page that is still on its way: an announcement that comes later than the page moves it. */
  askAhead(): void {
    const { _appSessionObject, _commonService } = this._baseServiceHelper;
    if (!_appSessionObject.isSignedIn() || !this.isInUse()) return;
    const answer = _commonService
      .isAppInitialized()
      .then(() => answerOf(this.GetUserAnnouncements()));
    const ahead = { owner: _appSessionObject.owner, answer, list: [] as UserAnnouncement[] };
    this.ahead = ahead;
    // Whoever takes the answer hears of a failure.
    answer.then(({ objAnnouncementList }) => (ahead.list = objAnnouncementList ?? []), ignore);
  }

  /** They stand on the page from the first moment on. */
  early(): UserAnnouncement[] {
    return this.own()?.list ?? [];
  }

  /** What was asked ahead counts once. */
  latest(): Promise<AnnouncementList> {
    const answer = this.own()?.answer ?? answerOf(this.GetUserAnnouncements());
    this.ahead = undefined;
    return answer;
  }

  /** On a shared phone the next learner may be here by now. */
  private own() {
    const { owner } = this._baseServiceHelper._appSessionObject;
    return this.ahead?.owner === owner ? this.ahead : undefined;
  }

  GetUserAnnouncements(): Observable<AnnouncementList> {
    return this.post(Announcements.GetUserAnnouncements);
  }

  UpdateUserAnnouncementsReadStatus(
    Ref_User_Announcements_Id: UserAnnouncement['Ref_User_Announcements_Id'],
  ): Observable<{ Status: number }> {
    const path = Announcements.UpdateUserAnnouncementsReadStatus;
    return this.post(path, { Ref_User_Announcements_Id });
  }

  private post<Answer>(path: string, announcement = {}): Observable<Answer> {
    const { _appSessionObject } = this._baseServiceHelper;
    const { domainId: Ref_Domain_ID, userId: Ref_User_Id } = _appSessionObject;
    const UserCode = _appSessionObject.text(enAppSession.UserCode);
    return this.api.post(path, {
      objAnnouncement: { Ref_User_Id, Ref_Domain_ID, UserCode, ...announcement },
    });
  }
}
