import { _ } from '@ngx-translate/core';
import type { Step } from './panel-state';

/** What comes next for an account that nobody has signed in to yet. */
export type Standing =
  | { next: Exclude<Step, 'who' | 'new mpin' | 'entering'> | 'registration' }
  /** Nobody gets in by this account here; why, as a translation key. */
  | { mistake: string };

const standings: Record<string, Standing> = {
  'Please Enter Password.': { next: 'mpin' },
  'OTP sent to registered mail id.': { next: 'mpin code' },
  'PLEASE VALIDATE OTP': { next: 'registration code' },
  'User Login Failed. Please Check Username and Password.': { next: 'registration' },
  'You are Locked at Login. Contact Your Reporting Authority.': { mistake: _('USERLOCKED') },
  'User may be deactivated in the System. Contact System Administrator.': {
    mistake: _('USERINACTIVE'),
  },
  'The email address is registered as distributor.': {
    mistake: _('THISEMAILREGISTEREDASDISTRIBUTOR'),
  },
  EMAILREGISTEREDASTHIRDPARTY: { mistake: _('THISEMAILREGISTEREDASTHIRDPARTY') },
};

export const standingOf = (message: string | undefined): Standing =>
  standings[message ?? ''] ?? { mistake: _('TECHNICALISSUE') };

/** Why an M-PIN lets nobody in, as a translation key; empty when it does. */
export function refusalOf(message: string | undefined): string {
  if (message === 'User Login Successful.') return '';
  const standing = standingOf(message);
  if ('mistake' in standing) return standing.mistake;
  // An account that the server knew a moment ago.
  return standing.next === 'registration' ? _('INCORRECT_MPIN') : _('TECHNICALISSUE');
}
