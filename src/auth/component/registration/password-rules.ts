import { _ } from '@ngx-translate/core';
import { looksLikeMarkup } from '../login/password-sign-in';

/** What is wrong with each entry of a new password, as translation keys. */
export function passwordMistakes(
  first: string,
  second: string,
  rule: RegExp,
  pin: boolean,
): { first: string; second: string } {
  if (!first) return { first: _('ENTERPASSWORD'), second: '' };
  if (!rule.test(first)) return { first: _('PASSWORDAGAINSTRULE'), second: '' };
  // The sign-in form refuses it.
  if (looksLikeMarkup(first)) return { first: _('INVALIDINPUT'), second: '' };
  if (first === second) return { first: '', second: '' };
  if (first.length < 4) return { first: _('PLEASEENTER4DIGITPIN'), second: '' };
  return { first: '', second: pin ? _('FOURDIGITPINDOESNOTMATCH') : _('PASSWORD_NOTMATCHED') };
}
