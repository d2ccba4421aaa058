/*
 * Turns a scanned code into an attendance request for the signed-in learner. A press gets a text
 * from the phone's scanner or the browser's camera, the text is parsed, a phone may add its
 * position, and the request is sent or, on a phone that reaches nobody, handed over to be kept.
 * Two signals hold off a second press: one while the browser's camera looks, the other while a
 * text that was read is being handled. Reading the code or the position gives null when it fails,
 * which ends the scan.
 */
import { Component, DestroyRef, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { Device } from '@/device/device';
import { QrCodeScannerService, type QrAttendanceRequest } from '@/offline/qr-attendance';
import { isRefusal } from '@/offline/sync/trip';
import { IconComponent } from '@/ui/icon.component';
import { CameraReader } from './camera-reader';
import { readCode, type ScannedCode } from './scanned-code';

/**
 * Sent as the place where no position is wanted: in a browser, or on a phone with `rbtMapEnable`
 * off.
 */
const nowhere = { latitude: 0, longitude: 0 };

/** A learner scans the trainer's code and is marked present. */
@Component({
  selector: 'app-qrcodescanner-component',
  imports: [IconComponent, PageNameComponent, TranslatePipe],
  templateUrl: './qrcodescanner.component.html',
  styleUrl: './qrcodescanner.component.css',
})
export class QrCodeScannerComponent extends BaseComponent {
  private readonly _qrCodeScannerService = inject(QrCodeScannerService);
  private readonly device = inject(Device);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);
  private readonly camera = new CameraReader();
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('reader');

  /** The browser's camera is looking for a code. */
  protected readonly stopScanQRBtn = signal(false);
  /** A code was read, and the server has not answered yet. */
  protected readonly isBusy = signal(false);
  protected readonly hints = [
    ['APPVERSION', 'APPVERSIONLATESTVERSIONTEXTMESSAGE'],
    ['INTERNETCONNECTIVITY', 'INTERNETCONNECTIVITYMESSAGE'],
    ['HIGHACCURACYLOCATIONACCESS', 'HIGHACCURACYLOCATIONACCESSMESSAGE'],
  ] as const;

  constructor() {
    super();
    onPageEnter(
      { key: PageKeys.PG_B2B_USER_QURCODE_QURCODESCANNER, name: pageNames.qrCode },
      async () => {
        // Not awaited, so the entry callback is done at once and scanning need not wait for it.
        void this._qrCodeScannerService.sysncqrcodedatawithserver();
      },
    );
    // Ends the reader's loop when the page goes away; its `finally` then stops the camera's
    // tracks. Without this it would go on looking for a code.
    inject(DestroyRef).onDestroy(() => this.stopScanQR());
  }

  protected async scanQR(): Promise<void> {
    if (this.isBusy() || this.stopScanQRBtn()) return;
    const isPhone = this.device.isPhone;
    const text = await (isPhone ? this.scanWithPhone() : this.scanWithCamera());
    // Cancelled, stopped or failed. A failure has been told by then, so nothing more is said here.
    if (text === null) return;
    this.isBusy.set(true);
    const code = readCode(text);
    if (!code) {
      this.tell('INVALID_QRCODE');
    } else {
      const place = isPhone && this.switches.isOn('rbtMapEnable') ? await this.position() : nowhere;
      // Null means that a position was wanted but not had, so nothing is sent. `nowhere` is an
      // object and passes, although its numbers are 0.
      if (place) await this.markAttendance(code, place);
    }
    this.isBusy.set(false);
  }

  /**
   * Also runs after each camera scan and when the page is left. Calling it again does no harm: the
   * reader's count only goes up, and each `read` compares it with the count it started from.
   */
  protected stopScanQR(): void {
    this.camera.stop();
    this.stopScanQRBtn.set(false);
  }

  private async scanWithPhone(): Promise<string | null> {
    try {
      const { cancelled, text } = await this.device.senses.scanQrCode();
      return cancelled ? null : text;
    } catch (error) {
      this.logFailure(error);
      this.tell('CAMERA_FAILED');
      return null;
    }
  }

  private async scanWithCamera(): Promise<string | null> {
    if (!CameraReader.isAvailable()) {
      this.tell('CAMERA_NEEDS_HTTPS');
      return null;
    }
    // Set before the camera is asked for, so that another press is ignored while the browser waits
    // for the learner's permission.
    this.stopScanQRBtn.set(true);
    try {
      return await this.camera.read(this.video().nativeElement);
    } catch (error) {
      // The browser puts the reason in the error's name: `NotFoundError` when no camera fits,
      // `NotAllowedError` when its use is refused. Other names, such as `NotReadableError`, end as
      // `CAMERA_FAILED`.
      const { name } = error as Error;
      this.tell(
        { NotFoundError: 'NO_CAMERA', NotAllowedError: 'CAMERA_FORBIDDEN' }[name] ??
          'CAMERA_FAILED',
      );
      return null;
    } finally {
      // Runs after a found code too, so this signal is off before `scanQR` sets `isBusy`.
      this.stopScanQR();
    }
  }

  /** Null when it can't be had; the learner then knows what to do, and scans again. */
  private async position(): Promise<typeof nowhere | null> {
    const { person, senses } = this.device;
    const say = (key: string): string => this.translate.instant(key);
    if (this.device.isAndroid) {
      // Three outcomes: true, false, or null when the check itself fails. False tells the learner
      // and opens the settings; null asks first, because the position may well be on.
      const isOn = await senses.isPositionOn().catch(() => null);
      if (isOn === false) await person.alert(say('POSITION_OFF'));
      if (isOn === false || (isOn === null && (await person.confirm(say('POSITION_SETTINGS'))))) {
        await senses.openPositionSettings().catch(() => undefined);
      }
      // Ends the scan even after the settings were opened, since nothing here learns what was
      // changed there.
      if (!isOn) return null;
    }
    try {
      return await senses.position({ timeout: 10000, enableHighAccuracy: true, maximumAge: 3600 });
    } catch {
      this.tell('POSITION_MISSING');
      return null;
    }
  }

  private async markAttendance(code: ScannedCode, place: typeof nowhere): Promise<void> {
    const { domainId, userId } = this._base._appSessionObject;
    // Who is present comes from the session object. The scanned code supplies only `Batch_ID`,
    // `Unique_ID` and, where it has one, `QRID`.
    const request: QrAttendanceRequest = {
      ...code,
      RefUserId: userId,
      RefDomainID: domainId,
      IMEI_NO: await this.deviceNumber(),
      Latitude: place.latitude,
      Longitude: place.longitude,
    };
    // A phone that knows it is offline doesn't try the server. A browser has no such way out: its
    // request is tried, and a failure is told as `TECHNICALISSUE`.
    if (this.device.isPhone && !this._base._commonService.isOnLine()) return this.keep(request);
    try {
      this._base._modalService.success(await this._qrCodeScannerService.mark(request));
    } catch (error) {
      // Logged in both cases, also when the scan is then kept and the learner reads of a success.
      this.logFailure(error);
      // A phone may think that it has a network and reach nobody, or a server that restarts.
      if (!isRefusal(error) && this.device.isPhone) await this.keep(request);
      else this.tell('TECHNICALISSUE');
    }
  }

  private async keep(request: QrAttendanceRequest): Promise<void> {
    try {
      await this._qrCodeScannerService.keep(request);
      // Told only once the service has finished keeping the scan; if that rejects, the learner
      // hears `SCAN_NOT_KEPT` instead.
      this._base._modalService.success('SCAN_KEPT');
    } catch (error) {
      this.logFailure(error);
      this.tell('SCAN_NOT_KEPT');
    }
  }

  /**
   * Gives the device's serial or, without one, a text joined from browser, user, domain and system
   * version: `Chrome`, 9, 3 and `14` make `Chrome9314`. That text isn't unique to a device, as two
   * with the same browser and version give one learner the same text. Missing details count as
   * empty.
   */
  private async deviceNumber(): Promise<string> {
    const { serial } = await this.device.app.facts();
    if (serial) return serial;
    const { browser = '', osVersion = '' } = this._base._commonService.DeviceDetails() ?? {};
    const { domainId, userId } = this._base._appSessionObject;
    return `${browser}${userId}${domainId}${osVersion}`;
  }

  private tell(key: string): void {
    this._base._modalService.error(key);
  }

  /**
   * Files each failure under `scanQR`, whichever step it came from, so only the error itself tells
   * them apart.
   */
  private logFailure(error: unknown): void {
    this._base._globalErrorHandler.logError(error, 'qrcodemodule', 'qrcodescanner', 'scanQR');
  }
}
