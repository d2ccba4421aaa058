import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { from, type Observable, switchMap } from 'rxjs';
import type { PushMessage } from '@/device/device';
import { AnalyticsService } from './analytics-service';
import { DeviceRegistration } from './device-registration';
import { EventLog } from './event-log';
import type { OrderedUploads } from './ordered-uploads';
import { PageSessions } from './page-sessions';
import type { PushMessages } from './push-messages';
import type {
  ActivityRecord,
  DeviceDetailsRecord,
  DeviceFlag,
  EventLogRecord,
  LogTexts,
  UploadKind,
} from './records';
import type { EventKeys } from './tables/event-keys';
import type { PageKeys } from './tables/page-keys';
import { TrackedActions } from './tracked-actions';

/** What an address carries beside its path: perhaps a proof of who somebody is. */
const queries = /(https?:\/\/[^\s?#]*)[?#]\S*/g;

/** What the learner does and what fails: for the server's log, the analytics services and push. */
@Injectable({ providedIn: 'root' })
export class LoggingService {
  private readonly analytics = inject(AnalyticsService);
  private readonly eventLog = new EventLog();
  private readonly trackedActions = new TrackedActions(this.eventLog);
  private readonly pageSessions = new PageSessions();
  private readonly registration = new DeviceRegistration();
  private readonly injector = inject(Injector);
  private messages?: Promise<PushMessages>;

  IsGoogleAnalyticsInitialized = false;

  // The event log

  /** Records an action of the learner, or a failure that a screen caught. */
  setEventlog(...said: LogTexts): void {
    const texts = said.map((text) => text?.replace(queries, '$1')) as LogTexts;
    void this.eventLog.record(...texts);
    setTimeout(() => void this.analytics.setGoogleAnalyticsEventLog(...texts), 1000);
  }

  /** The same for a caller that knows the client's address; the analytics services hear nothing. */
  addEventLog(...textsAndAddress: [...LogTexts, ipAddress: string]): void {
    void this.eventLog.add(...textsAndAddress);
  }

  setEventLog(record: EventLogRecord): Observable<unknown> {
    return this.eventLog.post(record);
  }

  /** Sends what the learner did offline; rejects, and keeps it all, when a part of it didn't arrive. */
  setEventLogFromLocaljsonToServer(): Promise<string> {
    return this.eventLog.replay();
  }

  // The device and push messages

  /** Registers this device for the sign-in, or takes it off at sign-out; resolves once that has left. */
  setDeviceInfo(flag: DeviceFlag): Promise<void> {
    return this.registration.setDeviceInfo(flag);
  }

  saveDeviceInfo(record: DeviceDetailsRecord, ucmmCode: string | null): Observable<unknown> {
    return this.registration.save(record, ucmmCode);
  }

  /** Sets up push messages where the organisation has them, and registers the device. */
  initOneSignal(): void {
    this.push().then((push) => push.start(), console.error);
  }

  onPushOpened(notification: PushMessage, arrivedInForeground: boolean): void {
    this.push().then((push) => push.open(notification, arrivedInForeground), console.error);
  }

  /** Only who signs in needs them, so the first page comes without. */
  private push(): Promise<PushMessages> {
    const make = ({ PushMessages }: typeof import('./push-messages')) =>
      runInInjectionContext(
        this.injector,
        () => new PushMessages(this.registration, () => this.uploads()),
      );
    return (this.messages ??= import('./push-messages').then(make));
  }

  visitID(): void {
    void this.registration.engagement().then((report) => report.awaitVisitorId());
  }

  posttokentoClient(visitId: string): void {
    void this.registration.engagement().then((report) => report.send(visitId));
  }

  SendJSONData(kind: UploadKind): Promise<unknown> {
    return this.uploads().then((uploads) => uploads.send(kind));
  }

  SendScormData(): Promise<unknown> {
    return this.uploads().then((uploads) => uploads.sendScorm());
  }

  postOfflineModiledata(
    domainId: string | null,
    userCode: string | null,
    moduleCode: string,
    form: FormData,
  ): Observable<unknown> {
    return from(this.uploads()).pipe(
      switchMap((uploads) => uploads.post(domainId, userCode, moduleCode, form)),
    );
  }

  /** Browsers never fetch this. */
  private async uploads(): Promise<OrderedUploads> {
    const { OrderedUploads } = await import('./ordered-uploads');
    return this.injector.get(OrderedUploads);
  }

  // Pages and activities: named by the screens, and not sent anywhere yet

  saveSession(): Promise<string> {
    return Promise.resolve(this.pageSessions.sessionId());
  }

  /** Each screen names its page here as it opens. */
  savePageSession(page: PageKeys): void {
    this.pageSessions.open(page);
  }

  SendActivityData(
    page: PageKeys,
    Activity: string,
    FormID: string,
    FieldID: string,
    OldValue: string,
    NewValue: string,
  ): void {
    this.SaveActivityData({
      PageSession_ID: page,
      Activity,
      FormID,
      FieldID,
      OldValue,
      NewValue,
    });
  }

  SaveActivityData(activity: ActivityRecord): void {
    this.pageSessions.place(activity);
  }

  readonly triggerEvent: (
    page: PageKeys,
    event: EventKeys,
    status: string,
    forUser: string,
    onObject: string,
    extras: string,
    isTransactional: boolean,
    response: string,
  ) => void = () => undefined;

  // Analytics

  /** Records a tracked action of the analytics plan, with a label and fields of the caller's own. */
  setEventslog(
    event: string,
    status: string,
    label = '',
    extra: Record<string, string> = {},
  ): Promise<true> {
    return this.trackedActions.record(event, status, label, extra);
  }

  /** Records that a tracked screen opened. */
  setPageEventslog(event: string): void {
    void this.trackedActions.recordPage(event);
  }

  /** Starts the analytics services that the organisation has switched on, once for each run. */
  initializeGoogleAnalytics(): void {
    if (this.IsGoogleAnalyticsInitialized || !this.analytics.mayStart()) return;
    this.IsGoogleAnalyticsInitialized = true;
    this.analytics.initializeGoogleAnalytics();
  }

  setGoogleAnalyticsScreenPageView(title: string, page: string, path: string): void {
    this.analytics.setGoogleAnalyticsScreenPageView(title, page, path);
  }
}
