// Who somebody is: names, one-time passwords, and what a visitor has proven with them.
import { randomInt } from 'node:crypto';
import type { Call } from '../call.ts';
import { domainData, usersOf, type Domain, type User } from '../domain.ts';

interface OneTimePassword {
  for: string;
  code: string;
  sent: number;
}
/** The codes sent out, newest last. The server also prints each one. */
const codesOf = domainData<OneTimePassword[]>('oneTimePasswords', () => []);
/** Until when a visitor who gave a right code or password may set a new password, by user. */
const provenOf = domainData<Record<string, number>>('proven', () => ({}));

const minutes = 60_000;

export const same = (one: unknown, other: string) =>
  String(one ?? '').toLowerCase() === other.trim().toLowerCase();

/** A user by code, e-mail address or mobile number, as people type them. */
export const findUser = (domain: Domain, name: string) =>
  name.trim() === ''
    ? undefined
    : usersOf(domain).find(
        (user) =>
          same(user.UserCode, name) || same(user.Email, name) || same(user.MobileNumber, name),
      );

/** Whom a code and an address name together: nobody when they are two people's. */
export function personNamed(domain: Domain, code: string, email: string) {
  const isOne = !code || !email || findUser(domain, code) === findUser(domain, email);
  return isOne ? code || email : '';
}

/** An account that waits for its first code is named by user code and password in one text. */
export const findRequested = (domain: Domain, name: string) =>
  findUser(domain, name) ??
  usersOf(domain).find(({ UserCode, Email, password }) =>
    [UserCode, Email].some((start) => start + password === name),
  );

export function sendCode({ domain, now }: Call, name: string) {
  const user = findRequested(domain, name);
  if (!user) return 'Email ID / UserName Does Not Exist.';
  const codes = codesOf(domain);
  const recent = codes.filter(
    (one) => one.for === user.UserCode && now.getTime() - one.sent < 15 * minutes,
  );
  if (recent.length >= 5) {
    return 'Maximum number for OTP request has been exceed. Please try after 15 minutes.';
  }
  const code = String(randomInt(100_000, 1_000_000));
  codes.push({ for: user.UserCode, code, sent: now.getTime() });
  console.log(`One-time password for ${user.Email}: ${code}`);
  return 'OTP send to registered mail id.';
}

export type Verdict = 'valid' | 'expired' | 'wrong';

/** Judges a typed code; a valid one also opens an account that waited for it. */
export function judgeCode(call: Call, name: string, code: string): Verdict {
  const { domain, now } = call;
  const user = findRequested(domain, name);
  const found = codesOf(domain).findLast((sent) => sent.for === user?.UserCode);
  if (!user || found?.code !== code) return 'wrong';
  if (now.getTime() - found.sent > 10 * minutes) return 'expired';
  if (/^PLEASE ?VALIDATE ?OTP$/.test(user.Message ?? '')) delete user.Message;
  prove(call, user);
  return 'valid';
}

/** A code that has served can't be used again. */
export function useUp({ domain }: Call, name: string, code: string) {
  const UserCode = findRequested(domain, name)?.UserCode;
  const codes = codesOf(domain);
  for (const one of codes) if (one.for === UserCode && one.code === code) one.code = '';
}

export function prove({ domain, now }: Call, user: User) {
  provenOf(domain)[user.UserCode] = now.getTime() + 15 * minutes;
}

/** Whether the caller may set this user's password: signed in as the user, or just proven to be. */
export const mayChange = (call: Call, user: User) =>
  call.visitor
    ? (provenOf(call.domain)[user.UserCode] ?? 0) > call.now.getTime()
    : call.user.UserCode === user.UserCode;
