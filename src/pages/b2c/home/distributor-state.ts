/*
 * Holds what a distributor types and leads them through sign-in on top of the steps of
 * `PanelState`. The constructor fills the fields from remembered codes, from what a newcomer typed
 * before, or from the address. `check` puts the codes into their full form and has them
 * identified; `login` sends the account with the M-PIN, and `admit` then settles the coupon and
 * stores what is to be remembered. Codes that the server doesn't know lead through `meetStranger`
 * to the registration, which gets them by way of `unknownDistributor` and the route.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import type { CodeFor } from '@/auth/codes/codes.exports';
import type { SignInResult } from '@/auth/session/session.exports';
import { textToBase64 } from '@/wire/base64';
import {
  B2cLoginService,
  B2cRegistrationService,
  type ConsumerEntry,
  mobileDigits,
  mobileMistake,
  paddedCode,
  partnerCode,
  partnerDigits,
  PartnerKind,
  personCode,
  personField,
  PersonKind,
  typedCodes,
} from '../consumerservices/consumer-services.exports';
import type { Account, Moment } from '../consumerservices/pin-road.exports';
import { unknownDistributor } from '../consumerservices/public-calls.exports';
import { couponOfAddress, remembered } from './entries';
import { PanelState } from './panel-state';

/**
 * What the analytics services hear of each moment. A moment without an entry is not logged, since
 * `record` returns early.
 */
const events: Partial<Record<Moment, readonly [name: string, status: string]>> = {
  known: ['login_validate_success', 'SUCCESS'],
  unknown: ['login_validate_failure', 'Failure'],
  'signed in': ['login_login_success', 'Successful'],
  refused: ['login_login_failure', 'Failure'],
  forgotten: ['forgot_mpin', 'Click'],
  back: ['Reset', 'Click'],
};

/** A distributor, who is known by a partner code and by who they are at that partner. */
@Injectable()
export class DistributorState extends PanelState {
  private readonly _loginService = inject(B2cLoginService);
  private readonly _registrationService = inject(B2cRegistrationService);

  readonly kind = signal(PartnerKind.ARN);
  /** The partner code; its prefix doesn't count. */
  readonly digits = signal('');
  readonly personKind = signal(PersonKind.Email);
  readonly person = signal('');
  /** The coupon field is open. */
  readonly hasCoupon = signal(false);
  readonly coupon = signal('');
  readonly isCouponRefused = signal(false);

  readonly codeMistake = computed(() =>
    partnerDigits(this.digits()) ? '' : _('PARTNERCODEREQUIRED'),
  );
  /**
   * Each kind has its own rule: an address must look like one, a mobile number is judged by
   * `mobileMistake`, and an EUIN only must not be empty.
   */
  readonly personMistake = computed(() => {
    const typed = this.person().trim();
    switch (this.personKind()) {
      case PersonKind.Email:
        return this.isAddress(typed) ? '' : _('ENTEREMAIL');
      case PersonKind.Mobile:
        return mobileMistake(typed);
      case PersonKind.EUIN:
        return typed ? '' : _('EUINNOREQUIRED');
    }
  });
  readonly isNamed = computed(() => !this.codeMistake() && !this.personMistake());
  /**
   * The order matters: a closed field has no mistake, an empty one is missing its coupon, and only
   * a filled one can show a refusal.
   */
  readonly couponMistake = computed(() => {
    if (!this.hasCoupon()) return '';
    if (!this.coupon().trim()) return _('COUPONMISSING');
    return this.isCouponRefused() ? _('COUPONREFUSED') : '';
  });

  /**
   * Looks at the coupon alone; whether the codes are complete is told by `isNamed`.
   */
  override readonly isReady = computed(() => !this.couponMistake());

  constructor() {
    super();
    const text = (key: enAppSession) => this._base._appSessionObject.text(key);
    const isRemembered = remembered() === 'distributor';
    // Read before it is emptied in the next line, so what was typed fills the form once and
    // doesn't come back at a later visit.
    const stranger = unknownDistributor();
    unknownDistributor.set(null);
    if (isRemembered || stranger) {
      // What a newcomer has just typed goes before the codes remembered from an earlier sign-in.
      const codes = stranger?.typed ?? typedCodes(text(enAppSession.arn), text(enAppSession.euin));
      this.kind.set(codes.kind);
      this.digits.set(codes.digits);
      this.personKind.set(codes.personKind);
      this.person.set(codes.person);
    }
    if (isRemembered) {
      this.remember.set(true);
      this.coupon.set(text(enAppSession.typedCoupon));
    }
    // A coupon in the address replaces the remembered one; without it, `||` keeps what is there.
    // Either way a coupon opens the field.
    this.coupon.update((coupon) => couponOfAddress() || coupon);
    this.hasCoupon.set(this.coupon() !== '');
  }

  /**
   * A refusal holds only for the text that was refused, so typing anything takes it back.
   */
  typeCoupon(typed: string): void {
    this.coupon.set(typed);
    this.isCouponRefused.set(false);
  }

  /**
   * Opens or closes the field and empties it both ways, so a closed field never keeps a coupon
   * from here.
   */
  havecoupancode(): void {
    this.hasCoupon.update((has) => !has);
    this.typeCoupon('');
  }

  async check(): Promise<void> {
    // The fields are brought into their full form before `typed` reads them, so what is shown and
    // what is sent agree.
    this.digits.update((typed) => paddedCode(partnerDigits(typed)));
    if (this.personKind() === PersonKind.Mobile) this.person.update(mobileDigits);
    await this.identify(this.typed());
    // A step other than `who` means that the codes were taken further. The name is only an extra,
    // so nothing waits for it.
    if (this.step() !== 'who') void this.getdistributor(this.account().arn);
  }

  /** Shows whose code it is. The form goes on without it. */
  private async getdistributor(code: string): Promise<void> {
    const { domainId } = this._base._appSessionObject;
    const answer = this._registrationService.getDistributorDetails(domainId, 'ARN', code);
    // A failed call gives an empty list, and `found` is then undefined, as for a code without a
    // record.
    const [found] = await firstValueFrom(answer).catch(() => []);
    // The account may have changed while the answer was on its way; a name for the former code is
    // then dropped.
    if (found && code === this.account().arn) this.owner.set(found.DistributorName);
  }

  register(): void {
    void this._base._loggingService.setEventslog('event_register_registerhere', 'Success');
    this.openRegistration();
  }

  choosePartnerKind(kind: PartnerKind): void {
    this.kind.set(kind);
    this.log(kind === PartnerKind.ARN ? 'arn' : 'ria', 'SUCCESS');
  }

  choosePersonKind(kind: PersonKind): void {
    this.personKind.set(kind);
    // The text was typed for the former kind, an address for instance, and would not fit the new
    // one.
    this.person.set('');
    // Picked by the number of the kind, so the rows must stand in the order of `PersonKind`: 2
    // gives `mobile` and `Mobile`.
    const [name, label] = [
      ['e-mail', 'E-mail'],
      ['euin', 'EUIN'],
      ['mobile', 'Mobile'],
    ][kind]!;
    this.log(name!, 'SUCCESS', label);
  }

  protected login({ arn, euin }: Account, pin: string, advanced: boolean) {
    const { domainId } = this._base._appSessionObject;
    return this._authService.login_v2('', pin, domainId, arn, euin, advanced);
  }

  protected override entry(): ConsumerEntry {
    return { ...super.entry(), person: this.account().euin };
  }

  /** The server checks their codes as those of a registration, also the one for a new M-PIN. */
  protected override codeFor(purpose: 'ForgotPassword' | 'REGISTRATION'): CodeFor {
    // Only `judge` differs from what the base class gives: its owner gets the type `REGISTRATION`,
    // even when the purpose is `ForgotPassword`.
    const { desk, owner, hint } = super.codeFor(purpose);
    return { desk, owner, judge: { desk, owner: { ...owner, Type: 'REGISTRATION' } }, hint };
  }

  protected override welcome(): void {
    const { arn, euin, email } = this.account();
    // The mail names the codes as people type them.
    const { digits, person } = typedCodes(arn, euin);
    const mail = this._registrationService.sendEmail({
      EUIN: person,
      EmailID: email,
      ARN: digits,
      Ref_Domain_ID: this._base._appSessionObject.domainId,
      UserCode: email,
      UserType: 'distributor',
      Password: '',
    });
    // Nobody waits for it.
    firstValueFrom(mail).catch(() => null);
  }

  /** Only a coupon that the server accepts lets somebody in with it. */
  protected override async admit({ Email = '' }: SignInResult): Promise<boolean> {
    // A coupon counts only while its field is open; spaces alone count as none.
    const coupon = this.hasCoupon() ? this.coupon().trim() : '';
    // Without a coupon, one kept from before must not stay in force.
    if (!coupon) this.coupons.forget();
    else if (!(await this.useCoupon(coupon, Email))) return false;
    const isRemembered = this.remember();
    // The values are written in either case: who doesn't want to be remembered has the former ones
    // replaced by 0, false or an empty text. A refused coupon returns earlier and leaves them
    // untouched.
    this.store('qmyARNtype', isRemembered ? this.kind() : 0);
    this.store('qmyEUINtype', isRemembered ? this.personKind() : 0);
    this.store('couponCodeRequired', isRemembered && coupon !== '');
    this.store('typedCoupon', isRemembered ? coupon : '');
    return true;
  }

  private async useCoupon(coupon: string, email: string): Promise<boolean> {
    // No row means that the question brought no answer, and nobody is let in on that.
    const row = await this.questions.ask(() => this.coupons.check(coupon, email));
    if (!row) return false;
    const isUnknown = row.ccresponse === 'Invalid Coupon Code';
    // The field may have changed during the check. If A was asked about and B now stands there, B
    // is not marked as refused.
    if (isUnknown) this.isCouponRefused.set(this.coupon().trim() === coupon);
    else if (row.ccresponse) this.refuse(row.ccresponse);
    else this.coupons.keep(row);
    // An empty `ccresponse` is the sign of an accepted coupon; any text in it is a refusal.
    return !row.ccresponse;
  }

  /** Once the server has counted them, newcomers find the registration with their codes filled in. */
  protected async meetStranger(): Promise<void> {
    const { arn, euin } = this.account();
    const { domainId } = this._base._appSessionObject;
    const count = this._loginService.Checktempdata('DISTRIBUTOR', domainId, '', arn, euin);
    // Undefined means that the question got no answer; the form then stays where it is.
    if ((await this.questions.ask(() => firstValueFrom(count))) === undefined) return;
    // Set before the navigation, so that the next page finds it. `page` keeps the address that
    // they came from.
    unknownDistributor.set({
      typed: {
        kind: this.kind(),
        digits: this.digits(),
        personKind: this.personKind(),
        person: this.person(),
      },
      name: this.name(),
      page: this._base._navigation.router.url,
    });
    this.openRegistration();
  }

  /**
   * Each of the four texts is encoded by itself and becomes its own segment of the route, so their
   * order must fit what the route expects. The kind travels as a number in the third.
   */
  private openRegistration(): void {
    const texts = [
      `ARN-${partnerDigits(this.digits())}`,
      'ref-undefined',
      String(this.kind()),
      `E-${this.person().trim()}`,
    ];
    this._base._navigation.navigate(['b2cdistributor', ...texts.map(textToBase64)]);
  }

  protected override record(moment: Moment): void {
    const [name, status] = events[moment] ?? [];
    if (!name || !status) return;
    const { arn, euin } = this.typed();
    // The moments `forgotten` and `back` are logged without codes. The others carry the partner
    // code, and the person under the name that `personField` picks for that sort of code.
    const isNamed = moment !== 'forgotten' && moment !== 'back';
    this.log(name, status, '', isNamed ? { arn, [personField(euin)]: euin } : {});
  }

  private log(name: string, status: string, label = '', data = {}): void {
    void this._base._loggingService.setEventslog(`event_distributor_${name}`, status, label, data);
  }

  /**
   * Builds the account from the fields as they stand now. `email` is filled only when the person's
   * code holds an "@"; for an EUIN or a mobile number it stays empty.
   */
  private typed(): Account {
    const euin = personCode(this.person());
    const email = euin.includes('@') ? euin : '';
    return { arn: partnerCode(this.kind(), this.digits()), euin, email, mobile: '' };
  }

  /**
   * Takes the name of an `enAppSession` member and not its value, so a misspelt key doesn't
   * compile.
   */
  private store(key: keyof typeof enAppSession, value: string | number | boolean): void {
    this._base._encryptedStorage.set(enAppSession[key], value);
  }
}
