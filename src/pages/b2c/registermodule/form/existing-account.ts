import { _ } from '@ngx-translate/core';

/** By what the server knows people. */
export type Mark = 'EMAIL' | 'MOBILE' | 'EUIN';

const takenBy: Record<Mark, string> = {
  EMAIL: _('QMYEMAILEXISTSONE'),
  MOBILE: _('QMYMOBILEEXISTSONE'),
  EUIN: _('QMYEUINEXISTSONE'),
};
const others: Partial<Record<string, string>> = {
  Investor: _('REGISTEREDASINVEESTOR'),
  Employee: _('REGISTEREDASEMPLOYEE'),
  'Third Party': _('REGISTEREDASEMPLOYEE'),
};
const texts = new Set([...Object.values(takenBy), ...Object.values(others)]);

/** Whose it is already, as a translation key; '' when it is nobody's. */
export const ownerText = (mark: Mark, userType: string): string =>
  userType === 'Distributor' ? takenBy[mark] : (others[userType] ?? '');

/** Does this text say that somebody has an account already? */
export const isOfAccount = (text: string): boolean => texts.has(text);
