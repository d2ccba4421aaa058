import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { notification } from '@/core/server/tables/api-constant';

export interface NotificationEntry {
  Ref_Notification_ID: number | string;
  Module: string;
  /** Markup. */
  Massage: string;
  /** Its age in words. */
  CreatedOnInDays: string;
  IsRead: boolean;
}

export interface NotificationCategoryCount {
  Category: string;
  NotificationCount: number;
}

export interface NotificationMark {
  DomainID: string;
  NotificationID: number | string;
}

@Injectable({ providedIn: 'root' })
export class NotificationService extends BaseService {
  getNotificationList(
    domainID: string,
    category: string,
    count: number,
  ): Observable<NotificationEntry[] | null> {
    return this.api.get(notification.getCatrgiryWiseNotification, {
      DomainID: domainID,
      Category: category,
      StartIndex: 0,
      Count: count,
    });
  }

  getNotificationCount(domainID: string): Observable<NotificationCategoryCount[] | null> {
    return this.api.get(notification.notificationCountAndCategory, { DomainID: domainID });
  }

  notificationIsRead(mark: NotificationMark): Observable<unknown> {
    return this.api.post(notification.notificationRead, mark);
  }

  notificationRemove(mark: NotificationMark): Observable<unknown> {
    return this.api.post(notification.botificationRemove, mark);
  }

  // The server's other calls, by the record that a notification is about

  setNotificationStatus(
    DomainID: string,
    NotificationID: number | string,
    NotificationOnID: number | string,
  ): Observable<unknown> {
    const body = { DomainID, NotificationID, NotificationOnID };
    return this.api.post(notification.setNotificationStatus, body);
  }

  deleteNotification(
    DomainID: string,
    NotificationID: number | string,
    NotificationOnID: number | string,
  ): Observable<unknown> {
    const body = { DomainID, NotificationID, NotificationOnID };
    return this.api.post(notification.deleteNotification, body);
  }

  /** When the learner last looked at the list; `WalkthroughService` stores it. */
  getNotificationStoreDateTime(userID: string, domainID: string): Observable<unknown> {
    return this.api.get('v1/Notification/NotificationStoreDateTime', {
      Ref_User_ID: userID,
      Ref_Domain_ID: domainID,
    });
  }
}
