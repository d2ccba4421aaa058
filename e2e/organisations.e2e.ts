/*
 * Starts the app for organisations with unlike settings and follows people from signing in to
 * signing out. Each group describes its organisation, and its phone if it has one, through
 * test.use; the fixture makes the domain from that, and tests that need a second organisation make
 * it themselves. Several groups share one small lesson and the helper that plays it and signs out,
 * so the same journey runs with a second factor, with other sign-in fields, in Arabic and behind a
 * public portal. The last group repeats the accessibility checks for several brand colours.
 */
import type { Page } from '@playwright/test';
import { type Class, uniqueId } from '../test-lms/areas/classes.ts';
import registrationFields from '../test-lms/demo/registrationFields.json' with { type: 'json' };
import arabic from '../src/assets/i18n/ar.json' with { type: 'json' };
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { violations } from './accessibility';
import { drawnCaptcha } from './captcha';
import { Domain, expect, learner, test } from './fixture';

/**
 * Robin keeps the learner's password and all other fields; only the code and the first name
 * differ.
 */
const robin = { ...learner, UserCode: 'robin', FirstName: 'Robin' };
/**
 * The variable --brand shows whether an organisation's style sheet is in force: it reads #0a6b4d
 * only after the sheet has been applied.
 */
const brand = {
  'CSS/custom/style.css': ':root { --brand: #0a6b4d }',
  'CSS/custom/responsive.css': '',
};

// The second organisation of a journey stays in the LMS: requests to it may still be on their way.

/** What people type: the first part of the organisation's address. */
const codeOf = ({ url }: Domain) => new URL(url).hostname.split('.')[0]!;

test.describe('an app for many organisations', () => {
  const domainList = ['own', 'foreign'].map((clientName) => ({
    clientName,
    domainName: `${clientName}-school`,
    domainURL: `https://${clientName}-school.example`,
  }));
  test.use({
    phone: { system: 'android', build: { isDynamicBinding: true, clientName: 'own', domainList } },
    // Both organisations live on this machine, which a page may not reach unasked.
    permissions: ['local-network-access'],
  });

  test('finds one by its code, wears its look and comes back to it', async ({
    page,
    domain,
    expectProblem,
  }) => {
    // Its style sheets are looked for before they have come.
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    // Robin is a user of this second organisation, so signing him in shows which one the app talks
    // to.
    const other = await Domain.make({ users: [robin], data: { files: brand } });
    const code = page.getByLabel(texts.ORGANISATIONCODE);
    // Custom properties are inherited, so what the sheet sets on :root can be read from the body.
    const colour = () =>
      page.evaluate(() => getComputedStyle(document.body).getPropertyValue('--brand'));

    await page.goto('/login');
    // The pattern fits both names in the build's list. If foreign-school were offered as well, the
    // locator would find two buttons and the check would fail.
    await expect(page.getByRole('button', { name: /-school/ })).toHaveText('own-school');
    await code.fill('nobody');
    await code.press('Enter');
    await expect(page.getByRole('dialog')).toContainText(texts.ORGANISATIONUNKNOWN);
    await page.getByRole('dialog').getByRole('button', { name: texts.OK }).click();
    const stored = () => page.evaluate(() => localStorage.getItem('apiurl'));
    // A code that nobody has must not leave an address in the storage.
    expect(await stored()).toBeNull();

    // Capitals and spaces around the code don't matter: for the code acme this types " ACME ",
    // which has to find the same organisation.
    await code.fill(` ${codeOf(other).toUpperCase()} `);
    await code.press('Enter');
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toBeVisible();
    await expect.poll(colour).toBe('#0a6b4d');
    // The stored address is that of the fixture's domain, although the page already wears the
    // colour of the other organisation.
    expect(await stored()).toBe(`${domain.url}/api`);

    // After the reload the sign-in form has to come without another question for the code, so the
    // choice must outlive the page.
    await page.reload();
    await page.getByLabel(texts.USERNAMEEMAILID).fill(robin.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(robin.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    // Signing out ends the session but not the choice of organisation: the form and the colour
    // stay.
    await page.goto('/logout');
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toBeVisible();
    await expect.poll(colour).toBe('#0a6b4d');

    await page.getByRole('button', { name: texts.ANOTHERORGANISATION }).click();
    await expect(code).toBeVisible();
    // Seeing the code field once isn't enough. Had the choice stayed in the storage, the reload
    // would bring the old sign-in form back.
    await page.reload();
    await expect(code).toBeVisible();
  });

  test('keeps nobody in one that has closed it', async ({ page, expectProblem }) => {
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    const other = await Domain.make({ users: [robin], data: { files: brand } });
    const code = page.getByLabel(texts.ORGANISATIONCODE);
    await page.goto('/login');
    await code.fill(codeOf(other));
    await code.press('Enter');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(robin.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(robin.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);

    const closed = { SingleMobileAppAccess: 'No', SingleMobileAppMessage: 'Closed for the summer' };
    // The organisation closes while Robin is signed in, so the app can learn of it no sooner than
    // at the reload that follows.
    await other.change({ data: { mobileAccess: closed } });
    await page.reload();
    await expect(page.getByText(closed.SingleMobileAppMessage)).toBeVisible();
    // This button is the way out for somebody whose organisation is closed, and the reload after
    // it proves that the app doesn't return there.
    await page.getByRole('button', { name: texts.ANOTHERORGANISATION }).click();
    await expect(code).toBeVisible();
    await page.reload();
    await expect(code).toBeVisible();
  });
});

test.describe('an organisation with others below it', () => {
  test.use({ organisation: { switches: { rbtIsDomainDropdown: 'Yes' } } });

  test('lets people choose theirs on the sign-in page', async ({ page, domain }) => {
    // The parent puts the new organisation below the fixture's own, which is what brings it into
    // the list on the sign-in page.
    const below = await Domain.make({ users: [robin], data: { parent: domain.id } });
    await page.goto('/login');
    // The host, with its port if there is one, is both the value and the text of an option. The
    // same strings therefore serve for choosing and for the check of the list at the end.
    const [own, other] = [domain, below].map(({ url }) => new URL(url).host);
    const organisation = page.getByLabel(texts.ORGANISATION);
    // Whoever has picked the wrong one picks again.
    for (const one of [other, own, other]) {
      await organisation.selectOption(one!);
      await expect(organisation).toHaveValue(one!);
    }
    await page.getByLabel(texts.USERNAMEEMAILID).fill(robin.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(robin.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    // And so does the next person.
    await page.goto('/logout');
    // An array makes toHaveText check number and order as well: exactly two options, the upper
    // organisation first, even though the last person signed in to the lower one.
    await expect(organisation.getByRole('option')).toHaveText([own!, other!]);
  });
});

/** All that an organisation needs to teach something. */
const lesson = {
  topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }],
  courses: [
    {
      id: 1,
      topicId: 1,
      name: 'Ways out',
      type: 'Single File Course',
      downloadURL: '/Courses/media/first-aid.png',
    },
  ],
};

/**
 * The words are a parameter because buttons are found by their visible names, which differ in the
 * Arabic journey.
 */
async function signOut(page: Page, words = texts) {
  await page.getByRole('banner').getByRole('button', { name: words.MYACCOUNT }).click();
  await page.getByRole('button', { name: words.SIGN_OUT, exact: true }).click();
}

/** From the list of courses to one that is done, and out of the app. */
async function learnAndLeave(page: Page, words = texts) {
  for (const name of ['Safety', 'Ways out']) {
    await page.getByRole('link', { name, exact: true }).click();
  }
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: words.START, exact: true }).click();
  // The course is a single picture, so opening it is all that the learner does before it must
  // count as completed. The promise can be awaited again below and gives the same window.
  await (await opened).getByRole('img').waitFor();
  // Checked while the window is still open, so completion must not depend on closing it.
  await expect(page.getByRole('article').getByText(words.COMPLETED)).toBeVisible();
  await (await opened).close();
  await signOut(page, words);
}

test.describe('a bank', () => {
  const switches = {
    rbtTwoFactorAuthentication: 'Yes',
    rbtIsCaptchaApplicable: 'Yes',
    rbtSignUp: 'No',
    ddlSignUpTemplate: '35Tolvek',
  };
  test.use({ organisation: { switches, data: { ...lesson, secondFactor: { askedHere: true } } } });

  test('teaches those alone who prove who they are', async ({ page, domain }) => {
    // Set up before the page loads, so that the captcha is not drawn unseen. The text is asked for
    // only when its field is filled.
    const drawn = await drawnCaptcha(page);
    await page.goto('/');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
    // toBeHidden also passes on a page that is still empty. It stands after the first fill, when
    // the form is certain to be there.
    await expect(page.getByRole('button', { name: texts.SIGNUP })).toBeHidden();
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(learner.password);
    await page.getByLabel(texts.CAPTCHALABEL).fill(await drawn());
    await page.getByRole('button', { name: texts.SIGNIN, exact: true }).click();
    const code = page.getByLabel(texts.CODE, { exact: true });
    // The field takes the focus once the password has been accepted; only then is the last code
    // sure to be the one for this sign-in.
    await expect(code).toBeFocused();
    await code.fill(await domain.lastCode());
    await code.press('Enter');
    await learnAndLeave(page);
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toBeVisible();
  });
});

test.describe('a school with sign-in fields of its own', () => {
  const data = { ...lesson, registrationFields };
  test.use({ organisation: { switches: { rbtIsNewSignup: 'Yes' }, data } });

  test('teaches whoever fills them in', async ({ page, signIn }) => {
    await signIn(learner.UserCode, '/');
    await learnAndLeave(page);
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
  });
});

test.describe('a shop chain that has codes for its classes alone', () => {
  // The session lasts from one minute past midnight to one minute before the next, so the test
  // needn't run at a certain hour.
  const day = new Date().toISOString().slice(0, 10);
  const session = { id: 71, name: 'Morning', start: `${day}T00:01:00`, end: `${day}T23:59:00` };
  const till: Class = {
    id: 7,
    code: 'T-7',
    name: 'At the till',
    capacity: 9,
    sessions: [session],
    trainers: [],
  };
  const data = { modules: [{ Name: 'QRCODESCANNER', path: '/qrcodescanner' }], classes: [till] };
  const switches = { rbtCompleteVersionOfLMS: 'No', chkModules: ['Qr Code Scanner'] };
  // The code holds JSON, as the scanner reads it. Its Unique_ID comes from the test LMS's own
  // function, so the two sides can't drift apart, and Batch_ID is the id of the class as text.
  const qrCode = JSON.stringify({ Unique_ID: uniqueId(till, session), Batch_ID: '7' });
  test.use({ organisation: { switches, data }, phone: { system: 'android', qrCode } });

  test('has them at hand once somebody signs in', async ({ page, signIn }) => {
    await signIn(learner.UserCode, '/');
    await page.getByRole('button', { name: texts.CLICKTOSCAN }).click();
    const answer = page.getByRole('dialog');
    await expect(answer).toContainText('At the till, Morning');
    await answer.getByRole('button', { name: texts.OK }).click();
    await signOut(page);
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toBeVisible();
  });
});

test.describe('a company in Arabic', () => {
  // The default language below is given by this name, not by its code, so the two strings have to
  // be the same.
  const languages = [{ Language_Name: 'العربية', Language_Code: 'ar', Ref_Language_ID: 2 }];
  const switches = {
    ddlSelectDefaultLanguage: 'العربية',
    tfMailTo: '12 Quay, Porto',
    txtPhone: '+351 22 010',
    chkShowPhoneOrFax: 'Phone',
  };
  test.use({ organisation: { switches, data: { ...lesson, languages } } });

  test('speaks it from the first page to the last', async ({ page, signIn }) => {
    await signIn(learner.UserCode, '/');
    // Arabic words replace the English ones key by key, and a key without a translation keeps its
    // English text.
    await learnAndLeave(page, { ...texts, ...arabic });
    await expect(page.getByRole('heading', { name: arabic.SIGNIN })).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  });

  test('shows numbers and foreign names from their first sign to the last', async ({
    page,
    signIn,
  }) => {
    await signIn(learner.UserCode, '/b2b/contact');
    for (const text of [switches.tfMailTo, switches.txtPhone]) {
      // Measures the left edges of the first and the last character. For "+351 22 010" alone in
      // its element these are the places 0 and 10. In a page that runs from right to left the
      // groups of such a number can change places, which a comparison of the text would not
      // notice.
      const [first, last] = await page.getByText(text).evaluate((element) => {
        const letters = element.firstChild as Text;
        return [0, letters.data.trimEnd().length - 1].map((at) => {
          // A range around a single character gives that character's box, where the element would
          // give the box of the whole line.
          const letter = new Range();
          letter.setStart(letters, at);
          letter.setEnd(letters, at + 1);
          return letter.getBoundingClientRect().left;
        });
      });
      // The second argument names the text in a failure, as the loop checks two.
      expect(first, text).toBeLessThan(last!);
    }
  });
});

test.describe('a fund with staff and a public portal', () => {
  const switches = { rbtBusinessModel: 'Both', txtLandingPageDefaultURL: 'b2cinvestor' };
  test.use({ organisation: { demo: 'consumers', users: [learner], switches, data: lesson } });

  test('lets its staff in from the portal, and by a link to the page that it names', async ({
    page,
    domain,
    signIn,
  }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/\/b2cinvestor$/);
    await page.getByRole('link', { name: texts.SIGNIN }).click();
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    await signIn();
    await expect(page).toHaveURL(/\/b2b\/learningpath$/);
    await page.getByRole('navigation').getByRole('link', { name: texts.ELEARN }).click();
    await learnAndLeave(page);
    // Signing out leads staff back to the portal, not to the sign-in form they came in by.
    await expect(page).toHaveURL(/\/b2cinvestor$/);

    // The query belongs to the page that was asked for, and has to survive the sign-in along with
    // the path.
    await page.goto('/b2b/report?tab=2');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(learner.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/report\?tab=2$/);
    await signOut(page);
    await expect(page).toHaveURL(/\/b2cinvestor$/);

    // The portal takes nobody for an investor who isn't one.
    await page.getByLabel(texts.EMAIL, { exact: true }).fill(learner.Email);
    await page.getByLabel(texts.EMAIL, { exact: true }).press('Enter');
    const joins = page.getByRole('dialog');
    await expect(joins.getByText("We've sent a code to")).toBeVisible();
    // The address belongs to a member of staff, so there is no M-PIN to offer. The code alone lets
    // them in, and to the staff's pages instead of the portal's.
    await expect(joins.getByRole('button', { name: texts.SIGNINWITHMPIN })).toBeHidden();
    await joins.getByLabel(texts.CODE, { exact: true }).fill(await domain.lastCode());
    await joins.getByLabel(texts.CODE, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/learningpath$/);
  });
});

// Two light colours and a dark one: words that stand out on one kind are hard to read on the
// other.
for (const colour of ['#ffd400', '#e5e7eb', '#0a2540']) {
  test.describe(`an organisation whose colour is ${colour}`, () => {
    // Only the sheet with the colour is replaced; the empty second sheet stays from the shared
    // brand.
    const files = { ...brand, 'CSS/custom/style.css': `:root { --brand: ${colour} }` };
    test.use({ organisation: { demo: true, data: { files } } });

    test(
      'has words that can be read, also on its colour',
      { tag: '@browsers' },
      async ({ page, signIn }) => {
        await page.goto('/login');
        const button = page.getByRole('button', { name: texts.SIGNIN, exact: true });
        // Without this wait the accessibility check could look at a page that has nothing on it
        // yet.
        await expect(button).toBeVisible();
        expect(await violations(page)).toEqual([]);
        // Hovering can change the button's colours, so its contrast is checked a second time.
        await button.hover();
        expect(await violations(page)).toEqual([]);
        await signIn('maya', '/b2b/classroomtraining');
        await expect(page.getByRole('button', { name: /^Accept/ })).toBeVisible();
        expect(await violations(page)).toEqual([]);
        await page.getByRole('button', { name: 'Week', exact: true }).click();
        // The calendar draws its events after the switch to the week, and their colours are what
        // the next check is about.
        await expect(page.locator('.fc-event').first()).toBeVisible();
        expect(await violations(page)).toEqual([]);
      },
    );
  });
}
