import { _ } from '@ngx-translate/core';
import { plainCode } from '@/auth/codes/codes.exports';

/**
 * The ten digits of a mobile number, however phones and people write it: "+91 98765 43210",
 * "098765-43210". What is no such number comes as it was typed, without blanks.
 */
export function mobileDigits(typed: string): string {
  const number = plainCode(typed).replace(/[().]/g, '');
  return /^(?:(?:\+|00)\d{1,3}|0|91)?(\d{10})$/.exec(number)?.[1] ?? number;
}

/** What is wrong with a number, as a translation key; '' when nothing is. */
export const mobileMistake = (typed: string): string =>
  /^\d{10}$/.test(mobileDigits(typed)) ? '' : _('MOBILETENDIGITS');
