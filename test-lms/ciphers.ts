import { createCipheriv, createDecipheriv, createHash, createHmac, randomInt } from 'node:crypto';
import type { Domain } from './domain.ts';
import { settings } from './settings.ts';

const keyOf = (text: string) => Buffer.from(text.slice(0, 16), 'utf8');

/** The cipher between client and server: nine random digits lead the text. */
export function encipher(key: string, text: string): string {
  const cipher = createCipheriv('aes-128-cbc', keyOf(key), keyOf(key));
  const lead = Array.from({ length: 9 }, () => randomInt(10)).join('');
  return cipher.update(lead + text, 'utf8', 'base64') + cipher.final('base64');
}

export function decipher(key: string, text: string): string {
  const cipher = createDecipheriv('aes-128-cbc', keyOf(key), keyOf(key));
  return (cipher.update(text, 'base64', 'utf8') + cipher.final('utf8')).slice(9);
}

export const base64 = (text: string) => Buffer.from(text, 'utf8').toString('base64');
export const fromBase64 = (text: string) => Buffer.from(text, 'base64').toString('utf8');

export const md5 = (text: string | Buffer, form: 'hex' | 'base64' = 'hex') =>
  createHash('md5').update(text).digest(form);

export const hmac = (key: string, text: string) =>
  createHmac('sha256', key).update(text, 'utf8').digest('base64');

/** The key that enciphers single fields of an organisation's calls. */
export const domainKey = (domain: Domain) => domain.apiSecretKey + settings.domainKeySuffix;
