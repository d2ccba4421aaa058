/*
 * Drives the app in a browser through its ways of signing in by link: portal links, mailed links,
 * a consumer site's token and a company sign-in server. A test arranges the fake organisation
 * through the domain fixture, follows a link, then checks the address or message that results.
 * Order matters, since a change to the domain has to be in place before the visit that depends on
 * it. Several tests also read the domain's journal of requests, because the page alone doesn't
 * show who signed them or how often a call was made.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { violations } from './accessibility';
import { type Domain, expect, learner, test } from './fixture';
import { leaveResults } from './launch';

const minute = 60_000;
/**
 * Whatever isn't overridden here, the password included, stays the same as learner's.
 */
const other = {
  ...learner,
  id: 2,
  UserCode: 'noor',
  FirstName: 'Noor',
  Email: 'noor@test.example',
};
/**
 * The ids have to agree: course 7 hangs under topic 1 through topicId, and the mailed link further
 * down is built from this same pair.
 */
const topics = [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Fire' }];
const courses = [{ id: 7, topicId: 1, name: 'Using an extinguisher', type: 'Video Course' }];
const modules = [
  { Name: 'ELEARN', title: 'Courses', path: '/elearn' },
  { Name: 'LP', title: 'Paths', path: '/learningpath' },
];

/**
 * Looks just for the presence of the entry, not its content. Storage belongs to an origin, so a
 * page of the app must be open before this is called.
 */
const isSignedIn = (page: Page) => page.evaluate(() => localStorage.getItem('30') !== null);

/** Who has signed the requests so far. */
async function signers(domain: Domain) {
  // The set folds repeated requests into one entry per user. Comparing it with a set of one
  // therefore proves two things: somebody did ask, and nobody else did.
  const asked = await domain.journal('GET v1/DomainSettings/Module');
  return new Set(asked.map(({ user }) => user));
}

// Both addresses end in an incomplete percent escape, "%2" and "%", on which decodeURIComponent
// throws instead of returning text.
for (const link of ['/sso?data=abc%2', '/home?code=a%']) {
  test(`a link that was cut off says so: ${link}`, async ({ page, expectProblem }) => {
    // The pattern matches any message that isn't empty. It is announced before the visit because
    // the problem arises while the page loads.
    expectProblem(/./);
    await page.goto(link);
    // Nothing lies over it.
    await page.getByRole('button', { name: 'Back to sign-in' }).click();
    await expect(page.getByLabel('User name or email')).toBeVisible();
  });
}

test.describe('from the company portal', () => {
  test.use({ organisation: { answerTime: 100, data: { topics, courses, modules } } });

  test('each form of link leads in, and to the page that it names', async ({ page, domain }) => {
    // Four visits in one.
    test.slow();
    // Without a page the visit should end at the courses, so comeBy('provider token') expects
    // /b2b/elearn; with 'learningpath' it expects /b2b/learningpath.
    const comeBy = async (form: string, asked = '') => {
      await page.goto(`/__portal?page=${asked}`);
      await page.getByRole('link', { name: form }).click();
      await expect(page).toHaveURL(asked ? `/b2b/${asked}` : '/b2b/elearn', { timeout: 30_000 });
    };
    await comeBy('unique id');
    await comeBy('enciphered code', 'learningpath');
    await comeBy('portal token', 'learningpath');
    await comeBy('provider token');
    // After four visits by four kinds of link, one user code must account for all the signed
    // requests.
    expect(await signers(domain)).toEqual(new Set([learner.UserCode]));
  });

  test('a token leads in that was encoded twice, wherever a mail has led before', async ({
    page,
    domain,
  }) => {
    const text = 'a+b/c=';
    const passes = [{ text, UserCode: learner.UserCode, made: Date.now() }];
    // This mailed link names elearn while the portal link below names learningpath, so the final
    // address tells which of the two won.
    const deepLinks = [{ uniqueID: 'abc', UserCode: learner.UserCode, URL: 'elearn' }];
    await domain.change({ data: { passes, deepLinks } });
    await page.goto('/deeplinkurl/abc');
    // Waiting for the form makes sure that the app has dealt with the mailed link before the next
    // visit replaces the page. The label is matched exactly because getByLabel otherwise accepts
    // any label containing the text.
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
    // The text has the three base64 signs that a query can distort. Encoded once it is
    // a%2Bb%2Fc%3D, twice a%252Bb%252Fc%253D, so reading the query undoes one layer and leaves the
    // other in place.
    const token = encodeURIComponent(encodeURIComponent(text));
    await page.goto(`/sso?data=${token}&retunURL=${btoa('learningpath')}`);
    await expect(page).toHaveURL('/b2b/learningpath');
  });

  test('leads to the page of a mailed link where the portal names none', async ({
    page,
    domain,
  }) => {
    // Hides the global URL class within this test; the shorthand property below needs the name.
    const URL = 'learningpath';
    await domain.change({
      data: { deepLinks: [{ uniqueID: 'abc', UserCode: learner.UserCode, URL }] },
    });
    await page.goto('/deeplinkurl/abc');
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
    // No page is asked for here, so learningpath can come only from the mailed link visited
    // before.
    await page.goto('/__portal');
    await page.getByRole('link', { name: 'portal token' }).click();
    await expect(page).toHaveURL('/b2b/learningpath');
  });

  test.describe('whose links bear a plain code', () => {
    test.use({ phone: { build: { allowPlainUserCodes: true } } });

    test('a build that trusts them lets people in', async ({ page }) => {
      await page.goto(`/sso?empcode=${btoa(learner.UserCode)}`);
      await expect(page).toHaveURL('/b2b/elearn');
    });
  });

  test('whoever came in is signed out when idle, and a result that waited arrives', async ({
    page,
    domain,
  }) => {
    // The clock has to be replaced before the first visit, or timers that the page starts while
    // loading would run on real time and ignore the jump below.
    await page.clock.install();
    // Such an organisation's server answers in another form, with the key in clear.
    const switches = { rbtAppRedirectVersion: 'v9', rbtEncryptionTechnique: 'md5' };
    await domain.change({ switches });
    await domain.answer('POST v2/Elearning/ScormKeyValues', { body: true });
    await page.goto('/__portal');
    await leaveResults(page, domain, learner.UserCode);
    await page.getByRole('link', { name: 'unique id' }).click();
    await expect(page).toHaveURL(/\/b2b\/elearn/, { timeout: 30_000 });
    // Polled because the waiting result is sent on its own some time after the sign-in, not as
    // part of the navigation.
    await expect.poll(() => domain.journal('POST v2/Elearning/ScormKeyValues')).toHaveLength(1);

    // The page has all it wants: nothing is under way when the session ends.
    await expect(page.getByRole('button', { name: texts.TOUR_DONE })).toBeVisible();
    await page.waitForLoadState('networkidle');
    // The domain and the browser keep separate clocks. Both move by the same 21 minutes, 1,260,000
    // ms, so that they still agree on the time when the session ends.
    await domain.moveClock(21 * minute);
    await page.clock.fastForward(21 * minute);
    await expect(page).toHaveURL(/\/login/);
    // The address can change before the storage has been cleared, hence another poll.
    await expect.poll(() => isSignedIn(page)).toBe(false);
  });

  test('what a link proves stays in no log and no history', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await domain.answer('GET v1/token/sso/login/xor/verify', { status: 500 });
    await page.goto('/sso?data=a-proof');
    await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);
    // The whole address is compared, so the proof must be gone from the query as well.
    await expect(page).toHaveURL('/');
    // The entire journal becomes one string, so the proof would be found in whichever field it
    // turned up.
    const logged = async () => JSON.stringify(await domain.journal('POST Admin/Logging'));
    // Wait for the failure to be logged first: an empty log would pass the next check without
    // proving anything.
    await expect.poll(logged).toContain('xor/verify');
    expect(await logged()).not.toContain('a-proof');
    // Another try still knows the link.
    await page.getByRole('button', { name: texts.TRY_AGAIN }).click();
    // One request from the first visit and one from the button. The address no longer holds the
    // proof by then, so the app must have kept it elsewhere.
    await expect
      .poll(async () => (await domain.journal('GET v1/token/sso/login/xor/verify')).length)
      .toBe(2);
  });

  test('a refusal says why, leaves no session, and leads on', async ({ page, domain }) => {
    const Message = 'You are Locked at Login. Contact Your Reporting Authority.';
    await domain.change({ users: [{ ...learner, Message }] });
    await page.goto('/__portal');
    await page.getByRole('link', { name: 'unique id' }).click();
    await expect(page.getByRole('alert')).toContainText(texts.USERLOCKED);
    // Checked while the refusal is showing, so that the message itself is covered.
    expect(await violations(page)).toEqual([]);
    expect(await isSignedIn(page)).toBe(false);

    // With the message gone from the account, trying again must succeed from the same page,
    // without another trip to the portal.
    await domain.change({ users: [learner] });
    await page.getByRole('button', { name: texts.TRY_AGAIN }).click();
    await expect(page).toHaveURL(/\/b2b\/elearn/);

    // The mail has cut this one off in the middle of a sign.
    await page.goto('/sso?data=abc%2');
    await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);

    await page.goto('/sso/of-last-week');
    await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);
    await page.getByRole('button', { name: texts.BACKTOSIGNIN }).click();
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
  });
});

test.describe('a link in a mail', () => {
  // The placeholders are filled from the link's own fields: Param1 '1' and Param2 '7' give
  // elearn/courses/1/details/7, topic 1 and course 7 above.
  const URL = 'elearn/courses/{{Param1}}/details/{{Param2}}';
  const deepLinks = [
    { uniqueID: 'abc', UserCode: learner.UserCode, URL, Param1: '1', Param2: '7' },
  ];
  test.use({ organisation: { data: { topics, courses, modules, deepLinks } } });
  // Level 1 distinguishes the course's own page from a list where its name might stand in a lesser
  // heading. A locator searches afresh at each use, so it stays valid across visits.
  const course = (page: Page) => page.getByRole('heading', { name: courses[0]!.name, level: 1 });

  test('leads to its course, by way of the sign-in page', async ({ page, domain }) => {
    await page.goto('/deeplinkurl/abc');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(learner.password);
    await page.keyboard.press('Enter');
    await expect(course(page)).toBeVisible();

    // Whoever is signed in goes straight there.
    await page.goto('/b2b/elearn');
    // Counted beforehand and compared afterwards, because the journal still holds the sign-in made
    // through the form.
    const signIns = await domain.journal('POST v1/User/Signin_v2');
    await page.goto('/deeplinkurl/abc');
    await expect(course(page)).toBeVisible();
    expect(await domain.journal('POST v1/User/Signin_v2')).toHaveLength(signIns.length);
    // It was sent to somebody else, but signs nobody in.
    const [link] = deepLinks;
    await domain.change({ data: { deepLinks: [{ ...link, UserCode: other.UserCode }] } });
    await page.goto('/deeplinkurl/abc');
    await expect(course(page)).toBeVisible();

    // An old link doesn't ask them to sign in once more.
    await page.goto('/deeplinkurl/of-last-year');
    await expect(page.getByRole('alert')).toContainText(texts.INVALIDLINK);
    // This also holds while nothing is rendered, so it means something only after the alert has
    // appeared.
    await expect(page.getByText(texts.NOTSIGNEDIN)).toBeHidden();
    await page.getByRole('button', { name: texts.GO_TO_START_PAGE }).click();
    await expect(page).toHaveURL('/b2b/elearn');
  });

  test('can sign in whom it was sent to, once, and nobody in place of somebody else', async ({
    page,
    domain,
    signIn,
  }) => {
    // The switch is given with spaces around it, and the link must still be able to sign somebody
    // in.
    await domain.change({
      users: [learner, other],
      switches: { rbtDeepLinkwithautologin: ' Yes ' },
    });
    await signIn('noor');
    await page.goto('/deeplinkurl/abc');
    // Noor is signed in while the link belongs to learner. The app has to offer the change as a
    // button that names the account, and the session changes once it is pressed.
    await page.getByRole('button', { name: `Sign in as ${learner.UserCode}` }).click();
    await expect(course(page)).toBeVisible();

    await page.goto('/logout');
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
    // The same link a second time, now with nobody signed in: the first use has spent it, so it
    // must neither sign in nor leave a session.
    await page.goto('/deeplinkurl/abc');
    await expect(page.getByRole('alert')).toContainText(texts.URLEXPIRED);
    expect(await isSignedIn(page)).toBe(false);
  });
});

test.describe('a link in a mail to a consumer', () => {
  // City is required by chkUserMastersOnRegistration below, and an entry of '-' still makes the
  // app ask for it.
  const UserMasters = [{ UserMaster_Name: 'City', UserMasterData_Name: '-' }];
  const switches = {
    rbtBusinessModel: 'b2c',
    rbtDeepLinkwithautologin: 'Yes',
    chkUserMastersOnRegistration: ['City'],
  };
  const deepLinks = [{ uniqueID: 'abc', UserCode: learner.UserCode, URL: 'learningpath' }];
  test.use({
    organisation: { users: [{ ...learner, UserMasters }], switches, data: { deepLinks } },
  });

  test('leads to its page by way of what the organisation has still to know', async ({ page }) => {
    await page.goto('/deeplinkurl/abc');
    await page.getByLabel('City').fill('Pune');
    await page.getByRole('button', { name: texts.MASTERDATASAVE }).click();
    await expect(page).toHaveURL(/\/b2c\/learningpath/);
  });
});

test.describe("a consumer's other site", () => {
  // Both rows share distributor 77, the one in the token, and differ by EUIN. E2 carries no first
  // name, which is why the form has to ask for it; E3, typed first, matches neither row.
  const row = { Distributor_ID: '77', User_Type: 'distributor', User_SurName: 'Stone' };
  test.use({
    organisation: {
      users: [learner],
      switches: { rbtBusinessModel: 'b2c', rbtJWTSSO: 'Yes' },
      data: {
        modules,
        siteTokens: [
          { token: 'abc', emailID: 'kim@test.example', distributorId: '77', userType: 'D' },
        ],
        referenceRows: [
          { ...row, EUIN: 'E1', User_Email: 'lee@test.example', User_FirstName: 'Lee' },
          { ...row, EUIN: 'E2', User_Email: 'kim@test.example' },
        ],
      },
    },
  });

  test('opens an account with what is known, and asks for the rest', async ({ page, domain }) => {
    await page.goto('/jwtauthenticate?token=abc');
    const euin = page.getByLabel('EUIN');
    await euin.fill('E3');
    await page.getByRole('button', { name: texts.VALIDATE }).click();
    await expect(page.getByText(texts.EUINNOTFOUND)).toBeVisible();
    await euin.fill('E2');
    await page.keyboard.press('Enter');
    await expect(page.getByLabel(texts.EMAILID)).toHaveValue('kim@test.example');
    await page.getByRole('button', { name: texts.SAVEANDCONTINUE }).click();
    // Saving with a gap moves the focus to the empty field instead of sending the form.
    await expect(page.getByLabel(texts.FNAME)).toBeFocused();
    expect(await violations(page)).toEqual([]);
    await page.getByLabel(texts.FNAME).fill('Kim');
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(/\/b2c\/index/);
    const users = await domain.data<{ UserCode: string; LastName: string }[]>('users');
    // The new account is the last in the list. Its code is the email address, and 'Stone' comes
    // from the row's User_SurName, as the test never types it.
    expect(users.at(-1)).toMatchObject({ UserCode: 'kim@test.example', LastName: 'Stone' });
    expect(await signers(domain)).toEqual(new Set(['kim@test.example']));
  });
});

const companyServer = {
  rbtADFSSSO: 'Yes',
  txtADFSButtonName: 'Company account',
  txtSSOAPPID: 'learner-client',
};
const companyAccount = (page: Page) => page.getByRole('button', { name: 'Company account' });

test.describe("the company's own sign-in server", () => {
  test.use({ organisation: { users: [learner, other], switches: companyServer } });
  // The server's address is known only once the domain fixture runs, so it can't stand in
  // test.use. The change adds to the switches given there, which stay in force.
  test.beforeEach(({ domain }) =>
    domain.change({ switches: { txtADFSHostUrl: `${domain.url}/__company` } }),
  );

  test('vouches for whom it has signed in, and for nobody else', async ({ page, domain }) => {
    await page.goto('/');
    await companyAccount(page).click();
    await page.getByRole('link', { name: 'Cancel' }).click();
    // What came with the address stands as somebody else's words.
    await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);
    await expect(page.getByRole('blockquote')).toHaveText('You did not want to sign in.');

    // One token is signed with a foreign key, the other is made out to a different audience. Each
    // round starts from the failure that the one before left on screen, the first from the
    // cancelled visit.
    for (const wrong of [{ foreignKey: true }, { claims: { sub: 'sam', aud: 'http://other' } }]) {
      await domain.change({ data: { adfsToken: wrong } });
      await page.getByRole('button', { name: texts.TRY_AGAIN }).click();
      await page.getByRole('link', { name: 'Sam Rivers' }).click();
      await expect(page.getByRole('alert')).toContainText(texts.UNABLETOFETCHTOKEN);
    }
    // Neither the cancelled visit nor a wrong token may get as far as this call.
    expect(await domain.journal('POST v1/token/sso/login/mobile_v2')).toEqual([]);

    // An empty entry takes away the overrides, so the next token is an ordinary one.
    await domain.change({ data: { adfsToken: {} } });
    await page.getByRole('button', { name: texts.TRY_AGAIN }).click();
    await page.getByRole('link', { name: 'Noor Rivers' }).click();
    await expect(page).toHaveURL(/\/b2b\/index/);
    expect(await signers(domain)).toEqual(new Set([other.UserCode]));
  });

  test.describe('on a phone', () => {
    test.use({ phone: { system: 'android' } });

    test('shows in a window, whose answer the app takes', async ({ page, domain }) => {
      await page.goto('/');
      await companyAccount(page).click();
      await page.getByRole('button', { name: 'Close' }).click();
      await expect(page.getByRole('alert')).toContainText(texts.SIGNINWINDOWCLOSED);
      await page.getByRole('button', { name: texts.TRY_AGAIN }).click();
      // The window is an iframe within the page, so its links have to be reached through a frame
      // locator.
      await page.frameLocator('iframe').getByRole('link', { name: 'Noor Rivers' }).click();
      await expect(page).toHaveURL(/\/b2b\/index/);
      // The window was opened twice but answered once; closing it must not send anything.
      expect(await domain.journal('POST v1/token/sso/adfs')).toHaveLength(1);
    });
  });
});
