import { _ } from '@ngx-translate/core';

export interface Field {
  label: string;
  hint?: string;
  type?: 'tel' | 'date';
  isAddress?: boolean;
  /** What browsers may fill in. */
  autocomplete?: string;
  isOptional?: boolean;
  /** Nothing but digits counts, however somebody writes them. */
  isNumber?: boolean;
}

const mobile: Field = {
  label: _('MOBILENUMBER'),
  type: 'tel',
  autocomplete: 'tel-national',
  isNumber: true,
};

/** What the registrations and their contact form ask for, by the names that the server knows. */
export const fields = {
  ARN: { label: _('PARTNERCODE') },
  ARN_Name: { label: _('YOURCOMPANYNAME'), autocomplete: 'organization', isOptional: true },
  CouponCode: { label: _('COUPON') },
  Date: { label: _('DATEOFBIRTH'), type: 'date', autocomplete: 'bday', isOptional: true },
  EmailID: { label: _('EMAILID'), isAddress: true, autocomplete: 'email' },
  EUIN: { label: _('EUIN'), hint: _('EUINHINT'), isOptional: true },
  FirstName: { label: _('FIRSTNAME'), autocomplete: 'given-name' },
  /** The first name where nobody is asked for a last one. */
  FullName: { label: _('FULLNAME'), autocomplete: 'name' },
  LastName: { label: _('LASTNAME'), autocomplete: 'family-name' },
  MobileNo: mobile,
  MobileNumber: mobile,
  PinCode: {
    label: _('PINCODEOPTIONAL'),
    autocomplete: 'postal-code',
    isOptional: true,
    isNumber: true,
  },
  UserCode: { label: _('USERCODE'), autocomplete: 'username' },
} satisfies Record<string, Field>;

export type FieldName = keyof typeof fields;
