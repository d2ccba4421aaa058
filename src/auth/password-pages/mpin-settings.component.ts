import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageKeys } from '@/logging/tables/page-keys';
import { CodeService, requestMistake, verdictMistake } from '../codes/codes.module';
import { changeText, fourDigits, PasswordChange } from '../password/password.module';
import { PasswordFrameComponent } from './password-frame.component';
import { type Answer, type Beginning, type Moment, PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';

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
  private readonly codes = inject(CodeService);
  private readonly passwords = inject(PasswordChange);
  private readonly translate = inject(TranslateService);
  private email = '';

  async begin(): Promise<Beginning> {
    await this._base._commonService.isAppInitialized();
    this.email = this._base._appSessionObject.text(enAppSession.Email);
    this.look.update((look) => ({
      ...look,
      title: _('MPINSETTINGS'),
      isUserFixed: true,
      rule: fourDigits,
      pin: true,
      maxLength: 4,
    }));
    return { step: 'who', user: this.email };
  }

  async request(): Promise<Answer> {
    const outcome = await this.codes.request('b2c', this.owner());
    if (outcome !== 'sent') return { mistake: requestMistake(outcome) };
    const { _appSessionObject, _commonService } = this._base;
    const number = _appSessionObject.text(enAppSession.MobileNumber);
    if (!number) return { step: 'code', hint: _('OTP_TO_EMAIL') };
    const hint = this.translate.instant(_('OTP_TO_EMAIL_AND_NUMBER'), {
      address: this.email,
      number: _commonService.maskMobileNO(3, 2, number),
    }) as string;
    return { step: 'code', hint };
  }

  async check(code: string): Promise<string> {
    return verdictMistake(await this.codes.check('b2c', code, this.owner()));
  }

  async save(pin: string): Promise<string> {
    const outcome = await this.passwords.change({ email: this.email }, pin);
    return outcome === 'changed' || outcome === 'mailed' ? '' : changeText(outcome, true);
  }

  leave(): void {
    this.click('sendotp_cancel');
    this._base._navigation.navigate(['b2c/userprofile']);
  }

  finish(): void {
    this._base._navigation.navigate(['/logout']);
  }

  override record(moment: Moment): void {
    const name = clicks[moment];
    if (name) this.click(name);
  }

  private click(name: string): void {
    void this._base._loggingService.setEventslog(`event_qmy_myaccount_${name}`, 'Click');
  }

  private owner() {
    return {
      RequestedID: this.email,
      RequestedBy: 'USEREMAIL' as const,
      Flag: 'ChangePassword',
      Type: 'ChangePassword',
    };
  }
}

@Component({
  selector: 'app-login-index',
  imports: [PasswordFrameComponent],
  providers: [{ provide: PasswordPage, useClass: MpinSettings }, PasswordSteps],
  template: `<app-password-frame [inside]="true" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MpinSettingsComponent {
  constructor() {
    const { _breadCrumbService, _commonService, _loggingService } = inject(BaseComponentHelper);
    const title = inject(TranslateService).instant('MPINSETTINGS') as string;
    onPageEnter(() => {
      _commonService.showMainUI(true);
      _loggingService.savePageSession(PageKeys.PG_B2C_USER_PASSWORDMANAGEMENT);
      const address = 'passwordmanagement/changepassword';
      _breadCrumbService.add(title, address, title, address, 'breadCrumb_catalogue', true, true);
    });
  }
}
