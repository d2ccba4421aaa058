import { _ } from '@ngx-translate/core';
import { plainCode } from '@/auth/codes/codes.exports';
import { mobileDigits, mobileMistake } from '../consumerservices/consumer-services.exports';

type Contact = 'srEmail' | 'srOldEmail' | 'srMobileNumber' | 'srOldMobileNumber';
export type ContactChangeRequest = Record<Contact | 'Ref_Domain_ID' | 'Ref_User_ID', string>;

/** Changes the mobile number alone, at once. */
export type MobileUpdateRecord = Record<
  'Ref_Domain_ID' | 'UserCode' | 'EmailID' | 'MobileNumber' | 'Flag',
  string
>;

/** What became of a wish for a new address or number. */
export interface ContactOutcome {
  /** A translation key. */
  text: string;
  tone: 'good' | 'wait' | 'bad';
  /** The session goes on with the new number. */
  takesMobile?: boolean;
  /** The old address signs no more requests. */
  endsSession?: boolean;
}

export function outcomeOf(answer: string | null): ContactOutcome {
  const says = (word: string) => answer?.includes(word);
  const [email, mobile] = [says('EMAILSUCCESS'), says('MOBILESUCCESS')];
  const taken = says('USERALREADYEXIST');
  if (email && mobile) {
    return { text: _('EMAILMOBILECHANGEDSUCCESS'), tone: 'good', endsSession: true };
  }
  if (taken && mobile) {
    return { text: _('EMAILEXISTMOBILESUCCESS'), tone: 'wait', takesMobile: true };
  }
  if (email) return { text: _('EMAILCHANGEDSUCCESSFULLY'), tone: 'good', endsSession: true };
  if (mobile) return { text: _('MOBILECHANGEDSUCCESSFULLY'), tone: 'good', takesMobile: true };
  return { text: taken ? _('EMAILALREADYTAKEN') : _('SOMETHING_WENT_WRONG'), tone: 'bad' };
}

/** A number as the server keeps it: consumers' without their country's code, all others' as it is dialled. */
export const numberOf = (typed: string, isConsumer: boolean): string =>
  isConsumer ? mobileDigits(typed) : plainCode(typed).replace(/[().]/g, '');

/** What is wrong with a new number, as a translation key; '' when nothing is. */
export function numberMistake(number: string, old: string, isConsumer: boolean): string {
  if (isConsumer) return mobileMistake(number);
  if (!/^\+?\d+$/.test(number)) return _('MOBILE_WRONG');
  // By such a number people sign in.
  return old.startsWith('+') && !number.startsWith('+') ? _('LOGINFIELDNUMBERVALIDATION') : '';
}

/** Why a wish isn't sent, beside which field, as translation keys. */
export function wishMistakes(
  email: string,
  mobile: string,
  old: { email: string; mobile: string },
  emailPattern: string,
  isConsumer: boolean,
): { email: string; mobile: string } {
  const mistakes = { email: '', mobile: '' };
  if (!email && !mobile) return { ...mistakes, email: _('PLEASEFILLBELOWFIELD') };
  if (email && email === old.email) mistakes.email = _('OLDNEWEMAILSHOULDNOTBESAME');
  else if (email && !new RegExp(emailPattern).test(email)) mistakes.email = _('ENTERVALIDEMAIL');
  if (mobile && mobile === old.mobile) mistakes.mobile = _('OLDNEWMOBILESHOULDNOTBESAME');
  else if (mobile) mistakes.mobile = numberMistake(mobile, old.mobile, isConsumer);
  return mistakes;
}
