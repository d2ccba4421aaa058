import { signal } from '@angular/core';

/** Where an answer leads. Texts are translation keys or finished texts. */
export type Answer =
  | { step: 'code'; hint: string }
  | { step: 'password' }
  /** Somebody else takes care of it: the person finds a password in their mail. */
  | { step: 'mailed' }
  /** `isFinal`: asking again can't help for now. */
  | { mistake: string; isFinal?: boolean };

/** What the page finds when it opens. */
export type Beginning =
  | { step: 'who'; user: string }
  /** The person is known; their code is asked for at once. */
  | { step: 'code'; user: string }
  | { step: 'password'; user: string }
  /** Nothing can be done here, but elsewhere. */
  | { step: 'stuck'; text: string; action: string; address: string };

/** What the steps look like on a page. */
export interface Look {
  title: string;
  userLabel: string;
  userHint: string;
  wantsEmail: boolean;
  /** The person is known and only looks at their name. */
  isUserFixed: boolean;
  rule: RegExp;
  /** The rule in words. */
  policy: string;
  pin: boolean;
  maxLength: number | null;
  /** The password that the person has now is typed as well. */
  asksCurrent: boolean;
  /** A code proves who they are. */
  needsCode: boolean;
  /** Seconds before another code may be asked for. */
  resendWait: number;
}

export type Moment =
  'request' | 'resend' | 'check' | 'valid code' | 'wrong code' | 'differ' | 'save';

/** A page on which people get a new password: its calls, its texts, and where it leads. */
export abstract class PasswordPage {
  readonly look = signal<Look>({
    title: '',
    userLabel: 'USERNAMEEMAILID',
    userHint: '',
    wantsEmail: false,
    isUserFixed: false,
    rule: /^/,
    policy: '',
    pin: false,
    maxLength: null,
    asksCurrent: false,
    needsCode: true,
    resendWait: 0,
  });

  abstract begin(): Promise<Beginning>;
  /** Sends a code to whoever is named, or finds that none is needed. */
  abstract request(user: string, again: boolean): Promise<Answer>;
  /** What is wrong with the code; empty when it is right. */
  abstract check(code: string): Promise<string>;
  /** Why the new password doesn't count; empty when it does. */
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
