// Checks every request for itself with node:crypto.
import type { IncomingHttpHeaders } from 'node:http';
import { base64, decipher, hmac, md5 } from './ciphers.ts';
import {
  domainByApiId,
  domainByAddress,
  driftAt,
  usersOf,
  type Domain,
  type User,
} from './domain.ts';
import { settings } from './settings.ts';

/**
 * The ways to prove who asks:
 * - `signed`: the app's signature, with all its further headers;
 * - `launch`: the same from a launch page, which sends no `userdomainId`;
 * - `bare`: the same signature with no further header at all;
 * - `plain`: API id and secret in Base64, perhaps with a user code;
 * - `sso`: the signature of a sign-in whose identity was proven elsewhere;
 * - `open`: no proof.
 */
export type Form = 'signed' | 'launch' | 'bare' | 'plain' | 'sso' | 'open';

export interface SignedRequest {
  method: string;
  /** Path after "/api/", with its query, exactly as received. */
  path: string;
  headers: IncomingHttpHeaders;
  body: Buffer;
}

export interface Signer {
  domain: Domain;
  user?: User;
}

/** Thrown with the reason, which stands in the journal. */
export class Refusal extends Error {}

const longestDrift = 5 * 60;
const seen = new Map<string, number>();

function refuseRepeated(nonce: string) {
  const now = Date.now();
  for (const [old, time] of seen) {
    if (now - time < 2 * longestDrift * 1000) break;
    seen.delete(old);
  }
  if (seen.has(nonce)) throw new Refusal('nonce seen before');
  seen.set(nonce, now);
}

const canonical = (address: string) => {
  try {
    return encodeURIComponent(decodeURIComponent(decodeURIComponent(address))).toLowerCase();
  } catch {
    throw new Refusal('address cannot be decoded twice');
  }
};

const hashOf = ({ body, headers }: SignedRequest) => {
  const text = body.toString('utf8');
  const unhashed =
    ['', '""', '[]'].includes(text) || /^multipart\//.test(headers['content-type'] ?? '');
  return unhashed ? '' : md5(body, 'base64');
};

function requireHeaders(headers: IncomingHttpHeaders, names: string[]) {
  for (const name of names) {
    if (!(name in headers)) throw new Refusal(`header ${name} is missing`);
  }
}

function checkDevice(headers: IncomingHttpHeaders) {
  const device = headers['userdevice'];
  if (!device) return;
  try {
    JSON.parse(decipher(settings.deviceKey, String(device)));
  } catch {
    throw new Refusal('header userdevice does not hold an enciphered device record');
  }
}

/** Whose credentials these are: an organisation's own, or the build's for the address asked. */
function ownerOf(apiId: string, headers: IncomingHttpHeaders) {
  if (apiId !== settings.build.apiId) {
    const domain = domainByApiId(apiId);
    if (!domain) throw new Refusal(`unknown API id ${apiId}`);
    return { domain, secret: domain.apiSecretKey, domainId: String(domain.id) };
  }
  const domain = domainByAddress(headers.host);
  if (!domain) throw new Refusal(`no organisation at ${headers.host}`);
  return { domain, secret: settings.build.apiSecretKey, domainId: settings.build.domainID };
}

/** Which signed form a request has, told by the headers beside the signature. */
function formOf(headers: IncomingHttpHeaders, allowed: readonly Form[]): Form {
  if ('userdomainid' in headers && allowed.includes('signed')) return 'signed';
  if ('x-xsrf-token' in headers && allowed.includes('launch')) return 'launch';
  if (!('x-xsrf-token' in headers) && allowed.includes('bare')) return 'bare';
  const name = 'x-xsrf-token' in headers ? 'userdomainid' : 'x-xsrf-token';
  throw new Refusal(`header ${name} is ${name in headers ? 'out of place' : 'missing'}`);
}

/** The organisation's own API addresses; the one asked for counts when it leads there. */
const ownAddresses = (domain: Domain, { host = '' }: IncomingHttpHeaders) =>
  [...domain.addresses, ...(domainByAddress(host) === domain ? [host] : [])].flatMap((address) => [
    `http://${address}/api`,
    `https://${address}/api`,
  ]);

function checkSignature(request: SignedRequest, forms: readonly Form[]): Signer {
  const { method, path, headers } = request;
  const fields = String(headers.authorization).slice('amx '.length).split(':');
  // A user's code may hold ":" itself.
  const userCode = fields.slice(0, -6).join(':');
  const [domainId = '', apiId = '', signature, time = '', bodyHash, nonce = ''] = fields.slice(-6);

  const owner = ownerOf(apiId, headers);
  if (domainId !== owner.domainId) throw new Refusal(`API id and domain ${domainId} do not match`);
  if (!/^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/.test(nonce)) throw new Refusal('odd nonce');
  if (!/^\d+$/.test(time)) throw new Refusal('time is not in whole seconds');
  const drift = driftAt(owner.domain, Number(time));
  if (drift > longestDrift) throw new Refusal(`time is ${Math.round(drift)} s off`);
  if (bodyHash !== hashOf(request)) throw new Refusal('body hash is wrong');

  const user = userCode
    ? usersOf(owner.domain).find(({ UserCode }) => UserCode === userCode)
    : undefined;
  if (userCode && !user) throw new Refusal(`unknown user ${userCode}`);
  const passwords = user ? [user.password, user.ssoKey].filter((key) => key !== undefined) : [''];
  const form = formOf(headers, forms);
  const addresses = [settings.internalApiurl];
  if (form !== 'signed') {
    addresses.push(...ownAddresses(owner.domain, headers));
  }
  const right = addresses.some((address) =>
    passwords.some(
      (password) =>
        signature ===
        hmac(
          owner.secret,
          userCode +
            password +
            domainId +
            apiId +
            method +
            canonical(`${address}/${path}`) +
            time +
            nonce,
        ),
    ),
  );
  if (!right) throw new Refusal('signature is wrong');

  if (form !== 'bare') {
    requireHeaders(headers, ['x-xsrf-token', 'couponcode', 'lpid', 'userdevice']);
    if (headers['x-xsrf-token'] !== nonce) throw new Refusal('X-XSRF-TOKEN is not the nonce');
    checkDevice(headers);
  }
  refuseRepeated(nonce);
  return { domain: owner.domain, user };
}

function checkPlain({ headers }: SignedRequest): Signer {
  const [id = '', secret, userCode] = String(headers.authorization).slice(4).split(':');
  const owner = ownerOf(Buffer.from(id, 'base64').toString('utf8'), headers);
  if (secret !== base64(owner.secret)) throw new Refusal('API secret is wrong');
  const user = usersOf(owner.domain).find(({ UserCode }) => UserCode === userCode);
  return { domain: owner.domain, user };
}

function checkSso(request: SignedRequest): Signer {
  const { headers, path } = request;
  const signer = checkPlain(request);
  const [, secret = '', signature, bodyHash, nonce = ''] = String(headers.authorization)
    .slice(4)
    .split(':');
  requireHeaders(headers, ['x-xsrf-token', 'couponcode', 'userdomainid', 'userdevice']);
  if (headers['x-xsrf-token'] !== nonce) throw new Refusal('X-XSRF-TOKEN is not the nonce');
  if (bodyHash !== hashOf(request)) throw new Refusal('body hash is wrong');
  const key = Buffer.from(secret, 'base64').toString('utf8');
  const right = ownAddresses(signer.domain, headers).some(
    (address) => signature === hmac(key, canonical(`${address}/${path}`) + nonce),
  );
  if (!right) throw new Refusal('signature is wrong');
  checkDevice(headers);
  refuseRepeated(nonce);
  return signer;
}

/** Who sent a request, when it proves itself in one of the given forms; throws a `Refusal` else. */
export function checkRequest(request: SignedRequest, forms: readonly Form[]): Signer {
  const authorization = request.headers.authorization;
  const fields = authorization?.slice(4).split(':').length ?? 0;
  if (!authorization) {
    const domain = domainByAddress(request.headers.host);
    if (!forms.includes('open')) throw new Refusal('no authorization header');
    if (!domain) throw new Refusal(`no organisation at ${request.headers.host}`);
    return { domain };
  }
  if (!authorization.startsWith('amx ')) throw new Refusal('authorization does not begin with amx');
  if (fields >= 7) {
    if (!forms.some((form) => ['signed', 'launch', 'bare'].includes(form))) {
      throw new Refusal(`signed, where it must be ${forms.join(' or ')}`);
    }
    return checkSignature(request, forms);
  }
  if (fields === 5 && forms.includes('sso')) return checkSso(request);
  if (fields <= 3 && forms.includes('plain')) return checkPlain(request);
  throw new Refusal(`authorization has ${fields} fields, where it must be ${forms.join(' or ')}`);
}
