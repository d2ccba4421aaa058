// Accounts that people open for themselves, the organisation's own form fields and its master data.
import { accept, everybody, type Call, type Calls } from '../call.ts';
import { domainData, switchesOf, usersOf, type Domain, type User } from '../domain.ts';
import { findUser, same, sendCode } from './identity.ts';

/**
 * The Id is what a form sends back in userMasterDataIDs, and Parent is compared with the PerentID
 * of a MasterData query. An entry without Parent passes that query whichever parent was asked for.
 */
interface MasterEntry {
  Id: number;
  Name: string;
  /** The entry of another list that this one belongs to, as a city belongs to a state. */
  Parent?: number;
}

/**
 * The code in Ref_UserMaster_Or_Field_ID leads to the name, and the name then has to be a key of
 * userFields to reach a user record. Further properties are allowed because the whole object goes
 * to the form as configured.
 */
interface RegistrationField {
  UserMasterAndFieldName: string;
  Ref_UserMaster_Or_Field_ID: string;
  [field: string]: unknown;
}

/**
 * A user keeps the names of a master and its value, not the entry's id, so renaming an entry in a
 * list leaves the rows of existing users as they were.
 */
interface MasterRow {
  UserMaster_Name: string;
  UserMasterData_Name: string;
}

/** Lists to choose from, such as countries, by their name; names alone are enough. */
const mastersOf = domainData<Record<string, (MasterEntry | string)[]>>('masters', () => ({}));
const fieldsOf = domainData<RegistrationField[]>('registrationFields', () => []);
const locationsOf = domainData<{ LocationID: number; LocationName: string }[]>(
  'eventLocations',
  () => [],
);
export const mailsOf = domainData<unknown[]>('mails', () => []);

/**
 * A bare name gets its place in the list as its id, counted from 1: ['Goa', 'Kerala'] becomes ids
 * 1 and 2. Putting a name in front therefore shifts the ids of those behind it. In a mixed list
 * the objects take up places too, so their own Ids must not meet such a place number. A missing
 * list gives no entries.
 */
const entriesOf = (list: (MasterEntry | string)[] = []): MasterEntry[] =>
  list.map((entry, at) => (typeof entry === 'string' ? { Id: at + 1, Name: entry } : entry));

/**
 * The list is searched with same() and not by direct key, as elsewhere when master names are
 * compared. An unknown name ends as undefined, which entriesOf turns into an empty list.
 */
const masterList = (domain: Domain, name: string) =>
  entriesOf(Object.entries(mastersOf(domain)).find(([key]) => same(key, name))?.[1]);

/**
 * The first call stores the empty array on the user, so that rows pushed later by takeMasters land
 * in the record itself. Even a mere read leaves UserMasters behind.
 */
const rowsOf = (user: User) => (user['UserMasters'] ??= []) as MasterRow[];

/** "Country#India,City#Goa", as the forms send master values. */
export function takeMasters(user: User, text: string) {
  const rows = rowsOf(user);
  for (const pair of text.split(',')) {
    // Without a "#" the value is empty and still overwrites a known row; anything after a second
    // "#" is dropped.
    const [name = '', value = ''] = pair.split('#');
    // Splitting an empty text still gives one empty pair, which ends here.
    if (!name) continue;
    // A user has one row for each master: "City#Goa,City#Pune" leaves a single City row with Pune.
    const known = rows.find((row) => same(row.UserMaster_Name, name));
    if (known) known.UserMasterData_Name = value;
    else rows.push({ UserMaster_Name: name, UserMasterData_Name: value });
  }
}

/**
 * Takes the id after the highest one, but at least 501: with 730 as the highest the next is 731,
 * with no users it is 501. The given values come after the blanks and replace them. Nothing is
 * compared with existing accounts here, so callers check for clashes first.
 */
export function addUser(domain: Domain, given: Partial<User>): User {
  const users = usersOf(domain);
  const user: User = {
    id: Math.max(500, ...users.map(({ id }) => id)) + 1,
    UserCode: '',
    password: '',
    FirstName: '',
    LastName: '',
    Email: '',
    ...given,
  };
  users.push(user);
  return user;
}

/** The answer when a new account would clash with another one. */
function clash({ domain, text }: Call) {
  const users = usersOf(domain);
  // An empty value never clashes, so several accounts can go without a mobile number.
  const taken = (field: 'Email' | 'UserCode' | 'MobileNumber', value: string) =>
    value !== '' && users.some((user) => same(user[field], value));
  // The first clash found is the one reported, so the order of these checks decides the message
  // when several fields are taken.
  if (taken('Email', text('EmailID'))) return 'Email id already exists';
  if (taken('UserCode', text('UserCode'))) return 'User Code already exists';
  if (taken('MobileNumber', text('MobileNumber'))) return 'Mobile Number already exists';
  return undefined;
}

/**
 * Callers must have asked clash() before, as this adds the account unconditionally. What is given
 * wins over what the form sent.
 */
const newcomer = ({ domain, text }: Call, given: Partial<User> = {}) => {
  const user = addUser(domain, {
    UserCode: text('UserCode'),
    password: text('Password'),
    FirstName: text('FirstName'),
    LastName: text('LastName'),
    Email: text('EmailID'),
    MobileNumber: text('MobileNumber'),
    ...given,
  });
  // Masters are rows inside the user record, so the record has to exist before they can be taken.
  takeMasters(user, text('MasterData'));
  return user;
};

/**
 * The answer is a message and an id joined by "|", with 0 as the id when no account was made.
 */
function register(call: Call) {
  const refused = clash(call);
  if (refused) return `${refused}|0`;
  // The account is added before sendCode is called, since the code goes out under the stored
  // UserCode.
  const user = newcomer(call, { Message: 'PLEASEVALIDATEOTP' });
  return `${sendCode(call, user.UserCode)}|${user.id}`;
}

/** The fields of a user record that the organisation's own form may ask for. */
const userFields: Record<string, keyof User> = {
  'Full Name': 'FirstName',
  'First Name': 'FirstName',
  'Last Name': 'LastName',
  'Email ID': 'Email',
  'Mobile Number': 'MobileNumber',
  Password: 'password',
};

/**
 * Goes in two steps, from the code to the configured field and from that field's name to the
 * property of the user. A code or name that is not known gives undefined, so callers test the
 * result before they write with it.
 */
export const fieldByCode = (domain: Domain, code: string) =>
  userFields[
    fieldsOf(domain).find((field) => same(field.Ref_UserMaster_Or_Field_ID, code))
      ?.UserMasterAndFieldName ?? ''
  ];

/** Adds or completes the account that the organisation's own form describes. */
function saveFormUser({ domain, body, number, text }: Call) {
  const { userFieldMapping = [] } = body as {
    userFieldMapping?: { userFieldCode: string; userFieldStartValue: string }[];
  };
  const given: Partial<User> = {};
  for (const { userFieldCode, userFieldStartValue } of userFieldMapping) {
    const field = fieldByCode(domain, userFieldCode);
    // Codes without a matching property are skipped. 'Full Name' and 'First Name' both lead to
    // FirstName, so of two such values the later one stays.
    if (field) given[field] = userFieldStartValue;
  }
  const known = usersOf(domain).find(({ id }) => id === number('ref_User_ID'));
  // An existing account can be completed only while it carries registrationOpen, which formSignIn
  // takes away at the end of the registration.
  if (known && !known['registrationOpen']) return 'EMAILEXISTS';
  // The address is looked up for new accounts alone; someone who completes an open one would
  // otherwise be stopped by their own address.
  if (!known && given.Email && findUser(domain, given.Email)) return 'EMAILEXISTS';
  const user = known ?? addUser(domain, { registrationOpen: true });
  // Guests go by their address.
  Object.assign(user, given, { UserCode: given.Email });
  // Only the part before the first "~" counts: "3,7~12" gives the ids 3 and 7.
  const ids = text('userMasterDataIDs').split('~')[0]?.split(',') ?? [];
  // Every list is searched for the same ids, and the first match in each list becomes the user's
  // value. One id thus picks an entry in each list that has it, so ids need to differ between
  // lists.
  for (const [name, entries] of Object.entries(mastersOf(domain))) {
    const chosen = entriesOf(entries).find(({ Id }) => ids.includes(String(Id)));
    if (chosen) takeMasters(user, `${name}#${chosen.Name}`);
  }
  console.log(`First password for ${user.Email}: ${user.password}`);
  return known ? 'USERMODIFIED' : 'USERADDED';
}

function formSignIn({ domain, text }: Call) {
  const user = findUser(domain, text('userFieldValue'));
  if (!user || user.password !== text('Password')) return { Message: 'USERANDPASSWORDINCORRECT' };
  // From here on saveFormUser answers EMAILEXISTS for this account instead of changing it.
  if (text('isRegistrationDone') === 'true') delete user['registrationOpen'];
  // The keys go out as userFieldName, so they are part of what the form reads and not free to
  // rename.
  const values = {
    User_Code: user.UserCode,
    'Full Name': `${user.FirstName} ${user.LastName}`.trim(),
    'Email ID': user.Email,
    'Mobile Number': user.MobileNumber ?? '',
    // The form puts in the password that was typed.
    Password: '',
  };
  return {
    Message: 'LOGIN',
    FieldValues: Object.entries(values).map(([userFieldName, userFieldStartValue]) => ({
      userFieldName,
      userFieldStartValue,
      Ref_User_ID: user.id,
      userAccessLevel: 'user',
    })),
    UserMasters: rowsOf(user).map((row) => ({
      UserMaster: row.UserMaster_Name,
      UserMasterData: row.UserMasterData_Name,
    })),
  };
}

/** What both ways to register send, whatever the server reads of it. */
const account =
  '{Ref_Domain_ID, Flag, Type, UserCode, Password, FirstName, MiddleName, LastName, EmailID, ' +
  'MobileNumber, MasterData, coupancode, LanguageCode, RequestedBy, Salutation, StateID, CityID, ' +
  'UserMaster, CompanyName, Gender, Country, State, City, Occupation, ScreenName, Address, ' +
  'PhoneNumber, UserImage, PlainOTP, OldPassword, NewPassword, DateOfBirth?, section?, class?, ' +
  'ExpYears?, ExpMonths?, ReferenceMaster?, IdentityCode?, ExtraField3?}';

export const registration: Calls = {
  [`POST v1/B2BUser/Registration ${account}`]: accept(['nobody'], register),
  [`POST v1/B2BUser/provideruserregistration ${account}`]: accept(['nobody'], (call) => {
    // The same check and answer format as in register, but no code is sent and the record gets no
    // Message.
    const refused = clash(call);
    return refused ? `${refused}|0` : `User added successfully|${newcomer(call).id}`;
  }),
  'POST v1/B2BUser/MailConfirmation {Ref_Domain_Id, User_Email, Created_By, Template, DownloadURL}':
    accept(['nobody'], ({ domain, body }) => {
      mailsOf(domain).push(body);
      return 'SEND';
    }),
  'GET v1/Organisation/MasterData?DomainID=&MasterName=&PerentID=': accept(
    everybody,
    ({ domain, text, number }) => {
      // With PerentID 3, entries whose Parent is 3 and entries without a Parent come back, while
      // one with Parent 4 is left out.
      const parent = number('PerentID');
      const entries = masterList(domain, text('MasterName'));
      // Without a parent all entries come, and a list that has no parents always comes whole.
      const own = entries.filter(({ Parent }) => parent <= 0 || !Parent || Parent === parent);
      // Parent serves the filter alone and is not sent.
      return [{ MasterData: own.map(({ Id, Name }) => ({ Id, Name })) }];
    },
  ),
  'GET v1/User/EventLocation?DomainID=': accept(everybody, ({ domain }) => locationsOf(domain)),

  'GET Admin/MasterManagement/RegistrationFieldConfiguration?DomainID=': accept(
    everybody,
    ({ domain }) => fieldsOf(domain),
  ),
  'POST Admin/UserManagement/User {userFieldMapping: [{isEncrypted, userFieldCode, userFieldEndValue, userFieldStartValue}], userMasterDataIDs, ref_Domain_ID, ref_User_ID, authorityIDs, userAccessLevel, isRegistrationDone}':
    accept(['nobody'], saveFormUser),
  'POST Admin/UserManagement/RequestPassword {UserFieldCode, UserFieldValue, Ref_domain_Id}':
    accept(['nobody'], ({ domain, text }) => {
      const user = findUser(domain, text('UserFieldValue'));
      if (!user) return '';
      console.log(`Password for ${user.Email}: ${user.password}`);
      return 'Password sent';
    }),
  'POST v1/UserAuthentication/SignIn {domainID, userFieldCode, userFieldValue, PasswordFieldCode, Password, IsAdvancedLogin, Flag, domainurl?, isRegistrationDone?}':
    accept(['nobody'], formSignIn),

  'GET v1/AnnualDeclaration/GetMandatoryMasterAndMasterData': ({ domain, user }) => {
    // The switch may hold one name, a list of names or nothing; flattening makes a plain list of
    // each: 'City' becomes ['City'], and a missing switch becomes [].
    const wanted = [switchesOf(domain)['chkUserMastersOnRegistration'] ?? []].flat();
    // A master for which the user has no row shows as "-", and its whole list comes along to
    // choose from.
    return wanted.map((name) => ({
      UserMaster_Name: name,
      UserMasterData_Name:
        rowsOf(user).find((row) => same(row.UserMaster_Name, name))?.UserMasterData_Name ?? '-',
      MasterData: masterList(domain, name),
    }));
  },
};
