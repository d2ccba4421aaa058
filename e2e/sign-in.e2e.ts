/*
 * Goes through the ways into the app and out of it: by password, by a code, through an account
 * elsewhere, with a company code or a captcha, and what each leaves in the browser. A group sets
 * up its organisation before the first page opens; `domain.change` alters it later, and
 * `domain.answer` puts a prepared answer in place of the server's own. `type` sends the form,
 * after which a test looks at the address, the messages, the browser's store and `domain.journal`,
 * which lists the calls that reached the server and who made them. Most labels and messages come
 * from the app's own text files, so new wording there needs no change here.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import spanish from '../src/assets/i18n/es.json' with { type: 'json' };
import { violations } from './accessibility';
import { drawnCaptcha } from './captcha';
import { expect, learner, test } from './fixture';
import { enciphered } from './launch';

/**
 * Differs from the learner in all that these tests tell people apart by. The first name stays the
 * same, which matters where both are offered in one list.
 */
const other = {
  ...learner,
  id: 2,
  UserCode: 'noor',
  password: 'Other-word2',
  Email: 'noor@test.example',
};

const userField = (page: Page) => page.getByLabel(texts.USERNAMEEMAILID);
/**
 * Without `exact` a label is found by any part of it, in capitals or not, and other controls that
 * mention the word would match as well.
 */
const passwordField = (page: Page) => page.getByLabel(texts.PASSWORD, { exact: true });
const codeField = (page: Page) => page.getByLabel(texts.CODE, { exact: true });

/**
 * `fill` replaces what a field holds, so this can be called again after a refusal. It doesn't wait
 * for the outcome, which each caller checks for itself.
 */
async function type(page: Page, user: string, password: string) {
  await userField(page).fill(user);
  await passwordField(page).fill(password);
  await passwordField(page).press('Enter');
}

/** What the browser keeps under a key of the session (`enAppSession`). */
const keys = { UserPassWord: '22', hasLoggedIn: '30' };
/**
 * Gives null if nothing is kept. The key is handed over as an argument because the function runs
 * in the browser, where `keys` doesn't exist.
 */
const stored = (page: Page, key: keyof typeof keys) =>
  page.evaluate((name) => localStorage.getItem(name), keys[key]);

/**
 * Shared by two groups; the second spreads it and puts its own users and switches over these.
 */
const secondFactor = {
  users: [learner, other],
  switches: { rbtTwoFactorAuthentication: 'Yes' },
  data: { secondFactor: { askedHere: true } },
};

test.describe('an organisation that hides passwords on the way', () => {
  test.use({ organisation: { switches: { rbtAPIRequestMode: 'Advance' } } });

  test('lets a learner in who typed blanks around the password', async ({ page, domain }) => {
    await page.goto('/');
    // Blanks surround both the name and the password, and they differ in number before and after
    // the password.
    await type(page, ` ${learner.UserCode} `, ` ${learner.password}  `);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const [signedIn] = await domain.journal('POST v1/User/Signin_v2');
    // The whole entry is searched as one text, so the password may not appear in any part of the
    // call that the journal records.
    expect(JSON.stringify(signedIn)).not.toContain(learner.password);
    const asked = await domain.journal('GET v1/DomainSettings/Module');
    // The server accepts a later call under the name without blanks. Had the client kept them,
    // name or signature wouldn't fit.
    expect(asked.map(({ user, verdict }) => [user, verdict])).toContainEqual([
      learner.UserCode,
      'ok',
    ]);
  });
});

test('each answer of the server has its own words', async ({ page, domain, expectProblem }) => {
  await page.goto('/');
  expectProblem(/Signin_v2/);
  // Keys that look like whole numbers are visited in ascending order, so 401 comes before 500.
  // They arrive as texts, hence `Number` below.
  const failures = { 500: texts.TECHNICALISSUE, 401: texts.WRONGCLOCK };
  for (const [status, text] of Object.entries(failures)) {
    // Valid for one call, so each round meets exactly the answer prepared for it.
    await domain.answer('POST v1/User/Signin_v2', { status: Number(status), times: 1 });
    await type(page, learner.UserCode, learner.password);
    await expect(page.getByRole('alert').filter({ hasText: text })).toBeVisible();
  }
  // On the left is what the server says, on the right what people read. PasswordExpired has to
  // stay last: it leads away to another page, where `type` would find no sign-in form for a
  // further round.
  const answers = {
    'Check Active Directory URL': texts.CADURL,
    'You are Locked at Login. Contact Your Reporting Authority.': texts.USERLOCKED,
    'User may be deactivated in the System. Contact System Administrator.': texts.USERINACTIVE,
    MAXCONCURRENCYREACH: texts.MAXCONCURRENCYREACH,
    UNAUTHORIZED: texts.UNAUTHORISED,
    'User Login Failed. Please Check Username and Password.': texts.login_fail.trim(),
    PasswordExpired: texts.YOURPASSWORDHSABEENEXPIRED,
  };
  for (const [Message, text] of Object.entries(answers)) {
    await domain.answer('POST v1/User/Signin_v2', { body: { Message }, times: 1 });
    await type(page, learner.UserCode, learner.password);
    await expect(page.getByRole('alert').filter({ hasText: text })).toBeVisible();
  }
  await expect(page).toHaveURL(/changepassword/);
});

test('a form that lacks something says what, and sends nothing', async ({ page, domain }) => {
  await page.goto('/');
  // The cursor is in the first field without a click, so people can start typing at once.
  await expect(userField(page)).toBeFocused();
  await page.getByRole('button', { name: texts.SIGNIN }).click();
  await expect(page.getByText(texts.ENTERUSERNAME)).toBeVisible();
  await expect(page.getByText(texts.ENTERPASSWORD)).toBeVisible();
  // Both fields are empty; the first of them gets the cursor.
  await expect(userField(page)).toBeFocused();
  // The form is checked in the browser, before anything goes to the server.
  expect(await domain.journal('POST v1/User/Signin_v2')).toHaveLength(0);
});

test('after signing in, a learner comes to the page that was asked for', async ({
  page,
  domain,
}) => {
  // The query belongs to the page that was asked for and has to survive the detour through the
  // sign-in page.
  await page.goto('/b2b/report?tab=2');
  await type(page, learner.UserCode, learner.password);
  await expect(page).toHaveURL(/\/b2b\/report\?tab=2$/);
  // Exactly one call: coming by way of the sign-in page must not load these settings twice.
  expect(await domain.journal('GET v1/DomainSettings/Module')).toHaveLength(1);
});

test('whoever signs in does so as nobody, though an earlier session has left its traces', async ({
  page,
  signIn,
}) => {
  await signIn();
  // A plain file of the same origin: it shares the app's localStorage but runs none of its code,
  // so nothing reacts to the next step or undoes it.
  await page.goto('/assets/i18n/en.json');
  // Only the mark of being signed in goes. The name, the password and the rest stay, and a client
  // that signed its request with them would not do so as nobody.
  await page.evaluate((key) => localStorage.removeItem(key), keys.hasLoggedIn);
  await page.goto('/login?q=redirect');
  await type(page, learner.UserCode, learner.password);
  await expect(page).toHaveURL(/\/b2b\/elearn/);
});

test.describe('an organisation with a second factor', () => {
  test.use({ organisation: secondFactor });

  test("keeps one learner's code from another's session", async ({ page, domain }) => {
    await page.goto('/');
    await type(page, learner.UserCode, learner.password);
    await expect(codeField(page)).toBeFocused();
    // Has to be read now, since `lastCode` will give the second person's code once that one has
    // been sent.
    const theirs = await domain.lastCode();
    await expect(page.getByText(texts.OTP_TO_EMAIL)).toBeVisible();
    // Spoils only the first request for another code. The server's own words are shown as they
    // come.
    await domain.answer('POST v1/B2BUser/RequestOTP', { body: 'No mail today', times: 1 });
    await page.getByRole('button', { name: texts.RESENDCODE }).click();
    await expect(page.getByText('No mail today')).toBeVisible();
    await page.getByRole('button', { name: texts.BACKTOSIGNIN }).click();

    // The blanks test that the password is trimmed on this way in, too.
    await type(page, other.UserCode, ` ${other.password} `);
    // This code is genuine, but was made for the first learner, so it must not open the second
    // one's session.
    await codeField(page).fill(theirs);
    await codeField(page).press('Enter');
    await expect(page.getByText(texts.OTPENTEREDISINVALID)).toBeVisible();

    await codeField(page).fill(await domain.lastCode());
    await codeField(page).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const asked = await domain.journal('GET v1/DomainSettings/Module');
    // A set, because the number of calls doesn't matter here, only that none was made in the first
    // learner's name.
    expect(new Set(asked.map(({ user }) => user))).toEqual(new Set([other.UserCode]));
  });
});

test.describe('two people with one address', () => {
  // The learner's address comes after the spread and so replaces the other one's own.
  const users = [learner, { ...other, Email: learner.Email }];
  const switches = { ...secondFactor.switches, rbtUsersWithSameEmailID: 'Yes' };
  // The users and switches named last replace those of `secondFactor`; its data stays.
  test.use({ organisation: { ...secondFactor, users, switches } });

  test('get a code each', async ({ page, domain }) => {
    await page.goto('/');
    await type(page, other.UserCode, other.password);
    await expect(codeField(page)).toBeFocused();
    const codes = await domain.data<{ for: string }[]>('oneTimePasswords');
    // With a shared address only the user code tells whom a code is for.
    expect(codes.map((code) => code.for)).toEqual([other.UserCode]);
  });

  test("can't come into each other's account by an account elsewhere", async ({ page, domain }) => {
    await domain.change({ switches: { txtGoogleLoginClientID: 'client-g' } });
    await page.goto('/');
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Google' }).click();
    // Both people have the same first name, so the list can hold two such links and `first` picks
    // one. Either will do, as their address is the same.
    await (await opened).getByRole('link', { name: learner.FirstName }).first().click();
    await expect(page.getByRole('alert')).toContainText(texts.PLEASEUSEUSERNAME);
    // The app refuses by itself, before it asks the server for a session.
    expect(await domain.journal('POST v1/token/sso/login/mobile_v2')).toEqual([]);
  });

  test("can't come into each other's account by a code", async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/503/);
    await domain.change({ switches: { rbtOTPbasedLogin: 'Yes' } });
    await page.goto('/');
    await page.getByRole('button', { name: texts.SIGNINWITHCODE }).click();
    await userField(page).fill(learner.Email);
    // Who shares it must be known.
    await domain.answer('GET v1/User/GetDuplicate_Email', { status: 503, times: 1 });
    // The question who shares the address fails once with 503. The app must not go on without an
    // answer, so it reports a fault and sends no code.
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.TECHNICALISSUE);
    // Now the server answers, and as two people have the address, the app asks for a user name.
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.PLEASEUSEUSERNAME);
    await userField(page).fill(other.UserCode);
    await userField(page).press('Enter');
    await expect(codeField(page)).toBeFocused();
    const codes = await domain.data<{ for: string }[]>('oneTimePasswords');
    // One code in all: the two attempts by address have produced none.
    expect(codes.map((code) => code.for)).toEqual([other.UserCode]);
  });
});

test.describe('an organisation that signs in by code', () => {
  // The organisation's own words, which the form has to show once the code is sent.
  const txtOTPValidationmessage = 'Our help desk has sent you a code.';
  const switches = { rbtOTPbasedLogin: 'Yes', rbtSendOTPAlert: 'Email', txtOTPValidationmessage };
  test.use({ organisation: { users: [learner, other], switches } });

  test('lets in whom the code was sent to', async ({ page, domain }) => {
    await page.goto('/');
    await page.getByRole('button', { name: texts.SIGNINWITHCODE }).click();
    // The user name is enough on this way; no password is typed.
    await userField(page).fill(other.UserCode);
    await userField(page).press('Enter');
    await expect(codeField(page)).toBeVisible();
    await expect(page.getByText(txtOTPValidationmessage)).toBeVisible();
    await codeField(page).fill(await domain.lastCode());
    await codeField(page).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const [asked] = await domain.journal('GET v1/DomainSettings/Module');
    // The session belongs to the person whose code was typed, and the server accepts its
    // signature.
    expect(asked).toMatchObject({ user: other.UserCode, verdict: 'ok' });
  });
});

test.describe('an organisation with a sign-in server of its own', () => {
  test.use({ organisation: { switches: { rbtSAMLSSO: 'Yes' } } });

  test('lets in whom that server vouches for', async ({ page, domain }) => {
    const signInThere = () => page.getByRole('button', { name: texts.SSO }).click();
    // Used up by the first attempt; the second one reaches the server's own answer.
    const refusal = { body: { Message: 'UNAUTHORIZED' }, times: 1 };
    await domain.answer('POST v1/token/sso/login/mobile_v2', refusal);
    await page.goto('/');
    // Waiting for the dialog starts together with the click, so it can't be missed.
    const [message] = await Promise.all([page.waitForEvent('dialog'), signInThere()]);
    expect(message.message()).toBe(texts.UNAUTHORISED);
    await message.accept();
    // Browsers open the window only within the click, however long the server takes to name the page.
    const opened = page.waitForEvent('popup');
    // Holds the request back until the window is open. If the app opened it only after the answer,
    // each would wait for the other and the test would run out of time.
    await page.route(/getsamlidpurl/, async (route) => {
      await opened;
      await route.continue();
    });
    // The provider lies elsewhere, and leads back once it knows the person.
    const provider = 'http://provider.example/';
    // A page whose only content is a jump to another address after `wait` milliseconds, by default
    // at once.
    const leadTo = (address: string, wait = 0) => ({
      contentType: 'text/html',
      body: `<script>setTimeout(() => location.replace('${address}'), ${wait})</script>`,
    });
    const context = page.context();
    // Puts a detour into the way back. The window goes from the server's page to the provider, and
    // after 1000 milliseconds from there to the server's page again. As this route holds for one
    // request, the second visit gets through to the server. The app must wait through all of it
    // and not take the window's first page for the end.
    await context.route(
      /shareResponse/,
      async (route) => {
        const back = route.request().url();
        // Has to be in place before the window is sent there, since nothing else answers at that
        // address.
        await context.route(provider, (there) => there.fulfill(leadTo(back, 1000)));
        await route.fulfill(leadTo(provider));
      },
      { times: 1 },
    );
    await signInThere();
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const [asked] = await domain.journal('GET v1/DomainSettings/Module');
    expect(asked).toMatchObject({ user: learner.UserCode, verdict: 'ok' });
  });
});

test.describe('an organisation whose own service has the last word', () => {
  test.use({
    organisation: { switches: { txtAuthenticationWebServiceUrl: 'https://its.example' } },
  });

  test('lets in whom that service accepts, and keeps nothing of others', async ({
    page,
    domain,
  }) => {
    // Sets what the organisation's service will say from now on, until the next call of this.
    const answer = (text: string) => domain.change({ data: { outsideService: { answer: text } } });
    await answer('You Donot have Access to login.');
    await page.goto('/');
    await type(page, learner.UserCode, learner.password);
    await expect(page.getByRole('alert')).toContainText(texts.DONOTHAVEACCESS);
    // The password was typed and sent, but a refusal must leave none of it in the browser.
    expect(await stored(page, 'UserPassWord')).toBeNull();
    await answer('User Does not Exist. Please check your login details.');
    await type(page, learner.UserCode, learner.password);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });
});

test.describe('an account that must choose a new password', () => {
  // This mark on the account sends the learner to the page for a new password instead of into the
  // app.
  test.use({ organisation: { users: [{ ...learner, NeedToRegister: 1 }] } });

  test('comes to that page without a session, and leaves nothing behind', async ({ page }) => {
    await page.goto('/');
    await type(page, learner.UserCode, learner.password);
    await expect(page).toHaveURL(/changepassword/);
    // Name and password were right, and still nobody counts as signed in until a new password is
    // chosen.
    expect(await stored(page, 'hasLoggedIn')).toBeNull();
    await page.goto('/logout');
    await expect(userField(page)).toBeVisible();
    // Checked only after /logout; what the page for the new password holds until then isn't tested
    // here.
    expect(await stored(page, 'UserPassWord')).toBeNull();
  });
});

test.describe('an organisation with pages for everybody', () => {
  // With these two settings the bare address leads to a page that needs no sign-in, as the first
  // step below shows.
  const switches = { rbtInterface: 'LXP', txtLandingPageDefaultURL: 'b2caboutus' };
  test.use({ organisation: { switches } });

  test('lets visitors go back to them from the sign-in page', async ({ page }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/b2caboutus/);
    await page.goto('/login');
    await expect(userField(page)).toBeVisible();
    await page.getByRole('button', { name: texts.WITHOUTSIGNIN }).click();
    await expect(page).toHaveURL(/b2caboutus/);
  });
});

test.describe('an intranet that shows the sign-in page in a frame', () => {
  // The frame shows the app's own start address, so page and frame have the same origin.
  const frame = '<iframe src="/" width="900" height="700"></iframe>';
  test.use({ organisation: { data: { files: { 'intranet.html': frame } } } });

  test('is not taken for Microsoft Teams', async ({ page, domain, expectProblem }) => {
    // Being in a frame makes the app try Microsoft Teams first. Its complaint is expected, and the
    // form has to come up all the same.
    expectProblem(/Microsoft Teams|ERR_/);
    await page.goto(`/assets/${domain.id}/intranet.html`);
    const heading = page.frameLocator('iframe').getByRole('heading', { name: texts.SIGNIN });
    await expect(heading).toBeVisible();
  });
});

test.describe('an organisation that wants data of everybody', () => {
  // Builds an entry in the shape in which the server keeps it, for the starting data as well as
  // for the expected result.
  const city = (UserMasterData_Name: string) => ({ UserMaster_Name: 'City', UserMasterData_Name });
  // Two things are lacking: the city is only a '-', which counts as not given, and the team is
  // empty. The server has a list for the city, so people choose it; for the team it has none, so
  // they type.
  test.use({
    organisation: {
      users: [{ ...learner, UserMasters: [city('-')], Team: '' }],
      switches: { rbtMissingInfoPopUp: 'Yes', chkUserMastersOnRegistration: ['City', 'Team'] },
      data: { masters: { City: ['Lisbon', 'Pune'] } },
    },
  });

  test('asks for what a learner lacks, once', async ({ page, domain, signIn }) => {
    await signIn();
    await expect(page).toHaveURL(/\/b2b\/masterdata/);
    await page.getByRole('button', { name: texts.MASTERDATASAVE }).click();
    // One message for each of the two, with the cursor in the first.
    await expect(page.getByText(texts.MASTERDATAMISSING)).toHaveCount(2);
    await expect(page.getByLabel('City')).toBeFocused();
    await page.getByLabel('City').selectOption('Pune');
    // Comma and hash come out as hyphens, so this is kept as 'Blue- City-Lisbon'. The typed text
    // stays one entry and can't pass for a second city, which the comparison of the whole list
    // below confirms.
    await page.getByLabel('Team').fill('Blue, City#Lisbon');
    await page.getByRole('button', { name: texts.MASTERDATASAVE }).click();
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const [{ UserMasters }] = await domain.data<[{ UserMasters: unknown }]>('users');
    expect(UserMasters).toEqual([
      city('Pune'),
      { UserMaster_Name: 'Team', UserMasterData_Name: 'Blue- City-Lisbon' },
    ]);

    // Nothing is lacking any more, so the page sends the learner on even when it is asked for by
    // its address.
    await page.goto('/b2b/masterdata');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });

  test('keeps nobody from any other page when its server does not take it', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/500|Http|Timeout/);
    // Without `times` this holds for the whole test, so saving can't succeed however often it is
    // tried.
    await domain.answer('POST v1/User/EditProfile', { status: 500 });
    // The request arrives and is written down in the journal, but no answer comes back.
    await domain.answer('GET v1/Organisation/Masterdata', { lost: 'answer' });
    // Has to be installed before the sign-in, so that the timers that the app sets for its
    // requests run on this clock.
    await page.clock.install();
    await signIn();
    // Both requests must be under way before the clock moves, because a timer set after the jump
    // would not be shortened by it.
    await expect.poll(() => domain.journal('GET v1/Organisation/Masterdata')).toHaveLength(2);
    await page.clock.fastForward(10_000);
    // Nobody waits for a list that doesn't come.
    await page.getByLabel('City').fill('Pune');
    await page.getByLabel('Team').fill('Blue');
    await page.getByRole('button', { name: texts.MASTERDATASAVE }).click();
    await expect(page.getByText(texts.MASTERDATAFAILED)).toBeVisible();
    // Neither the menu nor, below, an address typed by hand leads back to the form: data that
    // can't be saved must not lock people out.
    await page.getByRole('navigation', { name: 'Menu' }).getByText('Courses').click();
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    await page.goto('/b2b/report');
    await expect(page).toHaveURL(/\/b2b\/report/);
  });

  test('lets them in at the next press when its server has said nothing', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/Timeout/);
    const call = 'POST v1/User/EditProfile';
    await page.clock.install();
    await signIn();
    await page.getByLabel('City').selectOption('Pune');
    await page.getByLabel('Team').fill('Blue');
    // Only the first attempt stays without an answer.
    await domain.answer(call, { lost: 'answer', times: 1 });
    const save = page.getByRole('button', { name: texts.MASTERDATASAVE });
    await save.click();
    // Waits until the request has reached the server. If the clock moved earlier, the time limit
    // might not be running yet.
    await expect.poll(() => domain.journal(call)).toHaveLength(1);
    await page.clock.fastForward(30_000);
    await expect(page.getByText(texts.MASTERDATAFAILED)).toBeVisible();
    // The entries are still in the form, so another press is enough. This time the server's own
    // answer comes back.
    await save.click();
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });
});

test('signing out keeps the remembered learner and an undelivered course result', async ({
  page,
  context,
  domain,
}) => {
  await page.goto('/');
  await page.getByLabel(texts.REMEMBERME).check();
  await type(page, learner.UserCode, learner.password);
  await expect(page).toHaveURL(/\/b2b\/elearn/);
  // Stands for a result that couldn't be sent. Losing it at the sign-out would cost the learner
  // the score.
  const result = JSON.stringify({ communicationid: 7, obj: { 'cmi.core.score.raw': '80' } });
  await page.evaluate((text) => {
    localStorage.setItem('UserKeyValues', text);
    // A partner's name that can't be decoded keeps nobody in.
    localStorage.setItem('tp', '50%');
  }, result);
  await page.goto('/logout');

  // Both fields are filled because "remember me" was ticked, though the session itself is gone.
  await expect(userField(page)).toHaveValue(learner.UserCode);
  await expect(passwordField(page)).toHaveValue(learner.password);
  const devices = await domain.journal('POST v1/Communication/ActivateCommunicationDeviceInfo_v2');
  // The expected list is made as long as the real one, so this holds for any number of calls: each
  // must carry the learner's name. Calls made after the name was wiped would show up here.
  expect(devices.map(({ user }) => user)).toEqual(devices.map(() => learner.UserCode));
  // Two empty lists are equal as well, so the comparison above needs at least one call.
  expect(devices.length).toBeGreaterThan(0);
  expect(await stored(page, 'hasLoggedIn')).toBeNull();
  // Compared as text, so not even the form of the stored result may change.
  expect(await page.evaluate(() => localStorage.getItem('UserKeyValues'))).toBe(result);
  const cookies = await context.cookies();
  // Satisfied if the cookie is gone and also if it is merely empty.
  expect(cookies.find(({ name }) => name === 'x-s-uuid')?.value).toBeFalsy();
  await page.goto('/b2b/elearn');
  await expect(page).toHaveURL(/\/login/);
});

test('signing out reaches every page of the learner, those that were left too', async ({
  page,
  context,
  signIn,
  expectProblem,
}) => {
  // A page that is still loading may ask for its data between the sign-out and its own new start.
  expectProblem(/signed as nobody|401/);
  await signIn();
  const otherTab = await context.newPage();
  await otherTab.goto('/logout');
  // The first page was not touched: the sign-out in the other tab has to reach it.
  await expect(userField(page)).toBeVisible();

  await signIn();
  // Tests run without the browser's memory of pages, which keeps only those that are at rest.
  await page.goto('/b2b/elearn', { waitUntil: 'networkidle' });
  // Plays a page that is put aside and brought back by the "back" button. A page gets no storage
  // event for changes that it makes itself, so it can learn of the lost session only from
  // `pageshow`, and has to look for itself then. All three steps must happen in this order and in
  // one document.
  await page.evaluate(() => {
    dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
    localStorage.clear();
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  });
  await expect(userField(page)).toBeVisible();
});

test.describe('an organisation with company codes', () => {
  test.use({ organisation: { switches: { rbtDisplayCouponCode: 'Yes' } } });

  test('lets in with one that it knows, and names it until somebody comes without', async ({
    page,
    domain,
  }) => {
    const coupon = { couponCode: 'HARBOUR27', couponBranding: { logo: '' }, couponObjects: [] };
    await domain.change({ data: { coupons: [coupon] } });
    // Lists the company named by each call so far, the oldest first, so a comparison also shows
    // how many calls there were.
    const companies = async () =>
      (await domain.journal('GET v1/DomainSettings/Module')).map(
        (call) => call.headers['couponcode'],
      );
    await page.goto('/');
    await page.getByRole('button', { name: texts.HAVECOMPANYCODE }).click();
    // One that the organisation doesn't know. The password beside it is right, so only this code
    // can be what keeps the learner out.
    await page.getByLabel(texts.COUPONCODE, { exact: true }).fill('HARBOR');
    await type(page, learner.UserCode, learner.password);
    await expect(page.getByText(texts.INVALIDCOUPON)).toBeVisible();
    await expect(page.getByLabel(texts.COUPONCODE, { exact: true })).toBeFocused();
    expect(await domain.journal('POST v1/User/Signin_v2')).toHaveLength(0);
    await page.getByLabel(texts.COUPONCODE, { exact: true }).fill(coupon.couponCode);
    await page.getByLabel(texts.REMEMBERME).check();
    // Name and password are still in the form after the refusal, so only the code had to be typed
    // again.
    await passwordField(page).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    expect(await companies()).toEqual([coupon.couponCode]);

    await page.goto('/logout');
    await type(page, learner.UserCode, learner.password);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    // The second call names no company. "Remember me" keeps the person, but the code must not stay
    // for whoever comes without one.
    expect(await companies()).toEqual([coupon.couponCode, '']);
  });

  test('fills in the one of the address', async ({ page, expectProblem }) => {
    await page.goto('/');
    await expect(userField(page)).toBeVisible();
    // Any text that the client has enciphered will do, such as the organisation's address.
    const coupon = await page.evaluate(() => localStorage.getItem('2') ?? '');
    expectProblem(/coupon of this address/);
    // Encoded, because the text may contain characters that have a meaning of their own in an
    // address.
    await page.goto(`/?couponcode=${encodeURIComponent(coupon)}`);
    // The field shows readable text, so the client has deciphered the address's parameter before
    // filling it in.
    await expect(page.getByLabel(texts.COUPONCODE)).toHaveValue(/\.example/);
  });
});

test.describe('an organisation with a captcha', () => {
  test.use({ organisation: { switches: { rbtIsCaptchaApplicable: 'Yes' } } });

  test('draws another one after each refusal', async ({ page, domain }) => {
    // Called before the page opens. What it returns reads the characters that are drawn at the
    // moment of each call.
    const drawn = await drawnCaptcha(page);
    const captcha = page.getByLabel(texts.CAPTCHALABEL);

    await page.goto('/');
    await captcha.fill('wrong');
    await type(page, learner.UserCode, 'wrong');
    await expect(page.getByText(texts.INVALIDCAPTCHA)).toBeVisible();
    // Captcha and password are both wrong, but the captcha is checked first and nothing is sent.
    expect(await domain.journal('POST v1/User/Signin_v2')).toHaveLength(0);

    // Read only now, since the refusal before has already replaced the first drawing.
    const first = await drawn();
    await captcha.fill(first);
    await type(page, learner.UserCode, 'wrong');
    await expect(page.getByRole('alert')).toContainText(texts.login_fail.trim());
    // Polled, because the new drawing may come a moment after the message. An old captcha that
    // stayed valid would allow guessing password after password.
    await expect.poll(drawn).not.toBe(first);

    await captcha.fill(await drawn());
    await type(page, learner.UserCode, learner.password);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });

  test('reads it aloud to whoever signs in by keyboard and ear', async ({ page }) => {
    await page.addInitScript(() => {
      // Replaces the voice before the app's scripts run and leaves the spoken text in an attribute
      // of the page, where the test can read it.
      speechSynthesis.speak = ({ text }) => (document.documentElement.dataset['said'] = text);
    });
    await page.goto('/');
    await userField(page).fill(learner.UserCode);
    await passwordField(page).fill(learner.password);
    await page.getByRole('button', { name: texts.CAPTCHALISTEN }).press('Enter');
    const said = await page.locator('html').getAttribute('data-said');
    // Turns speech back into characters: "capital A, b, 7" becomes "Ab7". The capitals must be
    // spoken, or a listener couldn't tell them from small letters.
    const heard = said!.replaceAll('capital ', '').replaceAll(', ', '');
    expect(heard).toHaveLength(6);
    expect(await violations(page)).toEqual([]);
    // Typing what was heard, and getting in with it below, proves that the voice says what the
    // picture shows.
    await page.getByLabel(texts.CAPTCHALABEL).fill(heard);
    // Enter there sends nothing.
    await page.getByLabel(texts.CAPTCHALABEL).press('Enter');
    await page.getByRole('button', { name: texts.SIGNIN, exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });
});

test.describe('an organisation of two languages', () => {
  test.use({
    organisation: {
      switches: { rbtShowLanguageDropdown: 'Yes', txtProjectTitle: 'Bright Harbour' },
      data: {
        languages: [
          { Language_Name: 'English', Language_Code: 'en', Ref_Language_ID: 1 },
          { Language_Name: 'العربية', Language_Code: 'ar', Ref_Language_ID: 2 },
        ],
      },
    },
  });

  test('changes the whole page at once, and is easy on everybody', async ({
    page,
    expectProblem,
  }) => {
    expectProblem(/ar\.json|ERR_FAILED/);
    await page.goto('/');
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    expect(await violations(page)).toEqual([]);
    const list = page.getByLabel(texts.LANGUAGE);
    // A page that stays in its language says so in the list, too.
    await page.route('**/i18n/ar.json', (route) => route.abort(), { times: 1 });
    // The file with the texts fails to load this once, so the page keeps its language and reports
    // it in a dialog.
    await list.selectOption('العربية');
    await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
    await expect(list).toHaveValue('en');
    // The route was good for one request, so the same choice succeeds now without loading the page
    // again.
    await list.selectOption('العربية');
    await expect(page.getByRole('heading', { name: 'تسجيل الدخول' })).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
    await page.reload();
    // The choice outlasts a new start of the page.
    await expect(page.getByRole('heading', { name: 'تسجيل الدخول' })).toBeVisible();
  });

  test('a company in Arabic greets people so, and lets them read English', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/logo\.png/);
    await domain.change({
      switches: { ddlSelectDefaultLanguage: 'العربية', brTopLeftLogo: '/assets/logo.png' },
    });
    await page.goto('/');
    await expect(page.getByRole('heading', { name: 'تسجيل الدخول' })).toBeVisible();
    // Found by its element, because its label is in Arabic at first and in English later.
    const choice = page.locator('app-language-choice select');
    await expect(choice).toHaveValue('ar');
    // The logo's file is missing.
    await expect(page.locator('section').getByText('Bright Harbour')).toBeVisible();
    await choice.selectOption('English');
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    await expect(choice).toHaveValue('en');
  });

  test("a region speaks its language, and English stands in for what isn't translated", async ({
    page,
    domain,
  }) => {
    // 'es-eu' has no texts of its own and falls back to Spanish; for 'ma' there is nothing nearer
    // than English.
    for (const [code, heading] of [
      ['es-eu', spanish.SIGNIN],
      ['ma', texts.SIGNIN],
    ] as const) {
      await domain.change({
        switches: { ddlSelectDefaultLanguage: code },
        data: { languages: [{ Language_Name: code, Language_Code: code, Ref_Language_ID: 3 }] },
      });
      await page.goto('/');
      await expect(page.getByRole('heading', { name: heading })).toBeVisible();
      // Otherwise the second round would begin with the language that the first one has left in
      // the browser.
      await page.evaluate(() => localStorage.clear());
    }
  });
});

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('"back" leaves the app from the sign-in page, once confirmed', async ({ page, device }) => {
    // Used up from the front: the first question is answered with no, the second with yes. With
    // none left, `shift` gives undefined, which counts as no.
    const answers = [false, true];
    page.on('dialog', (dialog) => (answers.shift() ? dialog.accept() : dialog.dismiss()));
    await page.goto('/');
    await expect(userField(page)).toBeVisible();
    await device.pressBack();
    // The question was refused, so the app must not have told the phone to close it.
    expect(await device.asked()).not.toContain('exit');
    await device.pressBack();
    await expect.poll(() => device.asked()).toContain('exit');
  });
});

test.describe('people whose names are written in any script', () => {
  // They differ in how hard they are to encode: 'zoë' fits into one byte per letter but not into
  // ASCII, 'Łukasz', 'Иван', '李' and 'محمد' don't fit into single bytes, and the fox takes two
  // units of a JavaScript string. A step that expects one byte per character would spoil some of
  // them.
  const codes = ['Łukasz', 'Иван', '李', 'محمد', 'fox🦊', 'zoë'];
  const coupon = { couponCode: 'ŁÓDŹ', couponBranding: { logo: '' }, couponObjects: [] };
  // Numbers begin at 1, since `at` counts from 0.
  test.use({
    organisation: {
      users: codes.map((UserCode, at) => ({ ...learner, id: at + 1, UserCode })),
      data: { coupons: [coupon] },
    },
  });

  test('come in by their own user code, with a coupon of their town', async ({
    page,
    domain,
    signIn,
  }) => {
    for (const code of codes) {
      await page.goto(`/?couponcode=${enciphered(coupon.couponCode)}`);
      // Waits until the page has taken in its address; signing in earlier could overtake it and
      // leave the coupon out.
      await expect.poll(() => page.evaluate(() => localStorage.getItem('13'))).toBeTruthy();
      await signIn(code);
      await expect(page.getByRole('heading', { level: 1, name: 'Courses' })).toBeVisible();
      const askers = async () =>
        (await domain.journal('GET v1/courses/CourseListWithTopic')).map((call) => [
          call.user,
          call.headers['couponcode'],
        ]);
      // Name and coupon are compared as a pair, so both must have arrived intact in one and the
      // same call.
      await expect.poll(askers).toContainEqual([code, coupon.couponCode]);
      // Ends the session without a sign-out and clears the way for the next person in the list.
      await page.evaluate(() => localStorage.clear());
    }
  });
});

test('a learner without modules begins at the start page', async ({ page, domain, signIn }) => {
  // Without modules there is no course page to begin with, so the usual first address wouldn't do.
  await domain.change({ data: { modules: [] } });
  await signIn();
  await expect(page).toHaveURL(/\/b2b\/index$/);
  await expect(page.getByText("This page isn't available")).toBeHidden();
});

test('a browser without room for the session says so, and so does the start', async ({
  page,
  expectProblem,
}) => {
  expectProblem(/STORE_FULL|QuotaExceeded/);
  await page.goto('/');
  await expect(userField(page)).toBeVisible();
  const fill = () =>
    page.evaluate(() => {
      // Tries 4,194,304 characters first and then half as many each time, down to one. Each piece
      // that fits stays under a key of its own. With room for 5,000,000, say, the first fits, the
      // next two don't, and the fourth, of 524,288, does again. What is left in the end is too
      // little for a session.
      for (let size = 2 ** 22; size >= 1; size /= 2) {
        // A full store throws. The loop must go on from there, because a smaller piece may still
        // fit.
        try {
          localStorage.setItem(`other ${size}`, 'x'.repeat(size));
        } catch {
          // As much as there is room for.
        }
      }
    });
  // Only after the form is there, so that the app itself could start and the failure falls to the
  // sign-in.
  await fill();
  await type(page, learner.UserCode, learner.password);
  await expect(page.getByText(texts.STORE_FULL_TEXT)).toBeVisible();
  // The organisation has to be loaded anew, while the browser is still open.
  await page.evaluate(() => {
    // `Object.keys` gives a list made beforehand, so removing entries on the way skips none.
    for (const key of Object.keys(localStorage)) {
      if (key !== 'closeTime') localStorage.removeItem(key);
    }
  });
  // Removing the entries has made room, which has to be filled again before the page starts anew.
  await fill();
  await page.reload();
  await expect(page.getByText(texts.STORE_FULL_TEXT)).toBeVisible();
});
