import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';
import { concatBytes } from '@noble/hashes/utils.js';
import { environment } from '@/environments/environment';
import { bytesOf, fromBase64, textOf, toBase64 } from './base64';
import { randomBytes } from './random';

const salted = bytesOf('Salted__');

function cipher(salt: Uint8Array) {
  const secret = concatBytes(bytesOf(environment.storagePassphrase), salt);
  const first = md5(secret);
  const second = md5(concatBytes(first, secret));
  const iv = md5(concatBytes(second, secret));
  return cbc(concatBytes(first, second), iv);
}

/**
 * The form of everything that we keep or hand to a page of ours: letters, digits and "=" alone,
 * so that it can stand in a route or a query as it is.
 */
export function encrypt(text: string): string {
  const salt = randomBytes(8);
  return btoa(toBase64(concatBytes(salted, salt, cipher(salt).encrypt(bytesOf(text)))));
}

/** Reads that form, also when its "=" signs were percent-encoded or cut off on the way. */
export function decrypt(stored: string): string {
  const bytes = fromBase64(atob(decodeURIComponent(stored)));
  if (salted.some((byte, at) => bytes[at] !== byte)) throw new Error('This is no stored value.');
  return textOf(cipher(bytes.subarray(8, 16)).decrypt(bytes.subarray(16)));
}

/** What local storage holds in that form under a key; empty when nobody can read it. */
export function readStored(key: string, store = localStorage): string {
  try {
    return decrypt(store.getItem(key) ?? '');
  } catch {
    return '';
  }
}
