/*
 * Encrypts texts with AES-CBC under the environment's cookie key and decrypts them again, with IV
 * and data as hex.
 */
import { cbc } from '@noble/ciphers/aes.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { environment } from '@/environments/environment';
import { bytesOf, textOf } from './base64';

export interface CookieCipherText {
  iv: string;
  encryptedData: string;
}

const cipher = (iv: Uint8Array) => cbc(bytesOf(environment.cookieKey), iv);

/**
 * The caller brings the IV, 16 bytes long as AES blocks are; it travels along for decryption.
 */
export const encryptCookie = (text: string, iv: Uint8Array): CookieCipherText => ({
  iv: bytesToHex(iv),
  encryptedData: bytesToHex(cipher(iv).encrypt(bytesOf(text))),
});

export const decryptCookie = ({ iv, encryptedData }: CookieCipherText): string =>
  textOf(cipher(hexToBytes(iv)).decrypt(hexToBytes(encryptedData)));
