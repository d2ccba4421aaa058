// Forgotten, changed and first passwords, and the service in which an organisation may keep its own.
import { accept, type Call, type Calls, everybody } from '../call.ts';
import { decipher, domainKey } from '../ciphers.ts';
import { type Domain, domainData, type User, usersOf } from '../domain.ts';
import { findUser, mayChange, personNamed, same } from './identity.ts';
import { fieldByCode, mailsOf } from './registration.ts';

interface OutsideService {
  /** What it says to every question; without it, it judges by itself. */
  answer?: string;
  /** By user code. They begin as copies of the LMS's own, and change on their own. */
  passwords?: Record<string, string>;
  /** The people whom it mails a forgotten password. */
  mails?: string[];
}
/**
 * Starts without a fixed answer and without passwords; askOutside() fills in the passwords when it
 * first needs them.
 */
const outsideServiceOf = domainData<OutsideService>('outsideService', () => ({}));

/**
 * Both ways of changing a password end here, so that the date and the flags can't drift apart from
 * the password.
 */
function setPassword(user: User, password: string, now: Date) {
  user.password = password;
  // Cuts off the milliseconds and the "Z": "2027-01-31T09:05:00.000Z" is kept as
  // "2027-01-31T09:05:00", still in UTC.
  user['PasswordChangeDate'] = now.toISOString().slice(0, 19);
  user['NeedToRegister'] = 0;
  // Only the message about expiry is settled by a new password; any other message stays.
  if (user.Message === 'PasswordExpired') delete user.Message;
}

function changePassword(call: Call) {
  const { domain, text, now } = call;
  // An empty field is returned as it is and never reaches decipher(), so a client may leave one of
  // UserCode and userEmail empty.
  const open = (name: string) => text(name) && decipher(domainKey(domain), text(name));
  const user = findUser(domain, personNamed(domain, open('UserCode'), open('userEmail')));
  // An unknown user and one whom the caller may not change get the same answer.
  if (!user || !mayChange(call, user)) return { message: 'NoSuchUser' };
  const password = open('NewPassword');
  if (password === user.password) return { message: 'PasswordMatch' };
  setPassword(user, password, now);
  return { message: 'Password Changed Successfully.' };
}

/** The same where an organisation has sign-in fields of its own. */
function managePassword(call: Call) {
  // The values are used as they arrive, whereas changePassword() deciphers its fields first.
  const { domain, text, number, now } = call;
  const user = usersOf(domain).find(({ id }) => id === number('ref_User_ID'));
  if (!user || !mayChange(call, user)) return 1;
  if (text('userFieldValue') !== text('userConfirmValue')) return 'PASSWORDSDIFFER';
  const current = text('userCurrentPasswordValue');
  if (current && current !== user.password) return 'CURRENTPASSWORDWRONG';
  setPassword(user, text('userFieldValue'), now);
  return 'USERPASSWORDUPDATED';
}

/** Each user and field that holds the value. */
function holdersOf({ domain, text }: Call) {
  // Splitting an empty text gives one empty code, which the filter takes out.
  const codes = text('UserFieldCode').split(',').filter(Boolean);
  const value = text('UserFieldValue');
  // A user who holds the value in two of the fields gives two rows. An empty value matches nobody,
  // since it fails the filter before any comparison.
  return usersOf(domain).flatMap((user) =>
    codes
      .map((code) => ({ code, field: fieldByCode(domain, code) }))
      .filter(({ field }) => value && field && same(user[field], value))
      .map(({ code, field }) => ({
        Ref_User_ID: user.id,
        isRegistrationDone: !user['registrationOpen'],
        userFieldCode: code,
        userFieldStartValue: user[field!],
      })),
  );
}

const unknown = 'User Does not Exist. Please check your login details.';

/** What the organisation's own service makes of a question, which the LMS hands on. */
function askOutside(domain: Domain, method: string, param: Record<string, string>): string {
  const service = outsideServiceOf(domain);
  // A fixed answer ends the matter before the user is looked up or the passwords are copied.
  if (service.answer) return service.answer;
  // The copy is made once, at the first question that gets this far. Later changes in the LMS
  // don't reach it, and a user added afterwards is unknown to the service.
  const passwords = (service.passwords ??= Object.fromEntries(
    usersOf(domain).map(({ UserCode, password }) => [UserCode, password]),
  ));
  // An empty name has to fall through to the next one, which `??` would not do.
  const name = param['strUserName'] || param['strUserCode'] || param['strEmailID'] || '';
  const user = findUser(domain, name);
  // Asks for the key and not the value, so someone copied without a password still counts as
  // known.
  if (!user || !(user.UserCode in passwords)) return unknown;
  const password = passwords[user.UserCode];
  switch (method) {
    case 'LoginAuthentication':
      return param['strPassword'] === password
        ? 'Logged In Successfully'
        : 'Please enter Correct Password.';
    case 'ForgotPassword':
      return service.mails?.includes(user.UserCode)
        ? 'Your password has been mailed to your Email Id.'
        : 'We can not mail this password.';
    case 'ChangePassword':
      // The old password is checked first, so a wrong one is reported even when the new one equals
      // the stored one.
      if (param['strOldPassword'] !== password) return 'Please enter Correct Password.';
      if (param['strNewPassword'] === password) {
        return 'New Password and Old Password can not be same.';
      }
      // Changes the service's copy alone; the user's password in the LMS stays as it was.
      passwords[user.UserCode] = param['strNewPassword'] ?? '';
      return 'Password has been changed successfully.';
    default:
      return '';
  }
}

function outsideService({ domain, text }: Call) {
  const list = JSON.parse(text('param')) as { ParamName: string; ParamValue: string }[];
  // Turns the list of pairs into one object: a ParamName "strUserCode" with the value "ann"
  // becomes { strUserCode: 'ann' }. If a name comes twice, the last value wins.
  const param = Object.fromEntries(list.map((one) => [one.ParamName, one.ParamValue]));
  // The last part of the address picks the case in askOutside(): "a/b/ForgotPassword" gives
  // "ForgotPassword".
  const method = text('serviceURL').split('/').at(-1) ?? '';
  const strAlertMessage = askOutside(domain, method, param);
  // The JSON travels inside an XML element, so "&" and "<" must be escaped, "&" first. The other
  // way round, "<" would end up as "&amp;lt;".
  const safe = JSON.stringify({ strAlertMessage }).replace(/&/g, '&amp;').replace(/</g, '&lt;');
  return { Content: `<string>${safe}</string>` };
}

export const passwords: Calls = {
  'POST v1/User/PasswordManagement {DomainID, Option, UserCode, userEmail, OldPassword, NewPassword, isSecuredPassword, isUserActivated?}':
    accept(everybody, changePassword),
  'POST v1/User/GetUserMobileNo {Ref_Domain_ID, User_Code}': accept(
    everybody,
    ({ domain, text }) => findUser(domain, text('User_Code'))?.MobileNumber ?? '',
  ),
  'POST Admin/UserManagement/CheckUserFieldValue {DomainID, UserFieldCode, UserFieldValue, IsLoginField}':
    accept(everybody, holdersOf),
  'POST v1/UserAuthentication/ManagePassword {userFieldValue, userConfirmValue, ref_User_ID, domainID, userCurrentPasswordValue?, userCodeFieldValue?: null, userFieldCode?, UserEmail?, IsEventTrigger?}':
    accept(everybody, managePassword),
  'POST v1/Event/Trigger?domainID=&isValuesEncrypted=&IsDirect= {EventStatus, Event_Identifier, TriggerBy_User, TriggerFor_User, TriggerOn_Object: null}':
    accept(everybody, ({ domain, body }) => {
      // The event is put among the domain's mails just as it was sent.
      mailsOf(domain).push(body);
      return 'Success';
    }),
  'GET bomcal/BOM/PSService?param=&serviceURL=': accept(everybody, outsideService),
};
