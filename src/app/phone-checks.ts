/*
 * Does the phone's share of the start. check() first connects the sender and the course store,
 * then sets off the access and clearing checks without waiting for them, and at last branches: a
 * signed-in learner's session is restored, anybody else is led to a first page, except on Android.
 * Calls marked void run alongside and do not hold up the rest. explainPermissions stands apart
 * from this and depends on the client alone.
 */
import { inject, Injectable } from '@angular/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  LoggingService,
  ModalService,
  MultiTenancy,
  NavigationService,
  Switches,
} from '@/appservices';
import { Events } from '@/core/events';
import { PhoneCourses } from '@/core/learning/phone-courses';
import * as StoredKeys from '@/core/session/stored-keys';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { CourseStore } from '@/offline/store/course-store';
import { Sender } from '@/offline/sync/sender';
import { wait } from '@/wire/wait';
import { AppState } from './app-state';
import { DataClearing } from './data-clearing';
import { MobileAccess } from './mobile-access';
import { OverdueSession } from './overdue-session';
import { SessionRestore } from './session-restore';

/** What the start of a phone app brings with it, beside what every start does. */
@Injectable({ providedIn: 'root' })
export class PhoneChecks {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _events = inject(Events);
  private readonly _loggingService = inject(LoggingService);
  private readonly _modalService = inject(ModalService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _navigation = inject(NavigationService);
  private readonly access = inject(MobileAccess);
  private readonly clearing = inject(DataClearing);
  private readonly courses = inject(CourseStore);
  private readonly device = inject(Device);
  /**
   * Injecting it already sets it to work: its constructor subscribes to timeouts, a regained
   * network, the app's return and a timer of one minute.
   */
  private readonly overdue = inject(OverdueSession);
  private readonly phoneCourses = inject(PhoneCourses);
  private readonly sender = inject(Sender);
  private readonly session = inject(SessionRestore);
  private readonly state = inject(AppState);
  private readonly switches = inject(Switches);

  /** One client's app tells what it may do on the phone. */
  async explainPermissions(): Promise<void> {
    // The stored key keeps the notice from coming back on later starts.
    if (environment.clientName !== 'QMY' || localStorage.getItem(StoredKeys.permissions)) return;
    await wait(2000);
    this._modalService.success(
      [
        'This app requires following permissions:',
        'Access Network State - View Network Connectivity.',
        'Internet - View and Receive data from internet.',
        'Read and Write external storage - to view the gallary.',
        'Vibrate - To control vibration.',
        'Wake Lock - To keep the screen active.',
      ].join('\n'),
    );
    // Written right after the notice is asked for, without waiting for the user to answer it.
    localStorage.setItem(StoredKeys.permissions, 'agree');
  }

  /** Once the organisation is known. */
  async check(): Promise<void> {
    this.sender.watch();
    // PhoneCourses gets its way to the stored courses through these two functions. A failed fetch
    // is logged, and its promise then resolves to undefined instead of rejecting.
    this.phoneCourses.hasCourse = (id) => this.courses.has(id);
    this.phoneCourses.fetchCourse = (id) => this.courses.fetchCourse(id).catch(console.warn);
    void this.access.chkDomainStatus();
    void this.clearing.clearIfDue();
    // Started here but kept as a promise, because the check for an overdue session has to follow
    // it.
    const orders = this.clearAfterUpdate();
    const model = this._multiTenancy.currentDomainModel;
    // Set to false as well as true, so the flag follows the organisation at hand.
    this.state.receivesConsumerPush.set(model === 'b2c');
    if (this._appSessionObject.isSignedIn()) {
      if (this.switches.isOn('rbtAskPlayStoreRating')) this._commonService.appRatingOnPlaystore();
      await this.session.initializeUserSessionOnAutoLogin();
      // An update's order to clear data must be out before the session may be ended. If the order
      // fails, this check is skipped, but OverdueSession repeats its own every minute.
      void orders.then(() => this.overdue.endIfDue());
      if (model === 'b2c') await this.logConsumerStart();
    } else if (!this.device.isAndroid) {
      // On Android the route guard leads the way.
      this._navigation.navigate(model === 'coaching' ? [model, 'splash'] : ['/login']);
    }
  }

  /** An updated app starts with fresh copies. What the server has not got yet is kept. */
  private async clearAfterUpdate(): Promise<void> {
    // Without an update the promise resolves here with nothing cleared, and the overdue check can
    // follow at once.
    if ((await this._commonService.checkAppVersion()) !== 'update') return;
    await wait(2000);
    this._events.publish('clearUserData', { keepUnsent: true });
  }

  /**
   * Distributor gets the distributor event, any other type the employee event. Without a type
   * nothing is logged.
   */
  private async logConsumerStart(): Promise<void> {
    const type = await this._appSessionObject.get(enAppSession.UserTypeMaster);
    if (!type) return;
    void this._loggingService.setEventslog(
      type === 'Distributor'
        ? 'event_distributor_login_login_success'
        : 'event_qmemployee_authentication_signin_success',
      'Successful',
    );
  }
}
