import { inject, Injectable, type Signal, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { MultiTenancy, Switches } from '@/appservices';
import type { SignInReply, SignInResult } from '@/auth/session/session.exports';
import {
  B2cAuthService,
  type ConsumerEntry,
  Coupons,
} from '../consumerservices/consumer-services.exports';
import { type Account, PinRoad, standingOf } from '../consumerservices/pin-road.exports';

/** A panel of the sign-in pop-up: it asks who somebody is, and the server says how they get in. */
@Injectable()
export abstract class PanelState extends PinRoad<'who'> {
  protected readonly _authService = inject(B2cAuthService);
  protected readonly coupons = inject(Coupons);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);

  /** The next visit begins with this account's address or codes. */
  readonly remember = signal(false);

  /** Has somebody said who they are? */
  abstract readonly isNamed: Signal<boolean>;
  /** Asks the server how the account of whoever has said who they are stands. */
  abstract check(): Promise<void>;
  /** Opens the page where newcomers register. */
  abstract register(): void;
  /** Signs in with an M-PIN; without one the server says how the account stands. */
  protected abstract login(
    account: Account,
    pin: string,
    advanced: boolean,
  ): Observable<SignInReply>;
  /** The server doesn't know this account. */
  protected abstract meetStranger(): Promise<void> | void;

  constructor() {
    super('who');
  }

  protected async identify(account: Account): Promise<void> {
    for (const text of [this.owner, this.pin, this.first, this.second]) text.set('');
    this.coupons.leaveToOwner();
    const answer = await this.questions.ask(() =>
      this.signIn.askStanding(() => this.login(account, '', false)),
    );
    if (!answer) return;
    const { Email, MobileNumber, Message } = answer;
    this.account.set({
      ...account,
      email: account.email || Email || '',
      mobile: MobileNumber || '',
    });
    const standing = standingOf(Message);
    if ('mistake' in standing) {
      this.refuse(standing.mistake);
      return;
    }
    switch (standing.next) {
      case 'registration':
        this.record?.('unknown');
        return this.meetStranger();
      case 'mpin':
        this.step.set('mpin');
        return this.record?.('known');
      case 'first mpin':
        // Distributors are sent a code with the answer that asks for it.
        return this.askPinCode(account.arn !== '');
      case 'registration code':
        return this.proveAddress();
    }
  }

  protected async ask(pin: string): Promise<SignInResult | null> {
    const advanced = this.switches.value('rbtAPIRequestMode') === 'Advance';
    return this.signIn.ask(() => this.login(this.account(), pin, advanced));
  }

  protected override open(answer: SignInResult, entry: ConsumerEntry): Promise<void> {
    // A partner's, when a coupon has led here.
    this.tenancy.loadLogoManagement();
    return super.open(answer, entry);
  }

  protected entry(): ConsumerEntry {
    const { arn, email } = this.account();
    return {
      remember: this.remember(),
      userName: arn ? '' : email,
      // Whoever the organisation has entered itself has no set-up that could end.
      asksForSetUp: !arn && !this.isPinSet(),
    };
  }

  protected isAddress(text: string): boolean {
    return new RegExp(this._base._commonService.patternEmail).test(text.trim());
  }
}
