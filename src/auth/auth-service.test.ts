import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiService, enAppSession, EncryptedStorage } from '@/appservices';
import {
  clientServerDecrypt,
  clientServerEncrypt,
  domainCipherKey,
} from '@/wire/client-server-cipher';
import { md5Hex } from '@/wire/signing';
import { AuthService, type SignInResult } from './auth-service';

let auth: AuthService;
let api: ApiService;
let http: HttpTestingController;
let storage: EncryptedStorage;

const read = (name: keyof typeof enAppSession) => storage.read(enAppSession[name]);
const modulesAsked = () =>
  vi.waitFor(() => http.expectOne(({ url }) => url.includes('DomainSettings/Module')));

async function signIn(result: SignInResult, password: string, remember = false, hashType = '') {
  const opened = auth.setUserSession(result, password, remember, 'ann', hashType);
  (await modulesAsked()).flush([{ path: '/elearn' }]);
  await opened;
}

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  auth = TestBed.inject(AuthService);
  api = TestBed.inject(ApiService);
  http = TestBed.inject(HttpTestingController);
  storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.domainID, 7);
  storage.set(enAppSession.apiId, 'their id');
  storage.set(enAppSession.apiSecretKey, 'their long secret key');
});

describe('the session that a sign-in opens', () => {
  it('holds the learner, the modules and what signs later requests', async () => {
    storage.set(enAppSession.username, 'earlier');
    await signIn({ id: 5, UserCode: 'ann', isManager: 1, UserRole: [{ USER: 'USER' }] }, 'secret');
    expect(read('hasLoggedIn')).toBe('true');
    expect([read('id'), read('UserAccountID'), read('UserPassWord')]).toEqual(['5', '5', 'secret']);
    expect([read('username'), read('PassWord'), read('remember')]).toEqual(['', '', 'false']);
    expect([read('isManager'), read('hideProfile')]).toEqual(['true', 'false']);
    expect(read('trainingUserRole')).toBe('[{"USER":"USER"}]');
    expect(read('userModule')).toBe('[{"path":"/elearn"}]');
  });

  it.each([
    ['deciphers the key of a single sign-on', '', 'the key'],
    ['keeps a hashed key as it came', 'MD5', null],
  ])('%s', async (_, hashType, kept) => {
    const userSSOKey = clientServerEncrypt('the key', domainCipherKey(api.apiSecretKey));
    await signIn({ UserCode: 'ann', userSSOKey }, 'SSO', false, hashType);
    expect(read('UserPassWord')).toBe(kept ?? userSSOKey);
  });

  it('opens without a module list when that can not be had', async () => {
    const opened = auth.setUserSession({ UserCode: 'ann' }, 'secret', false, 'ann');
    (await modulesAsked()).error(new ProgressEvent('offline'));
    await expect(opened).resolves.toBe(true);
    expect(read('userModule')).toBeNull();
  });
});

describe('signing out', () => {
  it.each([
    ['keeps the learner whom it should remember', 'secret', true, ['ann', 'secret', 'true']],
    ["keeps no key in the password's place", 'SSO', true, ['ann', '', 'true']],
    ['forgets everybody else', 'secret', false, [null, null, null]],
  ])('%s', async (_, password, remember, left) => {
    await signIn({ UserCode: 'ann', userSSOKey: 'a key' }, password, remember, 'md5');
    storage.set(enAppSession.defaultLanguage, 'ar');
    localStorage.setItem(String(enAppSession.arn), 'not readable');
    localStorage.setItem('userdomainId', 'reply key');
    await expect(auth.logout()).resolves.toBe('clear');
    expect([read('username'), read('PassWord'), read('remember')]).toEqual(left);
    expect([read('hasLoggedIn'), read('DomainObject'), read('UserCode')]).toEqual([
      null,
      null,
      null,
    ]);
    expect([read('defaultLanguage'), auth.userdomainId()]).toEqual(['ar', 'reply key']);
  });
});

describe('a password sign-in', () => {
  it('hides the password where the organisation wants that', () => {
    auth.login('ann', 'secret', '7', 'false', true).subscribe();
    const { body } = http.expectOne(({ url }) => url.endsWith('Signin_v2')).request;
    const sent = body as { Password: string; IsAdvancedLogin: boolean };
    const key = domainCipherKey(api.apiSecretKey);
    expect(clientServerDecrypt(sent.Password, key)).toBe(md5Hex(`secret${api.apiSecretKey}`));
    expect(sent.IsAdvancedLogin).toBe(true);
  });

  it('hands it to the custom directory as typed', () => {
    auth.login('ann', 'secret', '7', 'true', true).subscribe();
    const { body } = http.expectOne(({ url }) => url.endsWith('CustomActiveDirectory')).request;
    expect(body).toMatchObject({ Password: 'secret', IsAdvancedLogin: false, IsCustomAD: 'true' });
  });
});

it('asks for shared e-mail addresses only where people may share one', async () => {
  await expect(auth.getDuplicateCheck('7', 'a@b.example', 'NO')).resolves.toBe(0);
  const answer = auth.getDuplicateCheck('7', 'a@b.example', 'Yes');
  const asked = http.expectOne(({ url }) => url.includes('GetDuplicate_Email'));
  const sent = URL.parse(asked.request.url)!.searchParams.get('USER_EMAIL')!;
  expect(clientServerDecrypt(sent, domainCipherKey(api.apiSecretKey))).toBe('a@b.example');
  asked.flush(1);
  await expect(answer).resolves.toBe(1);
});
