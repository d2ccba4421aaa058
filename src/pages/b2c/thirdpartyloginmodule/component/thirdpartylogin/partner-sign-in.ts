import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _ } from '@ngx-translate/core';
import { enAppSession, Switches } from '@/appservices';
import { type CodeFor, CodeStep } from '@/auth/codes/codes.module';
import { isEmail } from '@/auth/door/door.module';
import { OwnAccounts, passwordRule } from '@/auth/password/password.module';
import {
  failureOf,
  ForeignReplyError,
  isOn,
  Proofs,
  refusalOf,
  type SignInResult,
} from '@/auth/session/session.module';
import { BaseComponentHelper } from '@/core/base';
import { decoded } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { ConsumerSignIn, Coupons } from '../../../consumerservices/consumer-services.module';
import { ThirdPartyAuthService } from './third-party-auth-service';

/** Long enough to read why another page comes. */
const readingTime = 2000;

/** Two fields, what else the organisation wants proven, and what comes of them. */
@Injectable()
export class PartnerSignIn {
  private readonly _base = inject(BaseComponentHelper);
  private readonly _authService = inject(ThirdPartyAuthService);
  private readonly accounts = inject(OwnAccounts);
  private readonly coupons = inject(Coupons);
  private readonly proofs = inject(Proofs);
  private readonly route = inject(ActivatedRoute);
  private readonly signIn = inject(ConsumerSignIn);
  private readonly switches = inject(Switches);
  /** Whoever has gone on to another page is not signed in by a late answer. */
  private readonly left = inject(DestroyRef);
  /** What a right code opens. */
  private open = (): Promise<void> => Promise.resolve();

  /** Only the page on which somebody signed in remembers them. */
  private readonly remembered = this.readRemembered();
  readonly user = signal(this.remembered.user);
  readonly password = signal(this.remembered.password);
  readonly remember = signal(this.remembered.user !== '');
  readonly busy = signal(false);
  readonly code = new CodeStep();
  /** The password was right, and a code is the second factor. */
  readonly asksForCode = signal(false);
  /** Another number draws another captcha; 0 needs none. */
  readonly captcha = signal(0);
  /** Mistakes show once somebody has tried to go on. */
  readonly tried = signal(false);
  /** The organisation's people sign in by their address alone. */
  readonly wantsEmail = signal(false);

  readonly userMistake = computed(() => {
    const user = this.user().trim();
    if (user && (!this.wantsEmail() || isEmail(user))) return '';
    return this.wantsEmail() ? _('ENTEREMAIL') : _('ENTERUSERNAME');
  });
  readonly passwordMistake = computed(() => (this.password().trim() ? '' : _('ENTERPASSWORD')));

  async configure(): Promise<void> {
    const [way = '', ...others] = await this.switches.checked('chkLoginAuthenticationType');
    this.wantsEmail.set(!others.length && /^e/i.test(way));
    this.captcha.set(this.proofs.wantsCaptcha() ? 1 : 0);
  }

  async submit(partner: string): Promise<void> {
    const { _alertService, _appSessionObject, _commonService } = this._base;
    this.tried.set(true);
    if (this.busy() || this.userMistake() || this.passwordMistake()) return;
    _alertService.hide();
    if (!_commonService.isOnLine()) {
      _alertService.error(_('Please_check_internet_connectivity'));
      return;
    }
    if (!this.proofs.isCaptchaRight()) {
      _alertService.error(_('INVALIDCAPTCHA'));
      return;
    }
    this.coupons.leaveToOwner();
    // What stands in the fields by the time of the answer doesn't count.
    const [user, password] = [this.user().trim(), this.password().trim()];
    this.busy.set(true);
    try {
      const answer = await this.signIn.ask(() =>
        this._authService.b2cThirtPartyLogin(user, password, partner, _appSessionObject.domainId),
      );
      if (this.left.destroyed) return;
      if (answer?.Message !== 'User Login Successful.') {
        this.refuse(answer ? refusalOf(answer.Message).alert : _('TECHNICALISSUE'));
        return;
      }
      this.open = () => this.enter(answer, `${partner}\n${user}`, password);
      const code = await this.proofs.secondFactor(answer);
      if (this.left.destroyed) return;
      if (code) await this.askForCode(code);
      else await this.open();
    } catch (error) {
      if (this.left.destroyed) return;
      this.refuse(error instanceof ForeignReplyError ? undefined : failureOf(error));
    }
  }

  async checkCode(): Promise<void> {
    if (this.busy() || (await this.code.check()) !== 'valid') return;
    this.busy.set(true);
    // The code has served, and counts again when this fails.
    await this.open().catch((error: unknown) => this.refuse(failureOf(error)));
  }

  leaveCode(): void {
    this.code.leave();
    this.asksForCode.set(false);
  }

  private async askForCode(code: CodeFor): Promise<void> {
    const isAwaited = await this.code.ask(code);
    this.busy.set(false);
    // Also when none was sent: the next one is asked for there.
    if (isAwaited) this.asksForCode.set(true);
  }

  private async enter(result: SignInResult, userName: string, password: string): Promise<void> {
    const { _alertService, _navigation } = this._base;
    this.log('success');
    const rule = passwordRule(await this.switches.value('txtPasswordValidator'));
    if (isOn(result.NeedToRegister)) {
      this.accounts.acceptNewcomer(result, password);
      _navigation.navigate(['changepassword']);
    } else if (!rule.test(password)) {
      _alertService.error(_('PASSWORDWEAK'), true);
      setTimeout(() => {
        if (!this.left.destroyed) _navigation.navigate(['changepassword']);
      }, readingTime);
    } else {
      const asked = this.route.snapshot.queryParamMap.get('returnUrl') ?? '';
      const returnUrl = environment.isSandbox ? 'b2c/elearn' : asked;
      const remember = this.remember();
      await this.signIn.enter(result, { password, remember, returnUrl, userName });
    }
  }

  private readRemembered() {
    const text = (key: enAppSession) => this._base._appSessionObject.text(key);
    const [partner, user = ''] = text(enAppSession.username).split('\n');
    const isOfThisPage = partner === decoded(this.route.snapshot.paramMap.get('tpid') ?? '');
    return isOfThisPage
      ? { user, password: text(enAppSession.PassWord) }
      : { user: '', password: '' };
  }

  private refuse(text: string = _('LOGINFAILEDPLEASECHECKUSERNAMEANDMPIN')): void {
    this.busy.set(false);
    this._base._alertService.error(text);
    if (this.captcha()) this.captcha.update((drawn) => drawn + 1);
    this.log('failure');
  }

  private log(outcome: 'success' | 'failure'): void {
    const event = `event_qmemployee_authentication_signin_${outcome}`;
    void this._base._loggingService.setEventslog(event, 'Click');
  }
}
