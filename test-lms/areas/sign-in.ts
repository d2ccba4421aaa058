/*
 * Signs users in and handles their one-time codes, answering in the form that the domain's
 * switches ask for. A sign-in handler finds a user, checks what was sent and passes the user, or
 * undefined for a refusal, to signInAnswer. That builds the record in signInRecord, where vouched
 * adds a hash for consumers, and sealed then enciphers it if the domain works in Advance mode.
 * Handlers that call withSsoKey must do so before answering, because the record takes userSSOKey
 * from the user. The code routes leave sending and judging to the identity module and put the
 * verdict into words or digests.
 */
import { decipher, domainKey, encipher, fromBase64, md5 } from '../ciphers.ts';
import { domainData, siteOf, switchOf, usersOf, type Domain, type User } from '../domain.ts';
import { accept, everybody, type Call, type Calls } from '../call.ts';
import {
  findRequested,
  findUser,
  judgeCode,
  personNamed,
  prove,
  same,
  sendCode,
  type Verdict,
} from './identity.ts';
import { settings } from '../settings.ts';
import { couponsOf, partnerOf } from './start-up.ts';

export const wrongCredentials = 'User Login Failed. Please Check Username and Password.';

/** When a user's password was last changed, unless the user's record says so. */
export const firstPasswordChange = '2026-11-02T09:00:00';

const secondFactorOf = domainData('secondFactor', () => ({ askedHere: false }));

/**
 * Decides both whether sealed enciphers a record and whether B2BUser/ValidateOTP answers with a
 * digest instead of a word.
 */
const isAdvanced = (domain: Domain) => switchOf(domain, 'rbtAPIRequestMode') === 'Advance';

/** Answers to consumers prove whom they speak of; refusals of nobody, too. */
function vouched(domain: Domain, record: Record<string, unknown>) {
  if (switchOf(domain, 'rbtBusinessModel') !== 'b2c') return record;
  // Missing fields become null and enter the hash as the text "null", so a refusal is hashed too.
  // UserCode "ann", no Email, id 7 and UserType "User" give md5("annnull7User"). The order of the
  // four is part of the result.
  const { UserCode = null, Email = null, id = null, UserType = null } = record;
  const userhash = md5([UserCode, Email, id, UserType].map(String).join(''));
  return { ...record, UserCode, Email, id, UserType, userhash };
}

/** What a sign-in answers, in clear. A refusal tells no more than `more`. */
export function signInRecord(
  { domain, headers }: Call,
  user: User | undefined,
  Message?: string,
  more: Record<string, unknown> = {},
) {
  const replyKey = String(headers['userdomainid'] ?? '');
  // An explicit Message wins over the user's own, and that over the default. A user whose record
  // carries some other Message is therefore turned away with it, even when the password was right.
  const message = Message ?? user?.Message ?? (user ? 'User Login Successful.' : wrongCredentials);
  // The order of the spreads matters. The user's fields replace the defaults above them, then
  // password and ssoKey are blanked so that neither leaves in clear, and more has the last word.
  // The reply key goes back enciphered with itself.
  return vouched(
    domain,
    user && message === 'User Login Successful.'
      ? {
          UserType: 'User',
          UserPhoto: '',
          UserMasters: [],
          UserRole: '[{"USER":"USER","MANAGER":"-","TRAINER":"-"}]',
          DateFormateID: 1,
          TimeZoneID: 0,
          DateFormat: 'dd/MM/yyyy',
          PasswordChangeDate: firstPasswordChange,
          UCMMCode: `UC${user.id}`,
          NeedToRegister: 0,
          ...user,
          password: undefined,
          ssoKey: undefined,
          full_name: `${user.FirstName} ${user.LastName}`.trim(),
          isManager: user.isManager ? 1 : 0,
          ...(user.ssoKey && { userSSOKey: encipher(domainKey(domain), user.ssoKey) }),
          userdomainId: replyKey ? encipher(replyKey, replyKey) : undefined,
          Message: message,
          ...more,
        }
      : { Message: message, ...more },
  );
}

/** An answer in clear, or under the reply key that the client sent along. */
export function sealed({ domain, headers }: Call, record: object) {
  // Without the userdomainid header there is no key to encipher with, so even an Advance domain
  // then answers with the plain object. Callers get either a string or an object.
  const replyKey = String(headers['userdomainid'] ?? '');
  return isAdvanced(domain) && replyKey ? encipher(replyKey, JSON.stringify(record)) : record;
}

export const signInAnswer = (call: Call, user: User | undefined, Message?: string) =>
  sealed(call, signInRecord(call, user, Message));

/** A user whose identity was proven elsewhere signs with a key of the server's from then on. */
export function withSsoKey(domain: Domain, user: User) {
  // Writes to the user's record and keeps a key that is already there. The key derives from
  // UserCode and the domain's secret, so it comes out the same whenever it has to be made anew
  // from the same two values.
  user.ssoKey ??= md5(`sso${user.UserCode}${domain.apiSecretKey}`);
  return user;
}

function passwordFits({ domain, text }: Call, user: User) {
  // A plain login compares the password itself. An advanced one sends a digest, enciphered with
  // the domain key, of the password followed by the domain's secret, so the same digest is built
  // here from the stored password.
  if (text('IsAdvancedLogin') !== 'true') return text('Password') === user.password;
  try {
    const digest = decipher(domainKey(domain), text('Password'));
    return digest === md5(user.password + domain.apiSecretKey);
  } catch {
    // Text that cannot be deciphered counts as a wrong password instead of failing the call.
    return false;
  }
}

function passwordSignIn(call: Call) {
  const { domain, text } = call;
  // A school's pupils type their first name; their code is that name and the password.
  const user =
    findUser(domain, text('UserCode')) ?? findUser(domain, text('UserCode') + text('Password'));
  // An unknown code and a wrong password get the same answer, so the caller can't tell which it
  // was. For "Mia" with password "7421" the second lookup seeks "Mia7421", and the password is
  // still checked afterwards.
  if (!user || !passwordFits(call, user)) return signInAnswer(call, undefined);
  prove(call, user);
  return signInAnswer(call, user);
}

/**
 * The verdict travels as a digest that also covers the secret and the code, so the same verdict
 * looks different for another code. Any verdict other than wrong and valid takes the expired word.
 */
export const digestOf = (domain: Domain, verdict: Verdict, code: string) => {
  if (verdict === 'wrong') return md5(`wrong${domain.apiSecretKey}${code}`);
  const word = verdict === 'valid' ? settings.otpValidWord : settings.otpExpiredWord;
  return md5(word + domain.apiSecretKey + code);
};

/** The forms name their user by different fields. */
const namedIn = ({ domain, text }: Call) =>
  text('UserCode') || text('UserEmail')
    ? personNamed(domain, text('UserCode'), text('UserEmail'))
    : text('UserEmai') || text('UserFieldValue');

/** Who wants a code, and who checks one; the forms fill in more or less of it. */
const requested =
  '{Ref_Domain_ID, Flag, OTP, PlainOTP, UserCode?, UserEmail?, UserFieldCode?, UserFieldValue?, ' +
  'UserEmai?, Ref_User_ID?: null, RequestedID?: null, RequestedBy?: null}';

const ofConsumer =
  '{RequestedID, RequestedBy, Type, Flag, Ref_Domain_ID, OTP, PlainOTP, IVPlainOTP?}';

export const signIn: Calls = {
  'GET v1/DomainSettings/showtwofactorbasedonip?DomainID=': accept(
    everybody,
    ({ domain }) => secondFactorOf(domain).askedHere,
  ),
  'GET v1/User/GetDuplicate_Email?REF_DOMAIN_ID=&USER_EMAIL=': accept(
    everybody,
    ({ domain, text }) => {
      // The address arrives enciphered with the domain key and has to be deciphered before the
      // comparison.
      const email = decipher(domainKey(domain), text('USER_EMAIL'));
      const others = usersOf(domain).filter((user) => same(user.Email, email));
      // One holder of the address is no duplicate: three users with it give 2, one gives 0, and
      // Math.max keeps an unused address at 0 instead of -1.
      return Math.max(0, others.length - 1);
    },
  ),
  'POST v1/User/Signin_v2 {DomainID, UserCode, Password, IsAdvancedLogin}': accept(
    ['nobody'],
    passwordSignIn,
  ),
  'POST v1/User/SigninCustomActiveDirectory {DomainID, UserCode, Password, IsAdvancedLogin, IsCustomAD}':
    accept(['nobody'], (call) => {
      const user = findUser(call.domain, call.text('UserCode'));
      if (!user || user.password !== call.text('Password')) return signInAnswer(call, undefined);
      return signInAnswer(call, withSsoKey(call.domain, user));
    }),
  'POST v1/B2BUser/RequestOTP {Ref_Domain_ID, RequestedID, RequestedBy, Flag, PlainOTP, OTP?, Type?, UserCode?, UserEmail?, Ref_User_ID?}':
    accept(everybody, (call) => sendCode(call, call.text('RequestedID'))),
  [`POST v1/User/RequestOTP ${requested}`]: accept(everybody, (call) =>
    sendCode(call, namedIn(call)),
  ),
  'POST v1/B2BUser/ValidateOTP {Ref_Domain_ID, RequestedID, RequestedBy, Flag, OTP, PlainOTP?, Type?}':
    accept(everybody, (call) => {
      const { domain, text } = call;
      const code = fromBase64(text('OTP'));
      const verdict = judgeCode(call, text('RequestedID'), code);
      // Advance domains get the digest; the others get a word, where "false" means an expired code
      // and "invalid" a wrong one.
      if (isAdvanced(domain)) return digestOf(domain, verdict, code);
      return { valid: 'true', expired: 'false', wrong: 'invalid' }[verdict];
    }),
  'GET v1/User/IsB2BRegistrationComplete?Ref_domain_Id=&User_Email=&Flag=': accept(
    everybody,
    ({ domain, text }) =>
      findRequested(domain, text('User_Email'))?.['registrationOpen'] ? 'RESENDOTP' : 'VALIDATE',
  ),
  // Consumers' codes.
  [`POST v1/B2CUser/RequestOTP ${ofConsumer}`]: accept(everybody, (call) =>
    sendCode(call, call.text('RequestedID')),
  ),
  [`POST v1/B2CUser/ValidateOTP ${ofConsumer}`]: accept(everybody, (call) => {
    // The code comes in base64. Judgement and digest must both use the decoded text.
    const code = fromBase64(call.text('OTP'));
    return digestOf(call.domain, judgeCode(call, call.text('RequestedID'), code), code);
  }),
  [`POST v1/User/checkrequestedotp ${requested}`]: accept(everybody, (call) => {
    const code = fromBase64(call.text('OTP'));
    return digestOf(call.domain, judgeCode(call, namedIn(call), code), code);
  }),
  'GET v1/B2CUser/CouponCode?DoaminID=&CouponCode=&UserCode=': accept(
    everybody,
    ({ domain, text }) => {
      const found = couponsOf(domain).find(({ couponCode }) => couponCode === text('CouponCode'));
      // The answer is a list of one row even for an unknown coupon; ccresponse tells the two cases
      // apart.
      return [
        found
          ? { ccresponse: '', ...partnerOf(found) }
          : { ccresponse: 'Invalid Coupon Code', couponCode: '', logo: '' },
      ];
    },
  ),
  // The organisation's own sign-in server vouches for the first user at once.
  'GET v1/token/saml/getsamlidpurl?Ref_Domain_ID=': accept(['open'], ({ domain, headers }) => {
    // The first user's code, enciphered with the domain key, is the proof. It is percent-encoded
    // so that it survives as a query value.
    const proof = encipher(domainKey(domain), usersOf(domain)[0]?.UserCode ?? '');
    return `${siteOf(domain, headers.host)}/shareResponse.aspx?encResponse=${encodeURIComponent(proof)}`;
  }),
  'POST v1/token/sso/login/mobile_v2 {emailID}': accept(['sso'], (call) => {
    // An unknown address leaves user undefined, which signInAnswer turns into the usual refusal.
    const user = findUser(call.domain, call.text('emailID'));
    return signInAnswer(call, user && withSsoKey(call.domain, user));
  }),
};
