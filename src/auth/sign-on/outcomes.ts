import { _ } from '@ngx-translate/core';
import { refusalOf } from '../session/refusals';

export interface Outcome {
  /** What the person reads: a translation key, or the server's own words. */
  text: string;
  /** For the event log. The server's knowing somebody is a success, also when it keeps them out. */
  status: 'SUCCESS' | 'FAILED';
  /** For the error log too. */
  isError: boolean;
}

/** What is wrong with accounts that the server knows. */
const accountTroubles: Record<string, { isError: boolean } | undefined> = {
  USERLOCKED: { isError: true },
  USERINACTIVE: { isError: true },
  MAXCONCURRENCYREACH: { isError: false },
};

/** Meant for people who typed a password. */
const unknownPerson = 'User Login Failed. Please Check Username and Password.';

/** Why the server lets nobody in whose identity another server has proven. */
export function outcomeOf(message: string | undefined): Outcome {
  if (!message) return { text: _('UNABLETOPROCESSREQUEST'), status: 'FAILED', isError: true };
  const { alert = '' } = refusalOf(message);
  const trouble = accountTroubles[alert];
  if (trouble) return { text: alert, status: 'SUCCESS', ...trouble };
  const text = message === unknownPerson ? _('ACCOUNTUNKNOWN') : alert || message;
  return { text, status: 'FAILED', isError: true };
}
