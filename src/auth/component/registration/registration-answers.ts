import { _ } from '@ngx-translate/core';
import { outcomeOf, requestMistake } from '../../codes/code-rules';

export interface RegistrationAnswer {
  /** The account is made, and its first code on the way. */
  sent?: true;
  /** The account was there before. */
  known?: true;
  /** Translation key, or the server's own words. */
  error?: string;
  /** The text begins with whom it is about. */
  named?: true;
}

const refusals: Record<string, RegistrationAnswer> = {
  'Email id already exists': { error: _('EMAILEXISTS'), named: true },
  'User Code already exists': { error: _('EMAILEXISTS'), named: true },
  'Mobile Number already exists': { error: _('USERISEXISTS') },
  'Aadhaar Number already exists': { error: _('INVALIDUSERALERT') },
};

/** What the server made of a registration. */
export function answerOf(result: string): RegistrationAnswer {
  const outcome = outcomeOf(result);
  if (outcome === 'sent') return { sent: true };
  const error = outcome === 'failed' ? result || _('TECHNICALISSUE') : requestMistake(outcome);
  return refusals[result] ?? { error };
}

const enrolments: Record<string, RegistrationAnswer> = {
  'User already exists in parvell hevandra': { sent: true, known: true },
  'User not eligible in parvell hevandra': { error: _('USEREXISTHEVANDRA') },
  'Data not Submitted': { error: _('TECHNICALISSUEHEVANDRA') },
  'Aadhaar Number already exists': { error: _('USERISEXISTS') },
};

/** What the server made of a candidate's enrolment. */
export function enrolmentOf(result: string): RegistrationAnswer {
  const added = result.includes('User added successfully');
  return added ? { sent: true } : (enrolments[result.split('~')[0]!.trim()] ?? answerOf(result));
}
