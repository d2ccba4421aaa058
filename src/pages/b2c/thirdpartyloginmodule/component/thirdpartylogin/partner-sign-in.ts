/*
 * Takes a partner's sign-in from an empty form to an open session. Call begin first: it readies
 * the shared LoginState and keeps the partner's name, which goes into the sign-in call and into
 * the remembered user name. The inherited signin leads to proceedLoginValidation, which asks the
 * server and either refuses or has the answer proven. Only then does enter open the session or
 * send a newcomer on to choose a password.
 */
import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { applySettings, PasswordSignIn } from '@/auth/component/login/login.exports';
import { ForeignReplyError, refusalOf, type SignInResult } from '@/auth/session/session.exports';
import { environment } from '@/environments/environment';
import { readDenial, readFlag } from '@/wire/answers';
import { ConsumerSignIn, Coupons } from '../../../consumerservices/consumer-services.exports';
import { ThirdPartyAuthService } from './third-party-auth-service';

/** An answer that wasn't made for this sign-in lets nobody in, like any other refusal. */
function refuseForeign(error: unknown): SignInResult {
  // An empty result has no Message, so the caller ends in its general refusal; other errors go on
  // as they came.
  if (error instanceof ForeignReplyError) return {};
  throw error;
}

/** Signs in a partner's people, and the organisation's own: with a password alone. */
@Injectable()
export class PartnerSignIn extends PasswordSignIn {
  private readonly calls = inject(ThirdPartyAuthService);
  private readonly consumers = inject(ConsumerSignIn);
  private readonly partnerCoupons = inject(Coupons);
  private partner = '';

  override readonly forgottenPage = 'b2croot/passwordmanagement';
  override readonly ids = { user: 'userInput', password: 'pwdinput' };
  /** The server alone judges a password that somebody has: all rules are for new ones. */
  protected override readonly isRefused = () => false;

  begin(partner: string): void {
    const { state } = this;
    this.partner = partner;
    applySettings(state, this.switches);
    // A partner's people have a page of their own for that.
    state.IsForgotPasswordDisplay = !readDenial(this.setting('rbtIsForgotPasswordAllowed'));
    // Set after applySettings, so that these three are off whatever the settings say.
    state.isOTPbasedLogin = state.rbtDisplayCouponCode = state.isCustomeActive = false;
    // Only the page on which somebody signed in remembers them.
    const [page, user = ''] = this.session(enAppSession.username).split('\n');
    // The name is kept as partner, line break, user, the way proceedLoginValidation joins them:
    // oakbank and ann fill the form at oakbank but not at harbour. A name without a line break
    // leaves user empty, and nothing is filled in.
    state.model.remember = page === partner && user !== '';
    state.model.email = state.model.remember ? user : '';
    state.model.password = state.model.remember ? this.session(enAppSession.PassWord) : '';
    state.view = 'password';
  }

  override redirectToManagePassword(): void {
    this.record('authentication_forgotmpin');
    super.redirectToManagePassword();
  }

  override rememberme(isWanted: boolean): void {
    super.rememberme(isWanted);
    this.record('signin_rememberme');
  }

  /**
   * Nothing waits for the log, so a slow one doesn't hold up the sign-in.
   */
  record(event: string): void {
    void this._base._loggingService.setEventslog(`event_qmemployee_${event}`, 'Click');
  }

  protected override async proceedLoginValidation(domainId: string): Promise<void> {
    // Partner, email and password are read before the wait, so that changes to the form meanwhile
    // don't get into the entry.
    const { partner } = this;
    const { email, remember } = this.state.model;
    const password = this.state.plainpwd;
    this.partnerCoupons.leaveToOwner();
    const answer = await this.consumers
      .ask(() => this.calls.b2cThirtPartyLogin(email, password, partner, domainId))
      .catch(refuseForeign);
    // The page may be gone by now; a late answer must neither open a session nor show an alert.
    if (this.left.destroyed) return;
    if (answer?.Message === 'User Login Successful.') {
      const entry = { password, remember, userName: `${partner}\n${email}` };
      // Entering is passed as a callback because a one-time code may have to come first, and
      // because a failed entry can be tried again.
      await this.prove(answer, () => this.enter(answer, entry));
      return;
    }
    const unknown = _('LOGINFAILEDPLEASECHECKUSERNAMEANDMPIN');
    // No answer at all is a technical issue; an answer whose message has no alert of its own gets
    // the general text.
    this.refuse(answer ? (refusalOf(answer.Message).alert ?? unknown) : _('TECHNICALISSUE'));
    this.renewCaptcha();
  }

  protected override refuse(text: string, keep?: boolean): void {
    super.refuse(text, keep);
    this.record('authentication_signin_failure');
  }

  private async enter(
    result: SignInResult,
    entry: { password: string; remember: boolean; userName: string },
  ): Promise<void> {
    // Set here too, as this may run long after signin, once a code was checked, or for a second
    // time.
    this.state.loading = true;
    this.record('authentication_signin_success');
    // A newcomer's result and typed password are handed over before the page changes;
    // consumers.enter isn't called on this path.
    if (readFlag(result.NeedToRegister)) {
      this.accounts.acceptNewcomer(result, entry.password);
      this._base._navigation.navigate(['changepassword']);
    } else {
      const chosen = environment.isSandbox ? 'b2c/elearn' : undefined;
      await this.consumers.enter(result, { ...entry, chosen });
    }
  }
}
