// People who are nobody's staff and open their own accounts: investors and distributors, with an M-PIN of
// four digits. Beside them the organisation's employees and its partners' people, who have a password.
import { accept, everybody, refuse, type Call, type Calls } from '../call.ts';
import { encipher, fromBase64, md5 } from '../ciphers.ts';
import { domainData, switchOf, usersOf, type Domain, type User } from '../domain.ts';
import { findUser, judgeCode, prove, same, sendCode, useUp } from './identity.ts';
import { addUser, mailsOf, takeMasters } from './registration.ts';
import { digestOf, sealed, signInRecord, withSsoKey, wrongCredentials } from './sign-in.ts';
import { euinOf } from './sign-on.ts';
import { couponsOf, partnerOf } from './start-up.ts';

/** A distributor who may register. */
interface Distributor {
  /** With its prefix: "ARN-0047", "INA00012". */
  ARN: string;
  /**
   * Goes into a new account as ArnName, ahead of any ARN_Name that the call sends.
   */
  DistributorName: string;
  /** What a mailed link to the registration fills in; its id stands in the link. */
  prefill?: { id: number; [field: string]: unknown };
}
/**
 * Registering doesn't need an entry here: a distributor whose ARN isn't listed is taken with the
 * name from the call.
 */
const distributorsOf = domainData<Distributor[]>('distributors', () => []);

/** How long the set-up of a new account takes, in milliseconds, and when each user's began. */
const setUpOf = domainData('setUp', () => ({ time: 0, begun: {} as Record<string, number> }));

/**
 * The spellings that register stores. A type that matches none of them is kept as it was sent.
 */
const kinds = ['Investor', 'Distributor', 'Employee', 'Third Party'];

/**
 * Stands in the user's Message, where it is both the mark and the text that is told. None of the
 * sign-ins here lets an account in while its Message holds any text.
 */
const waits = 'PLEASE VALIDATE OTP';
/** Whether an account's first code is still to come. */
export const isWaiting = (user: User | undefined) => user?.Message === waits;
const isOf = (type: string) => (user: User) => same(user.UserType, type);
const isInvestor = isOf('Investor');
const isDistributor = isOf('Distributor');

/**
 * A client must join the two in this order, M-PIN first, or the digests differ.
 */
const digest = ({ apiSecretKey }: Domain, pin: string) => md5(pin + apiSecretKey);

/** Signing in */

/** Several people may share a distributor's code. */
const distributorOf = (domain: Domain, arn: string, name: string) =>
  usersOf(domain).find(
    (user) =>
      arn !== '' &&
      same(user['ArnNumber'], arn) &&
      [user['EuinNumber'], user.Email, user.MobileNumber].some((own) => own && same(own, name)),
  );

/**
 * Checks nothing itself: callers must have compared the password and made sure that no Message
 * stands.
 */
function welcome(call: Call, user: User) {
  // hasSignedIn is read before the next line sets it. The first sign-in therefore reports
  // IsFirstTimeLogin 1, each later one 0.
  const { ArnNumber = '', ArnName = '', EuinNumber = '', UserType, hasSignedIn } = user;
  user['hasSignedIn'] = true;
  prove(call, user);
  return signInRecord(call, user, undefined, {
    ArnNumber,
    ArnName,
    EuinNumber,
    UserTypeMaster: UserType,
    IsFirstTimeLogin: hasSignedIn ? 0 : 1,
  });
}

/** What somebody hears who has given no M-PIN. */
function stateOf(call: Call, user: User) {
  // A Message goes before everything else; only without one does it matter whether there is a
  // password.
  const state =
    user.Message ?? (user.password ? 'Please Enter Password.' : 'OTP sent to registered mail id.');
  // The others hear the text alone, while a distributor also gets the account's email and mobile
  // number.
  if (!isDistributor(user)) return signInRecord(call, undefined, state);
  // An account that has a Message gets no further code by asking for its state.
  if (!user.Message && !user.password) sendCode(call, user.UserCode);
  const { Email, MobileNumber = '' } = user;
  return signInRecord(call, undefined, state, { Email, MobileNumber });
}

/**
 * Ends in one of three ways: a refusal, the account's state, or welcome with a fresh record. The
 * account is looked up first, then its kind is checked, and only then the M-PIN.
 */
function consumerSignIn(call: Call) {
  const { domain, text } = call;
  const [code, arn, pin] = [text('UserCode'), text('ARN'), text('Password')];
  // A UserCode takes precedence, and ARN and EUIN are then ignored. Without one, the EUIN member
  // is matched against the EUIN, email and mobile number of the people under that ARN.
  const user = code ? findUser(domain, code) : distributorOf(domain, arn, text('EUIN'));
  if (!user) return signInRecord(call, undefined);
  // Only investors enter by UserCode here. The others are told what they are whatever M-PIN they
  // gave.
  if (code && !isInvestor(user)) {
    const whose = isDistributor(user)
      ? 'The email address is registered as distributor.'
      : 'EMAILREGISTEREDASTHIRDPARTY';
    return signInRecord(call, undefined, whose);
  }
  // All three must be ruled out before comparing. An account without a password would otherwise
  // still have a digest, that of the secret alone, which an advanced sign-in could match.
  if (!pin || user.Message || !user.password) return stateOf(call, user);
  // An advanced sign-in sends the digest, so the stored M-PIN is put through the same digest
  // before the two are compared.
  const own = text('IsAdvancedLogin') === 'true' ? digest(domain, user.password) : user.password;
  return pin === own
    ? welcome(call, withSsoKey(domain, user))
    : signInRecord(call, undefined, wrongCredentials);
}

/**
 * Unlike consumerSignIn, this takes the digest only, and lets distributors in by UserCode as well.
 */
function investorSignIn(call: Call) {
  const { domain, text } = call;
  const user = findUser(domain, text('UserCode'));
  const mayEnter = user && (isInvestor(user) || isDistributor(user)) && user.password;
  // mayEnter has to come first, since user may be undefined. An unknown code, another kind of
  // account and a wrong M-PIN all get the same answer; a Message is told only after the right one.
  if (!mayEnter || text('Password') !== digest(domain, user.password)) {
    return signInRecord(call, undefined);
  }
  return user.Message
    ? signInRecord(call, undefined, user.Message)
    : welcome(call, withSsoKey(domain, user));
}

/** Partners' people sign with what they typed, so they get no key. */
function partnerSignIn(call: Call) {
  const { domain, text } = call;
  const user = findUser(domain, text('UserCode'));
  // The partner's name must fit as well as the password, which is compared as typed. An account
  // without a password is never let in.
  const isRight =
    user?.password &&
    same(user['partner'], text('ThirdPartyName')) &&
    user.password === text('Password');
  if (!isRight) return signInRecord(call, undefined);
  return user.Message ? signInRecord(call, undefined, user.Message) : welcome(call, user);
}

/** Opening an account */

const taken = (
  { domain }: Call,
  field: 'Email' | 'UserCode' | 'MobileNumber' | 'EuinNumber',
  value: string,
) => value !== '' && usersOf(domain).find((user) => same(user[field], value));

/** In maintenance nobody waits for a code. */
const needsCode = (domain: Domain) => switchOf(domain, 'rbtLoadMaintenanceMode') !== 'ON';

/** Why a distributor can't have this account. */
function refusalOf(call: Call) {
  // The first reason that fits is the answer, and an empty string means that nothing stands
  // against the account. The order shows outside: a bad coupon is named even if the mobile number
  // is taken too.
  const { domain, text } = call;
  const [arn, euin, pinCode] = [text('ARN'), text('EUIN'), text('PinCode')];
  const coupon = text('CouponCode');
  // May be left out, but if given it has exactly six digits: 12345 is refused.
  if (pinCode && !/^\d{6}$/.test(pinCode)) return 'INVALIDPINCODE';
  if (coupon && !couponsOf(domain).some(({ couponCode }) => couponCode === coupon)) {
    return 'Invalid Coupon Code';
  }
  if (taken(call, 'Email', text('EmailID'))) return 'Email id already exists';
  if (taken(call, 'UserCode', text('UserCode'))) return 'User Code already exists';
  if (taken(call, 'EuinNumber', euin)) return 'EUIN already exists';
  if (taken(call, 'MobileNumber', text('MobileNumber'))) return 'MOBILE already exists';
  // The first person under an ARN may leave the EUIN empty. As soon as somebody has that ARN, the
  // next one must give an EUIN, which tells them apart.
  const hasPeople = usersOf(domain).some((user) => same(user['ArnNumber'], arn));
  return hasPeople && !euin ? 'ARN already exists please enter EUIN' : '';
}

/**
 * Codes of the wrong form are refused with status 400; every other outcome is a sealed answer
 * whose response says what happened. A waiting account is changed, and otherwise refusalOf decides
 * whether a new one is added.
 */
function registerDistributor(call: Call) {
  const { domain, text, headers } = call;
  // "ARN-0047" and "INA00012" pass, a bare "0047" doesn't. The EUIN is either empty or an E with
  // digits, such as "E120061".
  if (!/^(ARN-|IN)\w/.test(text('ARN')) || !/^(E\d+)?$/.test(text('EUIN'))) {
    refuse(400, 'The codes have their prefixes.');
  }
  // Without a user the id is 0. A known coupon's partner is spread over the empty couponCode and
  // logo, so its values win. The userdomainId is there only if the call had that header.
  const reply = (response: string, user?: User) => {
    const key = String(headers['userdomainid'] ?? '');
    const coupon = couponsOf(domain).find(({ couponCode }) => couponCode === text('CouponCode'));
    return sealed(call, {
      response,
      Ref_User_ID: user?.id ?? 0,
      couponCode: '',
      logo: '',
      ...(coupon && partnerOf(coupon)),
      ...(key && { userdomainId: encipher(key, key) }),
    });
  };
  // The type is fixed here, whatever UserType the call sends.
  const given = {
    UserCode: text('UserCode'),
    password: text('Password'),
    FirstName: text('FirstName'),
    LastName: '',
    Email: text('EmailID'),
    MobileNumber: text('MobileNumber'),
    UserType: 'Distributor',
    ArnNumber: text('ARN'),
    ArnName:
      distributorsOf(domain).find(({ ARN }) => same(ARN, text('ARN')))?.DistributorName ??
      text('ARN_Name'),
    EuinNumber: text('EUIN'),
  };
  // This must come before refusalOf, which would find the waiting account itself and answer that
  // its email exists. The new values hold no Message, so the account goes on waiting, and no new
  // code is sent.
  const open = findUser(domain, given.Email);
  if (open && isWaiting(open)) {
    Object.assign(open, given);
    return reply('User modify successfully', open);
  }
  const refusal = refusalOf(call);
  if (refusal) return reply(refusal);
  // When no code is needed, the spread adds no Message and the account can sign in at once.
  // sendCode is called in either case, because what it returns is the answer's text.
  const user = addUser(domain, { ...given, ...(needsCode(domain) && { Message: waits }) });
  return reply(sendCode(call, user.UserCode), user);
}

/** From the registration page, or from another site that knows the person. */
function register(call: Call) {
  // Answers with bare text, not with a sealed record. A person from another site gets neither a
  // password nor a Message, and no code is sent.
  const { domain, text } = call;
  const isKnown = text('IsSSO') === 'true';
  if (taken(call, 'UserCode', text('UserCode'))) return 'User Code already exists';
  if (taken(call, 'Email', text('EmailID'))) return 'Email id already exists';
  // The prefix is taken off here and put back below, so "0061" and "ARN-0061" are both stored as
  // "ARN-0061". If nothing is left, the account gets no ArnNumber or EuinNumber.
  const code = text('ARN').replace(/^ARN-/, '');
  const user = addUser(domain, {
    UserCode: text('UserCode') || text('EmailID'),
    // Nobody has ever typed the one that another site sends.
    password: isKnown ? '' : text('Password'),
    FirstName: text('FirstName'),
    LastName: text('LastName'),
    Email: text('EmailID'),
    MobileNumber: text('MobileNumber'),
    UserType: kinds.find((kind) => same(kind, text('UserType'))) ?? text('UserType'),
    ...(code && { ArnNumber: `ARN-${code}`, EuinNumber: euinOf(text('EUIN')) }),
    ...(!isKnown && needsCode(domain) && { Message: waits }),
  });
  return isKnown ? 'User added successfully' : sendCode(call, user.UserCode);
}

/**
 * All checks come before addUser, so a refusal leaves no half-filled account. It only marks the
 * account as waiting; the code is sent by another call, such as RequestOTPWithoutRegistered.
 */
function registerInvestor(call: Call) {
  const { domain, text } = call;
  const email = text('remail');
  const open = findUser(domain, email);
  const answer = (response: string, { id }: Partial<User> = {}) => ({
    response,
    Ref_User_ID: id ?? 0,
  });
  if (!/^\S+@\S+\.\S+$/.test(email) || !/^\d{4}$/.test(text('rmpin'))) {
    return answer('INVALIDINPUT');
  }
  if (open && !isWaiting(open)) {
    // findUser may have found the account by its UserCode or otherwise, and the answer tells the
    // two apart.
    return answer(same(open.UserCode, email) ? 'User already exists' : 'Email id already exists');
  }
  const holder = taken(call, 'MobileNumber', text('rmobilenumber'));
  // A waiting investor who registers again may keep the same number; only another account that
  // holds it is in the way.
  if (holder && holder !== open) return answer('MOBILE already exists');
  // A waiting account is filled anew and keeps its id.
  const user = open ?? addUser(domain, {});
  // Message is always written, even as undefined. That clears the mark on a waiting account when
  // the new attempt is a social login or no code is needed.
  Object.assign(user, {
    UserCode: text('rusercode'),
    password: text('rmpin'),
    FirstName: text('rfullname'),
    Email: email,
    MobileNumber: text('rmobilenumber'),
    UserType: 'Investor',
    Message: text('isSocialLogin') === 'true' || !needsCode(domain) ? undefined : waits,
  });
  takeMasters(user, text('rusermaster'));
  return answer('User added successfully', user);
}

/**
 * With a time of 8000 ms, a start 2000 ms ago gives 25, and one 9000 ms ago gives 112, cut to 100.
 */
function setUpProgress({ domain, number, now }: Call) {
  const { time, begun } = setUpOf(domain);
  const start = begun[number('Ref_User_ID')];
  // A user whose set-up was never begun counts as finished. So does everybody while the time is 0,
  // which also keeps the division below from dividing by zero.
  if (start === undefined || !time) return 100;
  return Math.min(100, Math.floor(((now.getTime() - start) / time) * 100));
}

const attempt = '{DomainID, UserCode, Password, ThirdPartyName, ARN, EUIN, IsAdvancedLogin}';
const account = 'domainID, rusercode, remail, rfullname, rcity, rmpin, rmobilenumber, rusermaster';
const codeOfNewcomer =
  'UserCode, UserEmail, OTP, Ref_Domain_ID, Flag, PlainOTP, Ref_User_ID, RequestedID';

/** Members that only another site's registration has, and those that it lacks. */
const ofOtherSites = [
  ...['ARN_Name', 'Salutation', 'MiddleName', 'PhoneNumber', 'DateOfBirth', 'Address'],
  ...['UserImage', 'TimeZoneID', 'DateFormateID'],
];

/**
 * Every route but UpdateInvestorProfile is open to everybody, since people here have no account
 * yet or are just signing in. The keys list the members that a call carries, with a question mark
 * after those that may be absent. Signin and Signin_v2 do the same work, and only the second seals
 * its answer.
 */
export const consumers: Calls = {
  [`POST v1/B2CUser/Signin ${attempt}`]: accept(everybody, consumerSignIn),
  [`POST v1/B2CUser/Signin_v2 ${attempt}`]: accept(everybody, (call) =>
    sealed(call, consumerSignIn(call)),
  ),
  'POST v1/B2CUser/investorsignin {UserCode, Password, DomainID}': accept(
    everybody,
    investorSignIn,
  ),
  [`POST v1/B2CUser/ThirdPartySignin ${attempt}`]: accept(everybody, partnerSignIn),

  'GET v1/B2CUser/IsRegistrationComplete?Ref_domain_Id=&User_Email=&Flag=': accept(
    everybody,
    ({ domain, text }) => {
      // An unknown email gets the same answer as an account that still waits.
      const user = findUser(domain, text('User_Email'));
      return user && !isWaiting(user) ? 'VALIDATE' : 'RESENDOTP';
    },
  ),
  [`POST v1/User/RequestOTPWithoutRegistered {${codeOfNewcomer}}`]: accept(everybody, (call) =>
    sendCode(call, call.text('RequestedID')),
  ),
  [`POST v1/User/CheckInvestorOTP {${codeOfNewcomer}?}`]: accept(everybody, (call) => {
    // The code arrives in Base64, so "1234" is sent as "MTIzNA==". The verdict goes back as a
    // digest bound to the code and not as plain text.
    const code = fromBase64(call.text('OTP'));
    return digestOf(call.domain, judgeCode(call, call.text('UserEmail'), code), code);
  }),
  [`POST v1/User/ValidateOTP {${codeOfNewcomer}?}`]: accept(everybody, (call) => {
    useUp(call, call.text('UserEmail'), fromBase64(call.text('OTP')));
    return 'Success';
  }),

  'POST v1/B2CUser/Registration_v2 {ARN, EUIN, FirstName, MobileNumber, EmailID, UserCode, UserType, Ref_Domain_ID, Password, IsSSO, CouponCode, ARN_Name?, isEmployeeCode?, PinCode?, MasterColumn?, Date?}':
    accept(everybody, registerDistributor),
  [`POST v1/B2CUser/Registration {FirstName, LastName, MobileNumber, EmailID, Ref_Domain_ID, UserCode, UserType, UserMaster, Password, ARN, EUIN, IsSSO, Date?, PinCode?, ${ofOtherSites.join('?, ')}?}`]:
    accept(everybody, (call) => {
      // The route has to mark these members as optional, so the rule is kept here: with IsSSO true
      // all of them must be there, otherwise none. Presence is compared, not content, so an empty
      // Address with IsSSO false is refused, and so is a missing ARN_Name with IsSSO true.
      const names = Object.keys(call.body as object);
      const isOther = call.text('IsSSO') === 'true';
      const odd = ofOtherSites.find((name) => names.includes(name) !== isOther);
      if (odd) refuse(400, `${odd} belongs to registrations from other sites.`);
      return register(call);
    }),
  [`POST v1/B2CUser/investorregister {${account}, isSocialLogin}`]: accept(
    everybody,
    registerInvestor,
  ),
  // Not wrapped in accept, and it changes the calling user, not one named in the body. Of the
  // members sent, only the name and the mobile number are stored.
  [`POST v1/B2CUser/UpdateInvestorProfile {${account}}`]: ({ user, text }) => {
    user.FirstName = text('rfullname');
    // The full name goes into FirstName, so an older last name must not remain beside it.
    user.LastName = '';
    user.MobileNumber = text('rmobilenumber');
    return { response: `User updated successfully|${user.id}` };
  },
  'POST v1/B2CUser/SendEmail {EUIN, EmailID, ARN, Ref_Domain_ID, UserCode, UserType, Password, ...}':
    accept(everybody, ({ domain, body }) => {
      // The body is kept as it came, in the same list that SpeakUp/Request adds to.
      mailsOf(domain).push(body);
      return 'Success';
    }),

  'GET v1/B2CUser/checkTempdata?Flag=&Ref_Domain_Id=&User_Email=&ARN=&EUIN=': accept(
    everybody,
    ({ domain, text }) =>
      distributorsOf(domain).filter(
        ({ ARN, prefill }) =>
          prefill && same(ARN, text('ARN')) && same(prefill['EUIN'], text('EUIN')),
      ).length,
  ),
  'GET v1/B2CUser/getTempData?Flag=&Ref_Domain_Id=&Ref_Id=': accept(
    everybody,
    ({ domain, number }) =>
      distributorsOf(domain)
        .filter(({ prefill }) => prefill?.id === number('Ref_Id'))
        .map(({ ARN, DistributorName, prefill }) => ({
          ARN,
          Distributor_Name: DistributorName,
          EUIN: '',
          Employee_Name: '',
          Mobile: '',
          Email: '',
          Pin_Code: '',
          MasterColumn: '',
          ...prefill,
          id: undefined,
        })),
  ),
  'GET v1/B2CUser/DistributorDetails?DomainID=&SearchBy=&SearchValue=': accept(
    everybody,
    ({ domain, text }) =>
      distributorsOf(domain)
        .filter(({ ARN }) => same(ARN, text('SearchValue')))
        .map(({ DistributorName }) => ({ DistributorName })),
  ),
  'GET v1/B2CUser/CheckUserType?Ref_Domain_ID=&Flag=&userFieldValue=': accept(everybody, (call) => {
    const fields = { EMAIL: 'Email', MOBILE: 'MobileNumber', EUIN: 'EuinNumber' } as const;
    // The cast hides from the compiler that any text may arrive; an unknown flag gives undefined,
    // which the next line refuses.
    const field = fields[call.text('Flag') as keyof typeof fields];
    if (!field) refuse(400, 'Flag is EMAIL, MOBILE or EUIN.');
    const holder = taken(call, field, call.text('userFieldValue'));
    // taken gives false for an empty value and undefined when nobody has it, and both become an
    // empty string.
    return (holder && holder.UserType) || '';
  }),

  'GET v1/B2CUser/RunInitialConfiguration?Ref_Domain_ID=&Ref_User_ID=': accept(
    everybody,
    ({ domain, number, now }) => {
      // Calling this again for the same user starts the clock anew, so RegistrationStatus falls
      // back towards 0.
      setUpOf(domain).begun[number('Ref_User_ID')] = now.getTime();
      return 'Success';
    },
  ),
  'GET v1/User/RegistrationStatus?DomainID=&Ref_User_ID=': accept(everybody, setUpProgress),

  'POST v1/SpeakUp/Request {FirstName, LastName?: null, MobileNo, EmailID, MessageQuery, Speakup, FilePath, TimeZone, Ref_Domain_ID}':
    accept(everybody, ({ domain, body, text }) => {
      // The sign and both pairs of digits are needed: "+05:30" passes, "5:30" doesn't. The check
      // comes before the push, so a refused request isn't kept.
      if (!/^[+-]\d\d:\d\d$/.test(text('TimeZone'))) refuse(400, 'TimeZone is no "+hh:mm".');
      mailsOf(domain).push(body);
      return [{ message: 'SPEAKUPSENT' }];
    }),
};
