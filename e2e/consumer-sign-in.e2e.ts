/*
 * Takes investors, distributors and an employee through the consumer sign-in in a browser, against
 * an organisation whose data and answers a test can change through `domain`. Small helpers fill
 * one step and press its button, so a test reads as a chain: choose a kind of person, name them,
 * then give an M-PIN or a mailed code. The helpers don't wait for the outcome; the test looks at
 * the page next, and asks the organisation's journal which requests were made. An answer that is
 * to be forced has to be set right before the step that uses it, because naming an investor and
 * giving the M-PIN both call `Signin`.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { Domain, expect, test } from './fixture';
import { enciphered } from './launch';
import { countReceived } from './received';

// Holds for the whole file: the phone groups further down add options of their own and leave this
// one as it is.
test.use({ organisation: { demo: 'consumers', answerTime: 100 } });

/**
 * `exact` keeps "Sign in" from also matching "Sign in with a code" or "Sign in another way". It
 * has no effect on a regular expression, so `/^Investor/` finds a button whose name goes on after
 * that word.
 */
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();
const heading = (page: Page, name: string) => page.getByRole('heading', { name });

/**
 * `fill` replaces what is in the field, so this can be called again after an address was refused.
 */
async function nameInvestor(page: Page, email: string) {
  await page.getByLabel('Email', { exact: true }).fill(email);
  await press(page, 'Continue');
}

/**
 * The code goes in as given, in whatever form the test wants to try: "ARN-47", "47" and "0047" are
 * all used below. `kind` has to fit `person`; a mobile number needs "Mobile".
 */
async function nameDistributor(page: Page, code: string, person: string, kind = 'EUIN') {
  await page.getByLabel('Partner code', { exact: true }).fill(code);
  await page.getByLabel('What you sign in with').selectOption(kind);
  await page.getByLabel('Your email, EUIN or mobile number').fill(person);
  await press(page, 'Continue');
}

/**
 * Replaces an M-PIN typed before, so a right one can follow a wrong one on the same form. Where a
 * test wants to prove that the typed M-PIN was kept, it presses "Sign in" itself instead.
 */
async function enterPin(page: Page, pin: string) {
  await page.getByLabel('M-PIN', { exact: true }).fill(pin);
  await press(page, 'Sign in');
}

async function enterCode(page: Page, code: string) {
  await page.getByLabel('Code', { exact: true }).fill(code);
  await press(page, 'Continue');
}

/**
 * Reads the codes from the organisation's own data, with the time each was sent, so that a test
 * can make one look old.
 */
const mailedCodes = (domain: Domain) =>
  domain.data<{ code: string; sent: number }[]>('oneTimePasswords');

test('an investor gets to the page that was asked for, and is known the next time', async ({
  page,
}) => {
  // The query is part of what has to survive the sign-in: the pattern at the end of the first
  // visit ends in `$` right after `?from=mail`.
  await page.goto('/b2c/learningpath?from=mail');
  await expect(heading(page, 'Who are you?')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await press(page, /^Investor/);
  // Nothing has been typed yet. The step must stay where it is and put the focus into the field
  // that is lacking.
  await press(page, 'Continue');
  await expect(page.getByLabel('Email', { exact: true })).toBeFocused();
  // Signing out later relies on this box. With it the sign-in opens at the email step with the
  // address filled in; the distributor who leaves it alone further down gets "Who are you?" again.
  await page.getByLabel('Remember me').check();
  await nameInvestor(page, 'nobody@mail.example');
  await expect(page.getByText('Email ID is not registered.')).toBeVisible();
  await nameInvestor(page, 'nora@mail.example');
  // By this name organisations' style sheets know the field.
  await expect(page.locator('#MPIN1')).toBeFocused();
  await enterPin(page, '1111');
  await expect(page.getByRole('alert')).toContainText("This M-PIN isn't right");
  expect(await violations(page)).toEqual([]);
  await enterPin(page, '2468');
  await expect(page).toHaveURL(/\/b2c\/learningpath\?from=mail$/);

  // Somebody signed in has nothing to do here.
  await page.goto('/b2chome');
  await expect(page).toHaveURL(/\/b2c\/index/);
  await page.goto('/logout');
  await expect(page.getByLabel('Email', { exact: true })).toHaveValue('nora@mail.example');
  await press(page, 'Continue');
  // Remembering covers the address, but not the M-PIN.
  await expect(page.getByLabel('M-PIN', { exact: true })).toHaveValue('');
});

test('a newcomer sets an M-PIN on the way in, once the mailed code is right', async ({
  page,
  domain,
}) => {
  await page.goto('/b2chome');
  await press(page, /^Investor/);
  // Leo has no M-PIN yet, so naming him leads straight to a mailed code, where Nora is asked for
  // her M-PIN.
  await nameInvestor(page, 'leo@mail.example');
  await expect(page.getByText("We've sent a code to leo@mail.example")).toBeVisible();
  await enterCode(page, '000');
  await expect(page.getByRole('alert')).toContainText("This code isn't right");
  const [mailed] = await mailedCodes(domain);
  // Moves the time of sending back to 1970 and keeps the code itself. The same code must now be
  // refused for its age, with another message than the wrong one above.
  await domain.change({ data: { oneTimePasswords: [{ ...mailed, sent: 0 }] } });
  await enterCode(page, await domain.lastCode());
  await expect(page.getByRole('alert')).toContainText('This code has expired');
  await press(page, 'Send a new code');
  // The expired code must not stay in the field, or the next press would send it again.
  await expect(page.getByLabel('Code', { exact: true })).toHaveValue('');
  await enterCode(page, await domain.lastCode());
  await page.getByLabel('New M-PIN', { exact: true }).fill('8642');
  // Pressed with the second field still empty: nothing is saved, and the focus shows what is
  // missing.
  await press(page, 'Save and sign in');
  await expect(page.getByLabel('New M-PIN again')).toBeFocused();
  await page.getByLabel('New M-PIN again').fill('8642');
  expect(await violations(page)).toEqual([]);
  await press(page, 'Save and sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('an investor who has joined by a code and knows no M-PIN comes in by another code', async ({
  page,
  domain,
}) => {
  await page.goto('/b2chome');
  await press(page, /^Investor/);
  await nameInvestor(page, 'nora@mail.example');
  await press(page, 'Sign in with a code');
  await expect(page.getByText("We've sent a code to nora@mail.example")).toBeVisible();
  // Goes back and forth between the two ways. A wrong M-PIN in between must not bar the way to a
  // code.
  await press(page, 'Sign in with an M-PIN');
  await enterPin(page, '1111');
  await press(page, 'Sign in with a code');
  await expect(page.getByText("We've sent a code to nora@mail.example")).toBeVisible();
  await enterCode(page, await domain.lastCode());
  await expect(page).toHaveURL(/\/b2c\/index/);
  // Takes the first of the requests for a code. The flag is what marks it as a code to sign in
  // with, rather than one to set an M-PIN.
  const [asked] = await domain.journal('POST v1/User/RequestOTP');
  expect(asked!.body).toMatchObject({ Flag: 'LOGINWITHOTP', RequestedID: 'nora@mail.example' });
});

test('whoever goes back while a code is checked sets nobody an M-PIN', async ({ page, domain }) => {
  await page.goto('/b2chome');
  await press(page, /^Investor/);
  await nameInvestor(page, 'leo@mail.example');
  await expect(page.getByText("We've sent a code to leo@mail.example")).toBeVisible();
  // Holds back the answer about Leo's code long enough to go back and name Nora meanwhile.
  await domain.answer('POST v1/B2CUser/ValidateOTP', { late: 1500 });
  // Has to be set up before the code is sent, or the answer could pass unnoticed. It is awaited
  // only after Nora has been named.
  const checked = page.waitForResponse(/ValidateOTP/);
  await enterCode(page, await domain.lastCode());
  await press(page, 'Back');
  await nameInvestor(page, 'nora@mail.example');
  // Leo's code was right, so an answer that is still obeyed would open the form for a new M-PIN
  // under Nora's name. The checks come after it has arrived, when such a jump would show.
  await checked;
  await expect(heading(page, 'Enter your M-PIN')).toBeVisible();
  await expect(page.getByText('nora@mail.example')).toBeVisible();
  await enterPin(page, '2468');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // Looks at the server as well as the page: no request to set an M-PIN may have gone out for
  // either of them.
  expect(await domain.journal('POST v1/User/PasswordManagement')).toEqual([]);
});

test('a distributor comes in with a coupon that counts, and keeps what was typed', async ({
  page,
  domain,
}) => {
  await page.goto('/b2c/report');
  await press(page, /^Distributor/);
  await page.getByLabel('Remember me').check();
  // Typed as "ARN-47", the code comes back after the sign-out as "0047": the prefix is dropped and
  // the number filled up to four digits.
  await nameDistributor(page, 'ARN-47', '120047');
  await press(page, 'I have a coupon code');
  await page.getByLabel('Coupon code').fill('HARBOUR26');
  expect(await violations(page)).toEqual([]);
  await enterPin(page, '1357');
  await expect(page.getByText("This coupon code isn't valid")).toBeVisible();
  // A refused coupon must not cost the M-PIN. Only the coupon is corrected, and the form is sent
  // with the M-PIN that is still there.
  await expect(page.getByLabel('M-PIN', { exact: true })).toHaveValue('1357');
  await page.getByLabel('Coupon code').fill('HARBOUR27');
  await press(page, 'Sign in');
  await expect(page).toHaveURL(/\/b2c\/report/);

  await page.goto('/logout');
  await expect(page.getByLabel('Partner code', { exact: true })).toHaveValue('0047');
  await expect(page.getByLabel('Your email, EUIN or mobile number')).toHaveValue('120047');
  await press(page, 'Continue');
  // The coupon that counted is remembered, not the refused one.
  await expect(page.getByLabel('Coupon code')).toHaveValue('HARBOUR27');
  await expect(page.getByLabel('M-PIN', { exact: true })).toHaveValue('');

  // The next person at this device has no coupon.
  await press(page, 'Back');
  await press(page, 'Sign in another way');
  await press(page, /^Investor/);
  await nameInvestor(page, 'nora@mail.example');
  await enterPin(page, '2468');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // Looks for Nora's call by her name, as the distributor may have made the same one earlier in
  // this test. Until hers has been made this gives `undefined`, so it is polled.
  const partner = async () => {
    const asked = await domain.journal('GET v1/Home/Recommended');
    return asked.find(({ user }) => user === 'nora@mail.example')?.headers['couponcode'];
  };
  await expect.poll(partner).toBe('');
});

test('a new distributor has a code already; one whom nobody knows can register, or look again', async ({
  page,
  domain,
}) => {
  // Nobody has begun a set-up for somebody whom the organisation has entered itself.
  await domain.answer('GET v1/User/RegistrationStatus', { body: 0 });
  await page.goto('/b2chome');
  await press(page, /^Distributor/);
  await nameDistributor(page, '47', '120048');
  // A pattern, because the sentence goes on after the address with a second place the code went
  // to.
  await expect(page.getByText(/We've sent a code to tom@broker.example and/)).toBeVisible();
  await enterCode(page, await domain.lastCode());
  await page.getByLabel('New M-PIN', { exact: true }).fill('8642');
  await page.getByLabel('New M-PIN again').fill('8642');
  await press(page, 'Save and sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // The code was sent when the distributor was named. Asking for another would make the one just
  // received worthless or confusing, so no such request may appear.
  expect(await domain.journal('POST v1/B2CUser/RequestOTP')).toEqual([]);
  const [checked] = await domain.journal('POST v1/B2CUser/ValidateOTP');
  // The code is checked as one for a registration, though the flag is the one of a forgotten
  // M-PIN.
  expect(checked!.body).toMatchObject({ Type: 'REGISTRATION', Flag: 'ForgotPassword' });

  await page.goto('/logout');
  await expect(heading(page, 'Who are you?')).toBeVisible();
  await page.goto('/b2c/report');
  await press(page, /^Distributor/);
  await nameDistributor(page, '12', '123456');
  await expect(page).toHaveURL(/\/b2cdistributor\//);
  // The registration page gets its four values as the last parts of the path. They are split
  // first, then percent-decoded, then read as base64, because base64 can itself contain a slash.
  const texts = new URL(page.url()).pathname.split('/').slice(-4);
  // "12" has become "ARN-0012" and "123456" has become "E-123456". The page shows the second
  // without its hyphen, as E123456.
  expect(texts.map((text) => atob(decodeURIComponent(text)))).toEqual([
    'ARN-0012',
    'ref-undefined',
    '0',
    'E-123456',
  ]);
  await expect(page.getByText("We don't know ARN-0012 · E123456.")).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await press(page, 'Change what I entered');
  await expect(page.getByLabel('Your email, EUIN or mobile number')).toHaveValue('123456');
  await nameDistributor(page, '47', '120047');
  await enterPin(page, '1357');
  // The way round by the registration page must not lose the page that was asked for before it.
  await expect(page).toHaveURL(/\/b2c\/report/);
});

test('whoever has no network hears that, and goes on once there is one', async ({
  page,
  context,
  expectProblem,
}) => {
  // The test provokes these errors itself by cutting the network.
  expectProblem(/ERR_INTERNET_DISCONNECTED|HttpErrorResponse/);
  await page.goto('/b2chome');
  await press(page, /^Investor/);
  // Waits for the step to be there before the network goes, so that only the request for the
  // address fails.
  await expect(page.getByLabel('Email', { exact: true })).toBeVisible();
  await context.setOffline(true);
  await nameInvestor(page, 'nora@mail.example');
  await expect(page.getByRole('alert')).toContainText("You're offline");
  await context.setOffline(false);
  // The address is still in the field, so pressing again is enough.
  await press(page, 'Continue');
  await enterPin(page, '2468');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('a new M-PIN is set, also when the sign-in with it fails', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/503/);
  await page.goto('/b2chome');
  await press(page, /^Investor/);
  await nameInvestor(page, 'nora@mail.example');
  await press(page, 'Forgot your M-PIN?');
  await enterCode(page, await domain.lastCode());
  await page.getByLabel('New M-PIN', { exact: true }).fill('8642');
  await page.getByLabel('New M-PIN again').fill('8642');
  // Set only now, because naming Nora calls `Signin` too and would have used up the single
  // failure. It hits the sign-in that follows the saving of the new M-PIN.
  await domain.answer('POST v1/B2CUser/Signin', { status: 503, times: 1 });
  await press(page, 'Save and sign in');
  await expect(page.getByRole('alert')).toContainText('Something went wrong on our side');
  // Two things are true at once, and the page has to say both: the sign-in failed, but the M-PIN
  // has changed. Otherwise people would try the old one.
  await expect(page.getByText('Your new M-PIN is set.')).toBeVisible();
  // The new M-PIN needn't be typed again; the second attempt gets the usual answer.
  await press(page, 'Sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

// One width on either side of 1100 pixels, below which the investors' page puts its language
// choice into a menu.
for (const width of [390, 1280]) {
  test(`the next person at a device reads the sign-in in their own language, ${width} pixels wide`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height: 800 });
    // True when nothing sticks out sideways: at 390 pixels, content 400 wide would make this
    // false. Switching to right-to-left is where that easily happens.
    const isWithin = () => page.evaluate(() => document.documentElement.scrollWidth <= innerWidth);
    await page.goto('/b2chome');
    await page.getByLabel('Language').selectOption('العربية');
    await expect(heading(page, 'من أنت؟')).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
    expect([await isWithin(), await violations(page)]).toEqual([true, []]);
    // Each `goto` loads the app anew, so the language has to be kept outside the page. The sign-in
    // comes last because the heading checked after the loop is there.
    for (const address of ['/b2cinvestorregistration', '/b2cinvestor', '/b2chome']) {
      await page.goto(address);
      const menu = page.getByRole('button', { name: 'القائمة' });
      // At 390 pixels the choice can't be reached before the menu is open; at 1280 it stands on
      // the page.
      if (address === '/b2cinvestor' && width < 1100) await menu.click();
      const choice = page.getByRole('combobox', { name: 'اللغة' });
      await expect(choice).toHaveValue('ar');
      expect([await isWithin(), await violations(page)]).toEqual([true, []]);
    }
    await page.getByRole('combobox', { name: 'اللغة' }).selectOption('English');
    await expect(heading(page, 'Who are you?')).toBeVisible();
  });
}

test('whoever comes by the link of a coupon brings its partner, and signs out to the sign-in', async ({
  page,
  domain,
}) => {
  // The link carries the coupon enciphered. What later goes along with requests is the partner it
  // belongs to, "harbour", not the coupon.
  await page.goto(`/b2chome?couponcode=${enciphered('HARBOUR27')}`);
  // The link opens past the question who somebody is, so an investor has to go back to it first.
  await press(page, 'Sign in another way');
  await press(page, /^Investor/);
  await nameInvestor(page, 'nora@mail.example');
  await enterPin(page, '2468');
  await expect(page).toHaveURL(/\/b2c\/index/);
  const partner = async () => (await domain.journal('GET v1/Home/Recommended')).at(-1)?.headers;
  await expect.poll(partner).toMatchObject({ couponcode: 'harbour' });
  // Two rounds of the same steps: the first signs out of the session begun by the link, the second
  // out of one begun without it. `way` only tells in a failure which round it was.
  for (const way of ['by M-PIN', 'without the coupon']) {
    await page.goto('/logout');
    await expect(heading(page, 'Who are you?'), way).toBeVisible();
    await expect(page).toHaveURL(/\/b2chome/);
    await press(page, /^Investor/);
    await nameInvestor(page, 'nora@mail.example');
    await enterPin(page, '2468');
    await expect(page).toHaveURL(/\/b2c\/index/);
  }
});

test('a registration that was never finished goes on with a new code, and a welcome', async ({
  page,
  domain,
}) => {
  const rosa = domain.user('rosa@broker.example');
  // Spreads Rosa's whole record and changes the message alone, which makes her somebody whose
  // registration still waits for its code.
  await domain.change({ users: [{ ...rosa, Message: 'PLEASE VALIDATE OTP' }] });
  await page.goto('/b2chome');
  await press(page, /^Distributor/);
  // The number reaches the server as 9305550203: without the country code, the space and the
  // hyphen. The welcome further down shows it, under the name `EUIN`.
  await nameDistributor(page, '0047', '+91 93055-50203', 'Mobile');
  await expect(page.getByText("We've sent a code to")).toBeVisible();
  await enterCode(page, await domain.lastCode());
  await expect(page.getByText('Vidal and Partners')).toBeVisible();
  await enterPin(page, '1357');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // An array must match in length too, so this also proves that a single welcome was sent.
  expect(await domain.journal('POST v1/B2CUser/SendEmail')).toMatchObject([
    { status: 200, body: { ARN: '0047', EUIN: '9305550203' } },
  ]);
});

test('an employee is led to the sign-in of the organisation, with the page that was asked for', async ({
  page,
}) => {
  await page.goto('/b2c/report');
  await press(page, /^Employee/);
  // The page asked for travels on as a percent-encoded parameter, and `$` makes sure that nothing
  // follows it.
  await expect(page).toHaveURL(/\/b2cthirdpartylogin\/qmy\?returnUrl=%2Fb2c%2Freport$/);
});

test('an answer that somebody has altered opens no session', async ({ page, domain }) => {
  await page.goto('/b2chome');
  await press(page, /^Investor/);
  // Nobody gets in by this one yet.
  const asked = { Message: 'Please Enter Password.' };
  await domain.answer('POST v1/B2CUser/Signin', { body: asked, times: 1 });
  await nameInvestor(page, 'nora@mail.example');
  // Waiting here makes sure that the first prepared answer has been used before the next one is
  // set.
  await expect(heading(page, 'Enter your M-PIN')).toBeVisible();
  const { UserCode, Email, id, UserType } = domain.user('rosa@broker.example');
  // Claims success, but for Rosa where Nora signs in, and with a hash that is just "x".
  const body = { Message: 'User Login Successful.', UserCode, Email, id, UserType, userhash: 'x' };
  await domain.answer('POST v1/B2CUser/Signin', { body, times: 1 });
  await enterPin(page, '2468');
  await expect(page.getByRole('alert')).toContainText('Something went wrong on the way');
  // The altered answer was good for one call, so the same M-PIN now gets the real one.
  await press(page, 'Sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
  const opened = await domain.journal('GET v1/User/RegistrationStatus');
  // One call belongs to the real sign-in. A second would mean that the altered answer had got as
  // far as opening a session.
  expect(opened).toHaveLength(1);
});

test('a new account waits through a failing server until it is set up, then comes in', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/500|503/);
  // Comes before the first page, so that the timers of the app run by this clock from the start.
  await page.clock.install();
  const time = 60 * 60_000;
  // The set-up takes an hour and began a quarter of an hour ago: 900,000 of 3,600,000
  // milliseconds, which the page shows as 25%.
  await domain.change({ data: { setUp: { time, begun: { 701: Date.now() - time / 4 } } } });
  await page.goto('/b2c/report');
  await press(page, /^Investor/);
  await nameInvestor(page, 'nora@mail.example');
  await enterPin(page, '2468');
  await expect(heading(page, "We're setting up your account")).toBeVisible();
  await expect(page.getByText('25% Completed')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await domain.answer('GET v1/User/RegistrationStatus', { status: 503, times: 1 });
  // Listens before the clock moves, since moving it is what sets off the request.
  const failed = page.waitForResponse((response) => response.status() === 503);
  await page.clock.runFor(5100);
  await failed;
  // From now on the set-up needs no time at all, so the next question finds it finished.
  await domain.change({ data: { setUp: { time: 0, begun: {} } } });
  // Moves the clock again in every attempt, because one step may fall between two questions. The
  // short timeout inside lets a failed attempt end soon.
  await expect(async () => {
    await page.clock.runFor(5100);
    await expect(page).toHaveURL(/\/b2c\/report/, { timeout: 1000 });
  }).toPass();
});

test('a first visit loads at most 200 kB of scripts and styles, compressed', async ({ page }) => {
  // Has to begin counting before the first request goes out.
  const received = countReceived(page);
  await page.goto('/b2chome');
  await expect(heading(page, 'Who are you?')).toBeVisible();
  expect(await received.bytes()).toBeLessThan(200_000);
});

test.describe('on a phone', () => {
  test.use({
    phone: { system: 'android', build: { isDynamicBinding: true } },
    // Both organisations live on this machine, which a page may not reach unasked.
    permissions: ['local-network-access'],
  });

  test('"back" leaves the app, once confirmed, and another organisation can be chosen', async ({
    page,
    device,
    expectProblem,
  }) => {
    // Style sheets are looked for before they have come.
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    // The first dialog is dismissed and the second accepted. A further one would find the list
    // empty and be dismissed as well.
    const answers = [false, true];
    page.on('dialog', (dialog) => (answers.shift() ? dialog.accept() : dialog.dismiss()));
    await page.goto('/b2chome');
    await expect(heading(page, 'Who are you?')).toBeVisible();
    await device.pressBack();
    // Asking alone must not leave the app; refusing keeps it open.
    expect(await device.asked()).not.toContain('exit');
    await device.pressBack();
    await expect.poll(() => device.asked()).toContain('exit');
    await press(page, 'Sign in at another organisation');
    const files = { 'CSS/custom/style.css': '', 'CSS/custom/responsive.css': '' };
    const other = await Domain.make({ data: { files } });
    // The code of an organisation is the first part of its host name: "north" for
    // north.some.example.
    await page.getByLabel('Organisation code').fill(new URL(other.url).hostname.split('.')[0]!);
    await page.getByLabel('Organisation code').press('Enter');
    // This field belongs to the ordinary sign-in. The second organisation was made without the
    // consumers' one, so seeing it proves that the app has moved.
    await expect(page.getByLabel('User name or email')).toBeVisible();
  });
});

test.describe('a phone app with a portal for investors and one for distributors', () => {
  // Kept apart because the address of the investors' portal is known only when the test runs, and
  // the whole build is then set again with it.
  const build = { singleDomain: true };
  test.use({ phone: { system: 'android', build }, permissions: ['local-network-access'] });

  test('asks people who they are, and takes them to theirs', async ({
    page,
    domain,
    device,
    expectProblem,
  }) => {
    // What the investor did may reach the log only after their portal has gone.
    expectProblem(/DOMAIN_UNKNOWN|Admin\/Logging/);
    // The title serves as a mark: the picture in the banner carries it, and so tells whose portal
    // is on the screen.
    const switches = {
      txtProjectTitle: 'Northlight for investors',
      chkLoginWindowPopUpActivation: ['Investor'],
    };
    const investors = await Domain.make({ demo: 'consumers' });
    await investors.change({ switches });
    const owner = page.getByRole('banner').getByRole('img', { name: 'Northlight for investors' });
    await page.goto('/b2chome');
    await device.set({ build: { ...build, investorPortal: investors.url } });
    // The app was already running without the portal's address, so it is loaded again.
    await page.reload();
    await press(page, /^Investor/);
    await expect(page).toHaveURL(/\/b2cinvestor/);
    await expect(owner).toBeVisible();

    await page.getByRole('link', { name: 'Sign in' }).click();
    await press(page, /^Investor/);
    await nameInvestor(page, 'nora@mail.example');
    await expect(page.getByLabel('M-PIN', { exact: true })).toBeVisible();
    // Tells whether a name occurs in any request body that one organisation received. A call
    // without a body counts as empty text; `JSON.stringify(undefined)` would give no string to
    // search.
    const heardOf = async (one: Domain, person: string) =>
      (await one.journal()).some(({ body }) => JSON.stringify(body ?? '').includes(person));
    // By now Nora has been looked up, so her address must have gone to the investors' portal
    // alone.
    expect(await heardOf(domain, 'nora@mail.example')).toBe(false);
    await enterPin(page, '2468');
    await expect(page).toHaveURL(/\/b2c\/index/);
    await page.goto('/logout');

    await press(page, /^Distributor/);
    await nameDistributor(page, '0047', '987654');
    // The distributor goes to the first organisation, where the typed 987654 arrives as E987654.
    await expect.poll(() => heardOf(domain, 'E987654')).toBe(true);

    // With the portal gone, choosing "Investor" can't succeed. The app must offer a way back to
    // the question, not stay stuck on an organisation that no longer answers.
    await investors.remove();
    await page.reload();
    await press(page, /^Investor/);
    await press(page, 'Load again');
    await expect(heading(page, 'Who are you?')).toBeVisible();
  });
});
