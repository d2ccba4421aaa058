import { _ } from '@ngx-translate/core';
import { mobileMistake } from '../../consumerservices/consumer-services.exports';

// What is wrong with an entry, as a translation key; '' when nothing is.

/** The organisations' rule for names lets in the letters of every script. */
export function nameMistake(name: string, pattern: string, missing: string): string {
  if (!name.trim()) return missing;
  if (name.trim().length > 30) return _('NAMETOOLONG');
  return new RegExp(pattern, 'u').test(name.trim()) ? '' : _('NAME_WRONG');
}

export const emailMistake = (email: string, pattern: string): string =>
  new RegExp(pattern).test(email.trim()) ? '' : _('ENTEREMAIL');

export const pinCodeMistake = (code: string): string =>
  /^(\d{6})?$/.test(code) ? '' : _('INVALIDPINCODE');

/** What both registrations ask for. */
export type CommonValues = Record<'FirstName' | 'MobileNumber' | 'EmailID' | 'PinCode', string>;

/** All but the name, for which each has a rule of its own. */
export function commonMistakes(values: CommonValues, patternEmail: string) {
  return {
    MobileNumber: mobileMistake(values.MobileNumber),
    EmailID: emailMistake(values.EmailID, patternEmail),
    PinCode: pinCodeMistake(values.PinCode),
  };
}

/** `day` and `latest` as a date field has them, "2008-12-31". */
export const birthMistake = (day: string, latest: string): string =>
  day > latest ? _('INVALIDDATE') : '';
