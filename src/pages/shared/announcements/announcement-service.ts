/*
 * Posts the two announcement requests, one for the list and one to mark as read, and returns the
 * answers as observables without handling errors. Both take the same body, which is why the
 * announcement's id is optional in it.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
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

export interface AnnouncementRequest {
  objAnnouncement: {
    Ref_User_Id: string;
    Ref_Domain_ID: string;
    UserCode: string;
    Ref_User_Announcements_Id?: number | string;
  };
}

@Injectable({ providedIn: 'root' })
export class AnnouncementService extends BaseService {
  private readonly api = this._baseServiceHelper._apiService;

  /**
   * The list can be null, so a caller needs a fallback before looping over it.
   */
  GetUserAnnouncements(
    request: AnnouncementRequest,
  ): Observable<{ objAnnouncementList: UserAnnouncement[] | null }> {
    return this.api.post(Announcements.GetUserAnnouncements, request);
  }

  /**
   * The answer carries a status only, not the changed list.
   */
  UpdateUserAnnouncementsReadStatus(request: AnnouncementRequest): Observable<{ Status: number }> {
    return this.api.post(Announcements.UpdateUserAnnouncementsReadStatus, request);
  }
}
