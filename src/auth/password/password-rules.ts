import { _ } from '@ngx-translate/core';

/** The sign-in form refuses it, so no password may look like this. */
export const looksLikeMarkup = (text: string): boolean => /<[a-z].*>/i.test(text);

/** The organisation's rule; one that can't be read keeps nobody out, since the server checks too. */
export function passwordRule(pattern: string): RegExp {
  try {
    return new RegExp(pattern);
  } catch (error) {
    console.error('The rule for passwords is no regular expression', error);
    return /^/;
  }
}

/** Consumers' M-PINs have four digits, whatever the organisation wants of passwords. */
export const fourDigits = /^\d{4}$/;

/** Where people sign in by the organisation's own fields. */
export const sixAtMost = /^.{0,6}$/;

const ruleTexts = new Map([
  [fourDigits, _('MPINRULE')],
  [sixAtMost, _('SIXCHARACTERSATMOST')],
]);

/**
 * What is wrong with each entry of a new password, as translation keys. Trim both before: signing in
 * leaves blanks around a password out.
 */
export function passwordMistakes(
  first: string,
  second: string,
  rule: RegExp,
  pin: boolean,
): { first: string; second: string } {
  if (!first && rule !== fourDigits) return { first: _('ENTERPASSWORD'), second: '' };
  if (!rule.test(first)) {
    return { first: ruleTexts.get(rule) ?? _('PASSWORDAGAINSTRULE'), second: '' };
  }
  if (looksLikeMarkup(first)) return { first: _('INVALIDINPUT'), second: '' };
  if (first === second) return { first: '', second: '' };
  if (first.length < 4) return { first: _('PLEASEENTER4DIGITPIN'), second: '' };
  return { first: '', second: pin ? _('FOURDIGITPINDOESNOTMATCH') : _('PASSWORD_NOTMATCHED') };
}
