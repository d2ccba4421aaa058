import { bytesOf, toBase64 } from '@/wire/base64';
import { hmacBase64 } from '@/wire/signing';

const urlSafe = (base64: string) =>
  base64.replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');

export const base64url = (bytes: Uint8Array): string => urlSafe(toBase64(bytes));

/** A JSON Web Token signed with HMAC-SHA256. */
export function signJwt(payload: object, key: string): string {
  const text = [{ alg: 'HS256', typ: 'JWT' }, payload]
    .map((part) => base64url(bytesOf(JSON.stringify(part))))
    .join('.');
  return `${text}.${urlSafe(hmacBase64(key, text))}`;
}
