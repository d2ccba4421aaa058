import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { Switches } from '@/appservices';
import type { SignInReply, SignInResult } from '@/auth/session/session.module';
import { type PageLayout, pageLayout } from '@/core/domain/domain-facts';
import { keepsText } from '@/core/navigation/unsent-text';
import {
  B2cRegistrationService,
  type ConsumerEntry,
  Coupons,
} from '../../consumerservices/consumer-services.module';
import { type Account, PinRoad } from '../../consumerservices/pin-road.module';
import { isOfAccount } from './existing-account';
import type { FormEntries } from './form-entries';

/** What the contact form begins with. */
export type Contact = Record<
  'MessageQuery' | 'FirstName' | 'LastName' | 'MobileNo' | 'EmailID',
  string
>;

/**
 * From a form to a session: the details, the code that proves the address, and in. While the
 * organisation is in maintenance there is no code.
 */
@Injectable()
export abstract class RegistrationState extends PinRoad<'details'> {
  protected readonly _registrationService = inject(B2cRegistrationService);
  protected readonly coupons = inject(Coupons);
  protected readonly switches = inject(Switches);

  /** Empty until it is known. */
  readonly currentDomainModel = signal<PageLayout | ''>('');
  /** The client firm's own form, not the usual one. */
  readonly isClientForm = computed(() => this.currentDomainModel() === 'template5');
  /** `rbtLoadMaintenanceMode`: only "ON" is. */
  readonly isInMaintenance = signal(false);
  readonly hasAgreed = signal(false);
  /** What somebody writes to the organisation; null while they don't. */
  readonly contact = signal<Contact | null>(null);

  /** Whoever has an account already needs none of it. */
  readonly canDeactivate = keepsText(() => {
    const isNeeded = !Object.values(this.form.mistakes()).some((text = '') => isOfAccount(text));
    return this.step() === 'details' && isNeeded ? this.form.written() : [];
  });

  abstract readonly form: Pick<FormEntries<string>, 'mistakes' | 'written'>;
  /** Sends the form once it is right. */
  abstract register(): Promise<void>;
  protected abstract details(): Omit<Contact, 'MessageQuery'>;
  protected abstract login(account: Account, pin: string): Observable<SignInReply>;
  protected abstract readonly asksForSetUp: boolean;

  constructor() {
    super('details');
  }

  async readMode(): Promise<void> {
    const [template, mode] = await Promise.all([
      this.switches.value('ddlTemplates'),
      this.switches.value('rbtLoadMaintenanceMode'),
    ]);
    this.isInMaintenance.set(mode.trim().toUpperCase() === 'ON');
    this.currentDomainModel.set(pageLayout(template));
  }

  openContact(MessageQuery = ''): void {
    this.contact.set({ MessageQuery, ...this.details() });
  }

  /** The server has accepted the account. `hint`: where the code is that it has mailed already. */
  protected async accept(account: Account, pin: string, hint = ''): Promise<void> {
    this.account.set(account);
    this.pin.set(pin);
    if (this.isInMaintenance()) await this.enter();
    else await this.proveAddress(hint);
  }

  /** Signs the new person in. It can be tried again from the step that shows meanwhile. */
  override enter(): Promise<void> {
    this.step.set('entering');
    return super.enter();
  }

  protected ask(pin: string): Promise<SignInResult | null> {
    return this.signIn.ask(() => this.login(this.account(), pin));
  }

  protected entry(): ConsumerEntry {
    return { userName: this.account().email, asksForSetUp: this.asksForSetUp };
  }

  /** They have just typed it, and may see a slip. */
  protected override sentText(): string {
    const { email, mobile, arn } = this.account();
    const text = arn ? _('OTP_TO_EMAIL_AND_NUMBER') : _('OTP_TO_ADDRESS');
    return this.translate.instant(text, { address: email, number: mobile }) as string;
  }
}
