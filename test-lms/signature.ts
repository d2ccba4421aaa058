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
 * - `signed`: a learner, with the app's signature and all its further headers;
 * - `nobody`: the same before anybody has signed in;
 * - `build`: nobody, with the credentials of the build, which belong to no organisation;
 * - `launch`: a learner's launch page, which sends no `userdomainId`;
 * - `bare`: the same with no further header at all;
 * - `plain`: API id and secret in Base64, perhaps with a user code;
 * - `sso`: the signature of a sign-in whose identity was proven elsewhere;
 * - `open`: no proof.
 */
export type Form = 'signed' | 'nobody' | 'build' | 'launch' | 'bare' | 'plain' | 'sso' | 'open';

export interface SignedRequest {
  method: string;
  /** Path after "/api/", with its query, exactly as received. */
  path: string;
  headers: IncomingHttpHeaders;
  body: Buffer;
}

export interface Signer {
  /** Told by the credentials alone; unknown for those of the build, and for none. */
  domain?: Domain;
  user?: User;
  form: Form;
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

interface Owner {
  domain?: Domain;
  secret: string;
  domainId: string;
}

/** Whose credentials these are: an organisation's own or, where a call takes them, the build's. */
function ownerOf(apiId: string, forms: readonly Form[]): Owner {
  if (apiId === settings.build.apiId) {
    if (!forms.includes('build')) throw new Refusal("the build's credentials have no place here");
    return { secret: settings.build.apiSecretKey, domainId: settings.build.domainID };
  }
  const domain = domainByApiId(apiId);
  if (!domain) throw new Refusal(`unknown API id ${apiId}`);
  return { domain, secret: domain.apiSecretKey, domainId: String(domain.id) };
}

/** Which signed form a request has, told by the headers beside the signature. */
function formOf(headers: IncomingHttpHeaders, { domain }: Owner, userCode: string): Form {
  if ('userdomainid' in headers) {
    if (!domain) return 'build';
    return userCode ? 'signed' : 'nobody';
  }
  return 'x-xsrf-token' in headers ? 'launch' : 'bare';
}

/** Where an organisation's API is reached: at its own addresses, and at the one that was asked. */
const ownAddresses = (domain: Domain | undefined, { host = '' }: IncomingHttpHeaders) =>
  [...(domain?.addresses ?? []), host].flatMap((address) => [
    `http://${address}/api`,
    `https://${address}/api`,
  ]);

function checkSignature(request: SignedRequest, forms: readonly Form[]): Signer {
  const { method, path, headers } = request;
  const fields = String(headers.authorization).slice('amx '.length).split(':');
  // A user's code may hold ":" itself.
  const userCode = fields.slice(0, -6).join(':');
  const [domainId = '', apiId = '', signature, time = '', bodyHash, nonce = ''] = fields.slice(-6);

  const owner = ownerOf(apiId, forms);
  if (domainId !== owner.domainId) throw new Refusal(`API id and domain ${domainId} do not match`);
  if (!/^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/.test(nonce)) throw new Refusal('odd nonce');
  if (!/^\d+$/.test(time)) throw new Refusal('time is not in whole seconds');
  // The build's credentials have no clock of their own: the page's organisation lends its.
  const drift = driftAt(owner.domain ?? domainByAddress(headers.host), Number(time));
  if (drift > longestDrift) throw new Refusal(`time is ${Math.round(drift)} s off`);
  if (bodyHash !== hashOf(request)) throw new Refusal('body hash is wrong');

  const user = userOf(owner.domain, userCode);
  if (userCode && !user) throw new Refusal(`unknown user ${userCode}`);
  // An M-PIN is too short to sign with: its owner gets a key.
  const hasPin = ['Investor', 'Distributor'].includes(user?.UserType ?? '');
  const passwords = user
    ? [hasPin ? undefined : user.password, user.ssoKey].filter((key) => key !== undefined)
    : [''];
  const form = formOf(headers, owner, userCode);
  if (!forms.includes(form)) throw new Refusal(`signed as ${form}, not ${forms.join(' or ')}`);
  if (!user && ['launch', 'bare'].includes(form)) throw new Refusal('a launch page of nobody');
  const addresses = [settings.internalApiurl];
  if (form === 'launch' || form === 'bare') {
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
  return { domain: owner.domain, user, form };
}

const userOf = (domain: Domain | undefined, userCode = '') =>
  domain && usersOf(domain).find(({ UserCode }) => UserCode === userCode);

function checkPlain({ headers }: SignedRequest, forms: readonly Form[]): Signer {
  const [id = '', secret, userCode] = String(headers.authorization).slice(4).split(':');
  const owner = ownerOf(Buffer.from(id, 'base64').toString('utf8'), forms);
  if (secret !== base64(owner.secret)) throw new Refusal('API secret is wrong');
  return { domain: owner.domain, user: userOf(owner.domain, userCode), form: 'plain' };
}

function checkSso(request: SignedRequest, forms: readonly Form[]): Signer {
  const { headers, path } = request;
  const signer = checkPlain(request, forms);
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
  return { ...signer, form: 'sso' };
}

/** Who sent a request, when it proves itself in one of the given forms; throws a `Refusal` else. */
export function checkRequest(request: SignedRequest, forms: readonly Form[]): Signer {
  const authorization = request.headers.authorization;
  if (!authorization) {
    if (!forms.includes('open')) throw new Refusal('no authorization header');
    return { form: 'open' };
  }
  if (!authorization.startsWith('amx ')) throw new Refusal('authorization does not begin with amx');
  const fields = authorization.slice(4).split(':').length;
  if (fields >= 7) return checkSignature(request, forms);
  if (fields === 5 && forms.includes('sso')) return checkSso(request, forms);
  if (fields <= 3 && forms.includes('plain')) return checkPlain(request, forms);
  throw new Refusal(`authorization has ${fields} fields, where it must be ${forms.join(' or ')}`);
}
