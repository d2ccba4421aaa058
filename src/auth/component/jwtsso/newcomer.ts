import { _ } from '@ngx-translate/core';
import { textToBase64 } from '@/wire/base64';
import { randomBytes } from '@/wire/random';

/** What the industry's own register knows of a person. */
export interface ReferenceRow {
  EUIN?: string;
  Distributor_ID?: string;
  Distributor_Name?: string;
  User_Email?: string;
  User_FirstName?: string;
  User_MiddleName?: string;
  User_SurName?: string;
  User_Salutation?: string;
  User_Type?: string;
  User_Code?: string;
  User_Birthdate?: string;
  Pincode?: string;
  MobileNumber?: string;
  PhoneNumber?: string;
}

/** The account that the page opens for somebody who has none. */
export const newcomerOf = (row: ReferenceRow, domainID: string) => ({
  UserCode: row.User_Code ?? '',
  ARN: row.Distributor_ID ?? '',
  ARN_Name: row.Distributor_Name ?? '',
  EUIN: row.EUIN ?? '',
  Salutation: row.User_Salutation ?? '',
  FirstName: row.User_FirstName ?? '',
  MiddleName: row.User_MiddleName ?? '',
  LastName: row.User_SurName ?? '',
  MobileNumber: row.MobileNumber ?? '',
  PhoneNumber: row.PhoneNumber ?? '',
  PinCode: row.Pincode ?? '',
  EmailID: row.User_Email ?? '',
  DateOfBirth: row.User_Birthdate ?? '',
  Address: '',
  UserImage: '',
  Password: '',
  UserType: row.User_Type ?? '',
  UserMaster: '',
  IsSSO: true,
  TimeZoneID: 0,
  DateFormateID: 0,
  Ref_Domain_ID: domainID,
});
export type Newcomer = ReturnType<typeof newcomerOf>;

export interface Question {
  name: 'FirstName' | 'LastName' | 'EmailID' | 'ARN' | 'EUIN';
  label: string;
  /** What to say when it is empty; without it the field may stay so. */
  missing?: string;
  /** Letters and digits, 15 at most. */
  isCode?: boolean;
  autocomplete: string;
}

export const euin: Question = {
  name: 'EUIN',
  label: _('EUIN'),
  missing: _('EUINNOREQUIRED'),
  isCode: true,
  autocomplete: 'off',
};
const person: Question[] = [
  {
    name: 'FirstName',
    label: _('FNAME'),
    missing: _('FIRSTANMEISREQUIRED'),
    autocomplete: 'given-name',
  },
  { name: 'LastName', label: _('LNAME'), autocomplete: 'family-name' },
  { name: 'EmailID', label: _('EMAILID'), missing: _('EMAIL_REQUIRED'), autocomplete: 'email' },
];
const distributorId: Question = {
  name: 'ARN',
  label: _('DISTRIBUTORID'),
  missing: _('DISTRIBUTORIDREUIRED'),
  isCode: true,
  autocomplete: 'off',
};

/** What an account needs: of a distributor ("D"), an investor ("I"), and nothing of others. */
export function questionsFor(userType: string): Question[] {
  if (userType === 'D') return [...person, distributorId, euin];
  return userType === 'I' ? person : [];
}

export function mistakeIn({ missing = '', isCode }: Question, value: string): string {
  if (!value.trim()) return missing;
  return isCode && !/^[a-z\d]{1,15}$/i.test(value.trim()) ? _('EUININCORRECT') : '';
}

export const lacksSomething = (newcomer: Newcomer, userType: string): boolean =>
  questionsFor(userType).some(({ name, missing }) => missing && !newcomer[name]);

/** Nobody ever types it: these people come through their own site. It has a sign of every kind. */
export const unusedPassword = (): string =>
  `Aa1@${Array.from(randomBytes(12), (byte) => (byte % 36).toString(36)).join('')}`;

/** Where people register by themselves whom nobody knows. */
export const registrationRoute = (userType: string, distributorId: string): string[] =>
  userType === 'D'
    ? [
        'b2cdistributor',
        ...[`ARN-${distributorId}`, 'ref-undefined', '0', 'E-undefined'].map(textToBase64),
      ]
    : ['b2cinvestorregistration'];
