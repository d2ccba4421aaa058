/*
 * Checks how an answer given as field rows becomes a sign-in record, which code the person signs
 * in with, and who counts as a guest. The cases share one helper that builds the answer, so each
 * states just the values and the user type it depends on.
 */
import { isGuest, signInResultOf } from './login-result';
import type { FieldRows } from '../../session/field-rows';

/**
 * Without a type the list of masters is empty, which is how an untyped user arrives here.
 */
const answer = (values: Record<string, string>, userType?: string): FieldRows => ({
  Message: 'LOGIN',
  FieldValues: Object.entries(values).map(([userFieldName, userFieldStartValue]) => ({
    userFieldName,
    userFieldStartValue,
    Ref_User_ID: 7,
  })),
  UserMasters: userType ? [{ UserMaster: 'UserType', UserMasterData: userType }] : [],
});

const lee = { 'Email ID': 'lee@acme.com', 'Full Name': 'Lee Chan', 'Mobile Number': '+4670' };

it('an answer by fields makes a sign-in record', () =>
  expect(signInResultOf(answer({ ...lee, User_Code: 'lee' }, 'Staff'))).toMatchObject({
    id: 7,
    UserCode: 'lee',
    UserType: '',
    Email: 'lee@acme.com',
    full_name: 'Lee Chan',
    MobileNumber: '+4670',
    UserMasters: [{ UserMaster_Name: 'UserType', UserMasterData_Name: 'Staff' }],
  }));

// For Staff the address must already come from recordOfRows, since signInResultOf itself swaps the
// code for guests alone.
it.each([
  ['a guest', answer({ ...lee, User_Code: 'lee' }, 'Guest')],
  ['somebody without a code', answer({ User_Code: '', ...lee }, 'Staff')],
])('%s signs by the address', (_, given) =>
  expect(signInResultOf(given).UserCode).toBe('lee@acme.com'),
);

it.each([
  [undefined, true],
  ['guest', true],
  ['Staff', false],
])('a user of type %s is a guest: %s', (type, guest) =>
  expect(isGuest(answer({}, type))).toBe(guest),
);
