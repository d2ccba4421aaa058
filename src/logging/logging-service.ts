import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type {
  ActivityRecord,
  DeviceDetailsRecord,
  DeviceFlag,
  EventLogRecord,
  LogTexts,
  PushNotification,
  UploadKind,
} from './records';
import type { EventKeys } from './tables/event-keys';
import type { PageKeys } from './tables/page-keys';

const toCome = (): never => {
  throw new Error('The logging service is still being built');
};

/** What the learner does and what fails: for the server's log, the analytics services and push. */
@Injectable({ providedIn: 'root' })
export class LoggingService {
  /** Records an action of the learner, or a failure that a screen caught. */
  setEventlog(...texts: LogTexts): void {
    toCome();
    void texts;
  }

  /** `setEventlog` for a caller that has already looked up the client's address. */
  addEventLog(...textsAndAddress: [...LogTexts, ipAddress: string]): void {
    toCome();
    void textsAndAddress;
  }

  setEventLog(record: EventLogRecord): Observable<unknown> {
    return toCome() ?? record;
  }

  /** Sends what was recorded offline; rejects, and keeps it all, when a part of it didn't arrive. */
  setEventLogFromLocaljsonToServer(): Promise<string> {
    return toCome();
  }

  /** Registers this device for the sign-in, or takes it off at sign-out. */
  setDeviceInfo(flag: DeviceFlag): void {
    toCome();
    void flag;
  }

  saveDeviceInfo(record: DeviceDetailsRecord, ucmmCode: string | null): Observable<unknown> {
    return toCome() ?? [record, ucmmCode];
  }

  /** Sets up push messages where the organisation has them, and registers the device. */
  initOneSignal(): void {
    toCome();
  }

  onPushOpened(notification: PushNotification, arrivedInForeground: boolean): void {
    toCome();
    void [notification, arrivedInForeground];
  }

  visitID(): void {
    toCome();
  }

  posttokentoClient(visitId: string): void {
    toCome();
    void visitId;
  }

  SendJSONData(kind: UploadKind): Promise<unknown> {
    return toCome() ?? kind;
  }

  SendScormData(): Promise<unknown> {
    return toCome();
  }

  postOfflineModiledata(
    domainId: string | null,
    userCode: string | null,
    moduleCode: string,
    form: FormData,
  ): Observable<unknown> {
    return toCome() ?? [domainId, userCode, moduleCode, form];
  }

  saveSession(isNew = false): Promise<string> {
    return toCome() ?? isNew;
  }

  /** Each screen names its page here as it opens. */
  savePageSession(pageKey: PageKeys): void {
    toCome();
    void pageKey;
  }

  SendActivityData(
    pageKey: PageKeys,
    activity: string,
    formId: string,
    fieldId: string,
    oldValue: string,
    newValue: string,
  ): void {
    toCome();
    void [pageKey, activity, formId, fieldId, oldValue, newValue];
  }

  SaveActivityData(record: ActivityRecord): void {
    toCome();
    void record;
  }

  triggerEvent(
    pageKey: PageKeys,
    event: EventKeys,
    status: string,
    forUser: string,
    onObject: string,
    extras: string,
    isTransactional: boolean,
    response: string,
  ): void {
    toCome();
    void [pageKey, event, status, forUser, onObject, extras, isTransactional, response];
  }

  /** Records a tracked action of the analytics plan, with a label and fields of the caller's own. */
  setEventslog(
    event: string,
    status: string,
    label = '',
    extra?: Record<string, string>,
  ): Promise<true> {
    return toCome() ?? [event, status, label, extra];
  }

  /** Records that a tracked screen opened. */
  setPageEventslog(event: string): void {
    toCome();
    void event;
  }

  /** Starts the analytics services that the organisation has switched on, once for each run. */
  initializeGoogleAnalytics(): void {
    toCome();
  }

  setGoogleAnalyticsScreenPageView(title: string, page: string, path: string): void {
    toCome();
    void [title, page, path];
  }
}
