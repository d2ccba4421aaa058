import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { test } from 'node:test';
import { settings } from './settings.ts';
import { openLms, type Signing } from './testing.ts';

const maya = { id: 1, UserCode: 'a:maya', password: 'pass word', FirstName: '', LastName: '' };
const path = 'v1/DomainSettings/Module?DomainID=7&Name=Caf%25C3%25A9+One';
const { domain, call } = await openLms({ users: [{ ...maya, Email: 'm@t.example' }] });

async function send(changes: Signing = {}) {
  const { status } = await call({ path, ...changes });
  return { status, verdict: domain.journal.at(-1)?.verdict };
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
  ['a call of the app without userdomainId', { without: ['userdomainId'] }, /userdomainid/],
  ['no userdevice header', { without: ['userdevice'] }, /userdevice is missing/],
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
