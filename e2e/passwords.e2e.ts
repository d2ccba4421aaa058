/*
 * Drives the pages on which a password is replaced: after forgetting it, when the sign-in demands
 * it, as a signed-in learner, and through a mailed link. Small helpers find fields by their
 * English labels and follow the usual course of a page: name the user, type the code, choose the
 * password twice. The users live in a test domain that a test sets up through test.use or
 * domain.change, and its stored data is read back where the page can't prove whose password
 * changed. The helpers submit without waiting for an outcome, so the tests check what comes next
 * before going on.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import registrationFields from '../test-lms/demo/registrationFields.json' with { type: 'json' };
import { base64, domainKey, encipher } from '../test-lms/ciphers';
import type { Domain as StoredDomain } from '../test-lms/domain';
import { violations } from './accessibility';
import { type Domain, expect, learner, test } from './fixture';

/**
 * Spreads the learner, so that the two differ in nothing but the fields named here. The tests need
 * a second person to see that a change stays with one account and that a stranger's name is
 * refused.
 */
const colleague = {
  ...learner,
  id: 2,
  UserCode: 'noor',
  password: 'Other-word2',
  Email: 'noor@test.example',
};
/**
 * Twelve characters with one digit: enough for the rule of eight with a digit, and too long where
 * six are the limit. Changing it can upset both tests.
 */
const newPassword = 'Fresh-start3';

const userField = (page: Page) => page.getByRole('textbox', { name: texts.USERNAMEEMAILID });
const codeField = (page: Page) => page.getByLabel(texts.CODE, { exact: true });
/**
 * Without exact, Playwright also matches a label that merely contains the text, whatever its case.
 * The pages show several password fields at once, and an action on a locator that finds more than
 * one fails.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });

/**
 * Returns right after Enter, whether the sign-in succeeds or not. That lets the tests use it for
 * refused passwords, too, but the caller must wait for the result.
 */
async function signIn(page: Page, user: string, password: string) {
  await userField(page).fill(user);
  await field(page, texts.PASSWORD).fill(password);
  await field(page, texts.PASSWORD).press('Enter');
}

/**
 * The code is fetched after the page has said that one was mailed, not before. Enter then submits
 * it, and the caller checks which step follows.
 */
async function typeCode(page: Page, domain: Domain) {
  await expect(page.getByText(texts.OTP_TO_EMAIL)).toBeVisible();
  await expect(codeField(page)).toBeFocused();
  await codeField(page).fill(await domain.lastCode());
  await codeField(page).press('Enter');
}

/**
 * Leave out the second value and both fields get the same one. Two values provoke the mismatch, as
 * 'Fresh-start3' with 'Fresh-start4' does.
 */
async function choose(page: Page, first: string, second = first) {
  await field(page, texts.NEWPASSWORD).fill(first);
  await field(page, texts.REPEATPASSWORD).fill(second);
  await field(page, texts.REPEATPASSWORD).press('Enter');
}

/**
 * Looks the user up by UserCode, because some of the users here share a mail address. The data is
 * read anew at each call, and an unknown code makes the test fail with a TypeError.
 */
const passwordOf = async (domain: Domain, { UserCode }: { UserCode: string }) =>
  (await domain.data<(typeof learner)[]>('users')).find((user) => user.UserCode === UserCode)!
    .password;

test.describe('a forgotten password', () => {
  // The pattern wants a digit somewhere and at least eight characters. 'short' has five and no
  // digit, so it is turned down, while 'Fresh-start3' passes.
  const rules = { rbtIsForgotPasswordAllowed: 'Yes', txtPasswordValidator: '^(?=.*\\d).{8,}$' };
  test.use({ organisation: { users: [learner, colleague], switches: rules } });

  test('is replaced in three steps, and each slip has its own words', async ({ page, domain }) => {
    await page.goto('/login');
    await page.getByRole('link', { name: texts['Forgot Password'] }).click();
    await expect(userField(page)).toBeFocused();
    expect(await violations(page)).toEqual([]);
    await userField(page).fill('nobody@test.example');
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.EMAILDOESNOTEXIST);
    // The space in front is deliberate: the address has to be found in spite of it.
    await userField(page).fill(` ${learner.Email}`);
    await userField(page).press('Enter');
    await expect(page.getByText(texts.OTP_TO_EMAIL)).toBeVisible();
    // A wrong code must leave the page on this step, since the right one goes into the same field
    // next.
    await codeField(page).fill('12');
    await codeField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.OTPENTEREDISINVALID);
    await typeCode(page, domain);
    await expect(field(page, texts.NEWPASSWORD)).toBeFocused();
    await choose(page, 'short');
    await expect(page.getByText(texts.PASSWORDAGAINSTRULE)).toBeVisible();
    await choose(page, newPassword, 'Fresh-start4');
    await expect(page.getByText(texts.PASSWORD_NOTMATCHED)).toBeVisible();
    await choose(page, learner.password);
    await expect(page.getByRole('alert')).toContainText(texts.CANNOTSETOLDPASSWORD);
    expect(await violations(page)).toEqual([]);
    // Whoever takes too long over it needs another code, but no other password.
    await domain.change({ data: { proven: {} } });
    // The spaces around the password are typed on purpose. The sign-in further down uses the bare
    // one, so they must not become part of what is stored.
    await choose(page, ` ${newPassword} `);
    await expect(page.getByRole('alert')).toContainText(texts.CODETOOLATE);
    await page.getByRole('button', { name: texts.RESENDCODE }).click();
    await typeCode(page, domain);
    // This stands for a moment only, in which a busy machine may not look: the page itself waits for it.
    const isChanged = page.waitForFunction(
      (text) => document.querySelector('h1')?.textContent?.includes(text),
      texts.PASSWORD_CHANGED,
    );
    // The password isn't typed again after the second code: what stood in both fields before has
    // to be still there for this click.
    await page.getByRole('button', { name: texts.SAVENEWPASSWORD }).click();
    await isChanged;
    // The old password is tried first and has to fail. A sign-in with the new one alone wouldn't
    // show that the old one has stopped working.
    await signIn(page, learner.UserCode, learner.password);
    await expect(page.getByRole('alert')).toBeVisible();
    await signIn(page, learner.UserCode, newPassword);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    expect(await passwordOf(domain, colleague)).toBe(colleague.password);
  });

  test('is given up by "back", and the sign-in stands at its own address', async ({ page }) => {
    await page.goto('/login');
    await page.getByRole('link', { name: texts['Forgot Password'] }).click();
    await expect(page.getByRole('heading', { name: texts['Forgot Password'] })).toBeVisible();
    await userField(page).fill(learner.Email);
    await userField(page).press('Enter');
    await expect(codeField(page)).toBeFocused();
    // One step back from the code must reach the sign-in with its password field, not the earlier
    // question about the user.
    await page.goBack();
    await expect(field(page, texts.PASSWORD)).toBeVisible();
    await expect(page).toHaveURL(/\/login/);
  });
});

test.describe('whoever is sent to choose another password', () => {
  // Both are sent to change their password, but for different reasons: the learner still knows a
  // valid one and proves it, while the colleague's has expired and a code takes its place.
  const users = [
    { ...learner, NeedToRegister: 1 },
    { ...colleague, Message: 'PasswordExpired' },
  ];
  test.use({ organisation: { users, switches: { rbtShowChangePassword: 'Yes (4 Field)' } } });

  test('changes their own, by the first one or by a code', async ({ page, domain }) => {
    await page.goto('/login');
    await signIn(page, learner.UserCode, learner.password);
    await expect(page.getByText(texts.PASSWORD_OWN_FIRST)).toBeVisible();
    await expect(userField(page)).toHaveValue(learner.Email);
    // The colleague exists in this organisation, so the refusal shows that the page compares the
    // name with whoever signed in, not merely with the list of users.
    await userField(page).fill(colleague.UserCode);
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.INVALID_USER);
    await userField(page).fill(learner.UserCode);
    await userField(page).press('Enter');
    await field(page, texts.CURRENT_PASSWORD).fill('wrong');
    await choose(page, newPassword);
    await expect(page.getByText(texts.CURRENTPASSWORDINCORRECT)).toBeVisible();
    await field(page, texts.CURRENT_PASSWORD).fill(learner.password);
    await choose(page, newPassword);
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    // Has to be checked before the colleague's turn, which does ask for a code. Up to here the
    // present password alone was proof enough.
    expect(await domain.journal('POST v1/User/RequestOTP')).toHaveLength(0);
    expect(await passwordOf(domain, learner)).toBe(newPassword);

    // An expired one lets nobody in: a code proves who they are, and nothing is left of the first.
    await signIn(page, colleague.UserCode, colleague.password);
    await expect(page).toHaveURL(/changepassword/);
    await expect(page.getByText(texts.PASSWORD_HAS_EXPIRED)).toBeVisible();
    // The same field was filled with the learner's address a moment ago in this browser, so an
    // empty one shows that nothing was carried over.
    await expect(userField(page)).toHaveValue('');
    await userField(page).fill(colleague.Email);
    await userField(page).press('Enter');
    await typeCode(page, domain);
    await expect(field(page, texts.CURRENT_PASSWORD)).toBeHidden();
    await choose(page, 'Another-one5');
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    await signIn(page, colleague.UserCode, 'Another-one5');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });
});

test('a rule for new passwords keeps nobody out who has no mailbox for a code', async ({
  page,
  domain,
}) => {
  // The pattern asks for a capital and at least twelve more characters, thirteen in all.
  // 'Other-word2' has eleven and '2468' no capital, so both break it. The colleague, who has a
  // mailbox, is stopped, and the learner without one is let in.
  await domain.change({
    users: [{ ...learner, password: '2468', Email: '' }, colleague],
    switches: { txtPasswordValidator: '^[A-Z].{12,}$' },
  });
  await page.goto('/login');
  await signIn(page, colleague.UserCode, colleague.password);
  await expect(page.getByText(texts.PASSWORD_TOO_WEAK)).toBeVisible();
  await page.goto('/login');
  await signIn(page, learner.UserCode, '2468');
  await expect(page).toHaveURL(/\/b2b\/elearn/);
});

test.describe('a signed-in learner', () => {
  const switches = { txtAuthenticationWebServiceUrl: 'https://its.example' };
  test.use({ organisation: { users: [learner, colleague], switches } });

  test('changes the password here and in the organisation’s own service, or in neither', async ({
    page,
    domain,
    signIn: enter,
    expectProblem,
  }) => {
    expectProblem(/PasswordManagement/);
    // A log record that leaves while the server changes the password still bears the old one.
    expectProblem(/Admin\/Logging/);
    // A function and not a value, because the password held by the outside service is compared
    // twice, after the failed attempt and after the good one.
    const service = async () =>
      (await domain.data<{ passwords: Record<string, string> }>('outsideService')).passwords[
        learner.UserCode
      ];
    await enter();
    await page.goto('/b2b/passwordmanagement/changepassword');
    await expect(userField(page)).toHaveValue(learner.Email);
    await userField(page).fill(colleague.Email);
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.INVALID_USER);
    await userField(page).fill(learner.Email);
    await userField(page).press('Enter');
    await typeCode(page, domain);
    // Fails a single time, so that the second attempt below goes through. It follows without
    // another code: the first one must survive the failure.
    await domain.answer('POST v1/User/PasswordManagement', { status: 500, times: 1 });
    await choose(page, newPassword);
    await expect(page.getByRole('alert')).toContainText(texts.TECHNICALISSUE);
    // Both places are compared together. After the 500 both must hold the old password and after
    // the retry both the new one; a change in one place alone fails the test.
    expect([await service(), await passwordOf(domain, learner)]).toEqual([
      learner.password,
      learner.password,
    ]);
    await choose(page, newPassword);
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    expect([await service(), await passwordOf(domain, learner)]).toEqual([
      newPassword,
      newPassword,
    ]);
  });
});

test('the link of a welcome mail leads to a first password, a damaged one further', async ({
  page,
  domain,
}) => {
  // The cast lets a single property pass for a whole domain. That holds as long as domainKey reads
  // nothing but the secret.
  const key = domainKey({ apiSecretKey: domain.apiSecretKey } as StoredDomain);
  const link = base64(encipher(key, learner.Email));
  // Nine characters are cut off the end, as happens to a link that a mail program breaks. The page
  // must say so and offer another way to a password.
  await page.goto(`/setnewpassword/${link.slice(0, -9)}`);
  await expect(page.getByRole('alert')).toContainText(texts.LINKDAMAGED);
  await expect(page.getByRole('link', { name: texts['Forgot Password'] })).toBeVisible();
  await page.goto(`/setnewpassword/${link}`);
  // The link names the person but doesn't replace the code, which is still asked for before a
  // password can be chosen.
  await typeCode(page, domain);
  await choose(page, newPassword);
  await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
  await signIn(page, learner.UserCode, newPassword);
  await expect(page).toHaveURL(/\/b2b\/elearn/);
});

test.describe('an organisation with sign-in fields of its own', () => {
  // Shares the learner's mail address and password with the guest below, and differs in id, code
  // and phone number. The address alone therefore can't tell which of the two is meant.
  const twin = { ...learner, id: 3, UserCode: 'kim', MobileNumber: '+4915550103' };
  const guest = { ...learner, MobileNumber: '+4915550101' };
  const staff = {
    ...colleague,
    UserMasters: [{ UserMaster_Name: 'UserType', UserMasterData_Name: 'Staff' }],
  };
  test.use({
    organisation: {
      users: [guest, staff, twin],
      switches: {
        rbtIsNewSignup: 'Yes',
        rbtIsForgotPasswordAllowed: 'Yes',
        txtPasswordValidator: '',
        txtLoginUsernameWatermarkText: 'Such as +49155',
      },
      data: { registrationFields },
    },
  });
  // Waits for the learning page before it returns. The tests load another address right
  // afterwards, which could cut off a sign-in still under way.
  const enter = async (page: Page, user: string, password: string) => {
    await page.locator('#INPUT_B2B_USER_LOGIN_USERNAME').fill(user);
    await field(page, texts.PASSWORD).fill(password);
    await field(page, texts.PASSWORD).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  };

  test('tells people apart who share an address, and sets one password alone', async ({
    page,
    domain,
  }) => {
    await page.goto('/login');
    await page.locator('#m_login_forget_password').click();
    // The sign-in page has such a field, too.
    await expect(page.getByRole('heading', { name: 'Forgot password?' })).toBeVisible();
    await userField(page).fill(guest.Email);
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.MOBILENUMBERWORKSTOO);
    await userField(page).fill(twin.MobileNumber);
    await userField(page).press('Enter');
    await typeCode(page, domain);
    await expect(page.getByText(texts.SIXCHARACTERSATMOST)).toBeVisible();
    // Twelve characters are over the limit of six. The refused password must stay in its field,
    // with the focus there, and 'Six-66' with exactly six then passes.
    await choose(page, newPassword);
    await expect(field(page, texts.NEWPASSWORD)).toHaveValue(newPassword);
    await expect(field(page, texts.NEWPASSWORD)).toBeFocused();
    await choose(page, 'Six-66');
    await expect(page).toHaveURL(/login/);
    expect(await passwordOf(domain, twin)).toBe('Six-66');
    // The guest has the same address and had the same password as the twin, so a change made by
    // address would show here.
    expect(await passwordOf(domain, guest)).toBe(guest.password);
  });

  test('has staff give the present password, and guests a code too', async ({ page, domain }) => {
    const change = async (from: string, to: string) => {
      await field(page, texts.CURRENT_PASSWORD).fill(from);
      await choose(page, to);
    };
    await page.goto('/login');
    await enter(page, staff.Email, staff.password);
    await page.goto('/managepassword/changepassword');
    await expect(page.locator('app-base-breadcrumbs')).toContainText(texts.MYPROFILE);
    await change('wrong', newPassword);
    await expect(page.getByText(texts.CURRENTPASSWORDINCORRECT)).toBeVisible();
    await change(staff.password, newPassword);
    await expect(page.locator('#INPUT_B2B_USER_LOGIN_USERNAME')).toBeVisible();
    expect(await passwordOf(domain, staff)).toBe(newPassword);

    await enter(page, guest.MobileNumber, guest.password);
    await page.goto('/managepassword/changepassword');
    await expect(userField(page)).toHaveAttribute('placeholder', 'Such as +49155');
    // The address belongs to an existing user, but not to the guest who is signed in, so no code
    // may follow.
    await userField(page).fill(staff.Email);
    await userField(page).press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.INVALID_USER);
    await userField(page).fill(guest.MobileNumber);
    await userField(page).press('Enter');
    await typeCode(page, domain);
    // The code comes on top of the present password here, not in its place. Twelve characters are
    // accepted on this page, although the page for a forgotten password stops at six in this
    // organisation.
    await change(guest.password, 'Another-one5');
    await expect(page.locator('#INPUT_B2B_USER_LOGIN_USERNAME')).toBeVisible();
    expect(await passwordOf(domain, guest)).toBe('Another-one5');
  });
});
