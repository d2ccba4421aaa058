import { computed, inject, Injectable, type Signal, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { MultiTenancy, Switches } from '@/appservices';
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
import type { SignInReply, SignInResult } from '@/auth/session/session.module';
import { BaseComponentHelper } from '@/core/base';
import {
  B2cAuthService,
  ConsumerSignIn,
  Questions,
} from '../consumerservices/consumer-services.module';
import { refusalOf, standingOf } from './standing';

/** Where somebody stands on the way in. */
export type Step = 'who' | 'registration code' | 'mpin' | 'mpin code' | 'new mpin' | 'entering';

/** Whom the server knows. What somebody types afterwards doesn't change who it is. */
export interface Account {
  /** An investor's address. */
  userCode: string;
  /** A distributor's codes, with their prefixes. */
  arn: string;
  euin: string;
  /** Where codes go, and whose M-PIN is set. */
  email: string;
  mobile: string;
}

export type Moment = 'known' | 'unknown' | 'signed in' | 'refused' | 'forgotten' | 'back';

/**
 * A panel of the sign-in pop-up. Whoever has said who they are gets in with an M-PIN. Those who have
 * none set one first, once a code has shown that the account is theirs.
 */
@Injectable()
export abstract class PanelState {
  protected readonly _base = inject(BaseComponentHelper);
  protected readonly _authService = inject(B2cAuthService);
  private readonly codes = inject(CodeService);
  private readonly passwords = inject(PasswordChange);
  private readonly questions = new Questions();
  private readonly route = inject(ActivatedRoute);
  private readonly signIn = inject(ConsumerSignIn);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  private readonly translate = inject(TranslateService);

  readonly step = signal<Step>('who');
  readonly busy = this.questions.busy;
  /** The next visit begins with this account's address or codes. */
  readonly remember = signal(false);
  readonly pin = signal('');
  readonly code = signal('');
  /** Says where a code went; empty when none did. */
  readonly codeHint = signal('');
  readonly first = signal('');
  readonly second = signal('');
  /** Mistakes show once somebody has tried to go on. */
  readonly tried = signal(false);
  readonly pinMistake = computed(() => (fourDigits.test(this.pin()) ? '' : _('MPINRULE')));
  readonly couponMistake: Signal<string> = signal('');
  readonly mistakes = computed(() =>
    passwordMistakes(this.first(), this.second(), fourDigits, true),
  );

  protected readonly account = signal<Account>({
    userCode: '',
    arn: '',
    euin: '',
    email: '',
    mobile: '',
  });
  readonly name = computed(() => {
    const { userCode, arn, euin } = this.account();
    return userCode || `${arn} · ${euin}`;
  });
  /** Whose account that is, as far as the server tells. */
  readonly owner = signal('');

  /** Has somebody said who they are? */
  abstract readonly isNamed: Signal<boolean>;
  /** Asks the server how the account of whoever has said who they are stands. */
  abstract check(): Promise<void>;
  /** Opens the page where newcomers register. */
  abstract register(): void;
  /** Signs in with an M-PIN; without one the server says how the account stands. */
  protected abstract ask(account: Account, pin: string, advanced: boolean): Observable<SignInReply>;
  /** A registration has just ended. */
  protected abstract welcome(): void;
  /** The last word before the session opens. */
  protected abstract admit(answer: SignInResult): Promise<boolean>;
  /** The server doesn't know this account. */
  protected abstract meetStranger(): Promise<void> | void;
  protected abstract record(moment: Moment): void;

  protected async identify(account: Account): Promise<void> {
    const answer = await this.run(() => this.signIn.ask(() => this.ask(account, '', false)));
    if (!answer) return;
    const { Email, MobileNumber, Message } = answer;
    const email = account.email || Email || '';
    this.account.set({ ...account, email, mobile: MobileNumber || '' });
    const standing = standingOf(Message);
    if ('mistake' in standing) {
      this.refuse(standing.mistake);
    } else if (standing.next === 'registration') {
      this.record('unknown');
      await this.meetStranger();
    } else {
      this.step.set(standing.next);
      if (standing.next === 'mpin') this.record('known');
      else if (standing.next === 'mpin code') await this.expectFirstCode();
      else await this.sendCode();
    }
  }

  /** The code for a first M-PIN. */
  protected expectFirstCode(): Promise<void> {
    return this.sendCode();
  }

  async forgot(): Promise<void> {
    this.record('forgotten');
    this.step.set('mpin code');
    await this.sendCode();
  }

  async sendCode(): Promise<void> {
    const outcome = await this.run(() => this.codes.request('b2c', this.codeOwner()));
    if (!outcome) return;
    this.code.set('');
    if (outcome === 'sent') this.tellWhereCodeWent();
    else this.refuse(requestMistake(outcome));
  }

  async checkCode(): Promise<void> {
    const isRegistration = this.step() === 'registration code';
    const verdict = await this.run(async () => {
      const verdict = await this.codes.check('b2c', this.code(), this.codeOwner());
      if (isRegistration && verdict === 'valid' && (await this.isRegistered())) this.welcome();
      return verdict;
    });
    if (!verdict) return;
    if (verdict !== 'valid') {
      this.refuse(verdictMistake(verdict));
      return;
    }
    this.step.set(isRegistration ? 'mpin' : 'new mpin');
    this._base._alertService.success(_('VALID_OTP'));
  }

  /** Sets the M-PIN that was typed twice, and signs in with it. */
  async setPin(): Promise<void> {
    const pin = this.first();
    const { arn, email } = this.account();
    const outcome = await this.run(async () => {
      const outcome = await this.passwords.change({ email }, pin);
      // A distributor's registration ends with the first M-PIN.
      if (outcome === 'changed' && arn) await this.isRegistered();
      return outcome;
    });
    if (!outcome) return;
    const text = changeText(outcome, true);
    if (outcome === 'changed') {
      // Should the sign-in fail now, it can be tried again from here.
      this.pin.set(pin);
      this.step.set('mpin');
      await this.enter();
    } else if (outcome === 'mailed') {
      this.step.set('mpin');
      this._base._alertService.success(text);
    } else {
      this.refuse(text);
    }
  }

  async enter(): Promise<void> {
    const [account, pin] = [this.account(), this.pin()];
    const answer = await this.run(async () => {
      const advanced = (await this.switches.value('rbtAPIRequestMode')) === 'Advance';
      return this.signIn.ask(() => this.ask(account, pin, advanced));
    });
    if (!answer) return;
    const refusal = refusalOf(answer.Message);
    if (refusal) {
      this.record('refused');
      this.refuse(refusal);
    } else if (await this.admit(answer)) {
      await this.open(answer);
    }
  }

  /** Has the server ended a registration whose code was right? */
  private async isRegistered(): Promise<boolean> {
    const { domainId } = this._base._appSessionObject;
    const { email } = this.account();
    const answer = this._authService.validateRegisterationOTP(domainId, email, 'VALIDATE');
    const said = await firstValueFrom(answer).catch(() => '');
    return String(said).trim().toUpperCase() === 'VALIDATE';
  }

  private async open(answer: SignInResult): Promise<void> {
    this.record('signed in');
    this.step.set('entering');
    // A partner's, when a coupon has led here.
    this.tenancy.loadLogoManagement();
    const opened = await this.run(() =>
      this.signIn.enter(answer, {
        remember: this.remember(),
        userName: this.account().userCode,
        returnUrl: this.route.snapshot.queryParamMap.get('returnUrl') ?? '',
        asksForSetUp: true,
      }),
    );
    if (opened === undefined) this.step.set('mpin');
  }

  /** Back to the question who it is, whatever is on its way. */
  leave(): void {
    this.questions.leave();
    this.owner.set('');
    for (const typed of [this.pin, this.code, this.codeHint, this.first, this.second])
      typed.set('');
    this.step.set('who');
    this.record('back');
  }

  protected run<T>(question: () => Promise<T>): Promise<T | undefined> {
    return this.questions.ask(question);
  }

  protected isAddress(text: string): boolean {
    return new RegExp(this._base._commonService.patternEmail).test(text.trim());
  }

  protected refuse(text: string): void {
    this._base._alertService.error(text);
  }

  protected tellWhereCodeWent(): void {
    const { email, mobile } = this.account();
    const address = maskedAddress(email);
    const number = mobile && this._base._commonService.maskMobileNO(3, 2, mobile);
    const text = mobile ? _('OTP_TO_EMAIL_AND_NUMBER') : _('OTP_TO_ADDRESS');
    this.codeHint.set(this.translate.instant(text, { address, number }) as string);
  }

  private codeOwner(): CodeOwner {
    const purpose = this.step() === 'registration code' ? 'REGISTRATION' : 'ForgotPassword';
    return {
      RequestedID: this.account().email,
      RequestedBy: 'USEREMAIL',
      Type: purpose,
      Flag: purpose,
    };
  }
}
