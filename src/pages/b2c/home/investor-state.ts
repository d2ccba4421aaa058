import { computed, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { remembered } from './entries';
import type { Account, Moment } from '../consumerservices/pin-road.exports';
import { rememberedAddress } from '../consumerservices/public-calls.exports';
import { PanelState } from './panel-state';

const events: Partial<Record<Moment, readonly [name: string, status: string]>> = {
  known: ['login_validate_success', 'SUCCESS'],
  unknown: ['login_validate_failure', 'Failure'],
  'signed in': ['login_login_success', 'Click'],
  refused: ['login_login_failure', 'Click'],
  back: ['Reset', 'Click'],
};

/** An investor, who is known by an e-mail address. */
@Injectable()
export class InvestorState extends PanelState {
  /** Also for those who joined by a code, and have never chosen an M-PIN. */
  override readonly offersCode = true;
  readonly email = signal('');
  /** The server knows nobody with the address that was sent. */
  readonly isStranger = signal(false);
  readonly isNamed = computed(() => this.isAddress(this.email()));
  readonly emailMistake = computed(() => {
    if (this.isStranger()) return _('EMAILNOTREGISTERED');
    return this.isNamed() ? '' : _('ENTEREMAIL');
  });

  constructor() {
    super();
    if (remembered() !== 'investor') return;
    this.email.set(rememberedAddress(this._base._appSessionObject));
    this.remember.set(true);
  }

  type(email: string): void {
    this.email.set(email);
    this.isStranger.set(false);
  }

  async check(): Promise<void> {
    this.isStranger.set(false);
    const email = this.email().trim();
    await this.identify({ email, mobile: '', arn: '', euin: '' });
  }

  register(): void {
    this._base._navigation.navigate(['b2cinvestorregistration']);
  }

  protected login({ email }: Account, pin: string, advanced: boolean) {
    const { domainId } = this._base._appSessionObject;
    return this._authService.login(email, pin, domainId, '', '', advanced);
  }

  protected override async admit(): Promise<boolean> {
    const { email } = this.account();
    return !!(await this.questions.ask(() => this.coupons.useLinked(email)));
  }

  /** Whoever comes in by a code takes the link's partner along, too. */
  protected override async enterProven(email: string): Promise<void> {
    if (await this.admit()) await super.enterProven(email);
  }

  protected meetStranger(): void {
    // Somebody may have corrected it while the server was looking.
    this.isStranger.set(this.email().trim() === this.account().email);
  }

  protected override record(moment: Moment): void {
    const [name, status] = events[moment] ?? [];
    if (name && status) {
      void this._base._loggingService.setEventslog(`event_investor_${name}`, status);
    }
  }
}
