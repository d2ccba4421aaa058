import { computed, inject, Injectable, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, Switches } from '@/appservices';
import {
  type CodeOwner,
  CodeService,
  maskedAddress,
  requestMistake,
  verdictMistake,
} from '@/auth/codes/codes.module';
import {
  changeText,
  fourDigits,
  PasswordChange,
  passwordMistakes,
} from '@/auth/password/password.module';
import { refusalOf, type SignInResult, SignInSession } from '@/auth/session/session.module';
import { SocialLoginService } from '@/auth/social/social-login.module';
import { BaseComponentHelper } from '@/core/base';
import { startQuery } from '@/core/navigation/page-address';
import { decoded } from '@/core/navigation/web-address';
import {
  type ConsumerEntry,
  ConsumerSignIn,
  Coupons,
  InvestorHomeService,
  type InvestorProfileRecord,
  Questions,
  type UserStatus,
} from '@/pages/b2c/consumerservices/consumer-services.module';
import { textToBase64 } from '@/wire/base64';
import type { ChosenPath } from '../joining/joining';
import { pathAddress } from '../joining/path-link.directive';
import { hasAccount, random4digit, signUpMistake, signUpOutcome } from './flow-rules';
import { type FlowSettings, onPage } from './flow-settings';

/** What a one-time code opens, and whether the server knows its owner yet. */
const codes = {
  code: { desk: 'user', Flag: 'LOGINWITHOTP' },
  'mpin code': { desk: 'user', Flag: 'ForgotPassword' },
  'address code': { desk: 'unregistered', Flag: 'VERIFYEMAILOTP' },
  'number code': { desk: 'unregistered', Flag: 'VERIFYMOBILEOTP' },
} as const;
type CodeStep = keyof typeof codes;

/** Where somebody stands who has named an e-mail address. */
export type Step = CodeStep | 'checking' | 'mpin' | 'new mpin' | 'sign up' | 'entering';

const success = 'User Login Successful.';

const newPinMistakes = (first: string, second: string) =>
  first ? passwordMistakes(first, second, fourDigits, true) : { first: _('MPINRULE'), second: '' };

/**
 * From an e-mail address into the portal: by M-PIN or code, or by a new account. The address is fixed
 * from the first question on. Whoever wants another one begins anew.
 */
@Injectable()
export class InvestorFlow {
  private readonly _base = inject(BaseComponentHelper);
  private readonly _investorHomeService = inject(InvestorHomeService);
  private readonly _socialLoginService = inject(SocialLoginService);
  private readonly codes = inject(CodeService);
  private readonly coupons = inject(Coupons);
  private readonly passwords = inject(PasswordChange);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly questions = new Questions();
  private readonly session = inject(SignInSession);
  private readonly signIn = inject(ConsumerSignIn);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  readonly step = signal<Step>('checking');
  readonly busy = this.questions.busy;
  /** Mistakes show once somebody has tried to go on. */
  readonly tried = signal(false);
  readonly email = signal('');
  readonly settings = signal(onPage);
  readonly offersGoogle = signal(false);

  readonly pin = signal('');
  readonly rememberMe = signal(true);
  readonly code = signal('');
  /** Says where a code went; empty when none did. */
  readonly codeHint = signal('');
  readonly first = signal('');
  readonly second = signal('');
  readonly fullName = signal('');
  readonly mobileNumber = signal('');
  readonly city = signal('');
  private readonly takenNumber = signal('');
  /** The server has refused the coupon that the address brought. */
  readonly isCouponRefused = signal(false);

  readonly pinMistake = computed(() => (fourDigits.test(this.pin()) ? '' : _('MPINRULE')));
  readonly mistakes = computed(() => {
    const { inputPattern } = this._base._commonService;
    const [name, mobile] = [this.fullName().trim(), this.mobileNumber().trim()];
    const { choosesPin } = this.settings();
    const pins = newPinMistakes(this.first(), this.second());
    return {
      name: new RegExp(inputPattern, 'u').test(name) ? '' : _('FULLNAMERULE'),
      mobile: mobile && mobile === this.takenNumber() ? signUpMistake('number taken') : '',
      city: choosesPin && !this.city().trim() ? _('CITYREQUIRED') : '',
      first: choosesPin ? pins.first : '',
      second: choosesPin ? pins.second : '',
    };
  });

  private path: ChosenPath | null = null;
  private coupon = '';
  /** The step and the code that were right: what failed after them needs no further code. */
  private proof = '';
  /** Who was to be signed in last, without an M-PIN. */
  private proven = '';
  /** A code has allowed a new M-PIN, which is still to be set. */
  private mayChoosePin = false;

  /** `person`: what the server has just said of the address. */
  async begin(
    email: string,
    settings: FlowSettings,
    path: ChosenPath | null,
    person: UserStatus | null,
  ): Promise<void> {
    this.email.set(email);
    this.settings.set(settings);
    this.path = path;
    this.coupon = settings.takesCoupon ? this.couponOfAddress() : '';
    if (this._base._appSessionObject.text(enAppSession.remember) === 'false') {
      this.rememberMe.set(false);
    }
    void this.switches.value('txtGoogleLoginClientID').then((id) => {
      this.offersGoogle.set(!['', '-', 'NA'].includes(id.trim()));
    });
    if (person) await this.meet(person);
  }

  /** Undefined when the server doesn't say. */
  async checkUserStatus(): Promise<UserStatus | undefined> {
    const status = await this.questions.ask(async () => {
      const domainId = await this._base._commonService.isAppInitialized();
      const answer = this._investorHomeService.checkUserStatus(domainId, this.email());
      const nobody = {
        UserCode: '',
        Email: '',
        IsOTPValid: false,
        full_name: '',
        MobileNumber: '',
      };
      return (await firstValueFrom(answer)) ?? nobody;
    });
    if (status) await this.meet(status);
    return status;
  }

  private async meet(status: UserStatus): Promise<void> {
    if (hasAccount(status, this.email())) {
      this.email.set(status.Email!);
      this.step.set(this.settings().begins);
      if (this.step() === 'code') await this.requestOTP();
      return;
    }
    if (!status.IsOTPValid) {
      this.fullName.set(status.full_name ?? '');
      this.mobileNumber.set(status.MobileNumber ?? '');
    }
    this.step.set('sign up');
  }

  /** Codes */

  /** For the step that somebody has come to. */
  async requestOTP(): Promise<void> {
    const { desk, owner } = this.codeOwner();
    const outcome = await this.questions.ask(() =>
      this.codes.request(desk, { ...owner, RequestedID: this.email() }),
    );
    if (!outcome) return;
    if (outcome !== 'sent') {
      this._base._alertService.error(requestMistake(outcome));
      return;
    }
    this.code.set('');
    this.proof = '';
    const isForNumber = this.step() === 'number code';
    const address = isForNumber ? this.mobileNumber() : maskedAddress(this.email());
    this.codeHint.set(this.translate.instant(_('OTP_TO_ADDRESS'), { address }) as string);
  }

  async loginWithOTP(): Promise<void> {
    this.step.set('code');
    await this.requestOTP();
  }

  /** What a right code opens belongs to the address that it was checked for. */
  async validateotp(): Promise<void> {
    const step = this.step() as CodeStep;
    if (!(await this.isRight(this.code()))) return;
    if (step === 'mpin code') {
      this.mayChoosePin = true;
      this.step.set('new mpin');
    } else if (step === 'address code' && this.settings().provesNumber && this.mobileNumber()) {
      this.code.set('');
      this.codeHint.set('');
      this.step.set('number code');
      await this.requestOTP();
    } else {
      await this.signInLMS();
    }
  }

  private async isRight(code: string): Promise<boolean> {
    const proof = `${this.step()} ${code}`;
    if (proof === this.proof) return true;
    const { desk, owner } = this.codeOwner();
    const verdict = await this.questions.ask(() => this.codes.check(desk, code, owner));
    if (verdict === 'valid') {
      this.proof = proof;
      if (this.settings().usesUpCodes) this.useUp(code, owner);
    } else if (verdict) {
      this._base._alertService.error(verdictMistake(verdict));
    }
    return verdict === 'valid';
  }

  /** Nobody waits for it. */
  private useUp(code: string, owner: CodeOwner): void {
    const { domainId } = this._base._appSessionObject;
    const used = { ...owner, Ref_Domain_ID: domainId, OTP: textToBase64(code), PlainOTP: '' };
    firstValueFrom(this._investorHomeService.ValidatedOTP(used)).catch(() => null);
  }

  private codeOwner() {
    const { desk, Flag } = codes[this.step() as CodeStep];
    const owner = {
      UserCode: this.email(),
      UserEmail: this.email(),
      Flag,
      Ref_User_ID: 0,
    } as const;
    return { desk, owner };
  }

  /** Signing in */

  async loginInvestor(): Promise<void> {
    const record = {
      UserCode: this.email(),
      Password: this.pin(),
      DomainID: this._base._appSessionObject.domainId,
    };
    const answer = await this.questions.ask(() =>
      this.signIn.ask(() => this._investorHomeService.investorlogin(record)),
    );
    if (answer === undefined) return;
    if (answer?.Message === success) {
      const returnUrl = this.query.get('returnUrl') ?? '';
      await this.enter(answer, { remember: this.rememberMe(), userName: this.email(), returnUrl });
    } else {
      this._base._alertService.error(refusalOf(answer?.Message).alert ?? _('INCORRECT_MPIN'));
    }
  }

  /** Rather than by the code that is on its way. */
  usePin(): void {
    this.questions.leave();
    this.step.set('mpin');
  }

  /** For somebody who has proven an address, by a code or at an outside provider. */
  private async signInLMS(emailID = this.email()): Promise<void> {
    this.proven = emailID;
    if (!(await this.isCoupan(emailID))) return;
    const text = (key: enAppSession) => this._base._appSessionObject.text(key);
    const answer = await this.questions.ask(() =>
      this.session.ask(() =>
        this._investorHomeService.sSOLoginInMobile_v2(
          { emailID },
          text(enAppSession.apiId),
          text(enAppSession.apiSecretKey),
          this.coupon,
        ),
      ),
    );
    if (answer === undefined) return;
    if (answer?.Message === success) {
      await this.enter(answer, { startsAtHome: this.settings().startsAtHome });
      return;
    }
    this.session.log(answer?.Message ?? 'SSOLOGINFAIL', 'FAILED');
    this._base._alertService.error(refusalOf(answer?.Message).alert ?? _('UNABLETOPROCESSREQUEST'));
  }

  private async enter(answer: SignInResult, entry: ConsumerEntry): Promise<void> {
    const before = this.step();
    this.step.set('entering');
    const { _encryptedStorage, _navigation } = this._base;
    const chosen = this.path && pathAddress(this.path, (id) => _encryptedStorage.encrypt(id));
    const returnUrl = chosen ?? entry.returnUrl;
    const entered = await this.questions.ask(() =>
      this.signIn.enter(answer, { ...entry, returnUrl }),
    );
    if (entered === undefined) this.step.set(before);
    if (chosen && decoded(_navigation.router.url) === chosen) {
      localStorage.setItem('launchedFromLP', String(this.path!.id));
    }
  }

  /** Only a coupon that the server accepts lets somebody in with it. */
  private async isCoupan(userCode: string): Promise<boolean> {
    if (!this.coupon) return true;
    const row = await this.questions.ask(() => this.coupons.check(this.coupon, userCode));
    if (!row) return false;
    if (row.ccresponse) {
      const isUnknown = row.ccresponse === 'Invalid Coupon Code';
      this._base._alertService.error(isUnknown ? _('COUPONREFUSED') : row.ccresponse);
      this.isCouponRefused.set(true);
      return false;
    }
    this._base._encryptedStorage.set(enAppSession.isCouponCode, true);
    this.coupons.keep(row);
    return true;
  }

  async goOnWithoutCoupon(): Promise<void> {
    this.coupon = '';
    this.isCouponRefused.set(false);
    await this.signInLMS(this.proven);
  }

  /** One that can't be deciphered was written by hand. */
  private couponOfAddress(): string {
    const coupon = this.query.get('couponcode') ?? startQuery('couponcode') ?? '';
    try {
      return coupon && this._base._encryptedStorage.decrypt(coupon);
    } catch {
      return coupon;
    }
  }

  /** A forgotten M-PIN */

  async forgotOTP(): Promise<void> {
    if (this.mayChoosePin) {
      this.step.set('new mpin');
    } else {
      this.step.set('mpin code');
      await this.requestOTP();
    }
  }

  /** Each attempt ends at the question for the M-PIN, from where another one needs no further code. */
  async updatempin(): Promise<void> {
    const [email, pin, again] = [this.email(), this.first(), this.second()];
    const { first, second } = newPinMistakes(pin, again);
    for (const typed of [this.pin, this.first, this.second]) typed.set('');
    this.step.set('mpin');
    if (first || second) {
      this._base._alertService.error(first || second);
      return;
    }
    const outcome = await this.questions.ask(() => this.passwords.change({ email }, pin));
    if (!outcome) return;
    if (outcome === 'changed' || outcome === 'mailed') {
      this.mayChoosePin = false;
      this._base._alertService.success(changeText(outcome, true));
    } else {
      this._base._alertService.error(changeText(outcome, true));
    }
  }

  /** A new account */

  async signup(): Promise<void> {
    const { choosesPin } = this.settings();
    const outcome = await this.investorregister({
      ...this.newcomer(this.email(), this.fullName().trim()),
      rmobilenumber: this.mobileNumber().trim(),
      ...(choosesPin && {
        rcity: this.city().trim(),
        rusermaster: `City#${this.city().trim()}`,
        rmpin: this.first(),
      }),
    });
    if (!outcome) return;
    if (outcome === 'added') {
      this.step.set('address code');
      await this.requestOTP();
      return;
    }
    if (outcome === 'has account') this.step.set('mpin');
    if (outcome === 'number taken') this.takenNumber.set(this.mobileNumber().trim());
    else this._base._alertService.error(signUpMistake(outcome));
  }

  /** The provider vouches for the address, so that whoever has an account already comes in, too. */
  async signExt(provider: 'Google'): Promise<void> {
    const user = await this.questions.ask(async () => {
      this._socialLoginService.signIn(provider);
      return firstValueFrom(this._socialLoginService.signInResponse()).catch(String);
    });
    if (!user) return;
    if (typeof user === 'string') {
      this._base._alertService.error(user);
      return;
    }
    if (!user.email) {
      this._base._alertService.error(_('PLEASEUPDATESOCIALMEDIAEMAIL'));
      return;
    }
    const name = user.displayName ?? user.name;
    const record = { ...this.newcomer(user.email, name), isSocialLogin: true };
    if (await this.investorregister(record)) await this.signInLMS(user.email);
  }

  private newcomer(email: string, rfullname: string): InvestorProfileRecord {
    return {
      domainID: this._base._appSessionObject.domainId,
      rusercode: email,
      remail: email,
      rfullname,
      rcity: 'NA',
      rmpin: random4digit(),
      rmobilenumber: '',
      rusermaster: 'City#NA',
      isSocialLogin: false,
    };
  }

  private async investorregister(record: InvestorProfileRecord) {
    const answer = await this.questions.ask(() =>
      firstValueFrom(this._investorHomeService.investorregister(record)),
    );
    if (!answer) return undefined;
    const outcome = signUpOutcome(answer.response);
    if (outcome === 'added') {
      // The set-up runs on its own.
      const { domainID } = record;
      const setUp = this._investorHomeService.runInitialConfiguration(
        domainID,
        answer.Ref_User_ID!,
      );
      firstValueFrom(setUp).catch(() => null);
    }
    return outcome;
  }

  /** Back from a code; false when only the question for the address lies before it. */
  back(): boolean {
    const before: Partial<Record<Step, Step>> = {
      'mpin code': 'mpin',
      'new mpin': 'mpin',
      'address code': 'sign up',
      'number code': 'sign up',
    };
    const step = before[this.step()];
    this.questions.leave();
    this.code.set('');
    if (step) this.step.set(step);
    return step !== undefined;
  }
}
