/*
 * Follows the router's events and ties three things to a change of page: the idle timer, the SEO
 * data and the session cookie. The start of a navigation takes care of the first two, its end of
 * the third, so a navigation that is cancelled or fails renews no cookie.
 */
import { inject, Injectable } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { AppSessionObject, CommonService, UserSessionService } from '@/appservices';
import { TimeoutWatch } from './timeout/timeout-watch';

/** What each change of page brings with it in a browser. */
@Injectable({ providedIn: 'root' })
export class PageVisits {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _userSession = inject(UserSessionService);
  private readonly router = inject(Router);
  private readonly timeouts = inject(TimeoutWatch);

  addSEODataToheader(): void {
    // Each call adds a subscription that is not ended here, so one call per app is enough.
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart) void this.starts(event.url);
      if (event instanceof NavigationEnd) this.renewSessionCookie();
    });
  }

  private async starts(address: string): Promise<void> {
    if (address.includes('logout')) this.timeouts.stop();
    else if (/\/(index|home)/.test(address)) this.timeouts.resetidle();
    // The timer is dealt with before this wait, so a logout stops it even while the organisation
    // is still loading.
    await this._commonService.isAppInitialized();
    this._commonService.addSEODataFromJSON(address);
  }

  private renewSessionCookie(): void {
    if (this._appSessionObject.isSignedIn()) this._userSession.renewSessionCookie();
  }
}
