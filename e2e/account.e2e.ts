// What learners see and change of their own account.
import type { Page } from '@playwright/test';
import registrationFields from '../test-lms/demo/registrationFields.json' with { type: 'json' };
import type { User } from '../test-lms/domain.ts';
import { violations } from './accessibility';
import { closeMessage, expect, test } from './fixture';

test.use({ organisation: { demo: true } });

const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

/**
 * The pattern holds only the beginning, because the button's name goes on with the learner's name,
 * which these tests change.
 */
async function openProfile(page: Page) {
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'My profile' }).click();
  await expect(page.getByRole('heading', { name: 'My profile' })).toBeVisible();
}

/**
 * Waits for the sign-in form, so that whatever follows can fill it in at once.
 */
async function signOut(page: Page) {
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page.getByRole('textbox', { name: /user name/i })).toBeVisible();
}

test('a new name and settings count everywhere, also after the next sign-in', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  // The test brings about a 503 itself further down, so it is announced before anything happens.
  expectProblem(/503/);
  const name = page.getByLabel('Full name');
  const save = page.getByRole('button', { name: 'Save changes' });
  await signIn('maya');
  await openProfile(page);
  await expect(name).toHaveValue('Maya Okafor');

  // A digit is refused at the page, and the focus goes back to the field that needs correcting.
  await name.fill('Maya 5');
  await save.click();
  await expect(page.getByText('A name has letters')).toBeVisible();
  await expect(name).toBeFocused();
  // Accents, a curly apostrophe, a hyphen and Devanagari in one name. Its vowel signs are marks
  // and not letters in Unicode, so a rule that takes letters alone would refuse them.
  await name.fill('Małgorzata O’Brien-माया');
  await expect(page.getByLabel('Time zone')).toHaveValue('0');
  await page.getByLabel('Time zone').selectOption({ label: '(UTC-05:00) New York' });
  await page.getByLabel('Date format').selectOption('yyyy/MM/dd');
  // Set before the click and for one answer only: this save fails, and the next one reaches the
  // server.
  await domain.answer('POST v1/User/EditProfile', { status: 503, times: 1 });
  await save.click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  // The first turn tries again after the failure; the second saves the same values once more.
  for (let time = 0; time < 2; time++) {
    await save.click();
    await expect(page.getByText('Saved.')).toBeVisible();
  }
  await expect(
    page.getByRole('button', { name: 'My account, Małgorzata O’Brien-माया' }),
  ).toBeVisible();

  // A full load of another page: the chosen date format has to show there too, as in 2027/01/15.
  await page.goto('/b2b/accomplishments');
  await expect(page.getByText(/20\d\d\/\d\d\/\d\d/).first()).toBeVisible();

  await signOut(page);
  await signIn('maya');
  await openProfile(page);
  await expect(name).toHaveValue('Małgorzata O’Brien-माया');
  // The lists hold numbers as values: "1" is the New York chosen above, and "2" is yyyy/MM/dd.
  await expect(page.getByLabel('Time zone')).toHaveValue('1');
  await expect(page.getByLabel('Date format')).toHaveValue('2');
  await page.getByLabel('Language').selectOption('Deutsch');
  await save.click();
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
});

test('a save takes back nothing that the sign-in has not told', async ({ page, domain }) => {
  const maya = domain.user('maya');
  // What the account holds besides the name. Both ways of signing in below must leave these values
  // as they are after a save.
  const known = {
    ...{ UserPhoto: '/Uploads/User/1/me.png', TimeZoneID: 3, DateFormateID: 2 },
    ...{ PhoneNumber: '4930123456', ScreenName: 'May', Address: 'Quay 1' },
  };
  const passes = [{ text: 'abc', UserCode: 'maya', made: Date.now() }];
  await domain.change({
    users: [{ ...maya, ...known }],
    switches: { rbtIsNewSignup: 'Yes' },
    data: {
      passes,
      files: { 'Uploads/User/1/me.png': png.toString('base64') },
      registrationFields,
    },
  });
  // Changes the name alone and then reads the account at the server. The whole name goes into
  // FirstName and LastName becomes empty. Each call needs a name of its own, or the check could
  // pass on what an earlier save left.
  const save = async (name: string) => {
    await openProfile(page);
    await page.getByLabel('Full name').fill(name);
    await page.getByRole('button', { name: 'Save changes' }).click();
    await expect(page.getByText('Saved.')).toBeVisible();
    const [saved] = await domain.data<User[]>('users');
    expect(saved).toMatchObject({ ...known, FirstName: name, LastName: '' });
  };
  // The company portal.
  await page.goto('/sso/abc');
  await save('Maya Grün');
  await signOut(page);
  // The organisation's own fields.
  await page.getByRole('textbox', { name: /user name/i }).fill('maya');
  // By default a label matches on a part of its text; exact leaves out longer labels that contain
  // the word.
  await page.getByLabel('Password', { exact: true }).fill(maya.password);
  await page.keyboard.press('Enter');
  await save('Maya Braun');
  // What somebody chooses counts, and so does what they take away.
  await page.getByLabel('Date format').selectOption('dd/MM/yyyy');
  await page.getByLabel('Mobile number', { exact: true }).fill('');
  await page.getByRole('button', { name: 'Save changes' }).click();
  // The earlier save has shown the same message, so the server is asked until the account fits.
  // The later DateFormateID replaces the one from known: "1" instead of 2.
  await expect
    .poll(async () => (await domain.data<User[]>('users'))[0])
    .toMatchObject({ ...known, DateFormateID: '1', MobileNumber: '' });
});

test('page and header show the same picture, also after the next sign-in', async ({
  page,
  domain,
  signIn,
}) => {
  const face = page.locator('#myHeadericon');
  await signIn('maya');
  await openProfile(page);
  await page.getByRole('button', { name: 'Change picture' }).click();
  const dialog = page.getByRole('dialog', { name: 'Your picture' });
  // The file name has no ending, so the type comes from mimeType alone. Without a buffer the good
  // picture is sent.
  const choose = (mimeType: string, buffer = png) =>
    dialog.locator('input').setInputFiles({ name: 'me', mimeType, buffer });
  // These bytes are the good picture: it is the stated type that gets refused.
  await choose('image/gif');
  await expect(dialog.getByText('JPEG or PNG picture')).toBeVisible();
  // The type is right this time, so the size is what stops it.
  await choose('image/png', Buffer.alloc(3_000_000));
  await expect(dialog.getByText('too large')).toBeVisible();
  // Type and size both pass, and only reading the picture shows that it is none.
  await choose('image/png', Buffer.from('no picture'));
  await expect(dialog.getByText("This picture can't be read")).toBeVisible();
  // After three refusals the same dialog still has to take a good picture.
  await choose('image/png');
  expect(await violations(page, '[role=dialog]')).toEqual([]);
  await dialog.getByRole('button', { name: 'Use this picture' }).click();
  await expect(dialog).toBeHidden();
  await expect(face).toHaveAttribute('src', /\/Uploads\/User\/1\/me$/);
  expect(await violations(page)).toEqual([]);

  await signOut(page);
  // A new session has to get the picture's address from the server, not from what the page
  // remembered.
  await signIn('maya');
  await expect(face).toHaveAttribute('src', /\/Uploads\/User\/1\/me$/);
  await openProfile(page);
  await page.getByRole('button', { name: 'Change picture' }).click();
  await dialog.getByRole('button', { name: 'Remove picture' }).click();
  await expect(face).toBeHidden();
  // A save doesn't bring it back.
  await page.getByRole('button', { name: 'Save changes' }).click();
  await expect(page.getByText('Saved.')).toBeVisible();
  const [maya] = await domain.data<User[]>('users');
  expect(maya).toMatchObject({ FirstName: 'Maya Okafor', UserPhoto: '' });
});

test('a new number counts once its code is right, and a new address ends the session', async ({
  page,
  domain,
  signIn,
}) => {
  // Reads the number from the server's own data, because the field can show something that was
  // never stored.
  const atServer = async () => (await domain.data<User[]>('users'))[0]?.MobileNumber;
  const mobile = page.getByLabel('Mobile number', { exact: true });
  const dialog = page.getByRole('dialog');
  // Without an argument it types the code sent last, so verify has to come first.
  const typeCode = async (code?: string) => {
    await dialog.getByLabel('Code').fill(code ?? (await domain.lastCode()));
    await dialog.getByRole('button', { name: 'Continue' }).click();
  };
  // The server holds the new number as soon as the code is on its way, before it is proven. The
  // steps below therefore check that it goes back when nobody proves it.
  const verify = async (number: string) => {
    await mobile.fill(number);
    await page.getByRole('button', { name: 'Verify', exact: true }).click();
    await expect(dialog.getByRole('button', { name: /^Send a new code \(/ })).toBeVisible();
    expect(await atServer()).toBe(number);
  };
  await signIn('maya');
  await openProfile(page);

  // An ordinary save stores the rest but leaves the number alone: the server still has 5550100.
  await mobile.fill('777');
  await page.getByRole('button', { name: 'Save changes' }).click();
  await expect(page.getByText('Saved, but for your new mobile number')).toBeVisible();
  expect(await atServer()).toBe('5550100');

  await verify('777');
  await expect(dialog.getByLabel('Code')).toBeFocused();
  await typeCode('1');
  await expect(dialog.getByText('code isn')).toBeVisible();
  // Giving up puts the old number back, both in the field and at the server, and returns the focus
  // to the field.
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(mobile).toHaveValue('5550100');
  await expect(mobile).toBeFocused();
  expect(await atServer()).toBe('5550100');

  // Whoever goes away takes the unproven number along.
  await verify('999');
  await page.reload();
  // Asked repeatedly, as the old number may come back only some time after the reload.
  await expect.poll(atServer).toBe('5550100');

  await verify('5550199');
  await typeCode();
  await expect(page.getByText('Your new mobile number is verified')).toBeVisible();
  // After a reload the field can't show what was merely typed, so this proves that the number was
  // kept.
  await page.reload();
  await expect(mobile).toHaveValue('5550199');
  expect(await atServer()).toBe('5550199');

  await page.getByRole('button', { name: 'Change email or mobile number' }).click();
  const email = dialog.getByLabel('New email address');
  const send = dialog.getByRole('button', { name: 'Change', exact: true });
  // This address is taken. The dialog stays open with its message, and the next address goes into
  // the same field.
  await email.fill('henrik.lindqvist@acme.example');
  await send.click();
  await expect(dialog.getByText('belongs to somebody else')).toBeVisible();
  await email.fill('maya@acme.example');
  await send.click();
  await expect(page.getByText('Please sign in again')).toBeVisible();
  await expect(page.getByRole('textbox', { name: /user name/i })).toBeVisible();
});

test('with a new address people sign in as they have typed it, and lose nothing', async ({
  page,
  domain,
}) => {
  const maya = domain.user('maya');
  // As whoever has registered with an address.
  await domain.change({ users: [{ ...maya, UserCode: maya.Email }] });
  const name = page.getByLabel('Full name');
  const user = page.getByRole('textbox', { name: /user name/i });
  const password = page.getByLabel('Password', { exact: true });
  await page.goto('/');
  await user.fill(maya.Email);
  await password.fill(maya.password);
  // This lets the sign-in form offer the user name again once the session has ended.
  await page.getByLabel('Remember me').check();
  await password.press('Enter');
  await openProfile(page);

  // The domain has an umlaut, so it also has an ASCII form that begins with xn--. The sign-in form
  // is expected to show the address as typed here.
  const change = async () => {
    await page.getByRole('button', { name: 'Change email or mobile number' }).click();
    await page.getByLabel('New email address').fill('maya@müller.example');
    await page.getByLabel('New email address').press('Enter');
  };
  // A name with a digit can't be saved, so the change of address is held back and the session goes
  // on.
  await name.fill('Maya 5');
  await change();
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText("aren't saved");
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // Nobody presses "Save changes" for this name: the change of address has to save it along, as
  // the next session shows.
  await name.fill('Maya Grün');
  await change();
  await closeMessage(page, 'Please sign in again');

  await expect(user).toHaveValue('maya@müller.example');
  await password.fill(maya.password);
  await password.press('Enter');
  await openProfile(page);
  await expect(name).toHaveValue('Maya Grün');
  // toBeHidden also passes when no such element exists, so the old address may be gone altogether.
  await expect(page.getByText(maya.Email)).toBeHidden();
});
