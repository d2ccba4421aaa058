/*
 * Checks the values of form controls and words what fails. A validator returns null for a value
 * that passes, or an object with its failure code set to true, and getValidatorErrorMessage turns
 * such a code and its detail into text. Everything is static and holds no state, so the plain
 * validators can be handed to a control as they are. The two file checks must be called with their
 * limit first, and return the validator.
 */
import { type AbstractControl, FormArray, FormGroup, type ValidationErrors } from '@angular/forms';

type Detail = { requiredLength?: number } | string | boolean | null | undefined;

/**
 * The two length messages must end in "length " with its blank, for that ending makes
 * getValidatorErrorMessage append the number.
 */
const messages: Readonly<Record<string, string>> = {
  required: 'Field is required',
  invalidCreditCard: 'Is invalid credit card number',
  invalidEmailAddress: 'Invalid email address',
  invalidPassword:
    'Invalid password. Password must be at least 6 characters long, and contain a number.',
  minlength: 'Minimum length ',
  maxlength: 'Maximum legth excceded, Maximum length ',
  invalidResolution: 'Invalid File Resolution',
  cus_Invalid_File: 'Invalid File Extension/type',
  cus_Invalid_File_Size: 'Invalid File Size',
  hasWhiteSpace: 'Field should not contain white space',
  cus_EmptyTaskList: 'Task list should not be empty',
};

const atoms = "[a-z0-9!#$%&'*+/=?^_`{|}~-]+";
const label = '[a-z0-9](?:[a-z0-9-]*[a-z0-9])?';
const email = new RegExp(`${atoms}(?:\\.${atoms})*@(?:${label}\\.)+${label}`);
/**
 * At least one digit, and 6 to 100 characters from this set: "abcde1" passes, "abcd1" is too
 * short.
 */
const password = /^(?=.*\d)[A-Za-z0-9!@#$%^&*]{6,100}$/;

const failure = (code: string, hasFailed: boolean): ValidationErrors | null =>
  hasFailed ? { [code]: true } : null;

/**
 * What is wrong with a form's field, by the codes of its validators, and the validators of our own. The forms of other
 * parts of the system use it, with `ControlMessagesComponent`.
 */
export class ValidationMessages {
  static getValidatorErrorMessage(code: string, detail?: Detail): string | undefined {
    if (code === 'cus_Validate_Article_API') return String(detail);
    // The type of null is "object" too, hence the question mark.
    const length = typeof detail === 'object' && detail?.requiredLength;
    const message = messages[code];
    // For minlength with { requiredLength: 6 } this gives "Minimum length 6". A code without a
    // message gives undefined.
    return message && /length $/.test(message) ? `${message}${length}` : message;
  }

  static emailValidator({ value }: AbstractControl<unknown>): ValidationErrors | null {
    // A missing value counts as empty text and fails, so this field can't be left empty.
    return failure('invalidEmailAddress', !email.test(String(value ?? '')));
  }

  static passwordValidator({ value }: AbstractControl<unknown>): ValidationErrors | null {
    const text = String(value ?? '');
    return failure('invalidPassword', !password.test(text));
  }

  static whiteSpace_Validator({ value }: AbstractControl<unknown>): ValidationErrors | null {
    return failure('hasWhiteSpace', typeof value === 'string' && !value.trim());
  }

  static arrayEmptyValidation({ value }: AbstractControl<unknown>): ValidationErrors | null {
    // A value that is no array, null for one, fails like an empty list.
    return failure('cus_EmptyTaskList', !Array.isArray(value) || value.length === 0);
  }

  static ValidateFileType(types?: readonly string[]) {
    // Without a file the check passes, so a mandatory file needs a validator of its own. Without
    // types no file passes.
    return ({ value }: AbstractControl<unknown>): ValidationErrors | null =>
      failure('cus_Invalid_File', value instanceof File && !types?.includes(value.type));
  }

  static ValidateFileSize(most?: number) {
    // The limit itself is still allowed. Without one, -1 turns down even a file of 0 bytes.
    return ({ value }: AbstractControl<unknown>): ValidationErrors | null =>
      failure('cus_Invalid_File_Size', value instanceof File && !(value.size <= (most ?? -1)));
  }

  /** Then each field shows what it lacks. */
  static markFormGroupTouched(form: FormGroup | FormArray): void {
    for (const control of Object.values(form.controls) as AbstractControl[]) {
      // Touching a control doesn't reach those inside it, so nested groups and arrays are walked
      // as well.
      control.markAsTouched();
      if (control instanceof FormGroup || control instanceof FormArray) {
        ValidationMessages.markFormGroupTouched(control);
      }
    }
  }
}
