import { Injectable, computed, inject, signal } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import {
  AppSessionObject,
  CommonService,
  EventKeys,
  GlobalErrorHandler,
  LoggingService,
  ModalService,
  NavigationService,
  PageKeys,
  enAppSession,
} from '@/appservices';
import { WalkthroughService } from '@/core/learning/walkthrough-service';
import { Latest } from '@/core/latest';
import { answerOf } from '@/core/server/answer-of';
import * as StoredKeys from '@/core/session/stored-keys';
import { rowsOf } from '@/wire/answers';
import { badgeText, moduleOf, storeTime } from './notification-rules';
import {
  NotificationService,
  type NotificationCategoryCount,
  type NotificationEntry,
  type NotificationMark,
} from './notification-service';

const pageSize = 5;
const page = PageKeys.PG_B2B_USER_NOTIFICATION;
/** How the error log knows the pane. */
const place = ['NotificationsModule', 'NotificationsComponent'] as const;

/** The learner's notifications: what the bell counts and what the list under it shows. */
@Injectable()
export class NotificationPane {
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly logging = inject(LoggingService);
  private readonly modal = inject(ModalService);
  private readonly navigation = inject(NavigationService);
  private readonly service = inject(NotificationService);
  private readonly session = inject(AppSessionObject);
  private readonly walkthrough = inject(WalkthroughService);

  readonly currentCategory = signal('User');
  readonly count = signal(pageSize);
  /** What a category holds. More of it takes the place of less. */
  private readonly list = new Latest((category: string) => this.ask(category));
  readonly notificationData = computed(() => this.list.value() ?? []);
  readonly hasFailed = this.list.failed;
  readonly countAndCategory = signal<NotificationCategoryCount[]>([]);
  private readonly changing = signal(false);
  readonly busy = computed(() => this.changing() || this.list.waiting());
  /** How many wait for a first look. */
  readonly fresh = signal(0);
  private looks = 0;
  readonly badge = computed(() => badgeText(this.fresh()));

  async getNotificationCount(): Promise<void> {
    const { looks } = this;
    await this.common.isAppInitialized();
    this.logging.savePageSession(page);
    try {
      const counts = await firstValueFrom(this.service.getNotificationCount(this.session.domainId));
      this.countAndCategory.set(rowsOf(counts ?? []));
    } catch (error) {
      this.errors.logError(error, ...place, 'getNotificationCount');
      return;
    }
    // Whoever has looked before the count was there has seen them.
    if (looks !== this.looks) return;
    const fresh = this.countAndCategory()[0]?.NotificationCount || 0;
    if (fresh || !localStorage.getItem(StoredKeys.newsSeenOn)) {
      localStorage.setItem(StoredKeys.newsIsSeen, '0');
    }
    this.fresh.set(fresh);
  }

  /** The learner looks at the list: the bell has done its work. */
  async look(): Promise<void> {
    const list = this.getNotification('User', pageSize);
    this.looks += 1;
    this.fresh.set(0);
    if (!this.common.isOnLine()) {
      this.modal.error('Please check Internet.');
    } else if ((localStorage.getItem(StoredKeys.newsIsSeen) ?? '0') === '0') {
      const time = storeTime(new Date());
      localStorage.setItem(StoredKeys.newsIsSeen, '1');
      localStorage.setItem(StoredKeys.newsSeenOn, time);
      const userID = this.session.text(enAppSession.id);
      this.walkthrough
        .postNotificationStoreDateTime(userID, this.session.domainId, time)
        .subscribe({ error: () => undefined });
    }
    return list;
  }

  async getNotification(category: string, count: number): Promise<void> {
    this.note('Get notification data ');
    this.currentCategory.set(category);
    this.count.set(count);
    await this.list.load(category);
  }

  private async ask(category: string): Promise<NotificationEntry[]> {
    const rows = answerOf(
      this.service.getNotificationList(this.session.domainId, category, this.count()),
    );
    return rowsOf((await this.errors.watched(rows, ...place, 'getNotification()')) ?? []);
  }

  viewMoreNotification(): Promise<void> {
    this.note('View notifications');
    return this.getNotification(this.currentCategory(), this.count() + pageSize);
  }

  /** Marks a notification read and opens the module that it is about. */
  async open(entry: NotificationEntry): Promise<void> {
    this.redirectnavigate(entry.Module);
    await this.setNotification(entry.Ref_Notification_ID);
  }

  setNotification(id: NotificationEntry['Ref_Notification_ID']): Promise<void> {
    this.note('Set notification ');
    return this.change(id, 'setNotification', (mark) => this.service.notificationIsRead(mark));
  }

  deleteNotification(id: NotificationEntry['Ref_Notification_ID']): Promise<void> {
    this.note('Delete notification');
    return this.change(id, 'deleteNotification', (mark) => this.service.notificationRemove(mark));
  }

  private redirectnavigate(module: string): void {
    this.note('Redirect to selected LI');
    this.count.set(pageSize);
    const target = moduleOf(module);
    if (!target) return;
    this.logging.triggerEvent(
      page,
      EventKeys.EVT_REDIRECT_LI,
      'Success',
      '',
      module,
      '',
      false,
      module,
    );
    this.navigation.navigate([target.page]);
  }

  private async change(
    id: NotificationEntry['Ref_Notification_ID'],
    method: string,
    send: (mark: NotificationMark) => Observable<unknown>,
  ): Promise<void> {
    this.changing.set(true);
    try {
      await answerOf(send({ DomainID: this.session.domainId, NotificationID: id }));
      await this.getNotification(this.currentCategory(), this.count());
    } catch (error) {
      this.errors.logError(error, 'notification', 'notifications', method);
    } finally {
      this.changing.set(false);
    }
  }

  private note(action: string): void {
    this.logging.SendActivityData(
      page,
      'Click',
      'notification',
      'button',
      'Button clicked',
      action,
    );
  }
}
