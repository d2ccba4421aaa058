import { randomBytes } from '@/wire/random';
import type { SignUpForm } from './sign-up-form';
import { userMasterText } from '../../user-masters';
import { type Given, identityCode, type SignUpTemplate } from './templates';

/** The first password of a new account. Nobody sees it: the newcomer chooses another one. */
export function getRandompassword(): string {
  const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
  // Four times 62 values of a byte share out evenly; the few above are left out.
  const fair = [...randomBytes(64)].filter((byte) => byte < 4 * letters.length);
  return fair
    .slice(0, 6)
    .map((byte) => letters[byte % letters.length])
    .join('');
}

/** A registration as the server takes it. */
export function registrationRecord(
  form: SignUpForm,
  template: SignUpTemplate,
  domainID: string,
  given: Given,
) {
  const idOf = (master: string) => form.masters[master]?.Id ?? 0;
  const nameOf = (master: string) => form.masters[master]?.Name ?? '';
  const masters = template.masters(form, given);
  return {
    Ref_Domain_ID: domainID,
    Flag: 'SIGNUP',
    Type: 'SIGNUP',
    UserCode: form.UserCode,
    Password: form.Password,
    FirstName: form.FirstName,
    MiddleName: form.MiddleName,
    LastName: form.LastName,
    EmailID: form.EmailID,
    MobileNumber: form.MobileNumber,
    CompanyName: form.CompanyName,
    DateOfBirth: form.DateOfBirth,
    section: form.section,
    class: nameOf('Class'),
    Gender: form.Gender,
    Country: nameOf('Country'),
    State: nameOf('State'),
    City: nameOf('City') || form.CityName,
    Occupation: nameOf('Occupation'),
    ExtraField3: form.ExtraField3.trim().replace(',', '.'),
    ExpYears: nameOf('Year(s)'),
    ExpMonths: nameOf('Month(s)'),
    ReferenceMaster: nameOf('References'),
    IdentityCode: masters.find(([name]) => name === identityCode)?.[1] ?? '',
    StateID: idOf('State'),
    CityID: idOf('City'),
    UserMaster: ['Country', 'State', 'City', 'Class'].map(idOf).join(),
    MasterData: userMasterText(masters),
    coupancode: form.coupancode,
    LanguageCode: ['', '0'].includes(given.language) ? 'en' : given.language,
    Salutation: '6',
    RequestedBy: 'USERCODE',
    ScreenName: '',
    Address: '',
    PhoneNumber: '',
    UserImage: '',
    PlainOTP: '',
    OldPassword: '',
    NewPassword: '',
  };
}
