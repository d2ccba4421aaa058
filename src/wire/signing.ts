/*
 * Builds what follows "authorization:" in a request. For a signed call, the text from signedText
 * is signed with HMAC-SHA-256 under the call's secret key, the body is hashed apart, and
 * credentials puts both together; the plain form carries id and key in Base64 instead.
 */
import { hmac } from '@noble/hashes/hmac.js';
import { md5 } from '@noble/hashes/legacy.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { bytesOf, headerText, textToBase64, toBase64 } from './base64';
import { credentials, type SignedCall, signedText } from './signed-text';

export { getMicrotime, type SignedCall } from './signed-text';

export const md5Hex = (text: string): string => bytesToHex(md5(bytesOf(text)));
export const hmacBase64 = (key: string, text: string): string =>
  toBase64(hmac(sha256, bytesOf(key), bytesOf(text)));

/** The value of the `authorization` header after "amx ". */
export const sign = (call: SignedCall): string =>
  headerText(
    credentials(call, hmacBase64(call.apiSecretKey, signedText(call)), bodyHash(call.body)),
  );

export function bodyHash(body: unknown): string {
  const none = body === undefined || body === null || body === '' || body instanceof FormData;
  if (none || (Array.isArray(body) && body.length === 0)) return '';
  // Text is hashed as it stands, so JSON written beforehand isn't quoted again: '{"a":1}' and the
  // record { a: 1 } give the same hash.
  return toBase64(md5(bytesOf(typeof body === 'string' ? body : JSON.stringify(body))));
}

/** The plain form of the scheme, for calls made before anybody has signed in. */
export const plainAuthorization = (apiId: string, apiSecretKey: string, ...more: string[]) =>
  headerText(`amx ${[textToBase64(apiId), textToBase64(apiSecretKey), ...more].join(':')}`);
