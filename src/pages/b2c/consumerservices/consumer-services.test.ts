import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable, of } from 'rxjs';
import { ApiService, CommonService, enAppSession } from '@/appservices';
import { signIn } from '@/core/testing';
import { md5Hex } from '@/wire/signing';
import {
  B2cAuthService,
  B2cRegistrationService,
  Coupons,
  InvestorHomeService,
} from './consumer-services.exports';

const secret = 'their secret';

/** With the calls that go out without a learner's signature, and their headers. */
function start() {
  const test = signIn();
  const outside: { address: string; headers: unknown }[] = [];
  const external = (address: string, ...rest: unknown[]) => {
    outside.push({ address, ...(rest.at(-1) as { headers: unknown }) });
    return of([]);
  };
  Object.assign(TestBed.inject(ApiService), {
    apiId: 'id',
    apiSecretKey: secret,
    url: '/api',
    getExternal: external,
    postExternal: external,
  });
  return { ...test, outside };
}

describe('the calls of consumers', () => {
  const auth = () => TestBed.inject(B2cAuthService);
  const registration = () => TestBed.inject(B2cRegistrationService);
  const investor = () => TestBed.inject(InvestorHomeService);
  const digest = md5Hex(`1234${secret}`);

  it.each<[string, () => Observable<unknown>, object]>([
    ['as typed', () => auth().login('a@b.example', '1234', 1, '', ''), { Password: '1234' }],
    ['digested', () => auth().login_v2('', '1234', 1, 'ARN-1', 'E2', true), { Password: digest }],
    ['empty', () => auth().login('a@b.example', '', 1, '', '', true), { Password: '' }],
    [
      'digested',
      () => registration().login('a@b.example', '1234', 1, '', ''),
      { Password: digest },
    ],
    [
      'digested',
      () => investor().investorlogin({ UserCode: 'a', Password: '1234', DomainID: 1 }),
      { Password: digest },
    ],
  ])('send an M-PIN %s', async (_, call, body) => {
    const { calls } = start();
    await firstValueFrom(call());
    expect(calls[0]?.body).toMatchObject(body);
  });

  it('keep a "+" in an address', async () => {
    const { asked } = start();
    await firstValueFrom(auth().validateRegisterationOTP(1, 'a+b@c.example', 'VALIDATE'));
    await firstValueFrom(investor().checkUserStatus(1, 'a+b@c.example'));
    expect(asked('User_Email=a%2Bb%40c.example')).toHaveLength(1);
    expect(asked('UserData=a%2Bb%40c.example')).toHaveLength(1);
  });

  it('say who asks what everybody may see', async () => {
    const { outside } = start();
    await firstValueFrom(investor().getCategory(1));
    await firstValueFrom(investor().externalSearchlp('risk', 1));
    await firstValueFrom(investor().extenalgetLPListing(1, 'ann'));
    const key = `amx ${btoa('id')}:${btoa(secret)}`;
    expect(outside.map(({ headers }) => headers)).toEqual(
      ['null', '', 'ann'].map((user) => ({ Authorization: `${key}:${user}` })),
    );
    expect(outside[0]?.address).toBe('/api/v2/Shared/GetCourseCategory?Ref_Domain_ID=1&Flag=USER');
  });

  it.each([
    ['true', 'ann@firm.example'],
    ['false', null],
  ])('forget all but the language, and with remember-me "%s" the address', (remember, kept) => {
    const { storage } = start();
    const stored = { remember, username: 'ann@firm.example', defaultLanguage: 'ar' } as const;
    for (const [name, value] of Object.entries(stored)) {
      storage.set(enAppSession[name as keyof typeof stored], value);
    }
    localStorage.setItem('UserKeyValues', 'course results that the server lacks');
    auth().logout();
    expect(storage.read(enAppSession.username)).toBe(kept);
    expect(storage.read(enAppSession.defaultLanguage)).toBe('ar');
    expect(storage.read(enAppSession.UserCode)).toBeNull();
    expect(localStorage.getItem('UserKeyValues')).toBeTruthy();
  });
});

it('gives whoever uses a coupon the look of its partner', async () => {
  const found = { ccresponse: '', couponCode: 'harbour', logo: '/harbour.svg' };
  const { storage } = signIn({
    switches: [['rbtShowProjectLogo', 'Only Third Party Logo']],
    session: { domainUrl: 'https://funds.example' },
    answers: { 'CouponCode=REAL': [found], 'CouponCode=OLD': [] },
  });
  const coupons = TestBed.inject(Coupons);
  expect((await coupons.check('OLD', 'ann')).ccresponse).toBe('Invalid Coupon Code');
  coupons.keep(await coupons.check('REAL', 'ann'));
  expect(storage.read(enAppSession.thirdPartyName)).toBe('harbour');
  const logo = () => TestBed.inject(CommonService).brProjectLogoForTp;
  await vi.waitFor(() => expect(logo()).toBe('/harbour.svg'));
});
