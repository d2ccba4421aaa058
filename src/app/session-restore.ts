import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import {
  CommonService,
  LoggingService,
  NavigationService,
  UserSessionService,
} from '@/appservices';
import { wayOut } from '@/core/session/way-out';
import * as StoredKeys from '@/core/session/stored-keys';

/** Takes up the session that the last visit left. */
@Injectable({ providedIn: 'root' })
export class SessionRestore {
  private readonly _commonService = inject(CommonService);
  private readonly _loggingService = inject(LoggingService);
  private readonly _navigation = inject(NavigationService);
  private readonly _userSession = inject(UserSessionService);

  /** Ends the session when it is too old. */
  async initializeUserSessionOnAutoLogin(): Promise<void> {
    const isValid = await this._userSession.initUserSession();
    if (isValid === false) this.redirectToLogin(_('SESSION_OVER'));
    if (isValid !== true) return;
    localStorage.setItem(StoredKeys.partnerLogoIsNew, '0');
    localStorage.setItem(StoredKeys.logoIsNew, '0');
    void this._loggingService.setDeviceInfo('LOGIN');
  }

  /** `reason`: the text that tells why, for whoever doesn't know yet. */
  redirectToLogin(reason = ''): void {
    const address = wayOut(reason);
    void this._loggingService.setDeviceInfo('LOGOUT');
    if (this._commonService.isMobile()) void this._navigation.router.navigateByUrl(address);
    else location.assign(address);
  }
}
