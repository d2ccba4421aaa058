// What learners see and change of their own account.
import { type Call, type Calls, refuse } from '../call.ts';
import { domainData, usersOf } from '../domain.ts';
import { same } from './identity.ts';
import { takeMasters } from './registration.ts';

const timeZonesOf = domainData('timeZones', () =>
  [
    '(UTC-05:00) New York',
    '(UTC+00:00) Lisbon, London',
    '(UTC+01:00) Berlin, Stockholm',
    '(UTC+05:30) Chennai, Mumbai',
  ].map((TimeZone_Name, at) => ({ Ref_TimeZone_ID: at + 1, TimeZone_Name })),
);

/** Any part of the learner's profile. */
const profile =
  '{Ref_Domain_ID, UserCode, EmailID, MobileNumber?, Flag?, FirstName?, MiddleName?, LastName?, ' +
  'PhoneNumber?, Address?, CountryID?, Country?, StateID?, state?, CityID?, city?, Salutation?, ' +
  'ScreenName?, TimeZoneID?, Language?, DateFormateID?, UserImage?, DateOfJoining?, Password?, ' +
  'UserMaster?, arn?, arnName?, euin?}';

/** What a profile says of a user, by the names of their record. */
const told = {
  FirstName: 'FirstName',
  MiddleName: 'MiddleName',
  LastName: 'LastName',
  MobileNumber: 'MobileNumber',
  PhoneNumber: 'PhoneNumber',
  Salutation: 'Salutation',
  ScreenName: 'ScreenName',
  Address: 'Address',
  TimeZoneID: 'TimeZoneID',
  DateFormateID: 'DateFormateID',
  UserImage: 'UserPhoto',
  arn: 'ArnNumber',
  arnName: 'ArnName',
  euin: 'EuinNumber',
} as const;

/** Takes over all that it says, also an empty text. What it doesn't say stays as it is. */
function editProfile({ user, text, body }: Call) {
  for (const [name, field] of Object.entries(told)) {
    if (name in (body as object)) user[field] = text(name);
  }
  takeMasters(user, text('UserMaster'));
  return { message: 'User Deatils Update Successfully' };
}

/** Changes what it can, and names it. */
function sendRequest({ domain, user, text }: Call) {
  const [email, mobile] = [text('srEmail'), text('srMobileNumber')];
  const isTaken = usersOf(domain).some((other) => other !== user && same(other.Email, email));
  if (email && !isTaken) user.Email = email;
  if (mobile) user.MobileNumber = mobile;
  return [email && (isTaken ? 'USERALREADYEXIST' : 'EMAILSUCCESS'), mobile && 'MOBILESUCCESS']
    .filter(Boolean)
    .join(' ');
}

export const account: Calls = {
  'GET v1/DomainSettings/TimeZoneDetails': ({ domain }) => timeZonesOf(domain),
  [`POST v1/User/EditProfile ${profile}`]: editProfile,
  'POST v1/User/RemoveUserProfilePicture {Ref_Domain_Id, Ref_User_Id, UserPhoto}': (call) => {
    if (call.number('Ref_User_Id') !== call.user.id) refuse(400, 'The picture is somebody else’s.');
    call.user['UserPhoto'] = '';
    return 'Removed';
  },
  'POST v1/User/SendRequest {srEmail, srOldEmail, srMobileNumber, srOldMobileNumber, Ref_Domain_ID, Ref_User_ID}':
    sendRequest,
};
