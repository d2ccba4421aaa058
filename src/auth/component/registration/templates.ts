import { _ } from '@ngx-translate/core';
import { isSameMaster } from '../../master-data-service';
import type { SignUpForm } from '../login/sign-up-form';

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
  type?: 'email' | 'tel';
  autocomplete?: string;
  optional?: true;
  /** Stands beside its neighbour. */
  half?: true;
}

/** What the organisation asks for beyond the usual. */
export interface SignUpWishes {
  company: boolean;
  masters: string[];
}

/** One kind of registration form: what it asks, and what the server gets of it. */
export interface SignUpTemplate {
  fields: (wishes: SignUpWishes) => SignUpField[];
  userCode: (form: SignUpForm) => string;
  masters: (form: SignUpForm) => [name: string, value: string][];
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
  type: 'email',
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

const chosen = (form: SignUpForm, master: string): string => form.masters[master]?.Name ?? '';

const usual = ['Country', 'State', 'City', 'Company'];

const standard: SignUpTemplate = {
  fields: (wishes) => [
    firstName,
    lastName,
    email,
    mobile,
    ...(wishes.company ? [company] : []),
    country,
    state,
    city,
    ...wishes.masters
      .filter((name) => !usual.some((other) => isSameMaster(name, other)))
      .map((name) => ({ label: name, master: name })),
  ],
  userCode: (form) => form.EmailID,
  masters: (form) => [
    ['Country', chosen(form, 'Country')],
    ['State', chosen(form, 'State')],
    ['City', chosen(form, 'City')],
    ['Company', form.CompanyName],
    ...Object.keys(form.masters)
      .filter((name) => !usual.includes(name))
      .map((name): [string, string] => [name, chosen(form, name)]),
  ],
};

const templates: Record<string, SignUpTemplate> = {};

export const templateOf = (name: string): SignUpTemplate => templates[name] ?? standard;
