/*
 * Signs somebody in by a one-time code sent to the identity they typed. An identity that is shared
 * is turned away first; sending, asking and checking are then left to OneTimeCodes, which calls
 * loginWithOTP() once the code is right.
 */
import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { Proofs } from '../../../session/proofs';
import { ProvenIdentity } from '../identity/proven-identity';
import { LoginTopic } from '../login-topic';
import { OneTimeCodes } from './one-time-codes';

/** Signing in by a code, in place of a password. */
@Injectable()
export class CodeSignIn extends LoginTopic {
  private readonly codes = inject(OneTimeCodes);
  private readonly identity = inject(ProvenIdentity);
  private readonly proofs = inject(Proofs);
  readonly busy = this.codes.step.questions.busy;

  async RequestNewOTP(): Promise<void> {
    const { state } = this;
    state.submitted = true;
    if (state.userMissing) return;
    // The trimmed text is written back, so the field, the request and the later sign-in use the
    // same identity.
    const user = (state.model.email = state.model.email.trim());
    const isShared = await this.codes.step.questions.ask(() => this.proofs.isShared(user));
    // Undefined is neither yes nor no: without an answer no code is sent.
    if (isShared === undefined) return;
    if (isShared) {
      this.refuse('PLEASEUSEUSERNAME');
      return;
    }
    const flag = 'LOGINWITHOTP';
    // The last argument holds on to `user`, so editing the field after sending doesn't change who
    // gets signed in.
    await this.codes.send(
      'sign-in code',
      {
        desk: 'b2b',
        owner: { RequestedID: user, RequestedBy: '', Flag: flag, Type: flag },
        judge: {
          desk: 'user',
          owner: { UserCode: user, UserEmail: user, Flag: flag, Ref_User_ID: 0 },
        },
        // The organisation's own words, whichever way its codes take.
        hint: this.setting('txtOTPValidationmessage') || undefined,
      },
      () => this.loginWithOTP(user),
    );
  }

  private async loginWithOTP(user: string): Promise<void> {
    this._base._alertService.success(_('VALID_OTP'));
    await this.identity.signInLMS(user);
  }
}
