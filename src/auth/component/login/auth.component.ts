import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/page-entry';
import { AlertComponent } from '@/ui/alert.component';
import { CaptchaValidationComponent } from './captcha/captchavalidation.component';
import { CodeChecks } from './code-checks';
import { CodeEntryComponent } from './code-entry.component';
import { Landing } from './landing';
import { LoginStart } from './login-start';
import { LoginState } from './login-state';
import { OneTimeCodes } from './one-time-codes';
import { PasswordSignIn } from './password-sign-in';
import { ProvenIdentity } from './proven-identity';
import { SamlAuthService } from './saml-auth-service';
import { SignInCompletion } from './sign-in-completion';

/** The login screen. Its topics are services that work on one `LoginState`. */
@Component({
  selector: 'Auth-Component',
  imports: [
    AlertComponent,
    CaptchaValidationComponent,
    CodeEntryComponent,
    NgTemplateOutlet,
    TranslatePipe,
  ],
  providers: [
    LoginState,
    LoginStart,
    PasswordSignIn,
    OneTimeCodes,
    CodeChecks,
    ProvenIdentity,
    SamlAuthService,
    SignInCompletion,
    Landing,
  ],
  templateUrl: './auth.component.html',
  styleUrl: './auth.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'Login_specific' },
})
export class AuthComponent extends BaseComponent {
  protected readonly state = inject(LoginState);
  protected readonly start = inject(LoginStart);
  protected readonly password = inject(PasswordSignIn);
  protected readonly codes = inject(OneTimeCodes);
  protected readonly checks = inject(CodeChecks);
  protected readonly shown = signal(false);

  protected readonly logo = computed(() => this._base._commonService.brProjectLogo);
  protected readonly background = computed(() =>
    this.state.loginbg ? `url("${encodeURI(this.state.loginbg)}")` : null,
  );

  constructor() {
    super();
    onPageEnter(() => void this.start.enter());
  }

  protected submit(event: Event, form: HTMLFormElement): void {
    event.preventDefault();
    const valid = form.checkValidity();
    void this.password.signin(valid);
    if (!valid) form.querySelector<HTMLElement>(':invalid')?.focus();
  }

  protected sendCode(event: Event): void {
    event.preventDefault();
    void this.codes.requestSignInCode();
  }

  protected checkCode(): void {
    if (this.state.twofactorauthanticationscreen) {
      void this.checks.ValidateTwofactorsAuhantication();
    } else if (this.state.isLoginWithOTP) void this.checks.loginWithOTP();
    else void this.checks.validateRegistrationOTP();
  }

  protected resendCode(): void {
    if (this.state.twofactorauthanticationscreen) {
      void this.codes.sendotp(false, this.state.reservemail, 'TWOFACTOR');
    } else if (this.state.isLoginWithOTP) void this.codes.requestSignInCode();
    else void this.codes.requestOTP();
  }

  protected leaveCode(): void {
    if (this.state.isLoginWithOTP) this.state.validateOtp = this.state.viewotpscreen = false;
    else this.checks.cancelAuthantication();
  }

  protected forgot(event: Event): void {
    event.preventDefault();
    this._base._navigation.navigate(['passwordmanagement']);
  }
}
