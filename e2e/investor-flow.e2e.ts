/*
 * Takes strangers and known investors through joining and signing in, by a mailed code, an M-PIN
 * or Google. The same form lives in a section of the page and in a dialog, so the helpers take the
 * place to work in as a `Locator`. Codes are read from the test server's data, and `enterCode`
 * expects the total mailed so far in the test, not the number of its own calls. Where the screen
 * can't show what was sent, the tests read the server's journal of requests.
 */
import type { Locator, Page } from '@playwright/test';
import { violations } from './accessibility';
import { type Domain, expect, loadAgain, test } from './fixture';
import { countReceived } from './received';

test.use({ organisation: { demo: 'consumers', answerTime: 50 } });

const joining = (page: Page) => page.locator('#login_signup_sec');
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * The name must match exactly: "Sign in" is also the beginning of "Sign in with an M-PIN", and
 * "Continue" that of "Continue with Google".
 */
const press = (place: Locator, name: string) =>
  place.getByRole('button', { name, exact: true }).click();

async function nameAddress(place: Locator, email: string) {
  await place.getByLabel('Email').fill(email);
  await place.getByLabel('Email').press('Enter');
}

/**
 * The list is undefined until a first code is mailed; the empty array lets `enterCode` poll a
 * length of 0 until then.
 */
const mailedCodes = async (domain: Domain) =>
  (await domain.data<{ code: string; sent: number }[] | undefined>('oneTimePasswords')) ?? [];

/** Types the code that was mailed last, once `count` have been. */
async function enterCode(place: Locator, domain: Domain, count: number) {
  // Without this wait `lastCode` could return the code mailed before. The count must be met
  // exactly, so a code too many fails the test as well.
  await expect.poll(async () => (await mailedCodes(domain)).length).toBe(count);
  await expect(place.getByText("We've sent a code to")).toBeVisible();
  await place.getByLabel('Code', { exact: true }).fill(await domain.lastCode());
  await place.getByLabel('Code', { exact: true }).press('Enter');
}

test('a stranger finds a learning path by its topic, signs up with the keyboard alone, and lands in it', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestor');
  await page.getByRole('link', { name: 'First steps' }).press('Enter');
  await page.getByRole('link', { name: 'Keep your account safe' }).press('Enter');
  const popup = page.locator('#login_signup_popup');
  const joins = popup.getByRole('dialog', { name: 'Keep your account safe' });
  // The lines below type with `page.keyboard`, which writes to whatever has the focus, so the
  // focus has to be here first.
  await expect(joins.getByLabel('Email')).toBeFocused();
  expect(await violations(page)).toEqual([]);
  // A browser's own check accepts `jose@mail`, as it asks for no dot after the @; the message has
  // to come from the app's stricter rule.
  await page.keyboard.type('jose@mail');
  await page.keyboard.press('Enter');
  await expect(joins.getByText('Type your email address')).toBeVisible();
  await nameAddress(joins, 'jose@mail.example');

  await expect(joins.getByLabel('Full name')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(joins.getByText('Type your name')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await page.keyboard.type('José Núñez');
  // The refused form left the focus in the name field, so a single Tab leads to the mobile number.
  await page.keyboard.press('Tab');
  await page.keyboard.type('12345');
  await page.keyboard.press('Enter');
  await expect(joins.getByText('Type your mobile number with ten digits.')).toBeVisible();
  // The country code and the spaces don't count as wrong digits: the number passes the check for
  // ten digits and is found to be taken.
  await joins.getByLabel('Mobile number').fill('+91 93055 50201');
  await page.keyboard.press('Enter');
  await expect(joins.getByText('There is an account with this number already')).toBeVisible();
  // The leading zero and the hyphen are dropped, which leaves 9305550299, the number that the
  // message about the second code shows.
  await joins.getByLabel('Mobile number').fill('093055-50299');
  await page.keyboard.press('Enter');

  // First the address is proven, then the number, which can wait.
  await expect(joins.getByLabel('Code', { exact: true })).toBeFocused();
  await enterCode(joins, domain, 1);
  await expect(joins.getByText("We've sent a code to 9305550299")).toBeVisible();
  await press(joins, 'Later');
  await expect(page).toHaveURL(/\/b2c\/learningpath\/masterdetails\//);
  await expect(page.getByRole('heading', { name: 'Keep your account safe' }).first()).toBeVisible();
  const [account] = await domain.journal('POST v1/B2CUser/investorregister');
  // No city was typed on this way in, and the registration then carries `NA` for it.
  expect(account?.body).toMatchObject({ rfullname: 'José Núñez', rcity: 'NA' });
  const launchedFrom = () => page.evaluate(() => localStorage.getItem('launchedFromLP'));
  // Local storage holds strings, hence '21' in quotes. The value is polled because it may be
  // written after the heading shows.
  await expect.poll(launchedFrom).toBe('21');
});

test('a wrong code, an expired one and a refused coupon are told apart, and what was typed stays', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/coupon of this address could not be used/);
  // The coupon is given only in this address, and has to last through the search and the dialog
  // until the code has been accepted.
  await page.goto('/b2cinvestor/searchlp?couponcode=HARBOUR26');
  const field = page.getByRole('searchbox', { name: 'Search learning paths' }).first();
  await field.fill('safe');
  await field.press('Enter');
  await page.getByRole('link', { name: 'Keep your account safe' }).click();
  await nameAddress(dialog(page), 'nora@mail.example');
  const code = dialog(page).getByLabel('Code', { exact: true });
  await expect(dialog(page).getByText("We've sent a code to nora@mail.example")).toBeVisible();
  await code.fill('000');
  await code.press('Enter');
  await expect(page.getByRole('alert')).toContainText("This code isn't right");
  await expect(code).toHaveValue('000');
  const [mailed] = await mailedCodes(domain);
  // Only `sent` changes, to the beginning of time for a computer, so the code typed next is the
  // right one and fails for its age alone.
  await domain.change({ data: { oneTimePasswords: [{ ...mailed, sent: 0 }] } });
  await code.fill(mailed!.code);
  await code.press('Enter');
  await expect(page.getByRole('alert')).toContainText('This code has expired');
  await press(dialog(page), 'Send a new code');
  // A new code empties the field, whereas a refused one leaves what was typed so that it can be
  // corrected.
  await expect(code).toHaveValue('');
  // The expired code still stands in the list, so the new one makes two.
  await enterCode(dialog(page), domain, 2);
  // The coupon is refused only after the code was right, and the person then decides whether to go
  // on without it.
  await expect(page.getByRole('alert')).toContainText("This coupon code isn't valid");
  expect(await violations(page)).toEqual([]);
  await press(dialog(page), 'Sign in without a coupon code');
  await expect(page).toHaveURL(/\/b2c\/learningpath\/masterdetails\//);
});

test('the investor home checks the address, opens the dialog, and leaves the M-PIN when that is closed', async ({
  page,
}) => {
  await page.goto('/b2cinvestor?returnUrl=%2Fb2c%2Freport');
  await nameAddress(joining(page), 'NORA@mail.example');
  await expect(dialog(page).getByLabel('Code', { exact: true })).toBeFocused();
  expect(await violations(page)).toEqual([]);
  await page.keyboard.press('Escape');
  const pin = joining(page).getByLabel('M-PIN', { exact: true });
  // Closing the dialog must not end the sign-in: the section of the page goes on with the M-PIN,
  // and typing needs the focus there.
  await expect(pin).toBeFocused();
  await page.keyboard.type('1111');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText("This M-PIN isn't right");
  await expect(pin).toHaveValue('1111');
  expect(await violations(page)).toEqual([]);
  await pin.fill('2468');
  await pin.press('Enter');
  // This is the decoded `returnUrl` from the first address, kept through the dialog and a refused
  // M-PIN.
  await expect(page).toHaveURL(/\/b2c\/report/);
});

test('whoever names another address while a code is checked signs in as nobody else, and is remembered', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestor');
  await nameAddress(joining(page), 'leo@mail.example');
  // The answer to the check is held back, which leaves time to name another address while it is
  // still on its way.
  await domain.answer('POST v1/User/checkrequestedotp', { late: 1500 });
  // Listening starts before the code is sent, so that the response can't slip by while the next
  // steps run.
  const checked = page.waitForResponse(/checkrequestedotp/);
  await enterCode(dialog(page), domain, 1);
  await press(dialog(page), 'Use another email');
  await nameAddress(dialog(page), 'nora@mail.example');
  // From here on the answer for leo has arrived, and the steps for nora show whether it disturbs
  // them.
  await checked;
  await press(dialog(page), 'Sign in with an M-PIN');
  await expect(dialog(page).getByText('nora@mail.example')).toBeVisible();
  await dialog(page).getByLabel('M-PIN', { exact: true }).fill('2468');
  await press(dialog(page), 'Sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // An empty journal shows that the late answer for leo was not followed by a sign-in with his
  // code.
  expect(await domain.journal('POST v1/token/sso/login/mobile_v2')).toEqual([]);

  // The address is remembered, and nothing that could be taken for an M-PIN.
  await page.goto('/logout');
  await expect(page).toHaveURL(/\/b2chome/);
  await page.goto('/b2cinvestor');
  await expect(joining(page).getByLabel('Email')).toHaveValue('nora@mail.example');
  // A remembered address is only filled in; the person still has to confirm it before anything is
  // asked of the server.
  await press(joining(page), 'Continue');
  await press(dialog(page), 'Sign in with an M-PIN');
  await expect(dialog(page).getByLabel('M-PIN', { exact: true })).toHaveValue('');
});

test('a forgotten M-PIN is replaced, and a mistyped one costs neither a code nor a sign-in', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestor');
  await nameAddress(joining(page), 'leo@mail.example');
  await expect(dialog(page).getByText("We've sent a code to")).toBeVisible();
  await press(dialog(page), 'Sign in with an M-PIN');
  await press(dialog(page), 'Forgot your M-PIN?');
  // Naming the address mailed the first code, and the forgotten M-PIN asks for a second, hence 2.
  await enterCode(dialog(page), domain, 2);
  const choose = async (first: string, second: string) => {
    // Without `exact` this label would match "New M-PIN again" too, and Playwright refuses to fill
    // when two fields match.
    await dialog(page).getByLabel('New M-PIN', { exact: true }).fill(first);
    await dialog(page).getByLabel('New M-PIN again').fill(second);
    await press(dialog(page), 'Save and sign in');
  };
  await choose('8642', '8643');
  await expect(dialog(page).getByText("The two M-PINs aren't the same")).toBeVisible();
  // The same form is filled again with no further `enterCode`, so the mismatch of 8642 and 8643
  // must not have used up the code.
  await choose('8642', '8642');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('whoever broke a registration off goes on with a code, and keeps the M-PIN', async ({
  page,
  domain,
}) => {
  const nora = domain.user('nora@mail.example');
  // With this message the server describes an account whose registration stopped before its code
  // was checked.
  await domain.change({ users: [{ ...nora, Message: 'PLEASE VALIDATE OTP' }] });
  await page.goto('/b2cinvestor');
  await nameAddress(joining(page), 'nora@mail.example');
  await expect(dialog(page).getByText("You've begun to register before")).toBeVisible();
  await enterCode(dialog(page), domain, 1);
  await press(dialog(page), 'Later');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // A registration can carry an `rmpin`, so sending another one could replace the M-PIN; the app
  // must ask for a code only.
  expect(await domain.journal('POST v1/B2CUser/investorregister')).toEqual([]);
});

test('whoever closes the dialog opens an account in the page, with a city and an M-PIN', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestor?returnUrl=%2Fb2c%2Freport');
  await nameAddress(joining(page), 'ida@mail.example');
  await expect(dialog(page).getByLabel('Full name')).toBeFocused();
  await page.keyboard.press('Escape');
  // The section takes over at the step the dialog had reached, so the address isn't asked for
  // twice.
  await expect(joining(page).getByLabel('Full name')).toBeFocused();
  await page.keyboard.type('Ida Holm');
  await joining(page).getByLabel('City').fill('Bergen');
  await joining(page).getByLabel('M-PIN', { exact: true }).fill('8642');
  await page.keyboard.press('Enter');
  // The first Enter finds the repetition empty and moves there instead of sending the form.
  await expect(joining(page).getByLabel('M-PIN again')).toBeFocused();
  await page.keyboard.type('8642');
  await page.keyboard.press('Enter');
  await enterCode(joining(page), domain, 1);
  await expect(page).toHaveURL(/\/b2c\/index/);
  const [account] = await domain.journal('POST v1/B2CUser/investorregister');
  // The city travels behind a label and a `#`, so `Bergen` becomes `City#Bergen`.
  expect(account?.body).toMatchObject({ rusermaster: 'City#Bergen', rmpin: '8642' });
  // The code can't be used again: the server is told of it as it was checked.
  expect((await mailedCodes(domain)).map(({ code }) => code)).toEqual(['']);
  const [checked] = await domain.journal('POST v1/User/CheckInvestorOTP');
  const [used] = await domain.journal('POST v1/User/ValidateOTP');
  expect(used?.body).toEqual(checked?.body);
});

test('whoever never saw that the account was made comes in by a code', async ({ page, domain }) => {
  await domain.change({ switches: { rbtLoadMaintenanceMode: 'ON' } });
  await page.goto('/b2cinvestor');
  await nameAddress(joining(page), 'jose@mail.example');
  await dialog(page).getByLabel('Full name').fill('José Núñez');
  // The server makes the account but its answer never arrives. This holds for one request and must
  // be set before the button is pressed.
  await domain.answer('POST v1/B2CUser/investorregister', { lost: 'answer', times: 1 });
  await press(dialog(page), 'Create an account');
  await loadAgain(page);
  await expect(page.getByRole('alert')).toContainText('This email has an account already');
  // One code in all: neither the lost answer nor the reload may have caused another to be mailed.
  await enterCode(dialog(page), domain, 1);
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('a failed question is asked again; whoever has an account with Google comes in by it', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/503/);
  // Only the first question fails, so "Try again" succeeds with the address that is still in the
  // field.
  await domain.answer('POST v1/User/CheckVerifiedUserAvailability', { status: 503, times: 1 });
  await page.goto('/b2cinvestor');
  await nameAddress(joining(page), 'somebody@mail.example');
  await expect(page.getByRole('alert')).toContainText('Something went wrong on our side');
  await press(joining(page), 'Try again');
  await expect(dialog(page).getByLabel('Full name')).toBeFocused();
  const opened = page.waitForEvent('popup');
  await press(dialog(page), 'Continue with Google');
  // The account chosen with Google decides who comes in, not the address typed before, which
  // belongs to nobody.
  await (await opened).getByRole('link', { name: 'Nora Lund' }).click();
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('a first visit loads at most 203 kB of scripts and styles, compressed', async ({ page }) => {
  // Counting has to start before the page is asked for, or its first scripts would be left out.
  const received = countReceived(page);
  await page.goto('/b2cinvestor');
  await expect(page.getByRole('link', { name: 'First steps' })).toBeVisible();
  // Waiting for both the learning paths and the form lets what they load count before the sum is
  // taken.
  await expect(joining(page).getByLabel('Email')).toBeVisible();
  expect(await received.bytes()).toBeLessThan(203_000);
});
