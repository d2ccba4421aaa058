import type { FormControl } from '@angular/forms';
import { _ } from '@ngx-translate/core';
import type { FieldFormModel, FormFieldDescriptor } from './registration-field';
import type { AddModifyUserRecord, UserFieldMapping } from './signup-service';

/** Shows three digits at each end of the first `length` digits. */
export function maskNumber(number: string, length: number): string {
  const digits = new RegExp(`\\d{${length}}`).exec(number)?.[0];
  return digits
    ? `${digits.slice(0, 3)}****${digits.slice(-3)}`
    : number && `****${number.slice(-2)}`;
}

/** Shows the ends of a name and where it lives: "l**n@acme.com". */
export const maskEmail = (address: string): string =>
  address.replace(
    /^(.)(.*)(.@[^@]*)$/,
    (_all, first: string, hidden: string, rest: string) => first + '*'.repeat(hidden.length) + rest,
  );

export interface FieldMistake {
  /** Translation key; the other values go into the text. */
  text: string;
  name: string;
  min: number;
  max: number;
}

/** What is wrong with a field's value; `taken`: it belongs to somebody who has an account. */
export function mistakeIn(
  field: FormFieldDescriptor,
  control: FormControl<string>,
  taken: boolean,
): FieldMistake | undefined {
  const mistake = (text: string): FieldMistake => ({
    text,
    name: field.fieldName,
    min: field.minLength,
    max: field.maxLength,
  });
  const { errors } = control;
  const isMobile = field.controlName.toLowerCase() === 'mobilenumber';
  if (taken) return mistake(isMobile ? _('MOBILENOTAKEN') : _('EMAILIDTAKEN'));
  if (!errors || !control.touched) return undefined;
  if (errors['required'])
    return mistake(isMobile ? _('MOBILENOISREQUIRED') : _('LNAFIELDISREQUIRED'));
  if (isMobile) return mistake(_('MOBILENOLENGTH'));
  return mistake(errors['isError'] ? _('INVALIDFIELD') : _('FIELDLENGTH'));
}

const isNamed = (field: FormFieldDescriptor, name: string): boolean =>
  field.fieldName.toLowerCase() === name;

/** The account as the filled form describes it. `password` is its first one, which nobody typed. */
export function userRecordOf(
  fields: FormFieldDescriptor[],
  form: FieldFormModel,
  { domainID, userID, password }: { domainID: string; userID: number; password: string },
): AddModifyUserRecord {
  const mapping = (field: FormFieldDescriptor, value: string, isEncrypted = false) =>
    ({
      isEncrypted,
      userFieldCode: field.id.toLowerCase(),
      userFieldEndValue: '',
      userFieldStartValue: value,
    }) satisfies UserFieldMapping;
  const userFieldMapping: UserFieldMapping[] = [];
  const masters: string[] = [];
  for (const field of fields) {
    const control = form.controls[field.controlName];
    if (isNamed(field, 'password')) userFieldMapping.push(mapping(field, password, true));
    else if (field.type === 'Button' || !control?.value || control.invalid) continue;
    else if (field.userMasterOrField === 'UserField') {
      userFieldMapping.push(mapping(field, countryCodeOf(field, form) + control.value));
    } else masters.push(control.value);
  }
  return {
    userFieldMapping,
    userMasterDataIDs: `${masters.join()}~GUEST`,
    ref_Domain_ID: domainID,
    ref_User_ID: userID,
    authorityIDs: '',
    userAccessLevel: 'user',
    isRegistrationDone: false,
  };
}

/** The country code that was chosen beside a mobile number; empty for any other field. */
export function countryCodeOf(field: FormFieldDescriptor, form: FieldFormModel): string {
  const chosen = form.controls[field.extraControlName ?? '']?.value;
  return field.data.find(({ Id }) => String(Id) === chosen)?.Name ?? '';
}
