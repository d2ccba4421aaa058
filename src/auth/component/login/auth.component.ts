import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { MultilingualDirective } from '@/core/language/multilingual.directive';
import { loadAhead } from '@/core/navigation/load-ahead';
import { onPageEnter } from '@/core/navigation/page-entry';
import { Device } from '@/device/device';
import { AlertComponent } from '@/ui/alert.component';
import { focusFirstMistake } from '@/ui/first-mistake';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import { readyToType } from '@/ui/ready-to-type';
import { DoorComponent } from '../../door/door.component';
import { LanguageChoiceComponent } from '../../door/language-choice.component';
import { CaptchaValidationComponent } from './captcha/captchavalidation.component';
import { CodeChecks } from './codes/code-checks';
import { CodeEntryComponent } from '@/ui/code-entry.component';
import { HostedVisitor } from './hosted-visitor';
import { LaterPartComponent } from './later-part.component';
import { LoginStart } from './login-start';
import { LoginState } from './login-state';
import { OneTimeCodes } from './codes/one-time-codes';
import { OpenPages } from './open-pages';
import { OtherWaysInComponent } from './identity/other-ways-in.component';
import { PasswordSignIn } from './password-sign-in';
import { ProvenIdentity } from './identity/proven-identity';
import { SignInCompletion } from './sign-in-completion';

/** The login screen. Its topics are services that work on one `LoginState`. */
@Component({
  selector: 'Auth-Component',
  imports: [
    AlertComponent,
    CaptchaValidationComponent,
    CodeEntryComponent,
    DoorComponent,
    LanguageChoiceComponent,
    LaterPartComponent,
    MultilingualDirective,
    NgTemplateOutlet,
    OtherWaysInComponent,
    PasswordFieldComponent,
    TranslatePipe,
  ],
  providers: [
    LoginState,
    LoginStart,
    PasswordSignIn,
    OneTimeCodes,
    CodeChecks,
    HostedVisitor,
    ProvenIdentity,
    SignInCompletion,
    OpenPages,
  ],
  templateUrl: './auth.component.html',
  styleUrl: './auth.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AuthComponent extends BaseComponent {
  /** Set by a landing page that holds this screen, with what it knows of its visitor. */
  readonly isLandingPage = input(false);
  readonly isUserAvailable = input(false);
  readonly isOTPValid = input(false);
  readonly UserEmail = input('');

  protected readonly state = inject(LoginState);
  private readonly visitor = inject(HostedVisitor);
  private readonly device = inject(Device);
  protected readonly start = inject(LoginStart);
  protected readonly openPages = inject(OpenPages);
  protected readonly password = inject(PasswordSignIn);
  protected readonly codes = inject(OneTimeCodes);
  protected readonly checks = inject(CodeChecks);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly injector = inject(Injector);
  private readonly userField = viewChild<ElementRef<HTMLInputElement>>('user');

  protected readonly legal = computed(() =>
    [
      { text: 'PRIVACYPOLICY', address: this.state.txtPrivacyPolicyURL },
      { text: 'TERMSANDCONDITIONS', address: this.state.txtTNCURL },
    ].filter(({ address }) => /^https?:\/\//i.test(address)),
  );

  constructor() {
    super();
    onPageEnter(() => void this.enter());
    readyToType(this.userField);
    // While somebody types, the first pages behind the sign-in load.
    const ahead = () => loadAhead(this.state.returnUrl.replace(/^\/?(\?.*)?$/, '/b2b/elearn'));
    this.host.nativeElement.addEventListener('input', ahead, { once: true });
    // Organisations style the page by this class.
    document.body.classList.add('Login_specific');
    inject(DestroyRef).onDestroy(() => document.body.classList.remove('Login_specific'));
  }

  private async enter(): Promise<void> {
    await this.start.enter();
    if (this.isLandingPage()) {
      await this.visitor.greet({
        UserEmail: this.UserEmail(),
        isUserAvailable: this.isUserAvailable(),
        isOTPValid: this.isOTPValid(),
      });
    }
  }

  protected signInBy(way: 'password' | 'code'): void {
    this._base._alertService.hide();
    if (way === 'code') this.state.signinwithOTP();
    else this.state.signinWithUsername();
    afterNextRender(() => this.userField()?.nativeElement.focus(), { injector: this.injector });
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.state.loading) return;
    void this.password.signin();
    this.showWhatIsMissing();
  }

  /** A sign-in that nobody answers is given up as a whole, so that no late answer opens a session. */
  protected reload(): void {
    location.reload();
  }

  protected sendCode(event: Event): void {
    event.preventDefault();
    if (this.state.OTPMsgDisabled) return;
    void this.codes.requestSignInCode();
    this.showWhatIsMissing();
  }

  protected checkCode(): void {
    if (this.state.view === 'second factor') {
      void this.checks.ValidateTwofactorsAuhantication();
    } else if (this.state.view === 'sign-in code') void this.checks.loginWithOTP();
    else void this.checks.validateRegistrationOTP(this.isLandingPage());
  }

  protected resendCode(): void {
    if (this.state.view === 'second factor') {
      void this.codes.sendotp(false, this.state.reservemail, 'TWOFACTOR');
    } else if (this.state.view === 'sign-in code') void this.codes.requestSignInCode();
    else if (this.isLandingPage()) void this.codes.sendotp(false, this.UserEmail());
    else void this.codes.requestOTP();
  }

  protected leaveCode(): void {
    this._base._alertService.hide();
    if (this.state.view === 'sign-in code') this.state.view = 'by code';
    else this.checks.cancelAuthantication();
  }

  /** A phone app has no other tab: the address opens in the system's browser. */
  protected openOutside(event: Event, address: string): void {
    if (!this._base._commonService.isMobile()) return;
    event.preventDefault();
    this.device.windows.openOutside(address);
  }

  protected forgot(event: Event): void {
    event.preventDefault();
    this._base._navigation.navigate(['passwordmanagement']);
  }

  private showWhatIsMissing(): void {
    focusFirstMistake(this.host.nativeElement, this.injector);
  }
}
