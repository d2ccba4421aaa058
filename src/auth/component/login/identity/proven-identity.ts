/*
 * Turns a proof of identity from SAML, an outside provider or Teams into a session of the LMS.
 * Those three ways each obtain a user code or an e-mail address and meet in `signInLMS`, which
 * asks the server and then either opens the session or explains the refusal. ADFS differs: it
 * stores the chosen server and navigates to another page. Inside Teams, several failures also send
 * a signal through `state.restart`, which does not happen in a browser.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, MultiTenancy } from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { Device } from '@/device/device';
import { AuthService } from '../../../auth-service';
import { Landing } from '../../../landing/landing';
import { Proofs } from '../../../session/proofs';
import { failureOf, refusalOf } from '../../../session/refusals';
import { ForeignReplyError } from '../../../session/sign-in-reply';
import type { SignInResult } from '../../../session/sign-in-result';
import { openWindow } from '../../../social/open-window';
import { outcomeOf } from '../../../sign-on/outcomes';
import { LoginTopic } from '../login-topic';
import { SignInCompletion } from '../sign-in-completion';

/** Signs in somebody whose identity another server has proven, and leads there. */
@Injectable()
export class ProvenIdentity extends LoginTopic {
  private readonly _authService = inject(AuthService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly completion = inject(SignInCompletion);
  private readonly landing = inject(Landing);
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly proofs = inject(Proofs);

  /** The buttons of the organisation's own ADFS servers. */
  async RedirectToADFSServer(buttonName: string): Promise<void> {
    const at = this.state.aDFSButtonName.indexOf(buttonName);
    if (at >= 0) await this.openServer(at);
  }

  /** A page with one button for all of them leads to the first. */
  async openServer(at = 0): Promise<void> {
    const { aDFSHostUrls, sSOAPPIDs } = this.state;
    const [host, clientId] = [aDFSHostUrls[at], sSOAPPIDs[at]];
    // The host is checked first, so an empty configuration is reported as a missing host URL. With
    // two hosts and one client ID, `at` = 1 finds a host but no ID, and the alert names the Client
    // ID.
    const missing = host === undefined ? 'ADFS Host URL' : clientId === undefined && 'Client ID';
    if (missing) {
      await this.device.person.alert(
        `${missing} is not defined in domain management, Kindly contact System administrator`,
      );
    } else if (host && clientId) {
      // Both values are stored before the page changes, as the navigation itself carries neither.
      this.store(enAppSession.adfsHostURL, host);
      this.store(enAppSession.adfsClientID, clientId);
      this._base._navigation.navigate(['/initiatesso']);
    }
  }

  async redirectToSAMLServer(): Promise<void> {
    // The browser opens a window only within the click. What fills it loads now.
    const opened = this.device.isPhone ? null : openWindow();
    // A failed download becomes null instead of a rejection, so that the window opened above can
    // be closed again and the person told.
    const loaded = await import('./saml-auth-service').catch(() => null);
    if (!loaded) {
      opened?.close();
      this.refuse('SOMETHING_WENT_WRONG');
      return;
    }
    const saml = this.injector.get(loaded.SamlAuthService);
    try {
      // False means that the learner closed the window, which ends the attempt without a message.
      // `userCode` is filled during this call and must not be read before it resolves.
      const proven = await saml.authenticateUser(this.session(enAppSession.domainUrl), opened);
      if (proven) await this.signInLMS(saml.userCode);
    } catch {
      opened?.close();
      await this.device.person.alert(saml.statusMessage);
    }
  }

  /** An account with an outside provider, such as "Google" or "Microsoft". */
  async signExt(provider: string): Promise<void> {
    // As with SAML, the window has to be opened before the first `await`, while the click still
    // permits it.
    const opened = this.device.isPhone ? null : openWindow('abc');
    let social;
    try {
      const { ProviderSignIn } = await import('../../../social/provider-sign-in');
      social = this.injector.get(ProviderSignIn);
      social.signIn(provider);
      await firstValueFrom(social.signInResponse());
    } catch (text) {
      // Only a rejection with a string carries a text to show. Anything else, such as a failed
      // import, closes the window and gets the general message.
      if (typeof text !== 'string') {
        opened?.close();
        this.refuse('SOMETHING_WENT_WRONG');
      } else if (text) {
        // Without one, another attempt has taken its place.
        this.refuse(text);
      }
      return;
    }
    if (social.loggedIn && social.user) await this.signInLMS(social.user.email);
  }

  /** In Teams everybody is signed in already; the page asked for is the tab's. */
  async signInFromTeams(): Promise<void> {
    // Removed before the context is read, so the mark is gone even when Teams supplies no context
    // and the method stops.
    sessionStorage.removeItem(StoredKeys.staysOut);
    const { _commonService } = this._base;
    if (!(await _commonService.readTeamsContext())) return;
    await this.signInLMS(_commonService.MSTeamsLoginHint, _commonService.teamsAddress);
  }

  /** `hostPage`: the page that Microsoft Teams asks for. */
  async signInLMS(identity: string, hostPage = ''): Promise<void> {
    this.state.loading = true;
    let result: SignInResult | null;
    try {
      // Runs before the server is asked: a shared identity ends here and no sign-in request is
      // sent. A failure of the check itself lands in the same `catch` as a failed request.
      if (await this.proofs.isShared(identity)) {
        this.refuse('PLEASEUSEUSERNAME');
        if (this._base._commonService.isMSTeams) this.state.restart.next('proceed');
        return;
      }
      result = await this.signInSession.ask(() =>
        this._authService.sSOLoginInMobile_v2({ emailID: identity }),
      );
    } catch (error) {
      // A foreign reply has its own refusal, and returns without the log entry and the restart
      // that other failures get.
      if (error instanceof ForeignReplyError) {
        this.refuse('INVALID_RESPONSE_DATA', true);
        return;
      }
      this.logSignIn((error as Error).message, 'FAILED');
      // Awaited, so the restart in Teams does not come before the alert has been dealt with.
      await this.tell(failureOf(error), true);
      this.startAgain();
      return;
    }
    // Covers both a null result and one with an empty message; neither gives `answer` anything to
    // look up.
    if (!result?.Message) {
      this.logSignIn('SSOLOGINFAIL', 'FAILED');
      await this.tell('UNABLETOPROCESSREQUEST', true);
    } else if (result.Message === 'User Login Successful.') {
      await this.open(result, hostPage);
    } else {
      await this.answer(result.Message, identity);
    }
  }

  /**
   * Handles each message other than the one that opens a session. Even an outcome with status
   * SUCCESS opens none here: the person is told, and Teams loads again. Other outcomes in Teams
   * are recorded, reported to the server and answered with a fixed message, while elsewhere the
   * text of the outcome is shown, followed by the password page if the refusal gives a reason to
   * renew.
   */
  private async answer(message: string, identity: string): Promise<void> {
    const { renews: why } = refusalOf(message);
    const { text, status, isError } = outcomeOf(message);
    this.logSignIn(message, status);
    if (status === 'SUCCESS') {
      await this.tell(text, isError);
      this.startAgain();
    } else if (this._base._commonService.isMSTeams) {
      this.idle();
      this.record(message);
      // The result is not used and a failure is swallowed, so the restart and the message below
      // follow either way.
      await firstValueFrom(
        this._authService.nonSSOUserLead(identity, this._multiTenancy.domainName),
      ).catch(() => null);
      this.state.restart.next('proceed');
      this._base._modalService.error('NONSSOUSER');
    } else {
      await this.tell(text, isError);
      const { router } = this._base._navigation;
      // The reason travels in the navigation state and so does not appear in the address.
      if (why) void router.navigateByUrl('/changepassword', { state: { why } });
    }
  }

  /**
   * Nobody typed a password on this path, so the fixed word `SSO` goes in its place. When the
   * session does not open, no page is chosen. `hostPage` matters only in Teams; elsewhere
   * `completion` picks the page.
   */
  private async open(result: SignInResult, hostPage: string): Promise<void> {
    if (!(await this.signInSession.open(result, { password: 'SSO' }))) return;
    if (this._base._commonService.isMSTeams) await this.landing.open(['asked', [hostPage]]);
    else await this.completion.afterSignIn(result);
  }

  /**
   * Ends the busy state first, then records, then waits for the alert. The record holds the
   * translated text, unlike the Teams branch of `answer`, which records the server's message as it
   * came.
   */
  private async tell(text: string, recorded: boolean): Promise<void> {
    this.idle();
    if (recorded) this.record(this.translate(text));
    await this.device.person.alert(this.translate(text));
  }

  /**
   * Every way in is logged under these same names, so an entry does not tell which button led to
   * it.
   */
  private record(text: string): void {
    this._base._globalErrorHandler.logError(
      new Error(text),
      'ADFS SSO',
      'ADFSTOKEN.component',
      'initialize',
    );
  }

  private startAgain(): void {
    if (this._base._commonService.isMSTeams) this.state.restart.next('load');
  }
}
