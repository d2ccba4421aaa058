/*
 * Checks what becomes of an organisation's configured fields on their way to a form. withMasters
 * fills the lists and ties related fields together, toFieldDescriptors turns them into what the
 * form shows, and buildFieldFormGroup makes controls with validators. The first group follows
 * lists and steps; the second puts single values through a built form.
 */
import { FormBuilder } from '@angular/forms';
import { withMasters } from './field-form';
import {
  buildFieldFormGroup,
  type RegistrationField,
  toFieldDescriptors,
} from './registration-field';

/**
 * A compulsory text box without limits. The given values are spread last, so a case overrides just
 * what it is about.
 */
const field = (name: string, given: Partial<RegistrationField> = {}): RegistrationField => ({
  UserMasterAndFieldName: name,
  Description: '',
  ControlName: 'TextBox',
  SpecialCharacters: '',
  IsCompulsory: true,
  UserMasterOrField: 'UserField',
  MinLength: 0,
  MaxLength: 0,
  Allow_Numeric: false,
  Allow_Special_Characters: false,
  ParentUserFieldCode: null,
  Ref_UserMaster_Or_Field_ID: name,
  ...given,
});

const list = (name: string): RegistrationField =>
  field(name, { ControlName: 'ListView', UserMasterOrField: 'USERMASTER' });

/**
 * The entry is named after its master, so a field that got another field's list is noticed.
 */
const entriesOf = (master: string) => [{ Id: 1, Name: `a ${master}` }];

describe('the fields of an organisation', () => {
  it('show the country codes beside the mobile number', () => {
    // The results are picked by position below; State, the third, is skipped.
    const fields = [list('CountryCode'), field('Mobile Number'), list('State'), list('City')];
    const [codes, mobile, , city] = toFieldDescriptors(withMasters(fields, entriesOf))!;
    // The codes are now in the data of the mobile number, and their own field keeps none.
    expect(codes).toMatchObject({ disableField: true, data: [] });
    expect(mobile).toMatchObject({
      controlName: 'MobileNumber',
      extraControlName: 'CountryCode',
      countryCodeIsRequired: true,
      data: entriesOf('CountryCode'),
    });
    // City is off and empty because the form also asks for a state; alone, as in a later case, it
    // offers its entries.
    expect(city).toMatchObject({ disable: true, data: [] });
  });

  it('show the country codes by themselves where nobody is asked for a number', () => {
    const [codes] = withMasters([list('CountryCode')], entriesOf);
    expect(codes).toMatchObject({ disable: false, data: entriesOf('CountryCode') });
  });

  it('offer all cities where nobody is asked for a state', () => {
    const [city] = withMasters([list('City')], entriesOf);
    expect(city).toMatchObject({ disable: false, data: entriesOf('City') });
  });

  it('come in a second step when they follow another field', () => {
    // Though listed first, the code field waits: enableRequired follows from ParentUserFieldCode,
    // not from the place in the list.
    const fields = [field('Email OTP', { ParentUserFieldCode: 'F-1' }), field('Email ID')];
    const steps = toFieldDescriptors(fields)!.map(({ enableRequired }) => enableRequired);
    expect(steps).toEqual([false, true]);
  });
});

describe('a value', () => {
  const pattern = (SpecialCharacters: string): Partial<RegistrationField> => ({
    SpecialCharacters,
    Allow_Special_Characters: true,
  });
  // A limit of 0 adds no validator. "a1" passes [0-9]+ because an unanchored expression needs just
  // one match, here the 1, and fails ^[0-9]+$ because of the a. Without Allow_Special_Characters
  // the expression is ignored, and one that doesn't compile lets the value through.
  it.each<[string, Partial<RegistrationField>, boolean]>([
    ['ab', { MinLength: 3 }, false],
    ['abcd', { MaxLength: 3 }, false],
    ['any length', {}, true],
    ['a1', pattern('[0-9]+'), true],
    ['a1', pattern('^[0-9]+$'), false],
    ['', pattern('^[0-9]+$'), true],
    ['a1', { SpecialCharacters: '^[0-9]+$', Allow_Numeric: true }, true],
    ['a1', pattern('(unfinished'), true],
  ])('"%s" under %o: %s', (value, limits, valid) => {
    const form = buildFieldFormGroup(
      new FormBuilder(),
      toFieldDescriptors([field('Your Name', limits)])!,
    );
    // The label without its blanks names the control, so "Your Name" is found as YourName.
    form!.controls['YourName']!.setValue(value);
    expect(form!.valid).toBe(valid);
  });
});
