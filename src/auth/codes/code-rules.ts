import { _ } from '@ngx-translate/core';
import { environment } from '@/environments/environment';
import { latinDigits } from '@/wire/digits';
import { md5Hex } from '@/wire/signing';
import { failureOf } from '../session/refusals';

/** Too many codes: it is so many minutes until the next one; 0 when the server doesn't say. */
export interface TooMany {
  minutes: number;
}

/** A refusal that isn't one of the usual ones comes with what the server `said`. */
export type CodeRequestOutcome = 'sent' | 'unknown user' | 'failed' | TooMany | { said: string };

const tooMany = (text: string): TooMany | undefined =>
  /maximum/i.test(text) ? { minutes: Number(/(\d+) *min/i.exec(text)?.[1] ?? 0) } : undefined;

/** Words, in any script: not the name of a fault, a record or an error page. */
const isForPeople = (text: string): boolean =>
  /\p{L} \p{L}|\p{Lo}/u.test(text) && !/[<>{}\n]/.test(text);

/** What the server made of a request for a one-time code. */
export function outcomeOf(answer: unknown): CodeRequestOutcome {
  const text = typeof answer === 'string' ? answer.trim() : '';
  if (/^OTP send to registered (mail|email) id\.$/.test(text)) return 'sent';
  if (text === 'Email ID / UserName Does Not Exist.') return 'unknown user';
  return tooMany(text) ?? (isForPeople(text) ? { said: text } : 'failed');
}

const requestMistakes = {
  sent: '',
  'unknown user': _('EMAILDOESNOTEXIST'),
  failed: _('OTPNOTSENT'),
};

/** Why no code is on its way, as a translation key or in the server's words; empty when one is. */
export function requestMistake(outcome: CodeRequestOutcome): string {
  if (typeof outcome === 'string') return requestMistakes[outcome];
  return 'said' in outcome ? outcome.said : _('MAXIMUMNUMBEROFOTPREQUEST');
}

/** `failed`: nobody has judged the code. */
export type CodeVerdict = 'valid' | 'expired' | 'invalid' | 'failed' | TooMany;

/** A code as the server knows it: people read it out, copy it with blanks, or type digits of their own script. */
export const plainCode = (typed: string): string =>
  latinDigits(typed.replace(/[\s\p{Pd}\p{Cf}]/gu, ''));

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
  return tooMany(text) ?? 'invalid';
}

const verdictMistakes = {
  valid: '',
  expired: _('OTPEXPIRED'),
  invalid: _('OTPENTEREDISINVALID'),
};

/** What is wrong with a code, as a translation key; empty when nothing is. */
export function verdictMistake(verdict: CodeVerdict): string {
  if (verdict === 'failed') return failureOf(null);
  return typeof verdict === 'string' ? verdictMistakes[verdict] : _('MAXIMUM_OTP_ATTEMPT');
}

/** Enough of an address to know it again: "sa*******rs@test.example". */
export function maskedAddress(address: string): string {
  const at = address.indexOf('@');
  if (at < 4) return address;
  return address.slice(0, 2) + '*'.repeat(at - 4) + address.slice(at - 2);
}
