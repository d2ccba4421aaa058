/*
 * Follows people through the portal's sign-in pages for staff, investors and partners: getting in,
 * coming back to the page they asked for, and replacing a forgotten, first or present password or
 * M-PIN. Settings are changed on the test server before the page that depends on them is opened.
 * Small helpers fill in the forms, take the last code from the server and look up the stored
 * password, so that a change is proved by the data where the page alone can't show it. Many tests
 * end with where somebody lands, as that depends on who they are and how they came.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { base64, domainKey, encipher } from '../test-lms/ciphers';
import type { Domain as StoredDomain } from '../test-lms/domain';
import { violations } from './accessibility';
import { drawnCaptcha } from './captcha';
import { type Domain, expect, test } from './fixture';

test.use({ organisation: { demo: 'consumers', answerTime: 100 } });

const harbour = '/b2cthirdpartylogin/harbour';
/**
 * getByLabel also accepts a part of a label unless it is told to be exact, so a short label could
 * find several fields.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });
const userField = (page: Page) => field(page, texts.USERNAMEEMAILID);
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/**
 * Works on the form that is already open and doesn't wait for an outcome, so it serves for refused
 * attempts, too.
 */
async function signIn(page: Page, user: string, password: string) {
  await userField(page).fill(user);
  await field(page, texts.PASSWORD).fill(password);
  await field(page, texts.PASSWORD).press('Enter');
}

/**
 * Waits for the focus before reading the code. Read earlier, the last code could be an older one
 * or none at all.
 */
async function typeCode(page: Page, domain: Domain) {
  await expect(field(page, texts.CODE)).toBeFocused();
  await field(page, texts.CODE).fill(await domain.lastCode());
  await field(page, texts.CODE).press('Enter');
}

/**
 * Types the same value twice, since the form compares the two. Whether the value is accepted is
 * left to the caller.
 */
async function choose(page: Page, first: string, again: string, value: string) {
  await field(page, first).fill(value);
  await field(page, again).fill(value);
  await field(page, again).press('Enter');
}

/**
 * Reads the users as the server has stored them. For an unknown code the result is undefined,
 * which fails any comparison with a password.
 */
const passwordOf = async (domain: Domain, code: string) => {
  const users = await domain.data<{ UserCode: string; password: string }[]>('users');
  return users.find(({ UserCode }) => UserCode === code)?.password;
};

const choosePassword = (page: Page, password: string) =>
  choose(page, texts.NEWPASSWORD, texts.REPEATPASSWORD, password);

test('an employee gets in from the pop-up, to the page that was asked for', async ({ page }) => {
  await page.goto('/b2c/report?from=mail');
  await page.getByRole('button', { name: /^Employee/ }).click();
  await expect(userField(page)).toBeFocused();
  await signIn(page, 'emma', 'Staff-2027');
  await expect(page).toHaveURL(/\/b2c\/report\?from=mail$/);
  // Nobody has named a sign-in page here. Having come in as an employee is enough for logout to
  // lead to the page of the staff.
  await page.goto('/logout');
  await expect(page).toHaveURL(/\/b2cthirdpartylogin\/qmy$/);
});

test('an employee whose time was up comes back to their page by the sign-in of the organisation', async ({
  page,
  domain,
}) => {
  await domain.change({ switches: { txtSessionTimeout: '20' } });
  // The clock has to be in place before the page loads, or the app would set its timers by the
  // real one.
  await page.clock.install();
  await page.goto('/b2cthirdpartylogin/qmy');
  await signIn(page, 'emma', 'Staff-2027');
  await expect(page).toHaveURL(/\/b2c\/index/);
  await page.goto('/b2c/report');
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  // Server and page keep separate clocks. The server jumps 21 minutes, past the limit of 20, and
  // the page follows in the next step.
  await domain.moveClock(21 * 60_000);
  // 19 minutes stay below the limit of 20 and the next 2 go beyond it, so timers that are due get
  // their turn once before the time is up.
  for (const minutes of [19, 2]) await page.clock.fastForward(minutes * 60_000);
  const reason = page.getByRole('dialog').filter({ hasText: 'You were away' });
  await reason.getByRole('button', { name: 'OK' }).click();
  // The pattern has no end because a query may follow. The next visit hands that query on to
  // logout.
  await expect(page).toHaveURL(/\/b2cthirdpartylogin\/qmy/);
  // As after a new password, which people choose here when they have forgotten theirs.
  await page.goto(`/logout${new URL(page.url()).search}`);
  await expect(userField(page)).toBeVisible();
  // The reason was confirmed once and must not be shown again on the way through logout.
  await expect(reason).toBeHidden();
  await signIn(page, 'emma', 'Staff-2027');
  await expect(page).toHaveURL(/\/b2c\/report/);
});

test("an employee gets to the company's own sign-in server", async ({ page, domain }) => {
  // The test server also plays the company's own sign-in server, under a path of its own. Finding
  // Emma's link there shows that the button led to it.
  const switches = {
    rbtADFSSSO: 'Yes',
    txtSSOAPPID: 'learner-client',
    txtADFSHostUrl: `${domain.url}/__company`,
  };
  await domain.change({ switches });
  await page.goto('/b2cthirdpartylogin/qmy');
  await page.getByRole('button', { name: texts.SSO }).click();
  await expect(page.getByRole('link', { name: /^Emma/ })).toBeVisible();
});

test('an employee proves what the organisation asks of everybody', async ({ page, domain }) => {
  await domain.change({
    switches: { rbtTwoFactorAuthentication: 'Yes', rbtIsCaptchaApplicable: 'Yes' },
    data: { secondFactor: { askedHere: true } },
  });
  const drawn = await drawnCaptcha(page);
  await page.goto('/b2cthirdpartylogin/qmy');
  // The first attempt leaves the captcha empty. The page itself has to refuse it, which the empty
  // journal below proves: no password was sent.
  await signIn(page, 'emma', 'Staff-2027');
  await expect(page.getByRole('alert')).toContainText(texts.INVALIDCAPTCHA);
  expect(await domain.journal('POST v1/B2CUser/ThirdPartySignin')).toHaveLength(0);
  // The text is taken only now, as the refused attempt may have had a new captcha drawn.
  await field(page, texts.CAPTCHALABEL).fill(await drawn());
  await page.getByRole('button', { name: texts.SIGNIN, exact: true }).click();
  await typeCode(page, domain);
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test("a partner's link shows its logo and lets its people in alone", async ({ page }) => {
  await page.goto(harbour);
  await expect(page.getByRole('img', { name: 'harbour' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  // Enter in an empty form has to name the first thing missing and put the cursor there.
  await field(page, texts.PASSWORD).press('Enter');
  await expect(page.getByText(texts.ENTERUSERNAME)).toBeVisible();
  await expect(userField(page)).toBeFocused();
  // Emma's password is right, as other tests show, but she is no person of this partner. The
  // answer is the one for a failed sign-in.
  await signIn(page, 'emma', 'Staff-2027');
  await expect(page.getByRole('alert')).toContainText(texts.LOGINFAILEDPLEASECHECKUSERNAMEANDMPIN);
  expect(await violations(page)).toEqual([]);
  await page.getByLabel(texts.REMEMBERME).check();
  await signIn(page, 'paul', 'Partner-2027');
  await expect(page).toHaveURL(/\/b2c\/index/);

  // Somebody who is signed in doesn't see the form again but goes straight on.
  await page.goto(harbour);
  await expect(page).toHaveURL(/\/b2c\/index/);
  await page.goto('/logout');
  await expect(page).toHaveURL(new RegExp(`${harbour}$`));
  // What is remembered is the name, not the session: after signing out Paul still has to give his
  // password.
  await expect(userField(page)).toHaveValue('paul');

  // Nobody else's page knows him.
  await page.goto('/b2cthirdpartylogin/qmy');
  // The remembered name belongs to the partner's page, so the staff's page must start empty, and
  // going there must not wipe it for the partner either.
  await expect(userField(page)).toHaveValue('');
  await expect(field(page, texts.PASSWORD)).toHaveValue('');
  await page.goto(harbour);
  await expect(userField(page)).toHaveValue('paul');
});

test('an investor who forgot their M-PIN on the page of the staff gets another M-PIN', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cthirdpartylogin/qmy');
  await page.getByRole('link', { name: texts['Forgot Password'] }).click();
  await expect(heading(page, texts.FORGOTTENPASSWORD)).toBeVisible();
  await userField(page).fill('nora@mail.example');
  await userField(page).press('Enter');
  await typeCode(page, domain);
  // An M-PIN has a rule of its own, so a value that would do as a password is refused before the
  // four digits are taken.
  await choose(page, texts.NEWMPIN, texts.REPEATMPIN, 'Long-pass1');
  // The rule can stand on the page more than once, and the locator has to settle on one.
  await expect(page.getByText(texts.MPINRULE).last()).toBeVisible();
  await choose(page, texts.NEWMPIN, texts.REPEATMPIN, '8642');
  // Nora began on the page of the staff but is an investor, so she ends where people say who they
  // are.
  await expect(heading(page, 'Who are you?')).toBeVisible();
  expect(await passwordOf(domain, 'nora@mail.example')).toBe('8642');
});

test('a mistyped link leaves nothing behind, and a partner known before stays', async ({
  page,
}) => {
  // The partner's name is kept under this key, and logout uses it to find the way back.
  const partner = () => page.evaluate(() => localStorage.getItem('tp'));
  await page.goto('/b2cthirdpartylogin/harbuor');
  await expect(page).toHaveURL(/b2cnotfound/);
  expect(await partner()).toBeNull();
  // With no partner stored, logout has only the general page to offer.
  await page.goto('/logout');
  await expect(heading(page, 'Who are you?')).toBeVisible();

  // Its name alone is a link, too.
  await page.goto('/harbour');
  await expect(userField(page)).toBeVisible();
  await page.goto('/b2cthirdpartylogin/harbuor');
  await expect(page).toHaveURL(/b2cnotfound/);
  // The wrong name must neither replace the partner known before nor remove it. Logout therefore
  // still leads to harbour.
  expect(await partner()).toBe('harbour');
  await page.goto('/logout');
  await expect(page).toHaveURL(new RegExp(`${harbour}$`));
});

test('a forgotten password is replaced, on the way back to the same page', async ({
  page,
  domain,
}) => {
  await page.goto(harbour);
  await page.getByRole('link', { name: texts['Forgot Password'] }).click();
  await expect(heading(page, texts.FORGOTTENPASSWORD)).toBeVisible();
  // Cancelling has to lead back to a page that has the link again; the second click would fail
  // otherwise.
  await page.getByRole('button', { name: texts.CANCEL }).click();
  await page.getByRole('link', { name: texts['Forgot Password'] }).click();
  expect(await violations(page)).toEqual([]);
  await userField(page).fill('paul.costa@harbour.example');
  await userField(page).press('Enter');
  await typeCode(page, domain);
  await choosePassword(page, 'Fresh-start3');
  await expect(page).toHaveURL(new RegExp(`${harbour}$`));
  await signIn(page, 'paul', 'Fresh-start3');
  await expect(page).toHaveURL(/\/b2c\/index/);
  const [change] = await domain.journal('POST v1/User/PasswordManagement');
  // Checks that the property is absent altogether; a value of false would fail, too.
  expect(change!.body).not.toHaveProperty('isUserActivated');
  const logged = async () => {
    const records = await domain.journal('POST Admin/Logging');
    return records.map(({ body }) => (body as { Action: string }).Action);
  };
  // The log record travels apart from the password change and may arrive later, so it is polled
  // for.
  await expect.poll(logged).toContain(texts.FORGOTPASSWORDCLICKED);
});

test("a welcome mail's link leads to a first password, a damaged one to a code", async ({
  page,
  domain,
}) => {
  // The link is built with the test LMS's own cipher and key. The cast is needed because domainKey
  // expects a whole stored domain, while the test has only the secret to give.
  const key = domainKey({ apiSecretKey: domain.apiSecretKey } as StoredDomain);
  const link = base64(encipher(key, 'paul.costa@harbour.example'));
  // Nine characters short, the link can't give the whole address any more. The page must still
  // offer the way by a forgotten password.
  await page.goto(`/b2croot/setnewpassword/${link.slice(0, -9)}`);
  await page.getByRole('link', { name: texts['Forgot Password'] }).click();
  await expect(heading(page, texts.FORGOTTENPASSWORD)).toBeVisible();
  await page.goto(`/b2croot/setnewpassword/${link}`);
  // The whole link already says whose password it is, so the code is asked for at once, without a
  // name to type.
  await typeCode(page, domain);
  await choosePassword(page, 'Fresh-start3');
  await expect(heading(page, 'Who are you?')).toBeVisible();
  expect(await passwordOf(domain, 'paul')).toBe('Fresh-start3');
});

test('whoever has a first password chooses another before coming in', async ({ page, domain }) => {
  const paul = domain.user('paul');
  // NeedToRegister marks the password as a first one. The rule asks for ten characters or more
  // with a digit among them; "Fresh-start3" has twelve and ends in one.
  await domain.change({
    users: [{ ...paul, NeedToRegister: 1 }],
    switches: { txtPasswordValidator: '^(?=.*\\d).{10,}$' },
  });
  await page.goto(harbour);
  await signIn(page, 'paul', 'Partner-2027');
  // The sign-in doesn't let him through but opens the form for a new password, with his address
  // filled in although he typed his user code.
  await expect(userField(page)).toHaveValue(paul.Email);
  await userField(page).press('Enter');
  await typeCode(page, domain);
  await choosePassword(page, 'Fresh-start3');
  await expect(page).toHaveURL(new RegExp(`${harbour}$`));
  // The new password hasn't signed him in, so he does that himself, and this time nothing stands
  // in between.
  await signIn(page, 'paul', 'Fresh-start3');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

// The rule below wants 9 to 16 characters without round brackets. "2468" has four and breaks it,
// yet must still be good for signing in. "7<key>Lake" has ten and fits, but its angle brackets
// have to reach the server unchanged.
for (const password of ['2468', '7<key>Lake']) {
  test(`the rule for new passwords keeps nobody out who has "${password}"`, async ({
    page,
    domain,
  }) => {
    await domain.change({
      // Without a mailbox no code could help.
      users: [{ ...domain.user('paul'), password, Email: '' }],
      switches: { txtPasswordValidator: '^[a-zA-Z0-9][^()]{8,15}$' },
    });
    await page.goto(harbour);
    await signIn(page, 'paul', password);
    await expect(page).toHaveURL(/\/b2c\/index/);
  });
}

test.describe('from the profile', () => {
  // A log record that leaves while the server changes the password still bears the old one.
  test.beforeEach(({ expectProblem }) => expectProblem(/Admin\/Logging/));

  test('an investor sets another M-PIN', async ({ page, domain }) => {
    await page.goto('/b2chome');
    await page.getByRole('button', { name: /^Investor/ }).click();
    await field(page, 'Email').fill('nora@mail.example');
    await field(page, 'Email').press('Enter');
    // This is the M-PIN in force before the change; the one chosen below has to differ from it for
    // the last check to prove anything.
    await field(page, 'M-PIN').fill('2468');
    await field(page, 'M-PIN').press('Enter');
    await expect(page).toHaveURL(/\/b2c\/index/);
    await page.goto('/b2c/userprofile');
    await page.getByRole('button', { name: texts.MPINSETTING }).click();
    await page.getByRole('button', { name: texts.SENDCODE }).click();
    await typeCode(page, domain);
    expect(await violations(page)).toEqual([]);
    await choose(page, texts.NEWMPIN, texts.REPEATMPIN, '8642');
    // The change ends the session, so Nora is back at the question of who she is.
    await expect(heading(page, 'Who are you?')).toBeVisible();
    expect(await passwordOf(domain, 'nora@mail.example')).toBe('8642');
  });

  test("a partner's person sets another password by the present one and a code", async ({
    page,
    domain,
  }) => {
    await domain.change({ switches: { rbtShowChangePassword: 'Yes (4 Field)' } });
    await page.goto(harbour);
    await signIn(page, 'paul', 'Partner-2027');
    await expect(page).toHaveURL(/\/b2c\/index/);
    await page.goto('/b2c/userprofile');
    await page.getByRole('button', { name: texts.CHANGEPASSWORD }).click();
    // Paul signed in by his user code, but the form shows the address of his mailbox.
    await expect(userField(page)).toHaveValue('paul.costa@harbour.example');
    await userField(page).press('Enter');
    await typeCode(page, domain);
    expect(await violations(page)).toEqual([]);
    // Unlike the way by a forgotten password, this form wants the present one in addition to the
    // code.
    await field(page, texts.CURRENT_PASSWORD).fill('Partner-2027');
    await choosePassword(page, 'Fresh-start3');
    // He came in by the partner's page, so that is where the change leaves him, signed out.
    await expect(page).toHaveURL(new RegExp(`${harbour}$`));
    expect(await passwordOf(domain, 'paul')).toBe('Fresh-start3');
  });
});

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('an employee gets to the page that was asked for, and out again', async ({
    page,
    expectProblem,
  }) => {
    // Style sheets are looked for before they have come.
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    // The page is asked for before anybody has signed in, so its path and query have to last
    // through the pop-up and the sign-in, as in the browser.
    await page.goto('/b2c/report?from=mail');
    await page.getByRole('button', { name: /^Employee/ }).click();
    await signIn(page, 'emma', 'Staff-2027');
    await expect(page).toHaveURL(/\/b2c\/report\?from=mail$/);
    await page.goto('/logout');
    await expect(page).toHaveURL(/\/b2cthirdpartylogin\/qmy$/);
    // The address can change before the page is drawn, so the test also waits for the form itself.
    await expect(userField(page)).toBeVisible();
  });
});
