import assert from 'node:assert/strict';
import { createHash, createHmac, randomUUID } from 'node:crypto';
import { after, before, test } from 'node:test';
import { addDomain } from './domain.ts';
import { createLms } from './lms.ts';
import { settings } from './settings.ts';

const lms = createLms();
const maya = { id: 1, UserCode: 'a:maya', password: 'pass word', FirstName: '', LastName: '' };
let base = '';
let domain: ReturnType<typeof addDomain>;

before(async () => {
  await new Promise<void>((resolve) => lms.listen(0, '127.0.0.1', resolve));
  const address = lms.address();
  assert(address && typeof address === 'object');
  base = `127.0.0.1:${address.port}`;
  domain = addDomain({ addresses: [base], data: { users: [{ ...maya, Email: 'm@t.example' }] } });
});
after(() => lms.close());

interface Signing {
  method?: string;
  path?: string;
  /** The path that is signed, when it is not the one asked for. */
  signedPath?: string;
  user?: string;
  password?: string;
  apiId?: string;
  secret?: string;
  domainId?: string;
  time?: number;
  nonce?: string;
  body?: string;
  signedBody?: string;
  without?: string;
  signingAddress?: string;
}

/** Sends a call signed as the contract says, with one thing changed. */
async function send(changes: Signing = {}) {
  const call = {
    method: 'GET',
    path: 'v1/DomainSettings/Module?DomainID=7&Name=Caf%25C3%25A9+One',
    user: maya.UserCode,
    password: maya.password,
    apiId: domain.apiId,
    secret: domain.apiSecretKey,
    domainId: String(domain.id),
    time: Math.floor(Date.now() / 1000),
    nonce: randomUUID(),
    signingAddress: settings.internalApiurl,
    ...changes,
  };
  const address = decodeURIComponent(
    decodeURIComponent(`${call.signingAddress}/${call.signedPath ?? call.path}`),
  );
  const url = encodeURIComponent(address).toLowerCase();
  const signature = createHmac('sha256', call.secret)
    .update(
      [call.user, call.password, call.domainId, call.apiId, call.method, url, call.time, call.nonce]
        .map(String)
        .join(''),
    )
    .digest('base64');
  const signedBody = call.signedBody ?? call.body;
  const bodyHash = signedBody ? createHash('md5').update(signedBody).digest('base64') : '';
  const fields = [call.user, call.domainId, call.apiId, signature, call.time, bodyHash, call.nonce];
  const headers: Record<string, string> = {
    authorization: `amx ${fields.join(':')}`,
    'X-XSRF-TOKEN': call.nonce,
    CouponCode: '',
    LPID: '',
    userdomainId: '',
    userdevice: '',
  };
  const answer = await fetch(`http://${base}/api/${call.path}`, {
    method: call.method,
    headers: Object.fromEntries(Object.entries(headers).filter(([name]) => name !== call.without)),
    body: call.body,
  });
  return { status: answer.status, verdict: domain.journal.at(-1)?.verdict };
}

test('a rightly signed call is answered', async () => {
  assert.deepEqual(await send(), { status: 200, verdict: 'ok' });
  const visitor = { user: '', password: '' };
  assert.deepEqual(await send(visitor), { status: 200, verdict: 'ok' });
  const build = { apiId: settings.build.apiId, secret: settings.build.apiSecretKey, domainId: '1' };
  assert.deepEqual(await send({ ...visitor, ...build }), { status: 200, verdict: 'ok' });
  const post = { method: 'POST', path: 'Admin/Logging', body: '{"Action":"é"}' };
  assert.deepEqual(await send(post), { status: 200, verdict: 'ok' });
});

const wrong: [string, Signing, RegExp][] = [
  ['another password', { password: 'pass' }, /signature/],
  ['another secret', { secret: 'x' }, /signature/],
  ['another path', { signedPath: 'v1/DomainSettings/Module' }, /signature/],
  ['another address', { signingAddress: 'http://elsewhere/api' }, /signature/],
  ['an unknown API id', { apiId: 'nobody' }, /unknown API id/],
  ['an unknown user', { user: 'nobody' }, /unknown user/],
  ['the id of another domain', { domainId: '1' }, /do not match/],
  ['an old time', { time: Math.floor(Date.now() / 1000) - 301 }, /off/],
  [
    'another body',
    { method: 'POST', path: 'Admin/Logging', body: '{"a":1}', signedBody: '{"a":2}' },
    /body hash/,
  ],
  ['no userdevice header', { without: 'userdevice' }, /userdevice is missing/],
];
for (const [name, changes, reason] of wrong) {
  test(`${name} is refused, and the journal says why`, async () => {
    const { status, verdict } = await send(changes);
    assert.equal(status, 401);
    assert.match(verdict ?? '', reason);
  });
}

test('a call that comes a second time is refused', async () => {
  const nonce = randomUUID();
  assert.equal((await send({ nonce })).status, 200);
  assert.deepEqual(await send({ nonce }), { status: 401, verdict: 'nonce seen before' });
});
