/*
 * Checks what the sign-in calls put on the wire, with Angular's HTTP testing backend in place of a
 * server. The tests derive the cipher key from the same apiSecretKey as the service does, which is
 * why they can decrypt what was sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiService, enAppSession, EncryptedStorage } from '@/appservices';
import { clientServerDecrypt, domainCipherKey } from '@/wire/client-server-cipher';
import { md5Hex } from '@/wire/signing';
import { AuthService } from './auth-service';

let auth: AuthService;
let api: ApiService;
let http: HttpTestingController;

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  auth = TestBed.inject(AuthService);
  api = TestBed.inject(ApiService);
  http = TestBed.inject(HttpTestingController);
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.domainID, 7);
  storage.set(enAppSession.apiId, 'their id');
  storage.set(enAppSession.apiSecretKey, 'their long secret key');
});

describe('a password sign-in', () => {
  it('hides the password where the organisation wants that', () => {
    auth.login('ann', 'secret', '7', 'false', true).subscribe();
    const { body } = http.expectOne(({ url }) => url.endsWith('Signin_v2')).request;
    const sent = body as { Password: string; IsAdvancedLogin: boolean };
    const key = domainCipherKey(api.apiSecretKey);
    // What comes out of the cipher is still a hash, of the password with the secret key behind it,
    // and not the password.
    expect(clientServerDecrypt(sent.Password, key)).toBe(md5Hex(`secret${api.apiSecretKey}`));
    expect(sent.IsAdvancedLogin).toBe(true);
  });

  it('hands it to the custom directory as typed', () => {
    // Both ways are asked for here, and the directory wins: IsAdvancedLogin goes out as false
    // although advanced is true.
    auth.login('ann', 'secret', '7', 'true', true).subscribe();
    const { body } = http.expectOne(({ url }) => url.endsWith('CustomActiveDirectory')).request;
    expect(body).toMatchObject({ Password: 'secret', IsAdvancedLogin: false, IsCustomAD: 'true' });
  });
});

it('asks for shared e-mail addresses only where people may share one', async () => {
  // Nothing is flushed for this call, so a real request would leave the promise pending and the
  // test hanging.
  await expect(auth.getDuplicateCheck('7', 'a@b.example', 'NO')).resolves.toBe(0);
  const answer = auth.getDuplicateCheck('7', 'a@b.example', 'Yes');
  const asked = http.expectOne(({ url }) => url.includes('GetDuplicate_Email'));
  // searchParams already undoes the percent-encoding, which must happen before the cipher text can
  // be decrypted.
  const sent = new URL(asked.request.url).searchParams.get('USER_EMAIL')!;
  expect(clientServerDecrypt(sent, domainCipherKey(api.apiSecretKey))).toBe('a@b.example');
  asked.flush(1);
  await expect(answer).resolves.toBe(1);
});
