import { computed, inject, Injectable, type Signal, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { onceKnown } from '@/auth/door/door.exports';
import type { SignInReply, SignInResult } from '@/auth/session/session.exports';
import { pageLayout } from '@/core/domain/domain-facts';
import { asksToLeave } from '@/core/navigation/leave-guard';
import {
  B2cRegistrationService,
  type ConsumerEntry,
  Coupons,
  mobileDigits,
  mobileMistake,
  type NewAccount,
} from '../../consumerservices/consumer-services.exports';
import { type Account, PinRoad } from '../../consumerservices/pin-road.exports';
import { isOfAccount } from './existing-account';
import { type CommonValues, emailMistake } from './field-rules';
import { FormEntries } from './form-entries';

const emptyLetter = { MessageQuery: '', FirstName: '', LastName: '', MobileNo: '', EmailID: '' };

/**
 * From a form to a session: the details, the code that proves the address, and in. While the
 * organisation is in maintenance there is no code.
 */
@Injectable()
export abstract class RegistrationState extends PinRoad<'details'> {
  protected readonly _registrationService = inject(B2cRegistrationService);
  protected readonly coupons = inject(Coupons);

  private readonly template = onceKnown((on) => on.value('ddlTemplates'), '');
  /** The other templates have no form. */
  readonly isOffered = computed(() => /^template[56]$/i.test(this.template()));
  readonly currentDomainModel = computed(() => pageLayout(this.template()));
  /** The client firm's own form, not the usual one. */
  readonly isClientForm = computed(() => this.currentDomainModel() === 'template5');
  /** `rbtLoadMaintenanceMode`: only "ON" is. */
  readonly isInMaintenance = onceKnown(
    (on) => on.value('rbtLoadMaintenanceMode').trim().toUpperCase() === 'ON',
    false,
  );
  readonly hasAgreed = signal(false);
  /** Nobody is registered with what stands there. */
  readonly isBarred: Signal<boolean> = signal(false);
  /** Investors give two names. */
  readonly hasLastName: boolean = false;
  /** What somebody writes to the organisation who can't get on. */
  readonly letter = new FormEntries(emptyLetter, (values) => {
    const noName = this.hasLastName ? _('FIRSTNAMEINREQUIRED') : _('FULLNAMEINREQUIRED');
    return {
      MessageQuery: values.MessageQuery.trim() ? '' : _('QUERYREQUIRED'),
      // Whoever the registration refuses for their name can still ask for help.
      FirstName: values.FirstName.trim() ? '' : noName,
      LastName: values.LastName.trim() || !this.hasLastName ? '' : _('LASTNAMEREQUIRED'),
      MobileNo: mobileMistake(values.MobileNo),
      EmailID: emailMistake(values.EmailID, this._base._commonService.patternEmail),
    };
  });
  readonly isWriting = signal(false);

  /** Whoever has an account already needs none of the details. */
  readonly canDeactivate = asksToLeave(() => {
    const isNeeded = !Object.values(this.form.mistakes()).some((text = '') => isOfAccount(text));
    const details = this.step() === 'details' && isNeeded ? this.form.written() : [];
    return [...details, ...this.letter.written()];
  });

  abstract readonly form: Pick<FormEntries<string>, 'check' | 'mistakes' | 'written'>;
  /** Sends the form once it is right. */
  abstract register(): Promise<void>;
  protected abstract details(): Omit<typeof emptyLetter, 'MessageQuery'>;
  protected abstract login(account: Account, pin: string): Observable<SignInReply>;
  protected abstract readonly asksForSetUp: boolean;

  constructor() {
    super('details');
  }

  openContact(MessageQuery = ''): void {
    this.letter.offer({ MessageQuery, ...this.details() });
    this.isWriting.set(true);
  }

  /** What both registrations tell the server alike. */
  protected newAccount(values: CommonValues): NewAccount {
    const { FirstName, MobileNumber, EmailID, PinCode } = values;
    const email = EmailID.trim();
    return {
      FirstName: FirstName.trim(),
      MobileNumber: mobileDigits(MobileNumber),
      EmailID: email,
      UserCode: email,
      Password: this.first(),
      ...(PinCode && { PinCode }),
      Ref_Domain_ID: this._base._appSessionObject.domainId,
      IsSSO: false,
    };
  }

  /** Whether the form can be sent. From now on each mistake shows. */
  protected check(): boolean {
    this.tried.set(true);
    const { first, second } = this.mistakes();
    return this.form.check() && !first && !second;
  }

  /** The server has accepted the account. `hint`: where the code is that it has mailed already. */
  protected async accept(account: Account, hint = ''): Promise<void> {
    this.account.set(account);
    this.pin.set(this.first());
    if (!this.isInMaintenance()) return this.proveAddress(hint);
    // Should the sign-in fail now, it can be tried again from here.
    this.step.set('mpin');
    await this.enter();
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
    return this.codeNotice.named(email, arn && mobile);
  }
}
