import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, UserSessionService } from '@/appservices';
import { AuthService } from '../../../auth-service';
import { isOn, type SignInResult } from '../../../sign-in-result';
import { Landing } from './landing';
import { LoginTopic } from '../login-topic';
import { outsideVerdict } from '../server-answers';

/** The last stretch of a sign-in: opens the session and leads to the first page. */
@Injectable()
export class SignInCompletion extends LoginTopic {
  private readonly _authService = inject(AuthService);
  private readonly _userSession = inject(UserSessionService);
  private readonly landing = inject(Landing);

  async isloginvalidate(result: SignInResult, password: string): Promise<void> {
    const customDirectory = this.state.model.IsCustomAD === 'true';
    if (!(await this.ownServiceAgrees(password))) return;
    this.state.loading = true;
    if (isOn(result.NeedToRegister) && !customDirectory) {
      // The page for a new password needs both.
      this.store(enAppSession.UserPassWord, password);
      this.store(enAppSession.firsttimeLogin, 1);
      this._base._navigation.navigate(['/changepassword']);
      return;
    }
    await this.open(result, customDirectory ? 'SSO' : password, this.state.model.email);
  }

  /** Writes the session of an accepted sign-in, and leads to the first page. */
  async open(result: SignInResult, password: string, userName: string): Promise<void> {
    this.store(enAppSession.firsttimeLogin, 1);
    const { remember } = this.state.model;
    if (await this.begin(result, password, remember, userName)) {
      await this.landing.afterSignIn(result);
    }
  }

  /** The session alone. False when it could not start: the learner is signed out again. */
  async begin(
    result: SignInResult,
    password: string,
    remember: boolean,
    userName: string,
  ): Promise<boolean> {
    const { _alertService, _loggingService } = this._base;
    await this._authService.setUserSession(result, password, remember, userName);
    _alertService.success('login_success', true);
    void _loggingService.saveSession();
    _loggingService.initOneSignal();
    this.logSignIn(result.Message ?? '');
    const starts = (await this._userSession.initUserSession()) !== false;
    if (!starts) this.leave();
    return starts;
  }

  /** Where the organisation has a sign-in service of its own, that has the last word. */
  async ownServiceAgrees(password: string): Promise<boolean> {
    if (this.state.AuthenticationWebServiceUrl === '-') return true;
    const verdict = await this.IsPSAuthanticate(password).catch(() => 'false');
    if (verdict === 'true' || verdict === 'USERDOESNOTEXISTS') return true;
    this.refuse(verdict === 'false' ? 'TECHNICALISSUE' : verdict, true);
    return false;
  }

  /** Asks the organisation's own sign-in service, which the LMS server reaches for us. */
  async IsPSAuthanticate(password: string): Promise<string> {
    const parameters = JSON.stringify([
      { ParamName: 'strUserName', ParamValue: this.state.model.email },
      { ParamName: 'strPassword', ParamValue: password },
    ]);
    const service = `${this.state.AuthenticationWebServiceUrl}/LoginAuthentication`;
    const reply = await firstValueFrom(
      this._authService.psIsLoginAuthanbticate(parameters, service),
    );
    return outsideVerdict(reply?.Content);
  }

  private leave(): void {
    if (this._base._commonService.isMobile()) this._base._navigation.navigate(['/logout']);
    else location.assign('/logout');
  }
}
