import {
  type FormBuilder,
  type FormControl,
  type FormRecord,
  type ValidatorFn,
  Validators,
} from '@angular/forms';
import type { MasterEntry } from '../../register-service';

/** A field of an organisation's own registration form, as its administrators set it up. */
export interface RegistrationField {
  /** The label; without blanks it names the field's control. */
  UserMasterAndFieldName: string;
  Description: string;
  ControlName: string;
  /** The value's pattern, where special characters are allowed. */
  SpecialCharacters: string;
  IsCompulsory: boolean;
  UserMasterOrField: string;
  /** 0: no limit. */
  MinLength: number;
  MaxLength: number;
  Allow_Numeric: boolean;
  Allow_Special_Characters: boolean;
  /** Set on a field that follows once the first ones are sent, such as the emailed code. */
  ParentUserFieldCode: string | null;
  Ref_UserMaster_Or_Field_ID: string;

  // Filled in by the client
  data?: MasterEntry[];
  disable?: boolean;
  /** Shown inside another field: the country codes beside the mobile number. */
  disableField?: boolean;
  countryCodeIsRequired?: boolean;
  extraControlName?: string | null;
}

const withoutBlanks = (name: string): string => name.replace(/\s/g, '');

/** A field as the form shows it. */
const toDescriptor = (field: RegistrationField) => ({
  fieldName: field.UserMasterAndFieldName,
  controlName: withoutBlanks(field.UserMasterAndFieldName),
  fieldDescription: field.Description,
  type: field.ControlName,
  extraControlName: field.extraControlName ? withoutBlanks(field.extraControlName) : null,
  regex: field.SpecialCharacters,
  isRequired: field.IsCompulsory,
  userMasterOrField: field.UserMasterOrField,
  data: (!field.disable && field.data) || [],
  minLength: field.MinLength,
  maxLength: field.MaxLength,
  isNumeric: field.Allow_Numeric,
  isSpecialCharacters: field.Allow_Special_Characters,
  disableField: !!field.disableField,
  countryCodeIsRequired: !!field.countryCodeIsRequired,
  parentID: field.ParentUserFieldCode ?? '',
  /** The code by which the server knows the field. */
  id: field.Ref_UserMaster_Or_Field_ID,
  /** On show, and counted among what must be filled in. */
  enableRequired: !field.ParentUserFieldCode,
  enableResendBtn: !!field.ParentUserFieldCode,
  hideBtn: false,
  disable: !!field.disable,
  afterSendOTPDisableField: false,
});
export type FormFieldDescriptor = ReturnType<typeof toDescriptor>;

export const toFieldDescriptors = (fields: RegistrationField[]): FormFieldDescriptor[] | null =>
  fields.length ? fields.map(toDescriptor) : null;

/** Each control holds a typed text, the id of a chosen entry, or "true" for a ticked box. */
export type FieldFormModel = FormRecord<FormControl<string>>;

export function buildFieldFormGroup(
  builder: FormBuilder,
  fields: FormFieldDescriptor[],
): FieldFormModel | null {
  if (!fields.length) return null;
  const controls = fields.map(({ controlName, minLength, maxLength, ...field }) => {
    const validators = [
      ...(minLength ? [Validators.minLength(minLength)] : []),
      ...(maxLength ? [Validators.maxLength(maxLength)] : []),
      ...(field.isSpecialCharacters ? [fieldPatternCheck(field.regex)] : []),
    ];
    return [controlName, builder.nonNullable.control('', validators)] as const;
  });
  return builder.nonNullable.record(Object.fromEntries(controls));
}

/**
 * Only an anchored expression holds for the whole value. An empty value passes: whether a field may
 * stay empty is not for its pattern to say.
 */
export function fieldPatternCheck(regex: string): ValidatorFn {
  const pattern = patternOf(regex);
  return ({ value }) => (!value || pattern.test(String(value)) ? null : { isError: true });
}

function patternOf(regex: string): RegExp {
  try {
    return new RegExp(regex);
  } catch {
    // An expression that nobody can read must not keep people out.
    return /^/;
  }
}
