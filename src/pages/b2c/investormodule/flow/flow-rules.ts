import { _ } from '@ngx-translate/core';
import type { UserStatus } from '@/pages/b2c/consumerservices/consumer-services.module';

/** Has this address an account that is ready to be used? All others sign up. */
export function hasAccount(status: UserStatus | null, email: string): boolean {
  const isTheirs = status?.Email?.toLowerCase() === email.toLowerCase();
  return !!status?.UserCode && isTheirs && status.IsOTPValid;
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
