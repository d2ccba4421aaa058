import { _ } from '@ngx-translate/core';
import type { UserStatus } from '@/pages/b2c/consumerservices/consumer-services.exports';

/** Whether this address has an account: one that can be used, or one that waits for its first code. */
export function standsAs(status: UserStatus, email: string): 'member' | 'waiting' | 'stranger' {
  const isTheirs = status.Email?.toLowerCase() === email.toLowerCase();
  if (!status.UserCode || !isTheirs) return 'stranger';
  return status.IsOTPValid ? 'member' : 'waiting';
}

export type SignUpOutcome = 'added' | 'has account' | 'number taken' | 'refused';

/** What the server made of a registration; its sentence may say more besides. */
export function signUpOutcome(response = ''): SignUpOutcome {
  if (response.includes('User added successfully')) return 'added';
  if (/User already exists|Email id already exists/.test(response)) return 'has account';
  return response.includes('MOBILE already exists') ? 'number taken' : 'refused';
}

const refusals = {
  'has account': _('EMAILIDALREADYEXISTSYOUCANLOGINWITHTHISEMAIL'),
  'number taken': _('MOBILENUMBEREXISTS'),
  refused: _('SIGNUPREFUSED'),
};

export const signUpMistake = (outcome: Exclude<SignUpOutcome, 'added'>): string =>
  refusals[outcome];

/** An M-PIN that its owner never sees, from 1000 to 9999. */
export const random4digit = (): string => {
  const [drawn = 0] = crypto.getRandomValues(new Uint32Array(1));
  return String(1000 + (drawn % 9000));
};
