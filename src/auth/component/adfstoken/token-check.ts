import { sha256 } from '@noble/hashes/sha2.js';
import type { Claims } from '@/core/server/adfs-token-service';
import { bytesOf, fromBase64, textOf } from '@/wire/base64';

/** A public RSA key, as sign-in servers publish theirs. */
export interface PublishedKey {
  kty?: string;
  kid?: string;
  n?: string;
  e?: string;
}

export interface Expected {
  issuers: string[];
  audience: string;
  /** Milliseconds. */
  now: number;
}

/** Clocks of servers and devices differ. */
const leeway = 5 * 60;

const bytesOfPart = (part = '') => fromBase64(part.replace(/-/g, '+').replace(/_/g, '/'));
const hexOf = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
const numberOf = (bytes: Uint8Array) => BigInt(`0x${hexOf(bytes) || '0'}`);

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (let [rest, square] = [exponent, base % modulus]; rest > 0n; rest >>= 1n) {
    if (rest & 1n) result = (result * square) % modulus;
    square = (square * square) % modulus;
  }
  return result;
}

/** What stands before a SHA-256 digest in a signature. */
const digestInfo = '3031300d060960864801650304020105000420';

/**
 * RS256 in our own lines: browsers keep `crypto.subtle` from sites without https. It deals with
 * public values alone, so its timing tells nobody anything.
 */
function isSignedWith({ n, e }: PublishedKey, signed: string, signature: Uint8Array): boolean {
  const modulus = bytesOfPart(n);
  if (modulus.length < 256 || signature.length !== modulus.length) return false;
  const digest = digestInfo + hexOf(sha256(bytesOf(signed)));
  const padding = 'ff'.repeat(modulus.length - digest.length / 2 - 3);
  const found = power(numberOf(signature), numberOf(bytesOfPart(e)), numberOf(modulus));
  return found === BigInt(`0x0001${padding}00${digest}`);
}

/** What a token claims, once it is proven to come from its server, for us, and now; else null. */
export function checkedClaims(
  token: string,
  keys: readonly PublishedKey[],
  { issuers, audience, now }: Expected,
): Claims | null {
  try {
    const [header = '', payload = '', signature, ...more] = token.split('.');
    const { alg, kid } = JSON.parse(textOf(bytesOfPart(header))) as { alg?: string; kid?: string };
    const claims = JSON.parse(textOf(bytesOfPart(payload))) as Claims;
    const isSigned = keys
      .filter((key) => key.kty === 'RSA' && (!kid || key.kid === kid))
      .some((key) => isSignedWith(key, `${header}.${payload}`, bytesOfPart(signature)));
    const seconds = now / 1000;
    const fits =
      alg === 'RS256' &&
      more.length === 0 &&
      isSigned &&
      issuers.includes(String(claims['iss'])) &&
      [claims['aud']].flat().includes(audience) &&
      Number(claims['nbf'] ?? 0) <= seconds + leeway &&
      Number(claims['exp'] ?? 0) > seconds - leeway;
    return fits ? claims : null;
  } catch {
    return null;
  }
}
