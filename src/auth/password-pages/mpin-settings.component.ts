/*
 * Gives signed-in people another M-PIN after a code has been checked. The email from the session
 * runs through the whole page: `begin` reads it and shows it as a fixed name, `request` describes
 * the owner of the code with it, and `save` changes the M-PIN of that account. `PasswordSteps`
 * calls these methods in turn and reports its moments to `record`, which logs some of them as
 * clicks.
 */
import { Component, inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { PageKeys } from '@/logging/tables/page-keys';
import { CodeNotice } from '../codes/codes.exports';
import { changeMistake, fourDigits, PasswordChange } from '../password/password.exports';
import { PasswordFrameComponent } from './password-frame.component';
import { type Answer, type Beginning, type Moment, PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';

/**
 * Moments without an entry here, such as 'valid code' or 'differ', are not logged by this page.
 */
const clicks: Partial<Record<Moment, string>> = {
  request: 'sendotp',
  resend: 'resendotp',
  check: 'validateotp',
  save: 'mpin_save',
};

/** Signed-in consumers choose another M-PIN, once a code has shown that it is theirs. */
@Injectable()
class MpinSettings extends PasswordPage {
  private readonly _base = inject(BaseComponentHelper);
  private readonly passwords = inject(PasswordChange);
  private readonly notice = inject(CodeNotice);
  private email = '';

  async begin(): Promise<Beginning> {
    // The email is read from the session after this, and `request`, `hint` and `save` all rely on
    // it.
    await this._base._commonService.isAppInitialized();
    this.email = this._base._appSessionObject.text(enAppSession.Email);
    this.look.update((look) => ({
      ...look,
      title: _('MPINSETTINGS'),
      isUserFixed: true,
      rule: fourDigits,
      policy: _('MPINRULE'),
      pin: true,
    }));
    return { step: 'who', user: this.email };
  }

  /**
   * Takes no notice of the name handed over by the steps: the code is for the session's own email,
   * the first time as well as on another request.
   */
  request(): Promise<Answer> {
    const owner = {
      RequestedID: this.email,
      RequestedBy: 'USEREMAIL',
      Flag: 'ChangePassword',
      Type: 'ChangePassword',
    } as const;
    return Promise.resolve({ code: { desk: 'b2c', owner, hint: this.hint() } });
  }

  private hint(): string {
    const { _appSessionObject, _commonService } = this._base;
    const number = _appSessionObject.text(enAppSession.MobileNumber);
    return this.notice.named(this.email, _commonService.maskMobileNO(3, 2, number));
  }

  async save(pin: string): Promise<string> {
    // The `true` says that an M-PIN was changed and not a password, which matters for the wording
    // of a refusal.
    return changeMistake(await this.passwords.change({ email: this.email }, pin), true);
  }

  leave(): void {
    this.click('sendotp_cancel');
    this._base._navigation.navigate(['b2c/userprofile']);
  }

  finish(): void {
    // Signing out makes the person come back with the new M-PIN.
    this._base._navigation.navigate(['/logout']);
  }

  override record(moment: Moment): void {
    const name = clicks[moment];
    if (name) this.click(name);
  }

  private click(name: string): void {
    // The moment 'request' arrives here as 'sendotp' and is logged as
    // 'event_qmy_myaccount_sendotp'. Nobody waits for the log, so it doesn't hold up the page.
    void this._base._loggingService.setEventslog(`event_qmy_myaccount_${name}`, 'Click');
  }
}

@Component({
  selector: 'app-login-index',
  imports: [PasswordFrameComponent],
  providers: [{ provide: PasswordPage, useClass: MpinSettings }, PasswordSteps],
  template: `<app-password-frame [inside]="true" />`,
})
export class MpinSettingsComponent {
  constructor() {
    const key = PageKeys.PG_B2C_USER_PASSWORDMANAGEMENT;
    // Nothing is left to load on entry, hence the promise that is already fulfilled: the steps
    // begin by themselves when their component is created.
    onPageEnter({ key, name: pageNames.mpin }, () => Promise.resolve());
  }
}
