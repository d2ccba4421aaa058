import { inject, Injectable } from '@angular/core';
import { Landing } from '../../landing/landing';
import { MasterDataService } from '../../master-data-service';
import { OwnAccounts } from '../../password/own-account';
import { OwnPasswordService } from '../../password/own-password-service';
import { isOn, type SignInResult } from '../../session/sign-in-result';
import { LoginTopic } from './login-topic';

/** The last stretch of a sign-in: opens the session and leads to the first page. */
@Injectable()
export class SignInCompletion extends LoginTopic {
  private readonly _masterDataService = inject(MasterDataService);
  private readonly accounts = inject(OwnAccounts);
  private readonly landing = inject(Landing);
  private readonly ownService = inject(OwnPasswordService);

  async isloginvalidate(result: SignInResult, password: string): Promise<void> {
    const customDirectory = this.state.model.IsCustomAD === 'true';
    if (!(await this.ownServiceAgrees(password))) return;
    this.state.loading = true;
    if (isOn(result.NeedToRegister) && !customDirectory) {
      this.accounts.acceptNewcomer(result, password);
      this._base._navigation.navigate(['/changepassword']);
      return;
    }
    await this.open(result, customDirectory ? 'SSO' : password, this.state.model.email);
  }

  /** Opens the session of an accepted sign-in, and leads to the first page. */
  async open(result: SignInResult, password: string, userName: string): Promise<void> {
    const { remember } = this.state.model;
    const more = { firsttimeLogin: 1 };
    if (await this.signInSession.open(result, { password, remember, userName, more })) {
      await this.afterSignIn(result);
    }
  }

  /** First the page for missing user data, where the organisation insists on it. */
  async afterSignIn(record: SignInResult): Promise<void> {
    const { _commonService, _navigation } = this._base;
    // A return address that names the missing page leads home instead.
    if (this.state.returnUrl.includes('404')) {
      this.state.returnUrl = this.landing.cameFrom() || '/index';
    }
    const asks = this.state.rbtMissingInfoPopUp && _commonService.isOnLine();
    if (asks && this._masterDataService.checkMandatoryLength(record) > 0) {
      _navigation.navigate(['/masterdata']);
    } else {
      await this.landing.redirectToModule([this.state.returnUrl]);
    }
  }

  /** Where the organisation has a password service of its own, that has the last word. */
  async ownServiceAgrees(password: string): Promise<boolean> {
    const refusal = await this.ownService.refusalOf(this.state.model.email, password);
    if (refusal) this.refuse(refusal, true);
    return !refusal;
  }
}
