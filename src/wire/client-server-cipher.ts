import { cbc } from '@noble/ciphers/aes.js';
import { environment } from '@/environments/environment';
import { bytesOf, fromBase64, textOf, toBase64 } from './base64';
import { getRandom } from './random';

// The server expects the key as IV too; the random digits in front make equal texts differ.
function cipher(key: string) {
  const bytes = bytesOf(key);
  return cbc(bytes, bytes);
}

/** What the server must read and nobody on the way should. `key` has 16 characters. */
export const clientServerEncrypt = (text: string, key: string): string =>
  toBase64(cipher(key).encrypt(bytesOf(getRandom(9) + text)));

export const clientServerDecrypt = (base64: string, key: string): string =>
  textOf(cipher(key).decrypt(fromBase64(base64))).slice(9);

/** The 16 characters of a longer setting or of a key that the server sent. */
export const cipherKey = (text: string): string => text.slice(0, 16);

/** The key for passwords, sign-on keys and log records of an organisation. */
export const domainCipherKey = (apiSecretKey: string): string =>
  cipherKey(apiSecretKey + environment.domainKeySuffix);
