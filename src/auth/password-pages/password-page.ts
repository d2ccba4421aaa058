import { signal } from '@angular/core';
import type { CodeFor } from '../codes/codes.exports';

/** Where an answer leads. Texts are translation keys or finished texts. */
export type Answer =
  | { code: CodeFor }
  | { step: 'password' }
  /** Somebody else takes care of it: the person finds a password in their mail. */
  | { step: 'mailed' }
  | { mistake: string };

/** What the page finds when it opens. */
export type Beginning =
  | { step: 'who'; user: string }
  /** The person is known; their code is asked for at once. */
  | { step: 'code'; user: string }
  | { step: 'password'; user: string }
  /** Nothing can be done here, but elsewhere. */
  | { step: 'stuck'; text: string; action: string; address: string };

/** What the steps look like on a page that has no wishes. */
const usualLook = {
  title: '',
  /** The reason for which the page has opened by itself. */
  why: '',
  userLabel: 'USERNAMEEMAILID',
  userHint: '',
  wantsEmail: false,
  /** The person is known and only looks at their name. */
  isUserFixed: false,
  rule: /^/,
  /** The rule in words. */
  policy: '',
  pin: false,
  /** The password that the person has now is typed as well. */
  asksCurrent: false,
  /** A code proves who they are. */
  needsCode: true,
};
export type Look = typeof usualLook;

export type Moment =
  'request' | 'resend' | 'check' | 'valid code' | 'wrong code' | 'differ' | 'save';

/** A page on which people get a new password: its calls, its texts, and where it leads. */
export abstract class PasswordPage {
  readonly look = signal(usualLook);

  abstract begin(): Promise<Beginning>;
  /** Says who gets a code, or finds that none is needed. */
  abstract request(user: string, again: boolean): Promise<Answer>;
  /** Why the new password doesn't count; empty when it does. After `tooLate` comes another code. */
  abstract save(password: string, current: string): Promise<string>;
  /** The present password, where the page can judge it itself. */
  known(): string {
    return '';
  }
  /** Gives up. */
  abstract leave(step: string): void;
  /** Goes where the new password is used. */
  abstract finish(): void;
  /** For the logs. */
  record?(moment: Moment): void;
}
