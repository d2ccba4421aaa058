/*
 * Asks the server whether an organisation lets its phone app be used, and closes the app if not.
 * chkDomainStatus reads the answer, close puts the state and the message into CommonService, and
 * sendAway shows the message and publishes the event to clear the data. close has to come first,
 * since sendAway and the page at /mobileaccess read the message from there.
 */
import { plainText } from '@/wire/html-text';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { ApiService, AppSessionObject, CommonService } from '@/appservices';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import * as ApiConstant from '@/core/server/tables/sign-in-api';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { wait } from '@/wire/wait';

interface DomainStatus {
  SingleMobileAppAccess: string;
  SingleMobileAppMessage: string | null;
  GroupMobileAppAccess: string;
  GroupMobileAppMessage: string | null;
}

/** An organisation can close its phone app. */
@Injectable({ providedIn: 'root' })
export class MobileAccess {
  private readonly _apiService = inject(ApiService);
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _events = inject(Events);
  private readonly device = inject(Device);
  private readonly router = inject(Router);

  async chkDomainStatus(): Promise<void> {
    const { domainId } = this._appSessionObject;
    if (!domainId) {
      console.log('domain not found');
      return;
    }
    // A failed request and an empty list both leave status undefined: the check then ends, and
    // domainStatus stays as it was.
    const [status] = await firstValueFrom(
      this._apiService.get<DomainStatus[]>(ApiConstant.loginModule.DomainStatus, {
        DomainID: domainId,
      }),
    ).catch(() => []);
    if (!status) {
      console.log('failed to get data from domainstatus api');
      return;
    }
    const { isClientBinding, isDynamicBinding } = environment;
    const group = (status.GroupMobileAppAccess ?? '').toLowerCase();
    // The single app's "no" counts in each build; the group's setting is looked at only when that
    // doesn't apply.
    if (status.SingleMobileAppAccess?.toLowerCase() === 'no') {
      this.close(status.SingleMobileAppMessage);
      if (isClientBinding) await this.sendAway();
      else {
        await this.router.navigateByUrl('/mobileaccess');
        Helpers.setLoading(false);
      }
    } else if (isClientBinding || isDynamicBinding) {
      // Only these two words close the app, in capitals or not; with another, domainStatus is left
      // as it is.
      if (!['deactivate', 'hidden'].includes(group)) return;
      this.close(status.GroupMobileAppMessage);
      await this.sendAway();
    } else {
      this._commonService.domainStatus = false;
    }
  }

  private close(message: string | null): void {
    this._commonService.domainStatus = true;
    this._commonService.domainStatus_txt = message ?? '';
  }

  /** This app is made for the one organisation: nothing of it stays on the phone. */
  private async sendAway(): Promise<void> {
    const markup = this._commonService.domainStatus_txt;
    const text = plainText(markup);
    // The event at the end waits for this alert and a second more; if the alert's promise is
    // rejected, nothing below runs.
    await this.device.person.alert(text);
    this._commonService.showMainUI(true);
    await wait(1000);
    this._events.publish('clearUserData');
  }
}
