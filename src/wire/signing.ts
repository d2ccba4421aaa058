import { hmac } from '@noble/hashes/hmac.js';
import { md5 } from '@noble/hashes/legacy.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { bytesOf, textToBase64, toBase64 } from './base64';

export const md5Hex = (text: string): string => bytesToHex(md5(bytesOf(text)));
export const hmacBase64 = (key: string, text: string): string =>
  toBase64(hmac(sha256, bytesOf(key), bytesOf(text)));

/** Whole seconds since 1970, as signatures carry them. */
export const getMicrotime = (): number => Math.floor(Date.now() / 1000);

export interface SignedCall {
  /** Both empty before anybody has signed in. */
  user: string;
  password: string;
  domainId: string;
  apiId: string;
  apiSecretKey: string;
  method: string;
  /** The whole address as the server sees it. */
  address: string;
  time: number | string;
  nonce: string;
  /** A record or list, or the JSON text that will be sent. */
  body?: unknown;
}

/** The value of the `authorization` header after "amx ". */
export function sign(call: SignedCall): string {
  const address = encodeURIComponent(decodeURIComponent(decodeURIComponent(call.address)));
  const signature = hmacBase64(
    call.apiSecretKey,
    [call.user, call.password, call.domainId, call.apiId, call.method].join('') +
      address.toLowerCase() +
      call.time +
      call.nonce,
  );
  return [
    call.user,
    call.domainId,
    call.apiId,
    signature,
    call.time,
    bodyHash(call.body),
    call.nonce,
  ].join(':');
}

export function bodyHash(body: unknown): string {
  const none = body === undefined || body === null || body === '' || body instanceof FormData;
  if (none || (Array.isArray(body) && body.length === 0)) return '';
  return toBase64(md5(bytesOf(typeof body === 'string' ? body : JSON.stringify(body))));
}

/** The plain form of the scheme, for calls made before anybody has signed in. */
export const plainAuthorization = (apiId: string, apiSecretKey: string, ...more: string[]) =>
  `amx ${[textToBase64(apiId), textToBase64(apiSecretKey), ...more].join(':')}`;
