import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';
import type { UserMasterRow } from '../../../sign-in-result';

export type CodeRequestOutcome = 'sent' | 'unknown user' | 'too many' | 'failed';

/** What the server made of a request for a one-time code. */
export function outcomeOf(answer: unknown): CodeRequestOutcome {
  const text = String(answer ?? '');
  if (/^OTP send to registered (mail|email) id\.$/.test(text)) return 'sent';
  if (text === 'Email ID / UserName Does Not Exist.') return 'unknown user';
  return text.toUpperCase().includes('MAXIMUM') ? 'too many' : 'failed';
}

export type CodeVerdict = 'valid' | 'expired' | 'invalid';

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
  if (String(answer) === valid) return 'valid';
  return String(answer) === expired ? 'expired' : 'invalid';
}

type ExemptMasters = Record<string, { data: string }[]>;

/** Whether the organisation spares people with one of these masters the second factor. */
export function isExempt(setting: string, masters: UserMasterRow[] | undefined): boolean {
  if (['', '-', 'NA'].includes(setting)) return false;
  const same = (one: string | undefined, other: string | undefined) =>
    one?.toLowerCase() === other?.toLowerCase();
  try {
    return (JSON.parse(setting) as ExemptMasters[]).some((exempt) => {
      const [name, values] = Object.entries(exempt)[0] ?? [];
      const own = masters?.find((row) => same(row.UserMaster_Name, name));
      return !!own && !!values?.some(({ data }) => same(data, own.UserMasterData_Name));
    });
  } catch {
    return false;
  }
}
