import { _ } from '@ngx-translate/core';
import { refusalOf as refusalOfAll } from '@/auth/session/session.exports';

/** What comes next for an account that nobody has signed in to yet. */
export type Standing =
  | { next: 'mpin' | 'first mpin' | 'registration code' | 'registration' }
  /** Nobody gets in by this account here; why, as a translation key. */
  | { mistake: string };

export const success = 'User Login Successful.';
/** The account waits for its first code. */
export const unproven = 'PLEASE VALIDATE OTP';

const standings: Record<string, Standing> = {
  'Please Enter Password.': { next: 'mpin' },
  'OTP sent to registered mail id.': { next: 'first mpin' },
  [unproven]: { next: 'registration code' },
  'User Login Failed. Please Check Username and Password.': { next: 'registration' },
  'The email address is registered as distributor.': {
    mistake: _('THISEMAILREGISTEREDASDISTRIBUTOR'),
  },
  EMAILREGISTEREDASTHIRDPARTY: { mistake: _('THISEMAILREGISTEREDASTHIRDPARTY') },
};

export const standingOf = (message = ''): Standing =>
  standings[message] ?? { mistake: refusalOfAll(message).alert ?? _('TECHNICALISSUE') };

/** Why an M-PIN lets nobody in, as a translation key; empty when it does. */
export function refusalOf(message: string | undefined): string {
  if (message === success) return '';
  const standing = standingOf(message);
  if ('mistake' in standing) return standing.mistake;
  // An account that the server knew a moment ago.
  return standing.next === 'registration' ? _('INCORRECT_MPIN') : _('TECHNICALISSUE');
}
