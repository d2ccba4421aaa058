/*
 * Takes a name from an address and, if it belongs to a partner of a consumer organisation, leads
 * to that partner's sign-in page. The app counts as not ready during the whole check. showWay
 * chooses the route and reports whether the name was known, and that answer goes on to the global
 * error handler.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  EncryptedStorage,
  GlobalErrorHandler,
  MultiTenancy,
  NavigationService,
} from '@/appservices';
import { decoded } from '@/core/navigation/web-address';
import { wait } from '@/wire/wait';
import { AppState } from './app-state';

/** A consumer organisation's partners have a sign-in page of their own. */
@Injectable({ providedIn: 'root' })
export class PartnerCheck {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _globalErrorHandler = inject(GlobalErrorHandler);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _navigation = inject(NavigationService);
  private readonly state = inject(AppState);

  /** Takes a name from a link or a coupon, perhaps a partner's, to where its people sign in. */
  async checkForThirdParty(encodedName: string): Promise<void> {
    const name = decoded(encodedName);
    this.state.setReady(false);
    let isKnown = false;
    try {
      await this._multiTenancy.initMultiTenancy(this._multiTenancy.domainName);
      if (this._multiTenancy.currentDomainModel === 'b2c') isKnown = await this.showWay(name);
    } finally {
      // Runs after a failure too, so the app does not stay unready; the error itself still reaches
      // the caller.
      this._globalErrorHandler.partnerChecked(isKnown);
      this.state.setReady(true);
    }
  }

  private async showWay(name: string): Promise<boolean> {
    // Somebody signed in needs no sign-in page: they go to the index, and the server is not asked.
    if (this._appSessionObject.isSignedIn()) {
      this._navigation.navigate(['b2c', 'index']);
      return false;
    }
    // A failed request counts as an empty list and so ends at the not-found page.
    const partners = await firstValueFrom(this._commonService.checkForThirdParty(name)).catch(
      () => [],
    );
    if (!partners?.[0]) {
      this._navigation.navigate(['b2cnotfound']);
      return false;
    }
    this._encryptedStorage.set(enAppSession.thirdPartyName, name);
    this._encryptedStorage.set(enAppSession.tpLogoUrl, partners[0].logoUrl);
    this._navigation.navigate(['b2cthirdpartylogin', name]);
    // Not awaited, so the caller gets its answer and the app becomes ready before title and icon
    // change.
    void wait(300).then(() => this._multiTenancy.setProjetIconTitleForTP());
    return true;
  }
}
