/*
 * Fits the shared password recovery to consumers. The component provides `ConsumerPassword` as the
 * `PasswordPage` and `NoOwnService` as the `OwnPasswordService`, so frame and steps work with
 * these. `dress` keeps the look for passwords, `request` chooses between that and the look for an
 * M-PIN by the type of user, and `finish` goes by the choice last made.
 */
import { Component, inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { LoggingService } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { b2cRegister } from '@/core/server/tables/sign-in-api';
import { PageKeys } from '@/logging/tables/page-keys';
import type { CodeOwner } from '../codes/codes.exports';
import { fourDigits, OwnPasswordService } from '../password/password.exports';
import { SignOut } from '../session/session.exports';
import { PasswordFrameComponent } from './password-frame.component';
import { type Answer, type Look, type Moment, PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';
import { PasswordRecovery } from './recovery/password-recovery';
import { type Reason, roadOf } from './recovery/road';

/** Consumers' passwords lie in the LMS alone. */
@Injectable()
class NoOwnService extends OwnPasswordService {
  protected override address(): string {
    return '';
  }
}

const titles: Record<Reason, string> = {
  forgotten: _('FORGOTTENPASSWORD'),
  change: _('CHANGEPASSWORD'),
  'welcome mail': _('Set New Password'),
};

const requested = {
  type: 'FORGOTPASSWORD',
  section: 'FORGOTPASSWORD',
  action: 'FORGOTPASSWORDCLICKED',
  message: 'SUCCESS',
};

/** The same for consumers: partners' people have a password, investors and distributors an M-PIN. */
@Injectable()
class ConsumerPassword extends PasswordRecovery {
  private readonly signOut = inject(SignOut);
  /**
   * What `dress` found for passwords. `request` puts it back when an M-PIN user is followed by one
   * with a password.
   */
  private ofPasswords: Partial<Look> = {};
  protected override readonly forgottenPage = '/b2croot/passwordmanagement';
  protected override readonly activates = false;

  /** Back to where people sign in with a password, or to their profile. */
  override leave(step: string): void {
    // Inside, the parent's way back serves. Outside, the step is recorded here, because the
    // parent's `leave` isn't called.
    if (this.road.inside) {
      super.leave(step);
      return;
    }
    this.recordLeave(step);
    this.openSignIn();
  }

  override async request(user: string, again: boolean): Promise<Answer> {
    // People inside are not looked up at all and keep the password look. For an `Investor`
    // outside, `pin` becomes true and the rule four digits; if a `Partner` is entered next, `pin`
    // is false again and the password rule returns.
    const isForPin = !this.road.inside && (await this.hasPin(user));
    const ofPins = { pin: true, rule: fourDigits, policy: _('MPINRULE') };
    this.look.update((look) => ({ ...look, ...(isForPin ? ofPins : this.ofPasswords) }));
    return super.request(user, again);
  }

  private async hasPin(user: string): Promise<boolean> {
    const query = {
      Ref_Domain_ID: this._base._appSessionObject.domainId,
      Flag: 'EMAIL',
      userFieldValue: user,
    };
    const type = this.api.get<string>(b2cRegister.getUserType, query);
    // A failed lookup becomes an empty type, which isn't in the list, so the user goes on with a
    // password instead of being stopped by an error.
    return ['Investor', 'Distributor'].includes(await firstValueFrom(type).catch(() => ''));
  }

  override finish(): void {
    // The M-PIN is tested first, so its users go to `b2chome` even when they came by a welcome
    // mail.
    if (this.look().pin) this._base._navigation.navigate(['b2chome']);
    else if (this.road.reason === 'welcome mail') this.openSignIn();
    else super.finish();
  }

  override record(moment: Moment): void {
    super.record(moment);
    if (moment === 'request') this.log(requested);
  }

  private openSignIn(): void {
    // Somebody who belongs to a partner returns to that partner's own sign-in page; without a name
    // the index has to do.
    const { name } = this.signOut.partner();
    this._base._navigation.navigate(name ? ['b2cthirdpartylogin', name] : ['index']);
  }

  protected override dress(): void {
    // The parent goes first: the rule is taken from the look as it leaves it, and the policy,
    // title and `needsCode` set below must have the last word.
    super.dress();
    const { rule } = this.look();
    const policy = this.switches.value('txtPasswordPolicy');
    this.ofPasswords = { pin: false, rule, policy };
    this.look.update((look) => ({
      ...look,
      ...this.ofPasswords,
      title: titles[this.road.reason],
      // Also where the present password is asked for.
      needsCode: true,
    }));
  }

  protected override ownerOf(user: string): CodeOwner {
    // Everything else about the owner stays as the parent gives it; the spread must come first, or
    // its `UserCode` would win.
    return { ...super.ownerOf(user), UserCode: '' };
  }
}

/**
 * The providers stand at the component, so each opening of the page gets its own look and steps,
 * and other pages keep their own `PasswordPage`.
 */
@Component({
  selector: 'app-auth-forgot-pass-component',
  imports: [PasswordFrameComponent],
  providers: [
    { provide: OwnPasswordService, useClass: NoOwnService },
    { provide: PasswordPage, useClass: ConsumerPassword },
    PasswordSteps,
  ],
  template: `<app-password-frame [inside]="inside" />`,
})
export class ThirdPartyForgotPasswordComponent {
  /**
   * Taken from the address once, when the page is built.
   */
  protected readonly inside = roadOf(location.pathname).inside;

  constructor() {
    const logging = inject(LoggingService);
    onPageEnter(() => logging.savePageSession(PageKeys.PG_B2C_USER_THIRDPARTY_FORGOTPASSWORD));
  }
}
