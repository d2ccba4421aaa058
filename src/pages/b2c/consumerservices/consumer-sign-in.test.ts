import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of } from 'rxjs';
import { ApiService, enAppSession, MultiTenancy, UserSessionService } from '@/appservices';
import { ForeignReplyError, SignInSession } from '@/auth/session/session.exports';
import { signIn } from '@/core/testing';
import { clientServerEncrypt, domainCipherKey } from '@/wire/client-server-cipher';
import {
  B2cRegistrationService,
  ConsumerSignIn,
  type DistributorRegistrationRequest,
} from './consumer-services.exports';

const secret = 'their long secret key';
const ann = {
  id: 5,
  UserCode: 'ann@firm.example',
  ArnNumber: 'ARN-0047',
  EuinNumber: 'E123',
  userSSOKey: clientServerEncrypt('key of the server', domainCipherKey(secret)),
};

function start(progress: unknown = 100) {
  const test = signIn({
    session: { hasLoggedIn: '', UserCode: '' },
    answers: { RegistrationStatus: progress },
    routes: [{ path: '**', children: [] }],
  });
  Object.assign(TestBed.inject(ApiService), { apiSecretKey: secret, guid: () => 'f'.repeat(36) });
  TestBed.inject(MultiTenancy).currentDomainModel = 'b2c';
  vi.spyOn(TestBed.inject(UserSessionService), 'initUserSession').mockResolvedValue(true);
  const read = (name: keyof typeof enAppSession) => test.storage.read(enAppSession[name]);
  return { read, consumers: TestBed.inject(ConsumerSignIn) };
}

const page = async (address: string) =>
  vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(address));

it('remembers whom it let in, but nothing that the M-PIN field could show', async () => {
  const { consumers, read } = start();
  await consumers.enter(ann, { remember: true, chosen: '/b2c/report?tab=2' });
  expect(read('UserPassWord')).toBe('key of the server');
  expect([read('username'), read('PassWord')]).toEqual(['ann@firm.example', '']);
  expect([read('arn'), read('euin')]).toEqual(['ARN-0047', 'E123']);
  await page('/b2c/report?tab=2');
});

it.each([
  ['100', '/b2c/index'],
  [99.9, '/b2croot/progress'],
  [new Error('down'), '/b2croot/progress'],
])('leads somebody whose set-up is at %s to %s', async (progress, address) => {
  await start(progress).consumers.enter(ann, { asksForSetUp: true });
  await page(address);
});

it('refuses an answer that nobody vouches for', async () => {
  await expect(start().consumers.ask(() => of(ann))).rejects.toThrow(ForeignReplyError);
});

it('opens what a registration answers, too', async () => {
  start();
  const key = 'f'.repeat(16);
  const reply = { response: 'EUIN already exists', userdomainId: clientServerEncrypt(key, key) };
  const registration = TestBed.inject(B2cRegistrationService);
  vi.spyOn(registration, 'registeruser_v2').mockReturnValue(
    of(clientServerEncrypt(JSON.stringify(reply), key)),
  );
  const record = {} as DistributorRegistrationRequest;
  const answer = await TestBed.inject(SignInSession).ask(() =>
    registration.registeruser_v2(record),
  );
  expect(answer?.response).toBe('EUIN already exists');
});
