import { _ } from '@ngx-translate/core';
import { isSameMaster } from '../../master-data-service';
import type { SignUpForm } from './sign-up-form';

type TextName = Exclude<keyof SignUpForm, 'masters'>;

export interface SignUpField {
  /** Translation key, or the name that the organisation gave. */
  label: string;
  /** Where a typed text goes ... */
  text?: TextName;
  /** ... or the organisation's list that holds the choices. */
  master?: string;
  /** The list whose choice decides what this one holds, as a country decides its states. */
  under?: string;
  /** The entry above whose list it is, where no other field decides it. */
  parent?: number;
  type?: 'tel' | 'date';
  isAddress?: true;
  /** First and last day that a date may have. */
  min?: string;
  max?: string;
  autocomplete?: string;
  optional?: true;
  /** Stands beside its neighbour. */
  half?: true;
  /** Forms of several screens: the one that it stands on, from 0. */
  screen?: number;
}

/** What the organisation asks for beyond the usual. */
export interface SignUpWishes {
  company: boolean;
  masters: string[];
  bornFrom: string;
  bornUntil: string;
}

/** What a registration holds that nobody types. */
export interface Given {
  language: string;
  /** Six digits, drawn anew for each registration. */
  number: number;
}

/** One kind of registration form: what it asks, and what the server gets of it. */
export interface SignUpTemplate {
  fields: (wishes: SignUpWishes) => SignUpField[];
  userCode: (form: SignUpForm, given: Given) => string;
  masters: (form: SignUpForm, given: Given) => [name: string, value: string][];
  /** The account's first password, where it is not a random one. */
  password?: (form: SignUpForm) => string;
  /** What people read whose user code exists already. */
  existing?: string;
  /** Enrols candidates, who get their user name and password at once. */
  enrols?: true;
}

const firstName: SignUpField = {
  label: _('FIRSTNAME'),
  text: 'FirstName',
  autocomplete: 'given-name',
  half: true,
};
const lastName: SignUpField = {
  label: _('LASTNAME'),
  text: 'LastName',
  autocomplete: 'family-name',
  half: true,
};
const email: SignUpField = {
  label: _('EMAILID'),
  text: 'EmailID',
  isAddress: true,
  autocomplete: 'email',
};
const mobile: SignUpField = {
  label: _('MOBILENUMBER'),
  text: 'MobileNumber',
  type: 'tel',
  autocomplete: 'tel',
};
const company: SignUpField = {
  label: _('COMPANYNAME'),
  text: 'CompanyName',
  autocomplete: 'organization',
};
const country: SignUpField = { label: _('COUNTRY'), master: 'Country' };
const state: SignUpField = { label: _('STATE'), master: 'State', under: 'Country', half: true };
const city: SignUpField = { label: _('CITY'), master: 'City', under: 'State', half: true };
const typedCity: SignUpField = {
  label: _('CITY'),
  text: 'CityName',
  autocomplete: 'address-level2',
};

const chosen = (form: SignUpForm, master: string): string => form.masters[master]?.Name ?? '';
/** What was chosen from the lists with these names. */
const allChosen = (form: SignUpForm, ...masters: string[]) =>
  masters.map((name): [string, string] => [name, chosen(form, name)]);

const usual = ['Country', 'State', 'City', 'Company'];

const standard: SignUpTemplate = {
  fields: (wishes) => [
    firstName,
    lastName,
    email,
    mobile,
    ...(wishes.company || wishes.masters.some((name) => isSameMaster(name, 'Company'))
      ? [company]
      : []),
    country,
    state,
    city,
    ...wishes.masters
      .filter((name) => !usual.some((other) => isSameMaster(name, other)))
      .map((name) => ({ label: name, master: name })),
    { label: _('EXPERIENCEYEARS'), text: 'ExtraField3', optional: true },
  ],
  userCode: (form) => form.EmailID,
  masters: (form) => [
    ...allChosen(form, 'Country', 'State', 'City'),
    ['Company', form.CompanyName],
    ...allChosen(form, ...Object.keys(form.masters).filter((name) => !usual.includes(name))),
  ],
};

/** The master that tells pupils apart. */
export const identityCode = 'Student Identity Code';

const school: SignUpTemplate = {
  fields: () => [
    { ...firstName, half: undefined },
    mobile,
    email,
    { label: _('STATE'), master: 'State', parent: 0 },
    { label: _('SCHOOLNAME'), master: 'School Name' },
    { label: _('SCHOOL_CLASS'), master: 'Class', parent: 0, half: true },
    { label: _('SECTION'), text: 'section', half: true },
  ],
  // Pupils sign in with their first name, and their mobile number as password.
  userCode: (form) => form.FirstName + form.MobileNumber,
  password: (form) => form.MobileNumber,
  masters: (form, { language, number }) => [
    [identityCode, chosen(form, 'State') + number],
    ['Section', form.section],
    ['School Name', chosen(form, 'School Name')],
    ['User Language', language],
    ['Class', chosen(form, 'Class')],
    ['State', chosen(form, 'State')],
    ['Country', 'India'],
  ],
};

const programme: SignUpTemplate = {
  fields: () => [firstName, lastName, email, mobile, country, typedCity],
  userCode: (form) => form.MobileNumber,
  existing: _('MOBILEEXISTS'),
  masters: (form) => [
    ['Country', chosen(form, 'Country')],
    ['City', form.CityName],
  ],
};

const application: SignUpTemplate = {
  fields: () => [
    firstName,
    lastName,
    email,
    country,
    state,
    city,
    { label: _('MARITALSTATUS'), master: 'Marital Status' },
    { label: _('QUALIFICATION'), master: 'Educational Qualifications', screen: 1 },
    { label: _('JOBTITLE'), master: 'Job Title', screen: 1 },
    { label: _('PREVIOUSCOMPANY'), master: 'Previous Company', optional: true, screen: 1 },
    { label: _('EXPERIENCEYEARS'), master: 'Year(s)', half: true, screen: 1 },
    { label: _('EXPERIENCEMONTHS'), master: 'Month(s)', half: true, screen: 1 },
    { label: _('REFERENCE'), master: 'References', screen: 2 },
  ],
  userCode: (form) => form.EmailID,
  masters: (form) => [
    ...allChosen(form, 'Country', 'State', 'City', 'Previous Company', 'Job Title'),
    ['Education Qualification', chosen(form, 'Educational Qualifications')],
    ...allChosen(form, 'Marital Status', 'Year(s)', 'Month(s)', 'References'),
  ],
};

const recruitment: SignUpTemplate = {
  fields: ({ bornFrom, bornUntil }) => [
    firstName,
    { label: _('MIDDLENAME'), text: 'MiddleName', autocomplete: 'additional-name', half: true },
    {
      label: _('DATEOFBIRTH'),
      text: 'DateOfBirth',
      type: 'date',
      autocomplete: 'bday',
      min: bornFrom,
      max: bornUntil,
    },
    mobile,
    email,
    { label: _('LOCATION'), master: 'Location' },
  ],
  userCode: (form, { number }) =>
    `ZVK-${chosen(form, 'Location').slice(0, 3).toUpperCase()}-${number}`,
  masters: (form) => [
    ['Designation', 'Candidate'],
    ['Location', chosen(form, 'Location')],
  ],
  enrols: true,
};

const templates: Record<string, SignUpTemplate> = {
  'PendrelWorld - Sequenced': school,
  '35Tolvek': programme,
  QZXBeacon: application,
  'Parvell - Hevandra': recruitment,
};

export const templateOf = (name: string): SignUpTemplate => templates[name] ?? standard;
