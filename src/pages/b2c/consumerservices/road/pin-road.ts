import {
  computed,
  inject,
  Injectable,
  linkedSignal,
  type Signal,
  signal,
  type WritableSignal,
} from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import {
  type CodeFor,
  CodeNotice,
  CodeStep,
  maskedAddress,
  Questions,
} from '@/auth/codes/codes.exports';
import {
  changeMistake,
  fourDigits,
  PasswordChange,
  passwordMistakes,
  tooLate,
} from '@/auth/password/password.exports';
import {
  ForeignReplyError,
  outcomeOf,
  type SignInResult,
  SignInSession,
} from '@/auth/session/session.exports';
import { BaseComponentHelper } from '@/core/base';
import type { NewPassword } from '@/ui/new-password.component';
import { type ConsumerEntry, ConsumerSignIn } from '../consumer-sign-in';
import { InvestorHomeService } from '../investor-home-service';
import { refusalOf, success, unproven } from './standing';

/** Where somebody stands whom the server knows. */
export type RoadStep = 'code' | 'mpin' | 'new mpin' | 'entering';

/** Whom the server knows. What somebody types afterwards doesn't change who it is. */
export interface Account {
  /** Where codes go, and whose M-PIN is set. */
  email: string;
  mobile: string;
  /** A distributor's codes, with their prefixes; both empty for investors. */
  arn: string;
  euin: string;
}

const nobody: Account = { email: '', mobile: '', arn: '', euin: '' };

export type Moment =
  | 'known'
  | 'unknown'
  | 'right code'
  | 'wrong code'
  | 'signed in'
  | 'refused'
  | 'forgotten'
  | 'back';

/**
 * The one way of consumers into the portal: an M-PIN or a code, where there is none a new M-PIN, and in.
 * `Start` is the step of a page's own from which people come, and to which they can go back.
 */
@Injectable()
export abstract class PinRoad<Start extends string> implements NewPassword {
  protected readonly _base = inject(BaseComponentHelper);
  protected readonly translate = inject(TranslateService);
  protected readonly codeNotice = inject(CodeNotice);
  private readonly home = inject(InvestorHomeService);
  private readonly passwords = inject(PasswordChange);
  private readonly session = inject(SignInSession);
  protected readonly signIn = inject(ConsumerSignIn);

  readonly questions = new Questions();
  readonly busy = this.questions.busy;
  readonly code = new CodeStep(this.questions);
  readonly account = signal(nobody);
  readonly step: WritableSignal<Start | RoadStep>;
  /** From where a code was asked for. */
  private readonly origin: WritableSignal<Start | 'mpin'>;
  /** What a right code opens. */
  private opened: () => unknown = () => undefined;

  readonly pin = signal('');
  readonly first = signal('');
  readonly second = signal('');
  /** The server has taken a new M-PIN, whatever becomes of the sign-in with it. */
  readonly isPinSet = linkedSignal({ source: this.account, computation: () => false });
  /** Mistakes show once somebody has tried to go on. */
  readonly tried = signal(false);
  readonly pinMistake = computed(() => (fourDigits.test(this.pin()) ? '' : _('MPINRULE')));
  readonly mistakes = computed(() =>
    passwordMistakes(this.first(), this.second(), fourDigits, true),
  );

  /** Nothing else that stands beside the M-PIN is missing. */
  readonly isReady: Signal<boolean> = signal(true);

  /** Under which name password managers keep the M-PIN. */
  readonly name = computed(() => {
    const { arn, euin, email } = this.account();
    return arn ? `${arn} · ${euin}` : email;
  });
  /** Whose account that is, as far as the server tells. */
  readonly owner = signal('');
  /** A code is enough to get in. */
  readonly offersCode: boolean = false;
  /** Such a code is on its way. */
  readonly isByCode = signal(false);
  /** What leads back to the start, as a translation key. */
  protected readonly wayToStart: string = _('BACK');

  readonly isAtStart = computed(() => this.step() === this.start);

  constructor(private readonly start: Start) {
    this.step = signal<Start | RoadStep>(start);
    this.origin = signal<Start | 'mpin'>(start);
  }

  /** Signs in with an M-PIN. */
  protected abstract ask(pin: string): Promise<SignInResult | null>;
  /** How the session opens; `isProven`: after a code or an outside provider, without an M-PIN. */
  protected abstract entry(isProven: boolean): ConsumerEntry;

  /** A registration has just ended. */
  protected welcome?(): void;

  /** The last word before the session opens. */
  protected admit?(answer: SignInResult): Promise<boolean>;

  /** For the analytics services. */
  protected record?(moment: Moment): void;

  // Codes

  /** To the step of a code, and what it opens. With `isSent` the server has mailed it already. */
  protected async askCode(whose: CodeFor, opened: () => unknown, isSent = false): Promise<void> {
    const from = this.step();
    if (from !== 'code' && from !== 'new mpin' && from !== 'entering') this.origin.set(from);
    this.opened = opened;
    this.isByCode.set(false);
    this.step.set('code');
    if (isSent) this.code.expect(whose);
    else await this.code.ask(whose);
  }

  async checkCode(): Promise<void> {
    const verdict = await this.code.check();
    if (!verdict) return;
    this.record?.(verdict === 'valid' ? 'right code' : 'wrong code');
    if (verdict === 'valid') await this.opened();
  }

  /** A new M-PIN for whoever has forgotten theirs, or has none yet. */
  protected askPinCode(isSent = false): Promise<void> {
    return this.askCode(this.codeFor('ForgotPassword'), () => this.step.set('new mpin'), isSent);
  }

  /** The first code of an account, which ends its registration. `hint`: where it is, when it is mailed already. */
  protected proveAddress(hint = ''): Promise<void> {
    const whose = this.codeFor('REGISTRATION');
    const end = async () => {
      const isRegistered = await this.questions.ask(() => this.isRegistered());
      if (isRegistered === undefined) return;
      if (isRegistered) this.welcome?.();
      this.step.set('mpin');
      if (this.pin()) await this.enter();
    };
    return this.askCode({ ...whose, ...(hint && { hint }) }, end, hint !== '');
  }

  async forgot(): Promise<void> {
    this.record?.('forgotten');
    await this.askPinCode();
  }

  async useCode(): Promise<void> {
    const { email } = this.account();
    const isAsked = this.askCode(this.codeAt('user', 'LOGINWITHOTP'), () =>
      this.enterProven(email),
    );
    this.isByCode.set(true);
    await isAsked;
  }

  /** Rather than by the code that is on its way. */
  usePin(): void {
    this.code.leave();
    this.step.set('mpin');
  }

  protected codeFor(purpose: 'ForgotPassword' | 'REGISTRATION'): CodeFor {
    const RequestedID = this.account().email;
    const owner = { RequestedID, RequestedBy: 'USEREMAIL', Type: purpose, Flag: purpose } as const;
    return { desk: 'b2c', owner, hint: this.sentText() };
  }

  /** From a desk that knows people by their address: a request names it once more than a check. */
  protected codeAt(
    desk: 'user' | 'unregistered',
    Flag: string,
    hint: string = this.sentText(),
  ): CodeFor {
    const { email } = this.account();
    const owner = { UserCode: email, UserEmail: email, Flag, Ref_User_ID: 0 } as const;
    return { desk, owner: { ...owner, RequestedID: email }, judge: { desk, owner }, hint };
  }

  protected sentText(): string {
    const { email, mobile } = this.account();
    const number = mobile && this._base._commonService.maskMobileNO(3, 2, mobile);
    return this.codeNotice.named(maskedAddress(email), number);
  }

  /** Has the server ended a registration whose code was right? */
  private async isRegistered(): Promise<boolean> {
    const { domainId } = this._base._appSessionObject;
    const answer = this.home.validateRegisterationOTP(domainId, this.account().email, 'VALIDATE');
    const said = await firstValueFrom(answer).catch(() => '');
    return String(said).trim().toUpperCase() === 'VALIDATE';
  }

  // The M-PIN, and in

  /** Sets the M-PIN that was typed twice, and signs in with it. */
  async setPin(): Promise<void> {
    const pin = this.first();
    const { arn, email } = this.account();
    const outcome = await this.questions.ask(async () => {
      const outcome = await this.passwords.change({ email }, pin);
      // A distributor's registration ends with the first M-PIN.
      if (outcome === 'changed' && arn) await this.isRegistered();
      return outcome;
    });
    if (!outcome) return;
    const mistake = changeMistake(outcome, true);
    if (mistake === tooLate) {
      this.code.lapse();
      this.step.set('code');
    } else if (mistake) {
      this.refuse(mistake);
    } else {
      // Should the sign-in fail now, it can be tried again from here.
      this.isPinSet.set(true);
      this.step.set('mpin');
      if (outcome === 'mailed') return;
      this.pin.set(pin);
      await this.enter();
    }
  }

  async enter(): Promise<void> {
    const pin = this.pin();
    const answer = await this.questions.ask(() => this.ask(pin));
    if (answer === undefined) return;
    if (answer?.Message === unproven) return this.proveAddress();
    const refusal = refusalOf(answer?.Message);
    if (refusal) {
      // Whoever is kept out has not mistyped anything.
      if (!['USERLOCKED', 'USERINACTIVE'].includes(refusal)) this.record?.('refused');
      this.refuse(refusal);
    } else if ((await this.admit?.(answer!)) !== false) {
      await this.open(answer!, this.entry(false));
    }
  }

  /** For somebody who has proven an address, by a code or at an outside provider. */
  protected async enterProven(emailID: string, coupon = ''): Promise<void> {
    const text = (key: enAppSession) => this._base._appSessionObject.text(key);
    const call = () =>
      this.home.sSOLoginInMobile_v2(
        { emailID },
        text(enAppSession.apiId),
        text(enAppSession.apiSecretKey),
        coupon,
      );
    const answer = await this.questions.ask(() =>
      this.session.ask(call).catch((error: Error) => {
        if (!(error instanceof ForeignReplyError)) this.session.log(error.message, 'FAILED');
        throw error;
      }),
    );
    if (answer === undefined) return;
    if (answer?.Message === success) {
      await this.open(answer, this.entry(true));
      return;
    }
    const { text: why, status, isError } = outcomeOf(answer?.Message);
    this.session.log(answer?.Message || 'SSOLOGINFAIL', status);
    if (isError) {
      const told = new Error(this.translate.instant(why) as string);
      const place = ['ADFS SSO', 'ADFSTOKEN.component', 'initialize'] as const;
      this._base._globalErrorHandler.logError(told, ...place);
    }
    this.refuse(why);
  }

  protected async open(answer: SignInResult, entry: ConsumerEntry): Promise<void> {
    const before = this.step();
    this.record?.('signed in');
    this.step.set('entering');
    if (!(await this.questions.ask(() => this.signIn.enter(answer, entry)))) this.step.set(before);
  }

  /** Where `back` leads, as a translation key. */
  wayBack(): string {
    const isFromStart = this.step() === 'mpin' || this.origin() === this.start;
    return isFromStart ? this.wayToStart : _('BACK');
  }

  /** One step back, whatever is on its way. */
  back(): void {
    const to = this.step() === 'mpin' ? this.start : this.origin();
    this.code.leave();
    this.step.set(to);
    if (to === this.start) this.record?.('back');
  }

  protected refuse(text: string): void {
    this._base._alertService.error(text);
  }
}
