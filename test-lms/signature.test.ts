/*
 * Sends a running server requests that are signed rightly or with something changed, and checks
 * both the HTTP status and the verdict in the organisation's journal. The tests go through `send`,
 * which overrides parts of a right call. They share one server and one journal, so each call has
 * to finish before the next begins.
 */
import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { test } from 'node:test';
import { settings } from './settings.ts';
import { openLms, type Signing } from './testing.ts';

/**
 * The colon in the code tests how the header is split: `a:maya` gives eight fields, of which the
 * last six are fixed and the rest is the user.
 */
const maya = { id: 1, UserCode: 'a:maya', password: 'pass word', FirstName: '', LastName: '' };
const users = [maya, { ...maya, id: 2, UserCode: 'Майя' }].map((user) => ({
  ...user,
  Email: 'm@t.example',
}));
const { domain, call } = await openLms({ users });
const path = `v1/B2CUser/thirdParty?DoaminID=${domain.id}&ThirdParty=Caf%25C3%25A9+One`;
const value = (text: string) => ({
  method: 'POST',
  path: 'v1/Scorm/Parameter',
  body: JSON.stringify({
    domainid: domain.id,
    communicationid: 7,
    parameter: 'a',
    value: text,
    interactionid: '',
  }),
});

/**
 * The server writes its journal entry before it responds, so the last entry is this call's own as
 * long as no two calls overlap.
 */
async function send(changes: Signing = {}) {
  const { status } = await call({ path, ...changes });
  return { status, verdict: domain.journal.at(-1)?.verdict };
}

test('a rightly signed call is answered', async () => {
  assert.deepEqual(await send(), { status: 200, verdict: 'ok' });
  assert.deepEqual(await send({ user: 'Майя' }), { status: 200, verdict: 'ok' });
  assert.equal(domain.journal.at(-1)?.user, 'Майя');
  const visitor = { user: '', password: '' };
  assert.deepEqual(await send(visitor), { status: 200, verdict: 'ok' });
  const build = { apiId: settings.build.apiId, secret: settings.build.apiSecretKey, domainId: '1' };
  // These credentials name no organisation, so the entry reaches this journal through the address
  // that was asked.
  const unknown = { ...visitor, ...build, path: 'v1/apilog/getipaddress' };
  assert.deepEqual(await send(unknown), { status: 200, verdict: 'ok' });
  assert.deepEqual(await send(value('é')), { status: 200, verdict: 'ok' });
});

/**
 * The reason comes from the first check that fails, so a row must pass the earlier ones. A drift
 * of 300 seconds is still allowed, hence 301.
 */
const wrong: [string, Signing, RegExp][] = [
  ['another password', { password: 'pass' }, /signature/],
  ['another secret', { secret: 'x' }, /signature/],
  ['another path', { signedPath: 'v1/DomainSettings/Module' }, /signature/],
  ['another address', { signingAddress: 'http://elsewhere/api' }, /signature/],
  ['an unknown API id', { apiId: 'nobody' }, /unknown API id/],
  ['an unknown user', { user: 'nobody' }, /unknown user/],
  ['the id of another domain', { domainId: '1' }, /do not match/],
  ['an old time', { time: Math.floor(Date.now() / 1000) - 301 }, /off/],
  ['another body', { ...value('1'), signedBody: value('2').body }, /body hash/],
  ['a call of the app without userdomainId', { without: ['userdomainId'] }, /signed as launch/],
  [
    "the build's credentials, where they have no place",
    { apiId: settings.build.apiId, secret: settings.build.apiSecretKey, domainId: '1' },
    /have no place here/,
  ],
  [
    'a visitor, where a learner must ask',
    { user: '', password: '', path: `v1/DomainSettings/Module?DomainID=${domain.id}` },
    /signed as nobody/,
  ],
  ['no userdevice header', { without: ['userdevice'] }, /userdevice is missing/],
];
for (const [name, changes, reason] of wrong) {
  test(`${name} is refused, and the journal says why`, async () => {
    const { status, verdict } = await send(changes);
    assert.equal(status, 401);
    assert.match(verdict ?? '', reason);
  });
}

// The first call must succeed, because a nonce is remembered only after the other signature checks
// have passed.
test('a call that comes a second time is refused', async () => {
  const nonce = randomUUID();
  assert.equal((await send({ nonce })).status, 200);
  assert.deepEqual(await send({ nonce }), { status: 401, verdict: 'nonce seen before' });
});

// The signature covers this path and is right, so the refusal comes from the later contract check:
// 400 instead of 401.
test('what is not as agreed is refused with 400, and the journal says why', async () => {
  const other = 'v1/B2CUser/thirdParty?DoaminID=1&ThirdParty=';
  const verdict = "not as agreed: DoaminID 1 is not the signer's";
  assert.deepEqual(await send({ path: other }), { status: 400, verdict });
});
