import { inject, injectAsync, Injectable } from '@angular/core';
import { readFlag } from '@/wire/answers';
import { Landing } from '../../landing/landing';
import { OwnAccounts } from '../../password/own-account';
import type { SignInResult } from '../../session/sign-in-result';
import { isNone } from './login-settings';
import { LoginTopic } from './login-topic';

/** The last stretch of a sign-in: opens the session and leads to the first page. */
@Injectable()
export class SignInCompletion extends LoginTopic {
  private readonly masterData = injectAsync(() =>
    import('../../master-data-service').then((m) => m.MasterDataService),
  );
  private readonly accounts = inject(OwnAccounts);
  private readonly landing = inject(Landing);
  private readonly ownService = injectAsync(() =>
    import('../../password/own-password-service').then((m) => m.OwnPasswordService),
  );

  async isloginvalidate(result: SignInResult, password: string): Promise<void> {
    const customDirectory = this.state.model.IsCustomAD === 'true';
    if (!(await this.ownServiceAgrees(password))) return;
    this.state.loading = true;
    if (readFlag(result.NeedToRegister) && !customDirectory) {
      this.accounts.acceptNewcomer(result, password);
      this._base._navigation.navigate(['/changepassword']);
      return;
    }
    await this.open(result, customDirectory ? 'SSO' : password, this.state.model.email);
  }

  /** Opens the session of an accepted sign-in, and leads to the first page. */
  async open(result: SignInResult, password: string, userName: string): Promise<void> {
    // Who can't say so is nobody to remember, and least of all their password.
    const remember = this.state.showRememberMe && this.state.model.remember;
    const more = { firsttimeLogin: 1 };
    if (await this.signInSession.open(result, { password, remember, userName, more })) {
      await this.afterSignIn(result);
    }
  }

  /** First the page for missing user data, where the organisation insists on it. */
  async afterSignIn(record: SignInResult): Promise<void> {
    const { _commonService, _navigation } = this._base;
    const asks = this.state.rbtMissingInfoPopUp && _commonService.isOnLine();
    // A page that was open during a release lacks this script, and lets people in without the question.
    const masters = asks && (await this.masterData().catch(() => null));
    if (masters && masters.checkMandatoryLength(record) > 0) {
      _navigation.navigate(['/masterdata']);
    } else {
      await this.landing.redirectToModule();
    }
  }

  /** Where the organisation has a password service of its own, that has the last word. */
  async ownServiceAgrees(password: string): Promise<boolean> {
    if (isNone(this.setting('txtAuthenticationWebServiceUrl'))) return true;
    const ownService = await this.ownService().catch(() => null);
    if (!ownService) {
      // The page was open during a release: a new one has the script.
      location.reload();
      return false;
    }
    const refusal = await ownService.refusalOf(this.state.model.email, password);
    if (refusal) this.refuse(refusal, true);
    return !refusal;
  }
}
