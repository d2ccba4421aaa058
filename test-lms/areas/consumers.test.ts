/*
 * Plays consumers who sign in, register and confirm a code, against one LMS opened on the consumer
 * demo data. The tests share its domain, so accounts and codes that one of them makes are still
 * there for the next. Most calls go through a helper that sends no credentials and insists on
 * status 200, since a failed sign-in or a refused registration is told in the body. Where another
 * status or a signed call matters, the test uses the bare call instead.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { decipher, domainKey, md5 } from '../ciphers.ts';
import { consumerDemoData } from '../demo/index.ts';
import { openLms } from '../testing.ts';

type Row = Record<string, unknown>;

const { domain, call } = await openLms(consumerDemoData());
const secret = domain.apiSecretKey;

/**
 * The body is the assertion's message, so a failure shows what the server said.
 */
const ask = async (path: string, body?: object) => {
  const text = body && JSON.stringify(body);
  const answer = await call({ path: `v1/${path}`, body: text, user: '', password: '' });
  assert.equal(answer.status, 200, JSON.stringify(answer.body));
  return answer.body;
};

/**
 * The blanks are sent because the route names these members; who is spread last and so replaces
 * them. An empty pin asks for the account's state instead of trying to enter.
 */
const signIn = async (who: object, pin = '', advanced = false) =>
  (await ask('B2CUser/Signin', {
    DomainID: domain.id,
    UserCode: '',
    Password: advanced ? md5(pin + secret) : pin,
    ThirdPartyName: '',
    ARN: '',
    EUIN: '',
    IsAdvancedLogin: advanced,
    ...who,
  })) as Row;

/**
 * Codes pile up in the domain's data, so the last one for this user is the one that counts.
 */
const codeFor = (user: string) =>
  (domain.data['oneTimePasswords'] as { for: string; code: string }[]).findLast(
    (one) => one.for === user,
  )?.code ?? '';

/**
 * An investor is found by UserCode, a distributor by ARN together with EUIN. The EUIN member may
 * also carry the distributor's email or mobile number, as distributorOf compares all three.
 */
const nora = { UserCode: 'nora@mail.example' };
const rosa = { ARN: 'ARN-0047', EUIN: '9305550203' };

test('a consumer without an M-PIN hears how the account stands', async () => {
  const cases: [object, string][] = [
    [nora, 'Please Enter Password.'],
    [{ UserCode: 'leo@mail.example' }, 'OTP sent to registered mail id.'],
    [{ UserCode: 'rosa@broker.example' }, 'The email address is registered as distributor.'],
    [{ UserCode: 'emma' }, 'EMAILREGISTEREDASTHIRDPARTY'],
    [{ UserCode: 'who@mail.example' }, 'User Login Failed. Please Check Username and Password.'],
    [rosa, 'Please Enter Password.'],
  ];
  // Rosa comes twice: by email she is turned away as a distributor, by ARN she is asked for her
  // password.
  for (const [who, state] of cases) {
    const { Message, Email, userhash } = await signIn(who);
    assert.equal(Message, state);
    assert.equal(userhash, md5(`null${String(Email)}nullnull`));
  }
});

test('an M-PIN lets in, but signs nothing', async () => {
  assert.match(String((await signIn(nora, '1111'))['Message']), /^User Login Failed/);
  // The same M-PIN must pass both as typed and as the digest with the domain's secret.
  for (const advanced of [false, true]) {
    assert.equal((await signIn(rosa, '1357', advanced))['ArnNumber'], 'ARN-0047');
  }
  const { UserCode, userSSOKey } = await signIn(nora, '2468');
  // The key comes enciphered under the domain's key. Deciphered, it is the password for signed
  // calls, where the M-PIN itself gets 401.
  const key = decipher(domainKey(domain), String(userSSOKey));
  const signed = { path: `v1/DomainSettings/Module?DomainID=${domain.id}`, user: String(UserCode) };
  assert.equal((await call({ ...signed, password: '2468' })).status, 401);
  assert.equal((await call({ ...signed, password: key })).status, 200);
});

test('a new distributor gives a code before the first sign-in', async () => {
  const record = {
    ARN: 'ARN-0061',
    EUIN: 'E120061',
    FirstName: 'Ida Green',
    MobileNumber: '9305550261',
    EmailID: 'ida@greenstreet.example',
    UserCode: 'ida@greenstreet.example',
    UserType: 'distributor',
    Ref_Domain_ID: domain.id,
    Password: '9753',
    IsSSO: false,
    CouponCode: 'HARBOUR27',
  };
  const register = async (changes = {}) =>
    (await ask('B2CUser/Registration_v2', { ...record, ...changes })) as Row;
  // Each refusal must leave no account behind, or the plain registration below would not count as
  // new.
  assert.equal((await register({ CouponCode: 'X' }))['response'], 'Invalid Coupon Code');
  assert.equal(
    (await register({ MobileNumber: '9305550201' }))['response'],
    'MOBILE already exists',
  );
  const { response, couponCode } = await register();
  // The answer's couponCode comes from the coupon's partner, so HARBOUR27 comes back as harbour.
  assert.deepEqual([response, couponCode], ['OTP send to registered mail id.', 'harbour']);
  // The account still waits for its code, so the same record changes it instead of being refused.
  // No second code is sent, and the one from the first registration is used below.
  assert.equal((await register())['response'], 'User modify successfully');

  const ida = { ARN: record.ARN, EUIN: record.EUIN };
  assert.equal((await signIn(ida, '9753'))['Message'], 'PLEASE VALIDATE OTP');
  const code = codeFor(record.UserCode);
  const verdict = await ask('B2CUser/ValidateOTP', {
    RequestedID: record.EmailID,
    RequestedBy: 'USEREMAIL',
    Type: 'REGISTRATION',
    Flag: 'REGISTRATION',
    Ref_Domain_ID: domain.id,
    OTP: Buffer.from(code).toString('base64'),
    PlainOTP: code,
  });
  assert.equal(verdict, md5(`valid${secret}${code}`));
  assert.equal((await signIn(ida, '9753'))['Message'], 'User Login Successful.');
  // Once the code is confirmed, the account is no longer open to changes and its own email stands
  // in the way.
  assert.equal((await register())['response'], 'Email id already exists');
});

test('members that belong to another kind of registration are refused', async () => {
  const record = {
    ...{
      FirstName: 'Jo',
      LastName: 'Ek',
      MobileNumber: '5',
      EmailID: 'j@e.example',
      UserCode: 'j',
    },
    ...{ UserType: 'investor', UserMaster: 11, Password: '1234', ARN: '', EUIN: '', IsSSO: false },
    Ref_Domain_ID: domain.id,
    Address: '',
  };
  // Address is there although IsSSO is false. Its empty value doesn't help, as the member's
  // presence is what counts.
  const body = JSON.stringify(record);
  const answer = await call({ path: 'v1/B2CUser/Registration', body, user: '', password: '' });
  assert.equal(answer.status, 400);
});
