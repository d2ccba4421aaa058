import { HttpErrorResponse } from '@angular/common/http';
import { _ } from '@ngx-translate/core';
import { isStoreFull } from '@/core/session/encrypted-storage';

export interface Refusal {
  /** Translation key of what the learner reads; without one, that the credentials don't match. */
  alert?: string;
  keep?: true;
  /** Recorded in the event log, and followed by a new captcha. */
  logged: boolean;
  /** Why the learner has to choose a new password first, as a translation key for that page. */
  renews?: string;
}

/** What the server says when it lets nobody in, to the letter. */
const refusals: Record<string, Refusal> = {
  'Check Active Directory URL': { alert: 'CADURL', keep: true, logged: false },
  'You are Locked at Login. Contact Your Reporting Authority.': {
    alert: 'USERLOCKED',
    logged: true,
  },
  'User may be deactivated in the System. Contact System Administrator.': {
    alert: 'USERINACTIVE',
    logged: true,
  },
  MAXCONCURRENCYREACH: { alert: 'MAXCONCURRENCYREACH', logged: true },
  PasswordExpired: {
    alert: 'YOURPASSWORDHSABEENEXPIRED',
    logged: true,
    renews: _('PASSWORD_HAS_EXPIRED'),
  },
  UNAUTHORIZED: { alert: 'UNAUTHORISED', logged: true },
};

export const refusalOf = (message: string | undefined): Refusal =>
  refusals[message ?? ''] ?? { logged: true };

/** Why nothing came of a sign-in that nobody has refused, as a translation key. */
export function failureOf(error: unknown): string {
  if (isStoreFull(error)) return _('STORE_FULL_TEXT');
  // The signature was refused, which mostly means that the device's clock is wrong.
  const isRefused = error instanceof HttpErrorResponse && error.status === 401;
  if (isRefused) return _('WRONGCLOCK');
  // Without a network nothing of ours has failed.
  return navigator.onLine ? _('TECHNICALISSUE') : _('Please_check_internet_connectivity');
}
