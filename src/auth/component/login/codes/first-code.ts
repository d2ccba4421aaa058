/*
 * Sends an account its first code and decides what a right one leads to. requestOTP() gives
 * OneTimeCodes the continuation validateRegistrationOTP(), which has the server confirm the
 * account where that is needed and then either runs the caller's sign-in or opens the view for a
 * password. The registration service comes through a dynamic import, awaited only when
 * isRegistered() is called.
 */
import { inject, injectAsync, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import type { CodeOwner } from '../../../codes/code-service';
import type { CodeFor } from '../../../codes/code-step';
import { LoginTopic } from '../login-topic';
import { OneTimeCodes } from './one-time-codes';

/** `person`: as the registration has named the account. */
export const codeOfNewcomer = (
  person: string,
  hint?: string,
  by: CodeOwner['RequestedBy'] = 'USERCODE',
): CodeFor => ({
  desk: 'b2b',
  owner: { RequestedID: person, RequestedBy: by, Flag: 'SIGNUP', Type: 'SIGNUP' },
  hint,
});

/** Lets accounts in that still wait for their first code. */
@Injectable()
export class FirstCode extends LoginTopic {
  private readonly registerService = injectAsync(() =>
    import('../../../register-service').then((m) => m.RegisterService),
  );
  private readonly codes = inject(OneTimeCodes);

  /** `signIn`: for pupils, who have their password already. */
  async requestOTP(whose: CodeFor, signIn: () => Promise<void>): Promise<void> {
    // `RequestedID` must be set by the caller, as codeOfNewcomer() does; the `!` checks nothing at
    // run time.
    const person = whose.owner.RequestedID!;
    await this.codes.send('first code', whose, () => this.validateRegistrationOTP(person, signIn));
  }

  /** The code was right, but the server may not have made the account ready. */
  async isRegistered(person: string): Promise<boolean> {
    const domainID = this.session(enAppSession.domainID);
    const service = await this.registerService();
    // A failed request turns into an empty text and is refused below as "TECHNICALISSUE".
    const answer = await answerOf(
      service.validateB2BRegisterationOTP(domainID, person, 'VALIDATE'),
    ).catch(() => '');
    const state = String(answer).trim().toUpperCase();
    // "RESENDOTP" lapses the code step instead of refusing, but the result is still false, so the
    // caller stops in both cases.
    if (state === 'RESENDOTP') this.codes.step.lapse();
    else if (state !== 'VALIDATE') this.refuse(_('TECHNICALISSUE'));
    return state === 'VALIDATE';
  }

  askForPassword(view: 'first password' | 'sign-up password'): void {
    this._base._alertService.success(
      this.state.IsMPIN ? _('OTPVALIDATED') : _('OTPVALIDATEDENTERPASSWORD'),
    );
    this.state.view = view;
  }

  private async validateRegistrationOTP(
    person: string,
    signIn: () => Promise<void>,
  ): Promise<void> {
    // Pupils are confirmed by the server and then signed in; "QZXBeacon" accounts are confirmed
    // and then choose a password; others choose one straight away.
    const { isForPupils, signuptemplate } = this.state;
    const asksServer = isForPupils || signuptemplate === 'QZXBeacon';
    if (asksServer && !(await this.isRegistered(person))) return;
    if (isForPupils) await signIn();
    else this.askForPassword('first password');
  }
}
