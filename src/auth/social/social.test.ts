/*
 * Checks the pure functions of social sign-in on fixed inputs: reading a provider's answer into a
 * user, reading a grant out of a return address, and building an authorize address with its proof.
 * No request is sent and no window opens, so each case is just a text in and a value or an error
 * out. The cases also fix the difference between "nothing here", which gives undefined, and
 * "refused or foreign", which throws.
 */
import { environment } from '@/environments/environment';
import {
  generateCodeChallenge,
  generateRandomString,
  getAuthorizeUrl,
  type OAuthConfig,
} from './oauth';
import { userFrom, userFromTwitterV1 } from './provider-answers';
import { grantOf } from './provider-window';

/**
 * Texts go in as they are and everything else as JSON, so a bare token stays unquoted between the
 * separators.
 */
const parts = (...texts: unknown[]) =>
  texts.map((text) => (typeof text === 'string' ? text : JSON.stringify(text))).join('seprator');
const addresses = { elements: [{ 'handle~': { emailAddress: 'ada@test.example' } }] };

// Only the fields named in a row are compared. An empty last name must leave "Ada" without a
// trailing space, a `upn` serves as both email and id, and a missing id becomes an empty text.
// Zoom sends a bare word, and a refusal there still gives a user, with the id "notloggedin",
// instead of an error.
describe('the server names', () => {
  it.each([
    [
      'LinkedIn' as const,
      parts({ localizedFirstName: 'Ada', localizedLastName: 'Lee', id: '7' }, addresses, 'token'),
      { name: 'Ada Lee', email: 'ada@test.example', id: '7', idToken: 'token' },
    ],
    [
      'LinkedIn' as const,
      parts({ localizedFirstName: 'Ada', localizedLastName: '', id: '7' }, addresses, 'token'),
      { name: 'Ada' },
    ],
    [
      'Microsoft' as const,
      '{"upn":"ada@firm.example"}',
      { email: 'ada@firm.example', id: 'ada@firm.example' },
    ],
    ['Google' as const, '{"email":"ada@test.example"}', { email: 'ada@test.example', id: '' }],
    [
      'Facebook' as const,
      parts({ name: 'Ada', id: '7' }, '', 'token'),
      { email: '', idToken: 'token' },
    ],
    ['Zoom' as const, 'LOGGEDIN', { id: 'loggedin' }],
    ['Zoom' as const, 'refused', { id: 'notloggedin' }],
  ])('%s: %s', (provider, answer, user) => expect(userFrom(provider, answer)).toMatchObject(user));

  // The last two answers are one part short: Facebook's third part is the token and Twitter's
  // fourth is the token secret.
  it.each([
    ['a refused code', () => userFrom('Google', '')],
    ['no JSON', () => userFrom('Microsoft', 'Error')],
    ['no token', () => userFrom('Facebook', parts({ name: 'Ada' }, 'ada@test.example'))],
    ['no token secret', () => userFromTwitterV1(parts('7', 'ada', 'token'))],
  ])('nobody after %s', (_, read) => expect(read).toThrow());
});

// An address counts only if host and path are those of `own`; having that path inside a query is
// not enough. The code may stand in the query or the fragment, and comes back decoded: "a%2Fb"
// gives "a/b".
describe('on a phone, a grant is read', () => {
  const own = 'https://acme.example/approot/sharecode';
  it.each([
    [`${own}?code=a%2Fb&state=s1`, 'a/b'],
    [`${own}#state=s1&code=one`, 'one'],
    [`${own}?x=1#state=s1&code=one`, 'one'],
    ['https://evil.example/approot/sharecode?code=one&state=s1', undefined],
    ['https://acme.example/other?next=/approot/sharecode&code=one&state=s1', undefined],
    [own, undefined],
  ])('from %s: %s', (address, code) => expect(grantOf(address, own, 's1')?.code).toBe(code));

  // A missing state is treated like a wrong one. A refusal is told by its own text even though it
  // carries no state.
  it('never for another attempt, and a refusal says why', () => {
    expect(() => grantOf(`${own}?code=one&state=s2`, own, 's1')).toThrow(/another attempt/);
    expect(() => grantOf(`${own}?code=one`, own, 's1')).toThrow(/another attempt/);
    expect(() => grantOf(`${own}?error_description=Not%20you`, own, 's1')).toThrow('Not you');
  });
});

it('asks with what is set, in the agreed order, and encodes the redirect address alone', () => {
  const config: OAuthConfig = {
    instance: `${environment.providers.google.page}/auth`,
    response_type: 'code id_token',
    clientId: 'c1',
    resourceUri: '',
    redirectUri: 'https://acme.example/approot/sharecode',
    state: '',
    scope: 'openid email',
    response_mode: 'fragment',
    code_challenge: 'abc',
    code_challenge_method: 'S256',
    nonce: 'n1',
    access_type: '',
    tokenUrl: '',
  };
  // Compares the exact text, so order counts, and the empty `state` and `access_type` must leave
  // no bare "name=" behind.
  expect(getAuthorizeUrl(config).split('?')[1]).toBe(
    'response_type=code id_token&client_id=c1&redirect_uri=https%3A%2F%2Facme.example%2Fapproot%2Fsharecode' +
      '&scope=openid email&response_mode=fragment&code_challenge=abc&code_challenge_method=S256&nonce=n1',
  );
});

it('proves who asked by a verifier that nobody can guess', () => {
  expect(generateCodeChallenge('dBjftJeZ4CVP-mB92K27uhbUJU1r_wW1gFWFOEjXk')).toBe(
    'Ky8332pnMcxOtU8BbGwGcPXBrakkfCNuM6OSn-iKuBY',
  );
  // The pattern is anchored, so the length must be exactly 128; comparing two draws rules out a
  // constant.
  const [one, two] = [generateRandomString(128), generateRandomString(128)];
  expect(one).toMatch(/^[A-Za-z0-9._-]{128}$/);
  expect(one).not.toBe(two);
});
