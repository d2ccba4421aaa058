/*
 * Checks how numbers and addresses are masked and which parts of a filled form reach the account
 * record. The last case builds a real form from descriptors, so control names and validity come
 * from the code under which the rules normally work.
 */
import { FormBuilder } from '@angular/forms';
import { buildFieldFormGroup, toFieldDescriptors } from './registration-field';
import { maskEmail, maskNumber, userRecordOf } from './sign-up-rules';

// With 9, the digits 701234567 show 701 and 567; with 10 the end is 678. 12345 has no run of nine
// digits, so just its last two are shown.
it.each([
  ['7012345678', 9, '701****567'],
  ['7012345678', 10, '701****678'],
  ['12345', 9, '****45'],
])('the number %s, masked by its first %i digits: %s', (number, length, masked) =>
  expect(maskNumber(number, length)).toBe(masked),
);

// A two-letter name has nothing between its ends to hide. A single letter or a text without @
// doesn't match and comes back unchanged. The quoted name is masked up to the last @.
it.each([
  ['abcdef@acme.com', 'a****f@acme.com'],
  ['ab@acme.com', 'ab@acme.com'],
  ['a@acme.com', 'a@acme.com'],
  ['"a@b"@acme.com', '"***"@acme.com'],
  ['nobody', 'nobody'],
])('the address %s masked: %s', (address, masked) => expect(maskEmail(address)).toBe(masked));

it('an account is sent with its first password, never with a typed one', () => {
  const common = {
    Description: '',
    SpecialCharacters: '',
    IsCompulsory: true,
    MinLength: 0,
    MaxLength: 5,
    Allow_Numeric: false,
    Allow_Special_Characters: false,
    ParentUserFieldCode: null,
  };
  const field = (name: string, UserMasterOrField = 'UserField', ControlName = 'TextBox') => ({
    ...common,
    UserMasterAndFieldName: name,
    Ref_UserMaster_Or_Field_ID: `F-${name}`,
    UserMasterOrField,
    ControlName,
  });
  const fields = toFieldDescriptors([
    field('Name'),
    field('Nickname'),
    field('State', 'UserMaster', 'ListView'),
    field('Password'),
    field('Send', 'UserField', 'Button'),
  ])!;
  const form = buildFieldFormGroup(new FormBuilder(), fields)!;
  // Nickname has 13 characters against a limit of 5, so its control is invalid and left out. State
  // is no UserField, so its id goes to userMasterDataIDs.
  form.setValue({
    Name: 'Lee',
    Nickname: 'much too long',
    State: '15',
    Password: 'typed',
    Send: '',
  });
  const row = { userFieldEndValue: '' };
  // toMatchObject also compares the length of arrays, so two rows mean that Nickname, State and
  // Send are not in the mapping.
  expect(
    userRecordOf(fields, form, { domainID: '7', userID: 0, password: '123456' }),
  ).toMatchObject({
    userFieldMapping: [
      { ...row, isEncrypted: false, userFieldCode: 'f-name', userFieldStartValue: 'Lee' },
      { ...row, isEncrypted: true, userFieldCode: 'f-password', userFieldStartValue: '123456' },
    ],
    userMasterDataIDs: '15~GUEST',
    ref_User_ID: 0,
  });
});
