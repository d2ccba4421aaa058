import { _ } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { dayFormats } from '@/core/language/day-format';
import { base64ToText } from '@/wire/base64';

/** What the learner can change with one save. */
export interface ProfileFields {
  /** The whole name, however many parts the organisation's records have for it. */
  name: string;
  phone: string;
  mobile: string;
  language: string;
  timeZone: string;
  dateFormat: string;
}

export const dateFormat = Object.entries(dayFormats).map(([DateFormateID, DateFormate]) => ({
  DateFormate,
  DateFormateID,
}));

type Session = (key: enAppSession) => string;

/** Servers write "NA" where they have nothing. */
export const getString = (value: string | null | undefined): string =>
  !value || value === 'NA' ? '' : value;

export function fieldsOf(session: Session): ProfileFields {
  const text = (key: enAppSession) => getString(session(key));
  const parts = [enAppSession.FirstName, enAppSession.MiddleName, enAppSession.LastName];
  const format = text(enAppSession.DateFormatID);
  return {
    name: parts
      .map((part) => text(part).trim())
      .filter(Boolean)
      .join(' '),
    phone: text(enAppSession.PhoneNumber),
    mobile: text(enAppSession.MobileNumber),
    language: text(enAppSession.defaultLanguage),
    timeZone: text(enAppSession.TimeZoneID),
    dateFormat: format in dayFormats ? format : '1',
  };
}

/** The whole profile, which the server replaces with each save. */
export type UserProfileRecord = ReturnType<typeof recordOf>;

export function recordOf(fields: ProfileFields, session: Session, picture: string) {
  const text = (key: enAppSession) => getString(session(key));
  const euin = text(enAppSession.euin);
  return {
    Ref_Domain_ID: text(enAppSession.domainID),
    FirstName: fields.name,
    MiddleName: '',
    LastName: '',
    UserCode: text(enAppSession.UserCode),
    EmailID: text(enAppSession.Email),
    MobileNumber: fields.mobile,
    PhoneNumber: fields.phone,
    Address: text(enAppSession.Address),
    CountryID: text(enAppSession.CountyID),
    Country: text(enAppSession.CountryName),
    StateID: text(enAppSession.StateID),
    state: text(enAppSession.StateName),
    CityID: text(enAppSession.CityID),
    city: text(enAppSession.CityName),
    Salutation: text(enAppSession.Salutation),
    ScreenName: text(enAppSession.ScreenName),
    TimeZoneID: fields.timeZone,
    Language: fields.language,
    DateFormateID: fields.dateFormat,
    arn: text(enAppSession.arn),
    arnName: text(enAppSession.arnName),
    // The session may hold the sign-in name in its place.
    euin: euin.includes('@') || !Number.isNaN(Number(euin)) ? '' : euin,
    UserImage: picture,
    DateOfJoining: '',
    Password: '',
    UserMaster: '',
  };
}

/**
 * What the page can vouch for, where the session lacks the rest of the record: the server leaves alone what
 * it isn't told. Of what other systems make up for their visitors it is told what the learner has changed.
 */
export function knownPart(
  record: UserProfileRecord,
  fields: ProfileFields,
  saved: ProfileFields,
): Partial<UserProfileRecord> {
  const { Ref_Domain_ID, UserCode, EmailID, FirstName, MiddleName, LastName } = record;
  const { MobileNumber, PhoneNumber, Language, TimeZoneID, DateFormateID } = record;
  return {
    ...{ Ref_Domain_ID, UserCode, EmailID, FirstName, MiddleName, LastName },
    ...{ MobileNumber, Language },
    ...(fields.phone !== saved.phone && { PhoneNumber }),
    ...(fields.timeZone !== saved.timeZone && { TimeZoneID }),
    ...(fields.dateFormat !== saved.dateFormat && { DateFormateID }),
  };
}

/** Writing marks that join letters in some scripts. */
const joiners = /[\u200c\u200d]/g;

/** What is wrong with a name, as a translation key. One that was saved before is always fine. */
export function nameMistake(name: string, saved: string, pattern: string): string {
  if (!name) return _('NAME_MISSING');
  if (name === saved) return '';
  return new RegExp(pattern, 'u').test(name.replace(joiners, '')) ? '' : _('NAME_WRONG');
}

/** The one answer that means success, as the server spells it. */
export const isConfirmed = (answer: { message?: string } | null): boolean =>
  answer?.message?.toUpperCase() === 'USER DEATILS UPDATE SUCCESSFULLY';

/** What is wrong with a picture, as a translation key. */
export function pictureMistake(file: Pick<File, 'type' | 'size'>): string {
  if (!['image/jpeg', 'image/jpg', 'image/png'].includes(file.type)) {
    return _('VALIDATIONIMAGETYPE');
  }
  return file.size < 3_000_000 ? '' : _('VALIDATEIMAGESIZE');
}

/** Some organisations' servers name files in Base64, three times over. */
export function decodedPath(path: string): string {
  let decoded = path;
  try {
    for (let time = 0; time < 3; time++) decoded = base64ToText(decoded);
  } catch {
    // It was not encoded so often.
  }
  return decoded;
}
