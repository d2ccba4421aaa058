import { _ } from '@ngx-translate/core';
import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';

/** A refusal that isn't one of the usual ones comes with what the server `said`. */
export type CodeRequestOutcome = 'sent' | 'unknown user' | 'too many' | 'failed' | { said: string };

/** Words, in any script: not the name of a fault, a record or an error page. */
const isForPeople = (text: string): boolean =>
  /\p{L} \p{L}|\p{Lo}/u.test(text) && !/[<>{}\n]/.test(text);

/** What the server made of a request for a one-time code. */
export function outcomeOf(answer: unknown): CodeRequestOutcome {
  const text = typeof answer === 'string' ? answer.trim() : '';
  if (/^OTP send to registered (mail|email) id\.$/.test(text)) return 'sent';
  if (text === 'Email ID / UserName Does Not Exist.') return 'unknown user';
  if (text.toUpperCase().includes('MAXIMUM')) return 'too many';
  return isForPeople(text) ? { said: text } : 'failed';
}

const requestMistakes = {
  'unknown user': _('EMAILDOESNOTEXIST'),
  'too many': _('MAXIMUMNUMBEROFOTPREQUEST'),
  failed: _('OTPNOTSENT'),
};

/** Why no code is on its way, as a translation key or in the server's words; empty when one is. */
export function requestMistake(outcome: CodeRequestOutcome): string {
  if (outcome === 'sent') return '';
  return typeof outcome === 'object' ? outcome.said : requestMistakes[outcome];
}

/** `failed`: nobody has judged the code. */
export type CodeVerdict = 'valid' | 'expired' | 'invalid' | 'too many' | 'failed';

/** Reads the server's verdict on a code; `digested`: it comes as a digest, not as plain words. */
export function verdictOf(
  answer: unknown,
  code: string,
  apiSecretKey: string,
  digested: boolean,
): CodeVerdict {
  const said = (word: string) => md5Hex(word + apiSecretKey + code);
  const [valid, expired] = digested
    ? [said(environment.otpValidWord), said(environment.otpExpiredWord)]
    : ['true', 'false'];
  const text = String(answer);
  if (text === valid) return 'valid';
  if (text === expired) return 'expired';
  return text.toLowerCase().includes('maximum') ? 'too many' : 'invalid';
}

const verdictMistakes = {
  expired: _('OTPEXPIRED'),
  invalid: _('OTPENTEREDISINVALID'),
  'too many': _('MAXIMUM_OTP_ATTEMPT'),
  failed: _('TECHNICALISSUE'),
};

/** What is wrong with a code, as a translation key; empty when nothing is. */
export const verdictMistake = (verdict: CodeVerdict): string =>
  verdict === 'valid' ? '' : verdictMistakes[verdict];

/** Enough of an address to know it again: "sa*******rs@test.example". */
export function maskedAddress(address: string): string {
  const at = address.indexOf('@');
  if (at < 4) return address;
  return address.slice(0, 2) + '*'.repeat(at - 4) + address.slice(at - 2);
}
