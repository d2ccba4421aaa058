import { inject, Injectable } from '@angular/core';
import { ApiService } from '@/core/server/api-service';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { CommonService } from '@/core/common/common-service';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';

/** The service takes a form, as text. */
export const engagementHeaders = {
  'content-type': 'application/x-www-form-urlencoded',
  'cache-control': 'no-cache',
};

/** Tells the customer-engagement service which phone belongs to which visitor. */
@Injectable({ providedIn: 'root' })
export class EngagementReport {
  private readonly _apiService = inject(ApiService);
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly device = inject(Device);

  /** Asks the page's tracker for the visitor's id every two seconds, until it has one. */
  awaitVisitorId(): void {
    if (!environment.outsideServices.engagement) return;
    const poll = setInterval(() => {
      const tracker = window._paq;
      // A list only collects commands for a tracker that hasn't loaded.
      if (!tracker || Array.isArray(tracker)) return;
      let visitorId = '';
      tracker.push([
        function (this: { getVisitorId(): string }) {
          visitorId = this.getVisitorId();
        },
      ]);
      if (!visitorId) return;
      clearInterval(poll);
      void this.send(visitorId);
    }, 2000);
  }

  async send(visitId: string): Promise<void> {
    let token: string;
    try {
      token = await this.device.push.token();
    } catch (error) {
      console.error('Error getting token', error);
      return;
    }
    const isAndroid = this._commonService.devicePlatform === 'Android';
    const form = new URLSearchParams({
      projectId: isAndroid ? '221' : '220',
      data: JSON.stringify({
        mobileNo: this._appSessionObject.text(enAppSession.MobileNumber),
        email: this._appSessionObject.text(enAppSession.Email),
      }),
      regId: token,
      visitId,
      browser: isAndroid ? 'Androidhybrid' : 'iOShybrid',
    });
    this._apiService
      .postExternal(
        `${environment.outsideServices.engagement}/engage/mobile/doAppUserSubscription`,
        form.toString(),
        { headers: engagementHeaders },
      )
      .subscribe({ error: () => undefined });
  }
}
