import { _ } from '@ngx-translate/core';
import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';

export type CodeRequestOutcome = 'sent' | 'unknown user' | 'too many' | 'failed';

/** What the server made of a request for a one-time code. */
export function outcomeOf(answer: unknown): CodeRequestOutcome {
  const text = String(answer ?? '');
  if (/^OTP send to registered (mail|email) id\.$/.test(text)) return 'sent';
  if (text === 'Email ID / UserName Does Not Exist.') return 'unknown user';
  return text.toUpperCase().includes('MAXIMUM') ? 'too many' : 'failed';
}

const requestMistakes = {
  'unknown user': _('EMAILDOESNOTEXIST'),
  'too many': _('MAXIMUMNUMBEROFOTPREQUEST'),
  failed: _('OTPNOTSENT'),
};

/** Why no code is on its way, as a translation key; empty when one is. */
export const requestMistake = (outcome: CodeRequestOutcome): string =>
  outcome === 'sent' ? '' : requestMistakes[outcome];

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
