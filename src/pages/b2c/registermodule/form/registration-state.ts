import { computed, inject, Injectable, signal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { Switches } from '@/appservices';
import { CodeService, requestMistake, verdictMistake } from '@/auth/codes/codes.module';
import type { SignInReply } from '@/auth/session/session.module';
import { BaseComponentHelper } from '@/core/base';
import {
  B2cRegistrationService,
  ConsumerSignIn,
  Questions,
} from '../../consumerservices/consumer-services.module';

/** What the server has accepted. What is typed afterwards changes nothing about it. */
export interface NewAccount {
  email: string;
  pin: string;
  mobile: string;
  /** A distributor's codes, with their prefixes. */
  arn: string;
  euin: string;
}

/** What the contact form begins with. */
export type Contact = Record<'FirstName' | 'LastName' | 'MobileNo' | 'EmailID', string>;

/**
 * From a form to a session: the details, the code that proves the address, and in. While the
 * organisation is in maintenance there is no code.
 */
@Injectable()
export abstract class RegistrationState {
  protected readonly _base = inject(BaseComponentHelper);
  protected readonly _registrationService = inject(B2cRegistrationService);
  protected readonly switches = inject(Switches);
  protected readonly translate = inject(TranslateService);
  private readonly codes = inject(CodeService);
  private readonly questions = new Questions();
  private readonly signIn = inject(ConsumerSignIn);

  readonly step = signal<'details' | 'code' | 'entering'>('details');
  readonly busy = this.questions.busy;
  /** The organisation's page template, in lower case. */
  readonly currentDomainModel = signal('');
  readonly isOffered = computed(() => /^template[56]$/.test(this.currentDomainModel()));
  /** The client firm's own form, not the usual one. */
  readonly isClientForm = computed(() => this.currentDomainModel() === 'template5');
  /** `rbtLoadMaintenanceMode`: only "ON" is. */
  readonly isInMaintenance = signal(false);
  readonly hasAgreed = signal(false);
  readonly code = signal('');
  readonly codeHint = signal('');
  protected readonly account = signal<NewAccount | null>(null);

  /** What leads back from the code, as a translation key. */
  abstract readonly wayBack: string;
  /** Sends the form once it is right. */
  abstract register(): Promise<void>;
  abstract contact(): Contact;
  protected abstract readonly codeFlag: string;
  protected abstract readonly asksForSetUp: boolean;
  protected abstract login(account: NewAccount): Observable<SignInReply>;
  /** The address is proven; `isComplete`: the server has ended the registration. */
  protected welcome?(isComplete: boolean): void;
  protected recordCode?(isRight: boolean): void;
  protected recordEntry?(account: NewAccount): void;

  async readMode(): Promise<void> {
    const [template, mode] = await Promise.all([
      this.switches.value('ddlTemplates'),
      this.switches.value('rbtLoadMaintenanceMode'),
    ]);
    this.isInMaintenance.set(mode.trim().toUpperCase() === 'ON');
    this.currentDomainModel.set(template.toLowerCase());
  }

  /** The server has accepted the account; `text` says where its code is. */
  protected async accept(account: NewAccount, text = ''): Promise<void> {
    this.account.set(account);
    if (this.isInMaintenance()) {
      await this.enter();
    } else {
      this.code.set('');
      this.codeHint.set(text);
      this.step.set('code');
    }
  }

  async sendCode(): Promise<void> {
    const account = this.account()!;
    const outcome = await this.run(() => this.codes.request('b2c', this.codeOwner(account)));
    if (!outcome) return;
    this.code.set('');
    if (outcome === 'sent') this.codeHint.set(this.sentText(account));
    else this.refuse(requestMistake(outcome));
    if (outcome === 'unknown user') this.step.set('details');
  }

  async validateOTP(): Promise<void> {
    const account = this.account()!;
    const verdict = await this.run(async () => {
      const verdict = await this.codes.check('b2c', this.code(), this.codeOwner(account));
      if (verdict === 'valid') {
        const isComplete = await this.isComplete(account);
        this.welcome?.(isComplete);
      }
      return verdict;
    });
    if (!verdict) return;
    const isRight = verdict === 'valid';
    this.recordCode?.(isRight);
    if (isRight) await this.enter();
    else this.refuse(verdictMistake(verdict));
  }

  /** Signs the new person in. It can be tried again from the step that shows meanwhile. */
  async enter(): Promise<void> {
    const account = this.account()!;
    this.step.set('entering');
    const answer = await this.run(
      async () => (await this.signIn.ask(() => this.login(account))) ?? { Message: '' },
    );
    if (!answer) return;
    if (answer.Message === 'PLEASE VALIDATE OTP') {
      // It was opened before the maintenance began.
      this.step.set('code');
      await this.sendCode();
    } else if (answer.Message === 'User Login Successful.') {
      this.recordEntry?.(account);
      const { asksForSetUp } = this;
      await this.run(() => this.signIn.enter(answer, { userName: account.email, asksForSetUp }));
    } else {
      this.refuse(_('TECHNICALISSUE'));
    }
  }

  /** Back to the details, whatever is on its way. */
  leaveCode(): void {
    this.questions.leave();
    this.step.set('details');
  }

  protected run<T>(question: () => Promise<T>): Promise<T | undefined> {
    return this.questions.ask(question);
  }

  protected refuse(text: string): void {
    this._base._alertService.error(text);
  }

  protected sentText({ email, mobile, arn }: NewAccount): string {
    const text = arn ? _('OTP_TO_EMAIL_AND_NUMBER') : _('OTP_TO_ADDRESS');
    return this.translate.instant(text, { address: email, number: mobile }) as string;
  }

  private async isComplete({ email }: NewAccount): Promise<boolean> {
    const { domainId } = this._base._appSessionObject;
    const answer = this._registrationService.validateRegisterationOTP(domainId, email, 'VALIDATE');
    const said = await firstValueFrom(answer).catch(() => '');
    return String(said).trim().toUpperCase() === 'VALIDATE';
  }

  private codeOwner({ email }: NewAccount) {
    return {
      RequestedID: email,
      RequestedBy: 'USEREMAIL',
      Type: 'REGISTRATION',
      Flag: this.codeFlag,
    } as const;
  }
}
