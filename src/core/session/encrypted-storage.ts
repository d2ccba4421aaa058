import { Injectable } from '@angular/core';
import { clientServerDecrypt, clientServerEncrypt } from '@/wire/client-server-cipher';
import { type CookieCipherText, decryptCookie, encryptCookie } from '@/wire/cookie-cipher';
import { getRandom, randomBytes } from '@/wire/random';
import { decrypt, encrypt } from '@/wire/stored-value';

/** What stands in local storage under a key: "true" and "false" read back as booleans. */
export type StoredValue = string | boolean | null;

/** The browser gives this site no more room. */
export const isStoreFull = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'QuotaExceededError';

/** Local storage whose values nobody can read, and the ciphers that the client uses. */
@Injectable({ providedIn: 'root' })
export class EncryptedStorage {
  private readonly cookieIv = randomBytes(16);
  /** What was written or read last under a key: each request asks for the same few values. */
  private readonly known = new Map<string, { stored: string; text: string }>();

  /** A record or list must come as JSON text. Nothing (null) is kept as the empty text. */
  set(key: string | number, value: string | number | boolean | Date | null | undefined): void {
    const text = String(value ?? '');
    const stored = encrypt(text);
    localStorage.setItem(String(key), stored);
    this.known.set(String(key), { stored, text });
  }

  get(key: string | number): Promise<StoredValue> {
    const text = this.read(key);
    return Promise.resolve(text === 'true' ? true : text === 'false' ? false : text);
  }

  /** The text as it was stored, at once. A value that can't be deciphered counts as missing. */
  read(key: string | number): string | null {
    const stored = localStorage.getItem(String(key));
    const known = this.known.get(String(key));
    if (known?.stored === stored) return known.text;
    this.known.delete(String(key));
    if (stored === null) return null;
    try {
      const text = decrypt(stored);
      this.known.set(String(key), { stored, text });
      return text;
    } catch {
      return null;
    }
  }

  remove(key: string | number): void {
    localStorage.removeItem(String(key));
    this.known.delete(String(key));
  }

  /** Every key of local storage, whoever wrote it. */
  clear(): void {
    localStorage.clear();
    this.known.clear();
  }

  encrypt(text: string): string {
    let result = encrypt(text);
    // Ids stand in routes, where "b2c" would be taken for the business model. Long texts never do.
    while (text.length <= 1000 && result.includes('b2c')) result = encrypt(text);
    return result;
  }

  decrypt(text: string): string {
    return decrypt(text);
  }

  /** `key`: 16 characters, see `domainCipherKey` and `cipherKey`. */
  clientServerEncrypt(text: string, key: string): string {
    return clientServerEncrypt(text, key);
  }

  clientServerDecrypt(text: string, key: string): string {
    return clientServerDecrypt(text, key);
  }

  getRandom(digits: number): number {
    return getRandom(digits);
  }

  nodeEncrypt(text: string): CookieCipherText {
    return encryptCookie(text, this.cookieIv);
  }

  nodeDecrypt(value: CookieCipherText): string {
    return decryptCookie(value);
  }
}
