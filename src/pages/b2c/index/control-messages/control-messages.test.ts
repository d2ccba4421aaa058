/*
 * Checks the validation rules one by one on bare controls, then the component that shows their
 * messages, through a field's whole course from untouched to valid.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ControlMessagesComponent } from './control-messages.component';
import { ValidationMessages as Rules } from './validation-messages';

/**
 * Five characters make five bytes, which the size rules below depend on.
 */
const picture = new File(['12345'], 'me.png', { type: 'image/png' });

// A null code means that the rule finds nothing wrong. The size limit is inclusive: five bytes
// pass a limit of 5 and fail one of 4. Likewise a password of six characters passes, while one of
// five doesn't.
it.each([
  ['an address within a text', Rules.emailValidator, 'to ann.lee@mail.example, please', null],
  ['an address in capitals', Rules.emailValidator, 'ANN@MAIL.EXAMPLE', 'invalidEmailAddress'],
  ['no top level', Rules.emailValidator, 'ann@mail', 'invalidEmailAddress'],
  ['letters and a digit', Rules.passwordValidator, 'abcde1', null],
  ['no digit', Rules.passwordValidator, 'abcdef', 'invalidPassword'],
  ['too few', Rules.passwordValidator, 'abc12', 'invalidPassword'],
  ['a blank', Rules.passwordValidator, 'abc 123', 'invalidPassword'],
  ['blanks alone', Rules.whiteSpace_Validator, '  ', 'hasWhiteSpace'],
  ['no text', Rules.whiteSpace_Validator, null, null],
  ['an empty list', Rules.arrayEmptyValidation, [], 'cus_EmptyTaskList'],
  ['a list', Rules.arrayEmptyValidation, [1], null],
  ['a file of that type', Rules.ValidateFileType(['image/png']), picture, null],
  ['any file without a list', Rules.ValidateFileType(), picture, 'cus_Invalid_File'],
  ['a small file', Rules.ValidateFileSize(5), picture, null],
  ['a large file', Rules.ValidateFileSize(4), picture, 'cus_Invalid_File_Size'],
])('%s', (_, rule, value, code) =>
  expect(rule(new FormControl<unknown>(value))).toEqual(code && { [code]: true }),
);

it('a field says what it lacks once somebody has been there, or the form was to be sent', async () => {
  // An empty text breaks only the first rule, as `minLength` ignores empty values; "Ann" then
  // breaks only the second.
  const name = new FormControl('', [Validators.required, Validators.minLength(6)]);
  // The control lies two groups deep, so marking the form has to reach nested groups.
  const form = new FormGroup({ person: new FormGroup({ name }) });
  const fixture = TestBed.createComponent(ControlMessagesComponent);
  fixture.componentRef.setInput('control', name);
  const text = async () => {
    // The message arrives through an observable and a render, so the page is read only once both
    // have settled.
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('.error_msg')?.textContent ?? null;
  };
  expect(await text()).toBeNull();
  Rules.markFormGroupTouched(form);
  expect(await text()).toBe('Field is required');
  // Setting a value from code doesn't make a control dirty; the message shows because the field is
  // still touched.
  name.setValue('Ann');
  expect(await text()).toBe('Minimum length 6');
  name.setValue('Ann Lee');
  expect(await text()).toBeNull();
});
