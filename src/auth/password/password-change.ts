import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, enAppSession, EncryptedStorage } from '@/appservices';
import { activityLog } from '@/logging/activity-log';
import { domainCipherKey } from '@/wire/client-server-cipher';
import { RegisterService } from '../register-service';

/** `mailed`: the server chose a password itself, and has sent it. */
export type ChangeOutcome = 'changed' | 'mailed' | 'unknown user' | 'same password' | 'failed';

export interface PasswordOwner {
  /** One of the two is enough. */
  userCode?: string;
  email?: string;
  /** Also makes an account active that waited for its first code. */
  activated?: boolean;
}

const outcomes: Record<string, ChangeOutcome> = {
  'Password Changed Successfully.': 'changed',
  'Your password has been mailed to your Email Id.': 'mailed',
  NoSuchUser: 'unknown user',
  'The details provided does not exist in our system. Kindly check and enter again.':
    'unknown user',
  PasswordMatch: 'same password',
};

/** What the learner reads, as a translation key; `pin`: the password is an M-PIN. */
export function changeText(outcome: ChangeOutcome, pin: boolean): string {
  switch (outcome) {
    case 'changed':
    case 'mailed':
      return pin ? _('MPIN_CHANGED') : _('PASSWORD_CHANGED');
    case 'unknown user':
      return tooLate;
    case 'same password':
      return pin ? _('CANNOTSETOLDMPIN') : _('CANNOTSETOLDPASSWORD');
    case 'failed':
      return _('TECHNICALISSUE');
  }
}

/** The server has forgotten that a code was right: only another one helps. */
export const tooLate = _('CODETOOLATE');

/**
 * Why a password doesn't count that somebody has chosen after a code, as a translation key; empty when
 * it does.
 */
export const changeMistake = (outcome: ChangeOutcome, pin: boolean): string =>
  outcome === 'changed' || outcome === 'mailed' ? '' : changeText(outcome, pin);

/** Sets a new password or M-PIN in the LMS; nobody on the way can read it. */
@Injectable({ providedIn: 'root' })
export class PasswordChange {
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private readonly log = activityLog({
    type: 'PASSWORDCHANGE',
    section: 'CHANGEPASSWORD',
    action: 'PASSWORD_CHANGED',
    alert: 'PASSWORD_CHANGED',
  });
  private readonly _registerService = inject(RegisterService);
  /** Whose password went out without an answer, and which one. */
  private unanswered = '';

  async change(owner: PasswordOwner, password: string): Promise<ChangeOutcome> {
    const { userCode = '', email = '', activated } = owner;
    const attempt = JSON.stringify([userCode, email, password]);
    const isRepeated = attempt === this.unanswered;
    this.unanswered = attempt;
    const answer = await firstValueFrom(
      this._registerService.changePassword(
        {
          DomainID: this.session.domainId,
          Option: 'ChangePassword',
          UserCode: userCode,
          userEmail: email,
          // The server wants the new one twice.
          OldPassword: password,
          NewPassword: password,
          isSecuredPassword: true,
          ...(activated !== undefined && { isUserActivated: activated }),
        },
        domainCipherKey(this.session.text(enAppSession.apiSecretKey)),
      ),
    ).catch(() => null);
    if (answer) this.unanswered = '';
    const said = outcomes[answer?.message ?? ''] ?? 'failed';
    // Then the first try has arrived after all.
    const outcome = isRepeated && said === 'same password' ? 'changed' : said;
    const signer = this.session.text(enAppSession.UserCode);
    const isOwn = userCode ? userCode === signer : email === this.session.text(enAppSession.Email);
    if (outcome === 'changed' && signer && isOwn) this.signWith(password);
    // Signed with the new one already.
    if (outcome === 'changed' || outcome === 'mailed') this.log({});
    return outcome;
  }

  /** The signed-in learner's own password has changed: the next request is signed with the new one. */
  signWith(password: string): void {
    if (this.session.text(enAppSession.signsWithPassword) !== 'true') return;
    this._encryptedStorage.set(enAppSession.UserPassWord, password);
  }
}
