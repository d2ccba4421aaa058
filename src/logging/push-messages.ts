import { inject } from '@angular/core';
import { map, merge, Subscription } from 'rxjs';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { CommonService } from '@/core/common/common-service';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import { Events } from '@/core/events';
import { StorePage } from '@/core/store-page';
import { Switches } from '@/core/domain/switches';
import { Device, type PushMessage } from '@/device/device';
import { ModalService } from '@/ui/modal-service';
import { wait } from '@/wire/wait';
import { AnalyticsService } from './analytics-service';
import type { DeviceRegistration } from './device-registration';
import type { WebPush } from './host-functions';
import type { OrderedUploads } from './ordered-uploads';
import type { UploadKind } from './records';

/** The flags that order a local file to the server; the SCORM data among them goes its own way. */
const orderedFiles: (UploadKind | 'ScormData')[] = [
  'CourseData',
  'ScormData',
  'LibraryData',
  'LPData',
  'OfflineLoggedData',
];

/** Sets up push messages and carries out what they order. */
export class PushMessages {
  private readonly analytics = inject(AnalyticsService);
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _modalService = inject(ModalService);
  private readonly device = inject(Device);
  private readonly events = inject(Events);
  private readonly storePage = inject(StorePage);
  private readonly switches = inject(Switches);
  private messages = new Subscription();

  constructor(
    private readonly registration: DeviceRegistration,
    private readonly uploads: () => Promise<OrderedUploads>,
  ) {}

  /** Whatever becomes of the push service, the device of a signed-in learner is registered. */
  async start(): Promise<void> {
    try {
      const isWanted =
        this.switches.isOn('rbtOneSignal') && !location.href.includes('admin_home.aspx');
      if (isWanted && this.analytics.mayStart()) {
        const appId = this.switches.value('txtOneSignalAppID');
        if (this._commonService.isMobile()) {
          await this.startOnPhone(appId);
        } else if (appId && appId !== '-') {
          void this.startOnWeb(appId);
          return;
        }
      }
    } catch (error) {
      console.error('Push messages are not available', error);
    }
    this.registerIfSignedIn();
  }

  async open(notification: PushMessage, arrivedInForeground: boolean): Promise<void> {
    const { title, body } = notification;
    if (body) this._modalService.success(body);
    if (title?.toLowerCase() === 'mandatory update') {
      this.update(arrivedInForeground).catch(console.error);
    }
    const commands = notification.additionalData ?? {};
    if (commands['freezScreen'] === 'true') await this.device.person.alert('Screen Freez');
    if (commands['ForceLogout'] === 'true') void this.signOut(arrivedInForeground);
    for (const file of orderedFiles) {
      if (commands[file] !== 'true') continue;
      this.uploads()
        .then((uploads) => (file === 'ScormData' ? uploads.sendScorm() : uploads.send(file)))
        .catch((error: unknown) => console.error(`${file} could not be sent`, error));
    }
  }

  private async startOnPhone(appId: string): Promise<void> {
    this.registration.reportConsumer();
    if (!appId || !this.switches.value('txtGoogleProjectNumber')) return;
    const { push } = this.device;
    await push.start(appId);
    push.askPermission().catch(() => false);
    // Every sign-in comes here, and a message must be handled once.
    this.messages.unsubscribe();
    this.messages = merge(
      push.arrived.pipe(map((message) => this.open(message, true))),
      push.tapped.pipe(map((message) => this.open(message, false))),
    ).subscribe();
    this.keepPlayerId(await push.userId());
  }

  private async startOnWeb(appId: string): Promise<void> {
    setTimeout(() => this.registerIfSignedIn(), 2000);
    await window.loadOneSignalScript?.();
    const webPush = window.OneSignal;
    webPush?.push(() => this.subscribeOnWeb(webPush, appId).catch(console.error));
  }

  private async subscribeOnWeb(webPush: WebPush, appId: string): Promise<void> {
    if (this._appSessionObject.text(enAppSession.playerId)) return;
    const readPlayerId = async () => {
      if (await webPush.isPushNotificationsEnabled()) this.keepPlayerId(await webPush.getUserId());
      this.registerIfSignedIn();
    };
    await webPush.init({
      appId,
      autoResubscribe: true,
      notifyButton: { enable: true },
      // In a place of its own: a site's root has room for one worker, the app's.
      serviceWorkerPath: 'sdks/OneSignalSDKWorker.js',
      serviceWorkerParam: { scope: '/sdks/' },
    });
    webPush.on('notificationPermissionChange', () => void readPlayerId());
    // Nobody waits for the learner's answer: it changes the permission.
    webPush.showNativePrompt().catch(() => undefined);
    await readPlayerId();
  }

  private keepPlayerId(id: string | null): void {
    this._encryptedStorage.set(enAppSession.playerId, id);
  }

  private registerIfSignedIn(): void {
    if (!this._appSessionObject.isSignedIn()) return;
    void this.registration.setDeviceInfo('LOGIN');
  }

  private async update(arrivedInForeground: boolean): Promise<void> {
    if (arrivedInForeground) {
      this._commonService.isContinueLoading = false;
      this.events.publish('clearUserData');
      await wait(4000);
    } else {
      await this.clearAfter(4000);
    }
    await this.storePage.open();
  }

  private async signOut(arrivedInForeground: boolean): Promise<void> {
    if (arrivedInForeground) this.events.publish('clearUserData');
    else await this.clearAfter(3000);
  }

  /** A tapped message has only just opened the app, which starts first. */
  private async clearAfter(startTime: number): Promise<void> {
    await wait(startTime);
    this.events.publish('clearUserData');
    await wait(6000);
    this._commonService.isContinueLoading = false;
    this._commonService.showMainUI(true);
  }
}
