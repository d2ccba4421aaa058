/*
 * Checks the stored session and the REST client together, from single encrypted values up to the
 * headers of a signed request. Values go in through `EncryptedStorage`, are read back through
 * `AppSessionObject`, and end up in what `ApiService` sends. Requests go to Angular's testing
 * backend, so no server is needed. The tests share `localStorage`, which is why it is emptied
 * before each of them.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@/environments/environment';
import { cipherKey, clientServerDecrypt } from '@/wire/client-server-cipher';
import { ApiService } from './api-service';
import { AppSessionObject, enAppSession } from './app-session';
import { EncryptedStorage } from './encrypted-storage';

let storage: EncryptedStorage;
let session: AppSessionObject;

// The services are injected anew for each test, so switches or an organisation remembered by an
// earlier one cannot leak in. The testing provider comes after `provideHttpClient`, because it
// replaces the backend which that one sets up.
beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  storage = TestBed.inject(EncryptedStorage);
  session = TestBed.inject(AppSessionObject);
});

it('every session key keeps a number of its own', () => {
  const numbers = Object.values(enAppSession).filter((value) => typeof value === 'number');
  // A numeric enum also maps numbers back to names, so three names give six keys. If two names
  // shared a number there would be five keys, and two distinct numbers would not equal 2.5.
  expect(new Set(numbers).size).toBe(Object.keys(enAppSession).length / 2);
  expect(enAppSession.hasLoggedIn).toBe(30);
});

describe('the encrypted storage', () => {
  // The type is not kept: the text `true` comes back as a boolean and 5 as a text. Null and
  // undefined come back as an empty text, which differs from the null of a key that was never
  // written.
  it.each([
    [null, ''],
    [undefined, ''],
    [true, true],
    ['true', true],
    [false, false],
    [5, '5'],
    ['Søren', 'Søren'],
  ])('keeps %s and gives %s back', async (value, back) => {
    storage.set('key', value);
    expect(await storage.get('key')).toBe(back);
  });

  // `get` hides a failed decryption behind null, while `decrypt` throws. The stored text must
  // survive the failed read.
  it('takes a missing and an unreadable value for nothing, and keeps the unreadable text', async () => {
    localStorage.setItem('key', 'written by somebody else');
    expect(await storage.get('key')).toBeNull();
    expect(await storage.get('none')).toBeNull();
    expect(localStorage.getItem('key')).toBe('written by somebody else');
    expect(() => storage.decrypt('written by somebody else')).toThrow();
  });

  it('makes ids for routes that no rule takes for the consumer portal', () => {
    const text = 'x'.repeat(900);
    // Many tries on a long text make it likely that a `b2c` which turns up only now and then is
    // caught.
    for (let i = 0; i < 500; i++) expect(storage.encrypt(text)).not.toContain('b2c');
    expect(storage.decrypt(storage.encrypt(text))).toBe(text);
  });
});

describe('the domain switches', () => {
  const none = [{ SwitchKey: '', SwitchName: '', SwitchValue: '' }];
  const entry = (SwitchKey: string, SwitchValue: string) => ({
    SwitchKey,
    SwitchName: 'n',
    SwitchValue,
  });

  // Undefined leaves the key unwritten. `{}` is valid JSON but no list, and the last case has
  // groups without a single switch.
  it.each([undefined, '', '[]', '{}', '[null, []]'])('are empty without any: %s', async (json) => {
    if (json !== undefined) storage.set(enAppSession.DomainObject, json);
    expect(await session.getDomainSetting('txtAPPKEY')).toEqual(none);
  });

  it('are found in any letter case, the last group with the key winning', async () => {
    // `A` and `a` are one key. The third group replaces the first one's 1 with 3 and 4, while `b`,
    // which only the first group has, keeps its 2.
    const groups = [[entry('a', '1'), entry('b', '2')], null, [entry('A', '3'), entry('a', '4')]];
    storage.set(enAppSession.DomainObject, JSON.stringify(groups));
    expect((await session.getDomainSetting('A')).map((found) => found.SwitchValue)).toEqual([
      '3',
      '4',
    ]);
    expect((await session.getDomainSetting('B'))[0].SwitchValue).toBe('2');
    expect(await session.getDomainSetting('c')).toEqual(none);
  });

  it('are read anew when others are stored, and fail as long as the text is no JSON', async () => {
    storage.set(enAppSession.DomainObject, JSON.stringify([[entry('a', '1')]]));
    expect((await session.getDomainSetting('a'))[0].SwitchValue).toBe('1');
    storage.set(enAppSession.DomainObject, 'no JSON');
    await expect(session.getDomainSetting('a')).rejects.toThrow();
    // Asked twice, so that a failed parse is not remembered and answered with older or empty
    // switches the second time.
    await expect(session.getDomainSetting('a')).rejects.toThrow();
    storage.set(enAppSession.DomainObject, JSON.stringify([[entry('a', '2')]]));
    expect((await session.getDomainSetting('a'))[0].SwitchValue).toBe('2');
  });
});

it.each([
  [true, 'Admin', true],
  [true, 'Administrator', true],
  [true, 'admin', false],
  [false, 'Admin', false],
])('signed in %s as %s: administrator %s', async (signedIn, type, admin) => {
  storage.set(enAppSession.hasLoggedIn, signedIn);
  storage.set(enAppSession.UserType, type);
  const answer = session.isAuthorizedForAdmin();
  // The refusal is the bare value false, not an `Error`, so callers cannot read a message from it.
  await (admin ? expect(answer).resolves.toBe(true) : expect(answer).rejects.toBe(false));
});

describe('the REST client', () => {
  let api: ApiService;
  let http: HttpTestingController;

  beforeEach(() => {
    api = TestBed.inject(ApiService);
    http = TestBed.inject(HttpTestingController);
  });
  // Fails the test if a request is left that no `expectOne` has taken.
  afterEach(() => http.verify());

  // The request must go out during `subscribe`, since it is looked up at once. The split relies on
  // no header value containing a colon; fields 4 and 6 are the time and the nonce.
  const send = (method: 'get' | 'post', path: string, body?: unknown) => {
    (method === 'get' ? api.get(path) : api.post(path, body)).subscribe();
    const { request } = http.expectOne(() => true);
    const fields = request.headers.get('authorization')!.split(':');
    return { request, fields };
  };

  it('sends all headers before anybody has signed in, the empty ones too', () => {
    // The query must arrive as written: `%2520` may not become `%20`, nor the plus sign a blank.
    const { request, fields } = send('get', 'v1/a?Name=a%2520b+C');
    expect(request.urlWithParams).toBe(`${environment.apiurl}/v1/a?Name=a%2520b+C`);
    // The user code follows `amx ` directly, so a visitor leaves only the blank. The organisation
    // and the API id come from the build.
    expect(fields.slice(0, 3)).toEqual(['amx ', environment.domainID, environment.apiId]);
    expect(fields[5]).toBe('');
    expect(fields[6]).toBe(request.headers.get('X-XSRF-TOKEN'));
    for (const name of ['CouponCode', 'LPID', 'userdomainId', 'userdevice']) {
      expect(request.headers.get(name)).toBe('');
    }
  });

  it('signs for the learner and the stored organisation', async () => {
    // With nothing stored, the switch leaves the build's API id in place. It is called again once
    // the organisation's values are stored.
    await api.SwitchEnvoirement(false);
    expect(api.apiId).toBe(environment.apiId);
    storage.set(enAppSession.domainID, 77);
    storage.set(enAppSession.apiId, 'their id');
    storage.set(enAppSession.apiSecretKey, 'their key');
    storage.set(enAppSession.UserCode, 'ann');
    // A password that reads `true` would come back from `get` as a boolean; the signature needs
    // the text.
    storage.set(enAppSession.UserPassWord, 'true');
    storage.set(enAppSession.couponCode, 'SPRING');
    localStorage.setItem('devicedetails', '{"id":1}');
    await api.SwitchEnvoirement(false);

    const { request, fields } = send('post', 'v1/a', { a: 1 });
    const address = `${environment.internalApiurl}/v1/a`;
    // Time and nonce are taken from the header that was sent, so the same signature can be
    // computed again for the comparison.
    const [time, , nonce] = fields.slice(4);
    expect(request.headers.get('authorization')).toBe(
      `amx ${api.getHMAC('their id', 'POST', address, time!, nonce!, 'their key', 'ann', 'true', { a: 1 })}`,
    );
    expect(fields.slice(0, 3)).toEqual(['amx ann', '77', 'their id']);
    expect(request.headers.get('CouponCode')).toBe('SPRING');
    const device = request.headers.get('userdevice')!;
    expect(clientServerDecrypt(device, cipherKey(environment.deviceKey))).toBe('{"id":1}');
  });

  // The failures have to arrive through the observable, as an exception thrown by the call itself
  // would end the test. That no request went out is checked by `verify` afterwards.
  it('sends nothing for a path that cannot be signed, nor to a core API that the build lacks', () => {
    const failed = vi.fn();
    api.get('v1/a?q=100%25').subscribe({ error: failed });
    api.getcore('a').subscribe({ error: failed });
    expect(failed).toHaveBeenCalledTimes(2);
  });

  it('adds nothing to the headers of an outside call', () => {
    // The header names are compared as a whole list, so a signature or coupon header added by the
    // client would fail here.
    api.getExternal('https://example.org/a', { headers: { Authorization: 'x' } }).subscribe();
    expect(http.expectOne('https://example.org/a').request.headers.keys()).toEqual([
      'Authorization',
    ]);
  });
});
