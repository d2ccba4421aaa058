import { sha1 } from '@noble/hashes/legacy.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesOf, toBase64 } from '@/wire/base64';
import { randomFraction } from '@/wire/random';

/** What an address says only to providers who want it, in this order. */
const wishes = [
  'state',
  'scope',
  'response_mode',
  'code_challenge',
  'code_challenge_method',
  'nonce',
  'access_type',
] as const;

/** The settings of one attempt. */
export interface OAuthConfig extends Partial<Record<(typeof wishes)[number], string>> {
  instance: string;
  tokenUrl: string;
  response_type: string;
  clientId: string;
  resourceUri?: string;
  redirectUri: string;
}

/** The page on which somebody signs in with the provider. Only the redirect address is encoded. */
export function getAuthorizeUrl(config: OAuthConfig): string {
  const always = `response_type=${config.response_type}&client_id=${config.clientId}`;
  const resource = config.resourceUri ? `&resource=${config.resourceUri}` : '';
  const more = wishes.filter((name) => config[name]).map((name) => `&${name}=${config[name]}`);
  const redirect = `&redirect_uri=${encodeURIComponent(config.redirectUri)}`;
  return `${config.instance}?${always}${resource}${redirect}${more.join('')}`;
}

/** What the server needs to redeem a code. */
export const getTokenObject = (
  code: string,
  { clientId, redirectUri, tokenUrl }: OAuthConfig,
  domainId: string,
  code_verifier: string,
) => ({
  code,
  client_id: clientId,
  redirect_uri: redirectUri,
  grant_type: 'authorization_code',
  adfsTokenUri: tokenUrl,
  deviceID: code_verifier ? `${domainId}~${code_verifier}` : domainId,
});

const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._';

export const generateRandomString = (length: number): string =>
  Array.from({ length }, () => alphabet[Math.floor(randomFraction() * alphabet.length)]).join('');

const base64URL = (digest: Uint8Array): string =>
  toBase64(digest).replaceAll('=', '').replaceAll('+', '-').replaceAll('/', '_');

export const generateCodeChallenge = (code_verifier: string): string =>
  base64URL(sha256(bytesOf(code_verifier)));

/** Proves to the server that the client knows the organisation's key with Twitter. */
export const generateCodeChallengeV1 = (consumerKey: string, consumerSecret: string): string =>
  base64URL(sha1(bytesOf(`${consumerKey}&${consumerSecret}`)));
