import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseService } from '@/core/base';
import { Announcements } from '@/core/server/tables/api-constant';

export interface UserAnnouncement {
  Ref_User_Announcements_Id: number | string;
  AnnouncementType: string;
  Message: string;
  /** Empty, an app link ("navigateLink/elearn/7/19") or a web address. */
  Attachment: string;
  ButtonLabel: string;
}

@Injectable({ providedIn: 'root' })
export class AnnouncementService extends BaseService {
  GetUserAnnouncements(): Observable<{ objAnnouncementList: UserAnnouncement[] | null }> {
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
