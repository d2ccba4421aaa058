import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, MultiTenancy, Switches } from '@/appservices';
import type { CodeFor } from '@/auth/codes/codes.exports';
import type { SignInResult } from '@/auth/session/session.exports';
import { SocialLoginService } from '@/auth/social/social-login.module';
import { linkedCoupon } from '@/core/domain/linked-coupon';
import {
  type ConsumerEntry,
  Coupons,
  InvestorHomeService,
  type InvestorProfileRecord,
  mobileDigits,
  mobileMistake,
  type UserStatus,
} from '@/pages/b2c/consumerservices/consumer-services.exports';
import { PinRoad } from '@/pages/b2c/consumerservices/pin-road.exports';
import { textToBase64 } from '@/wire/base64';
import type { ChosenPath } from '../joining/joining';
import { pathAddress } from '../joining/path-link.directive';
import { random4digit, signUpMistake, signUpOutcome, standsAs } from './flow-rules';
import { type FlowSettings, onPage } from './flow-settings';

/**
 * From an e-mail address into the portal: by M-PIN or code, or by a new account. The address is fixed
 * from the first question on. Whoever wants another one begins anew.
 */
@Injectable()
export class InvestorFlow extends PinRoad<'checking' | 'sign up'> {
  private readonly _investorHomeService = inject(InvestorHomeService);
  private readonly _socialLoginService = inject(SocialLoginService);
  private readonly coupons = inject(Coupons);
  private readonly linked = linkedCoupon().code;
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);

  override readonly offersCode = true;
  protected override readonly wayToStart = _('ANOTHEREMAIL');
  readonly settings = signal(onPage);
  readonly offersGoogle = signal(false);
  readonly rememberMe = signal(true);
  /** The account is made. The code for its number can wait. */
  private readonly provesNumber = signal(false);

  readonly fullName = signal('');
  readonly mobileNumber = signal('');
  readonly city = signal('');
  private readonly takenNumber = signal('');
  readonly formMistakes = computed(() => {
    const { inputPattern } = this._base._commonService;
    const mobile = mobileDigits(this.mobileNumber());
    const isTaken = mobile !== '' && mobile === this.takenNumber();
    const { choosesPin } = this.settings();
    return {
      name: new RegExp(inputPattern, 'u').test(this.fullName().trim()) ? '' : _('FULLNAMERULE'),
      mobile: isTaken ? signUpMistake('number taken') : mobile && mobileMistake(mobile),
      city: choosesPin && !this.city().trim() ? _('CITYREQUIRED') : '',
      ...(choosesPin && this.mistakes()),
    };
  });

  private path: ChosenPath | null = null;
  private coupon = '';
  /** The server has refused the coupon that the address brought. */
  readonly isCouponRefused = signal(false);
  /** Who was to be signed in last, without an M-PIN. */
  private proven = '';

  constructor() {
    super('checking');
  }

  /** `person`: what the server has just said of the address. */
  async begin(
    email: string,
    settings: FlowSettings,
    path: ChosenPath | null,
    person: UserStatus | null,
  ): Promise<void> {
    this.know(email);
    this.settings.set(settings);
    this.path = path;
    this.coupon = settings.takesCoupon ? this.linked : '';
    this.coupons.leaveToOwner();
    if (this._base._appSessionObject.text(enAppSession.remember) === 'false') {
      this.rememberMe.set(false);
    }
    const googleId = this.switches.value('txtGoogleLoginClientID').trim();
    this.offersGoogle.set(!['', '-', 'NA'].includes(googleId));
    if (person) await this.meet(person);
  }

  /** Undefined when the server doesn't say. */
  async checkUserStatus(): Promise<UserStatus | undefined> {
    const status = await this.questions.ask(async () => {
      const domainId = await this._base._commonService.isAppInitialized();
      const answer = this._investorHomeService.checkUserStatus(domainId, this.account().email);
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
    const { choosesPin } = this.settings();
    const standing = standsAs(status, this.account().email);
    if (standing === 'member') {
      this.know(status.Email!);
      if (!choosesPin) await this.useCode();
      else if (this.isPortal()) this.step.set('mpin');
      return;
    }
    if (!status.IsOTPValid) {
      this.fullName.set(status.full_name ?? '');
      this.mobileNumber.set(status.MobileNumber ?? '');
    }
    // To register again would replace the M-PIN that somebody has chosen.
    if (standing === 'waiting' && !choosesPin) await this.proveAddress(_('WAITINGCODESENT'));
    else this.step.set('sign up');
  }

  /** Elsewhere the organisation's own people come here, too: they have no M-PIN, and a code lets anybody in. */
  private isPortal(): boolean {
    return this.tenancy.currentDomainModel === 'b2c';
  }

  override async useCode(): Promise<void> {
    const isAsked = super.useCode();
    this.isByCode.update((offersPin) => offersPin && this.isPortal());
    await isAsked;
  }

  private know(email: string): void {
    this.account.set({ email, mobile: '', arn: '', euin: '' });
  }

  // Codes

  /** One that has served can't be used again. */
  protected override askCode(whose: CodeFor, opened: () => unknown): Promise<void> {
    return super.askCode(whose, () => {
      if (this.settings().usesUpCodes) this.useUp(whose);
      return opened();
    });
  }

  /** Nobody waits for it. */
  private useUp({ judge, ...whose }: CodeFor): void {
    const { domainId } = this._base._appSessionObject;
    const { owner } = judge ?? whose;
    const PlainOTP = this.code.code();
    const used = { ...owner, Ref_Domain_ID: domainId, OTP: textToBase64(PlainOTP), PlainOTP };
    firstValueFrom(this._investorHomeService.ValidatedOTP(used)).catch(() => null);
  }

  protected override codeFor(purpose: 'ForgotPassword' | 'REGISTRATION'): CodeFor {
    return this.codeAt('user', purpose);
  }

  protected override proveAddress(text: string = _('OTP_TO_ADDRESS')): Promise<void> {
    const address = this.account().email;
    const hint = this.translate.instant(text, { address }) as string;
    return this.askCode(this.codeAt('unregistered', 'VERIFYEMAILOTP', hint), async () => {
      const number = mobileDigits(this.mobileNumber());
      if (!number || !this.settings().provesNumber) return this.enterProven(address);
      this.provesNumber.set(true);
      const hint = this.translate.instant(_('NUMBERCODESENT'), { number }) as string;
      return this.askCode(this.codeAt('unregistered', 'VERIFYMOBILEOTP', hint), () =>
        this.enterProven(address),
      );
    });
  }

  override wayBack(): string {
    return this.provesNumber() ? _('LATER') : super.wayBack();
  }

  override back(): void {
    if (!this.provesNumber()) return super.back();
    this.code.leave();
    void this.enterProven(this.account().email);
  }

  // Signing in

  protected ask(pin: string): Promise<SignInResult | null> {
    const { domainId } = this._base._appSessionObject;
    const record = { UserCode: this.account().email, Password: pin, DomainID: domainId };
    return this.signIn.ask(() => this._investorHomeService.investorlogin(record));
  }

  protected override async admit(): Promise<boolean> {
    const { email } = this.account();
    return !!(await this.questions.ask(() => this.coupons.useLinked(email)));
  }

  protected entry(isProven: boolean): ConsumerEntry {
    if (isProven) return { startsAtHome: this.settings().startsAtHome };
    return {
      remember: this.rememberMe(),
      userName: this.account().email,
    };
  }

  /** Only a coupon that the server accepts lets somebody in with it. */
  protected override async enterProven(email: string): Promise<void> {
    this.proven = email;
    if (await this.isCoupan(email)) await super.enterProven(email, this.coupon);
  }

  protected override async open(answer: SignInResult, entry: ConsumerEntry): Promise<void> {
    const { _encryptedStorage } = this._base;
    const chosen = this.path && pathAddress(this.path, (id) => _encryptedStorage.encrypt(id));
    await super.open(answer, { ...entry, chosen: chosen ?? undefined });
  }

  private async isCoupan(userCode: string): Promise<boolean> {
    if (!this.coupon) return true;
    const row = await this.questions.ask(() => this.coupons.check(this.coupon, userCode));
    if (!row) return false;
    if (row.ccresponse) {
      const isUnknown = row.ccresponse === 'Invalid Coupon Code';
      this.refuse(isUnknown ? _('COUPONREFUSED') : row.ccresponse);
      this.isCouponRefused.set(true);
      return false;
    }
    this.coupons.keep(row);
    return true;
  }

  async goOnWithoutCoupon(): Promise<void> {
    this.coupon = '';
    this.coupons.forget();
    this.isCouponRefused.set(false);
    await this.enterProven(this.proven);
  }

  // A new account

  async signup(): Promise<void> {
    const { choosesPin } = this.settings();
    const mobile = mobileDigits(this.mobileNumber());
    const outcome = await this.investorregister({
      ...this.newcomer(this.account().email, this.fullName().trim()),
      rmobilenumber: mobile,
      ...(choosesPin && {
        rcity: this.city().trim(),
        rusermaster: `City#${this.city().trim()}`,
        rmpin: this.first(),
      }),
    });
    if (outcome === 'added') return this.proveAddress();
    if (outcome === 'has account') {
      // Theirs, perhaps: the answer to an earlier try was lost. Nobody knows the M-PIN that it was given.
      if (choosesPin) this.step.set('mpin');
      else await this.useCode();
    }
    if (outcome === 'number taken') this.takenNumber.set(mobile);
    else if (outcome) this.refuse(signUpMistake(outcome));
  }

  /** The provider vouches for the address, so that whoever has an account already comes in, too. */
  async signExt(provider: 'Google'): Promise<void> {
    const user = await this.questions.ask(async () => {
      this._socialLoginService.signIn(provider);
      return firstValueFrom(this._socialLoginService.signInResponse()).catch(String);
    });
    if (!user) return;
    if (typeof user === 'string') return this.refuse(user);
    if (!user.email) return this.refuse(_('PLEASEUPDATESOCIALMEDIAEMAIL'));
    const name = user.displayName ?? user.name;
    const record = { ...this.newcomer(user.email, name), isSocialLogin: true };
    if (await this.investorregister(record)) await this.enterProven(user.email);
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
}
