import { bytesToHex } from '@noble/hashes/utils.js';

export const randomBytes = (count: number): Uint8Array =>
  crypto.getRandomValues(new Uint8Array(count));

/** 36 characters in the shape of a UUID, every hexadecimal digit drawn at random. */
export function guid(): string {
  const hex = bytesToHex(randomBytes(16));
  return hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}

/** From 0 up to 1, which it never reaches. */
export function randomFraction(): number {
  const [high = 0, low = 0] = crypto.getRandomValues(new Uint32Array(2));
  return (high * 2 ** 21 + (low >>> 11)) / 2 ** 53;
}

/** A number of exactly `digits` digits. */
export function getRandom(digits: number): number {
  const least = 10 ** (digits - 1);
  return least + Math.floor(9 * randomFraction() * least);
}
