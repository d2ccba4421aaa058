/*
 * Drives the app through the life of a session: signing in, staying active, running out of time,
 * and coming back to the page that was left. The tabs of one test share a browser context and so
 * one localStorage, through which activity or a sign-out in one tab reaches the others. Tests move
 * time with `pass`, and `lastActive` reads the shared time stamp before and after an act to see
 * whether that act counted. `domain` plays the server, whose users and settings a test may change
 * on the way. `enter` fills in the sign-in form that the app itself has brought up, so the address
 * that follows shows what the app remembered.
 */
import type { Page, Request } from '@playwright/test';
import { closeMessage, type Domain, expect, learner, test } from './fixture';
import { launchAddress, linkTo, openWindow } from './launch';
import { youTube } from './youtube';

/**
 * Spans handed to `pass` are in milliseconds: 21 * minute is 1,260,000, one minute more than the
 * session that most groups here are given.
 */
const minute = 60_000;

/**
 * The name is also the text of the first link that the course tests click; they read it from here.
 */
const topics = [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Fire' }];
/**
 * Has to equal the Topic_ID above, because a learner reaches each course by opening its topic
 * first.
 */
const topicId = 1;
/**
 * The names serve as test titles and as link texts, so they have to differ. "A film" is also the
 * beginning of another name, which is why the links are looked up with `exact`.
 */
const courses = [
  {
    id: 1,
    topicId,
    name: 'A film',
    type: 'Video Course',
    downloadURL: '/Courses/media/extinguisher.webm',
  },
  {
    id: 2,
    topicId,
    name: 'A film of YouTube',
    type: 'YouTube Course',
    downloadURL: 'https://youtu.be/abc',
  },
  {
    id: 3,
    topicId,
    name: 'A course with such a film',
    type: 'SCORM Course',
    launchURL: '/Courses/film',
  },
];
/** Stops the film wherever it plays. */
const stopFilm = () => {
  // This runs inside one frame of the browser and can use nothing from this module. A frame
  // without a video element passes over this line and still gets the flag below.
  document.querySelector('video')?.pause();
  Object.assign(globalThis, { isStopped: true });
};

/** When somebody has shown last that they are there. */
const lastActive = (page: Page) =>
  page.evaluate(() => parseInt(localStorage.getItem('lastActivity') ?? '0'));

// Each stored value is searched in three forms: as it stands, decoded once from base64, and
// decoded twice.
test('nothing that the browser keeps of a signed-in learner can be read', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn();
  const kept = await page.evaluate(() => {
    const decoded = (text: string) => {
      // `atob` throws on text that isn't base64. The empty text given instead contains none of the
      // secrets, and decoding it again gives an empty text as well.
      try {
        return atob(text);
      } catch {
        return '';
      }
    };
    // One stored value yields three texts, so eleven values make 33.
    return Object.values<string>({ ...localStorage, ...sessionStorage }).flatMap((text) => [
      text,
      decoded(text),
      decoded(decoded(text)),
    ]);
  });
  // More than 30 texts take at least eleven stored values. Without this, an empty store would pass
  // the search below with nothing searched.
  expect(kept.length).toBeGreaterThan(30);
  // The last two are names rather than values. Finding one would mean that the text around it can
  // be read, too.
  const secrets = [domain.user().password, domain.apiSecretKey, 'txtAPPKEY', 'rbtBusinessModel'];
  // Comparing with an empty list, not a count, makes a failure print the texts that gave something
  // away.
  expect(kept.filter((text) => secrets.some((secret) => text.includes(secret)))).toEqual([]);
});

/**
 * Neither opens the sign-in page nor waits for what follows, so callers can check where the app
 * leads by itself. The user is read from the domain at the moment of the call, with whatever a
 * test has changed by then.
 */
async function enter(page: Page, domain: Domain) {
  await page.getByLabel('User name or email').fill(domain.user().UserCode);
  await page.getByLabel('Password', { exact: true }).fill(domain.user().password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

// The two tabs end differently: the first went to /logout by its address and lands on the start
// page, while the other was thrown out of a page and gets that page back.
test('whoever signs out and in again in one tab finds the page of another one there', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn();
  const other = await page.context().newPage();
  await other.goto('/b2b/support');
  // The account button proves that this tab is signed in. Without waiting for it, the sign-out
  // could come while the tab is still loading.
  await expect(other.getByRole('button', { name: /^My account/ })).toBeVisible();
  await page.goto('/logout');
  await expect(other.getByLabel('User name or email')).toBeVisible();
  // The sign-out was made by hand, so the other tab has nothing to explain, unlike after idle
  // time.
  await expect(other.getByRole('dialog')).toHaveCount(0);
  await enter(page, domain);
  await expect(page).toHaveURL(/\/b2b\/elearn$/);
  // Nobody has touched this tab since the sign-out: the sign-in in the first one is enough to
  // bring it back.
  await expect(other).toHaveURL(/\/b2b\/support$/);
});

for (const [language, code, direction] of [
  ['Arabic', 'ar', 'rtl'],
  ['Norwegian', 'nb_NO', 'ltr'],
  ['Portuguese', 'pt-PT', 'ltr'],
] as const) {
  test.describe(`an organisation that speaks ${language}`, () => {
    // The switch picks the default language by its name, and the list gives the code for that
    // name. Both take it from `language`, so they can't drift apart.
    test.use({
      organisation: {
        switches: { ddlSelectDefaultLanguage: language },
        data: {
          languages: [
            { Language_Name: 'English', Language_Code: 'en', Ref_Language_ID: 1 },
            { Language_Name: language, Language_Code: code, Ref_Language_ID: 2 },
          ],
        },
      },
    });

    // Nobody signs in here, so the language has to come from the organisation alone.
    test('is shown so from the first page on', async ({ page }) => {
      await page.goto('/');
      const html = page.locator('html');
      // The server's spelling becomes a language tag in small letters: 'nb_NO' is expected as
      // 'nb-no', 'pt-PT' as 'pt-pt'. `replace` changes one underscore, and no code in the list has
      // more.
      await expect(html).toHaveAttribute('lang', code.toLowerCase().replace('_', '-'));
      await expect(html).toHaveAttribute('dir', direction);
      await expect(page.getByRole('heading').first()).toHaveText(/\S/);
    });
  });
}

test.describe('with a session of 20 minutes', () => {
  // The setting is a text in minutes. The spans below are chosen around it: 18 or 19 minutes stay
  // within the session, 21 lie beyond it.
  test.use({ organisation: { switches: { txtSessionTimeout: '20' } } });

  test('20 idle minutes end in sign-out, and lead back to the page', async ({
    page,
    domain,
    signIn,
    pass,
  }) => {
    await signIn();
    await page.goto('/b2b/support');
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    // Two minutes short of the limit the learner must still be in, or the sign-out below would
    // prove nothing about the 20 minutes.
    await pass(18 * minute);
    await expect(page).toHaveURL(/b2b/);
    // Together with the 18 minutes before, this makes 20 minutes and one second without activity.
    await pass(2 * minute + 1000);
    await expect(page).toHaveURL(/login/);
    // Polled, because the address can change before the store is emptied.
    await expect.poll(() => page.evaluate(() => localStorage.getItem('30'))).toBeNull();
    await closeMessage(page, 'You were away');
    await enter(page, domain);
    // No page was opened by its address since the sign-out, so the app itself has kept the way
    // back.
    await expect(page).toHaveURL(/b2b\/support/);
  });

  test('both of two tabs tell why they were signed out, and each leads back to its own page', async ({
    page,
    domain,
    signIn,
    pass,
  }) => {
    await signIn();
    // Each of the tabs is loaded five times.
    test.slow();
    const other = await page.context().newPage();
    const places = [
      [page, '/b2b/support'],
      [other, '/b2b/classroomtraining'],
    ] as const;
    for (const [tab, place] of places) {
      await tab.goto(place);
      await expect(tab.getByRole('button', { name: /^My account/ })).toBeVisible();
    }
    // Tabs on one machine have one clock. Here they jump one after the other, and nobody is out before both have.
    let passed = Promise.resolve();
    // The handler reads `passed` anew for each request. Until the clocks jump it is an already
    // resolved promise, and requests go straight through.
    await page.context().route('**/ActivateCommunicationDeviceInfo_v2*', async (route) => {
      await passed;
      await route.continue();
    });
    // The assignment happens before the waiting, so a request sent during the jump finds the
    // unfinished promise and is held until `pass` has returned. If it were assigned afterwards,
    // the first tab's sign-out could reach the other before that one's own time was up, and only
    // one of them would tell the reason.
    await (passed = pass(21 * minute));
    for (const [tab] of places) {
      await closeMessage(tab, 'You were away');
    }
    // Who comes next has nothing to do with it.
    const next = await page.context().newPage();
    // A tab opened after the sign-out shows the form without the message: the reason belongs to
    // the tabs that were signed out.
    await next.goto('/');
    await expect(next.getByLabel('User name or email')).toBeVisible();
    await expect(next.getByRole('dialog')).toHaveCount(0);
    await enter(page, domain);
    // One sign-in brings both tabs back. The whole address is compared, so nothing of the detour
    // may be left in it, such as a query.
    for (const [tab, place] of places) await expect(tab).toHaveURL(domain.url + place);
  });

  test('a tab that comes to its sign-out when its learner is back signs nobody out', async ({
    page,
    signIn,
  }) => {
    await signIn();
    const late = await page.context().newPage();
    await late.goto('/b2b/support');
    await expect(late.getByRole('button', { name: /^My account/ })).toBeVisible();
    // This is where a tab goes whose time is up. Since the learner is still active, the reason in
    // the address doesn't hold, and `returnUrl` leads back instead of a sign-out.
    await late.goto('/logout?returnUrl=%2Fb2b%2Fsupport&reason=SESSION_OVER');
    await expect(late).toHaveURL(/b2b\/support$/);
    // The first tab might merely still show its old page. Loading it again proves that the session
    // is there.
    await page.reload();
    for (const tab of [page, late]) {
      await expect(tab.getByRole('button', { name: /^My account/ })).toBeVisible();
    }
    // By hand it does.
    await late.goto('/logout');
    // The same path without a reason is a sign-out by hand, which ends the session in both tabs.
    for (const tab of [page, late]) {
      await expect(tab.getByLabel('User name or email')).toBeVisible();
    }
  });

  for (const { name } of courses) {
    // First the film runs for 45 minutes with nobody touching anything, then it is stopped in a
    // window that stays open. Only the second part may end the session.
    test(`${name} that plays keeps the session, and one that merely stands open does not`, async ({
      page,
      context,
      domain,
      signIn,
      pass,
    }) => {
      // What stands in for foreign pages is set on the context, not on the page, because the
      // course opens in a window of its own.
      await youTube(context);
      // Serves the third course, whose film lies one frame deeper than the course's own page.
      await context.route('**/Courses/film/index.html', (route) =>
        route.fulfill({
          contentType: 'text/html',
          body: '<iframe src="https://www.youtube.com/embed/abc" title="Film"></iframe>',
        }),
      );
      // Has to come before the sign-in, so that the app finds the topic and the courses when it
      // first asks for them.
      await domain.change({ data: { topics, courses } });
      await signIn();
      for (const link of [topics[0]!.Topic_Name, name]) {
        await page.getByRole('link', { name: link, exact: true }).click();
      }
      // Listening starts before the click; a window that opened in between would otherwise be
      // missed.
      const opened = page.waitForEvent('popup');
      await page.getByRole('button', { name: 'Start' }).click();
      const window = await opened;
      // Read after the click on "Start", which is activity itself. A later stamp can then only
      // come from the film that plays.
      const begun = await lastActive(page);
      await expect.poll(() => lastActive(page)).toBeGreaterThan(begun);
      // Each step stays below the 20 minutes, while the three together make 45. If one step didn't
      // renew the stamp, the next would end the session.
      for (const minutes of [15, 15, 15]) {
        const before = await lastActive(page);
        await pass(minutes * minute);
        // The stamp must have moved by more than 14 of the 15 minutes. The minute to spare allows
        // for a film that reports only now and then.
        await expect.poll(() => lastActive(page)).toBeGreaterThan(before + 14 * minute);
      }
      await expect(page).toHaveURL(/b2b/);
      // `frames()` includes the window's main frame and those nested in others, so the film is
      // found at whatever depth the course has it.
      for (const frame of window.frames()) await frame.evaluate(stopFilm);
      await pass(21 * minute);
      await expect(page).toHaveURL(/login/);
    });
  }

  for (const folder of ['review', 'preview', 'engine-preview']) {
    test(`work in the window of ${folder} keeps the session`, async ({
      page,
      domain,
      signIn,
      pass,
    }) => {
      await signIn();
      const address = await linkTo(folder, domain, '/Courses/fire-safety/index.html');
      const window = await openWindow(page, address);
      const content = window.frameLocator('#courseHolder');
      await expect(content.getByText('Page 1 of 8')).toBeVisible();
      // Runs for 0, 7 and 14, so three rounds make 21 minutes. Without the key presses in between
      // the session would be over at the end.
      for (let passed = 0; passed < 21; passed += 7) {
        await pass(7 * minute);
        // Read after the time has passed, so that only the key press can account for a later
        // stamp.
        const before = await lastActive(page);
        // A key pressed inside a frame raises no event in the window around it, so the app has to
        // listen in the content itself. Shift alone turns no page, as the check at the end
        // confirms.
        await content.locator('body').press('Shift');
        await expect.poll(() => lastActive(page)).toBeGreaterThan(before);
      }
      await expect(page).toHaveURL(/b2b/);
      await expect(content.getByText('Page 1 of 8')).toBeVisible();
    });
  }

  test('a tab that a mailed link has opened is watched like any other', async ({
    page,
    context,
    domain,
    signIn,
    pass,
  }) => {
    // The link belongs to the learner who is signed in, so it opens in the session that exists
    // already.
    const deepLinks = [{ uniqueID: 'abc', UserCode: learner.UserCode, URL: 'support' }];
    await domain.change({ data: { deepLinks } });
    await signIn();
    const linked = await context.newPage();
    await linked.goto('/deeplinkurl/abc');
    await expect(linked).toHaveURL(/b2b\/support/);
    for (let passed = 0; passed < 21; passed += 7) {
      await pass(7 * minute);
      const before = await lastActive(page);
      // The position changes with each round, x being 100, 107 and 114, so that the pointer really
      // moves.
      await linked.mouse.move(100 + passed, 200);
      // The stamp is read in the first tab although the mouse moved in the linked one: activity
      // counts for both.
      await expect.poll(() => lastActive(page)).toBeGreaterThan(before);
    }
    await expect(page).toHaveURL(/b2b/);
    // With nobody at the first one, it ends by itself.
    await page.close();
    await pass(21 * minute);
    await expect(linked).toHaveURL(/login/);
  });

  test('a course that runs keeps the session open when the tab with the app is closed', async ({
    page,
    context,
    domain,
    signIn,
  }) => {
    await signIn();
    // The course is launched by an address of its own and not from the app's list, so its window
    // can outlive the app's tab.
    const launch = { course: 1, url: '/Courses/fire-safety/index.html' };
    const window = await openWindow(page, await launchAddress(domain, 'Launch', launch));
    await expect(window.frameLocator('#courseHolder').getByText('Page 1 of 8')).toBeVisible();
    await page.close();
    // A missing value gives NaN, which isn't greater than 0, so the poll below goes on instead of
    // passing by mistake.
    const open = () => window.evaluate(() => Date.parse(localStorage.getItem('closeTime')!));
    // Puts the time back to 1970, which `open` reads as 0. Anything greater must have been written
    // by the course window, the only page left.
    await window.evaluate(() => localStorage.setItem('closeTime', String(new Date(0))));
    await expect.poll(open).toBeGreaterThan(0);
    const again = await context.newPage();
    await again.goto('/b2b/elearn');
    await expect(again.getByRole('button', { name: /^My account/ })).toBeVisible();
    await expect(window.frameLocator('#courseHolder').getByText('Page 1 of 8')).toBeVisible();
  });

  test("a colleague's mailed course opens nobody else's session, which was left without a sign-out", async ({
    page,
    context,
    domain,
    signIn,
    pass,
  }) => {
    // Maya has a number and a user code of her own; the rest, password included, is copied from
    // the learner.
    const maya = { ...learner, id: 2, UserCode: 'maya', FirstName: 'Maya' };
    await domain.change({ users: [learner, maya] });
    await signIn();
    // The address is made for Maya while the other learner's session is still in the store.
    const launch = { course: 1, url: '/Courses/fire-safety/index.html', user: maya.UserCode };
    const address = await launchAddress(domain, 'Launch', launch);
    // The browser is closed, and with it every page.
    const away = await context.newPage();
    await page.close();
    // Below the 20 minutes, so idle time alone wouldn't yet end the session that was left.
    await pass(19 * minute);
    await away.goto(address);
    await away.getByRole('button', { name: `Go on for Maya` }).click();
    const content = away.frameLocator('#courseHolder');
    await content.getByRole('button', { name: 'Start' }).click();
    await expect(content.getByText('Page 2 of 8')).toBeVisible();
    // The course ran for Maya, but the app opens for neither of the two: it asks for a sign-in.
    await away.goto('/b2b/elearn');
    await expect(away.getByLabel('User name or email')).toBeVisible();
  });

  test('a learner who works on stays signed in', async ({ page, signIn, pass }) => {
    await signIn();
    // Seven rounds of three minutes make 21, with no more than three of them idle at a stretch.
    for (let passed = 0; passed < 21; passed += 3) {
      await page.mouse.move(100 + passed, 200);
      await pass(3 * minute);
    }
    await expect(page).toHaveURL(/b2b/);
    await page.reload();
    await expect(page.getByRole('button', { name: /^My account/ })).toBeVisible();
    await pass(21 * minute);
    await expect(page).toHaveURL(/login/);
    // Nor do user name and password stay, which sign every request.
    const signing = () =>
      page.evaluate(() => localStorage.getItem('21') ?? localStorage.getItem('22'));
    await expect.poll(signing).toBeNull();
  });
});

test.describe('a laptop that wakes hours later, a moment before its network', () => {
  test.use({ organisation: { switches: { txtSessionTimeout: '20' } } });

  const userField = (page: Page) => page.getByLabel('User name or email');

  /** Notes which scripts a page has got, and which are on their way to it. */
  function scriptsOf(page: Page) {
    // Requests on the way are kept as objects, since the same address may be asked for twice.
    // Those that arrived are kept by address, which can be compared between pages.
    const [coming, here] = [new Set<Request>(), new Set<string>()];
    page.on('request', (request) => request.url().includes('/chunk-') && coming.add(request));
    page.on('requestfinished', (request) => {
      // `delete` tells whether the request was one of the scripts noted above; others are passed
      // over.
      if (coming.delete(request)) here.add(request.url());
    });
    // The page before may have been waiting for one.
    page.on('requestfailed', (request) => coming.delete(request));
    // Both sets stay live and go on changing as the page loads.
    return { coming, here };
  }

  /** Opens a page of a signed-in learner, and waits until it has all that the sign-in page needs. */
  async function open(page: Page, address: string, needed: ReadonlySet<string>) {
    // Listening has to begin before `goto`, or the first scripts would go unnoticed and count as
    // missing for good.
    const { coming, here } = scriptsOf(page);
    await page.goto(address);
    const missing = () => [...needed].filter((script) => !here.has(script));
    // The sum is 0 only if nothing needed is missing and nothing is still under way; two missing
    // and one coming give 3. Going offline earlier could cut off a script that the sign-in page
    // can't do without.
    await expect.poll(() => missing().length + coming.size).toBe(0);
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  }

  test('has signed out in every tab, and its learner goes on where they were', async ({
    page,
    context,
    domain,
    signIn,
    pass,
    expectProblem,
  }) => {
    expectProblem(/ERR_INTERNET_DISCONNECTED|Http/);
    // With a route the browser keeps nothing for the next page.
    await context.route('**/*.none', (route) => route.abort());
    const { here } = scriptsOf(page);
    await page.goto('/login');
    await expect(userField(page)).toBeVisible();
    // A copy, because `here` keeps growing with the pages that this tab opens next. What is needed
    // is what the sign-in page alone has loaded.
    const needed = new Set(here);
    await signIn();
    const other = await context.newPage();
    await open(page, '/b2b/support', needed);
    await open(other, '/b2b/user/profile', needed);

    // The network goes before the clock jumps, so the sign-out has to manage without the server,
    // with what the tabs have already loaded.
    await context.setOffline(true);
    await pass(12 * 60 * minute);
    for (const tab of [page, other]) await expect(userField(tab)).toBeVisible();
    expect(await page.evaluate(() => localStorage.getItem('30'))).toBeNull();

    await context.setOffline(false);
    await closeMessage(page, 'You were away');
    await enter(page, domain);
    await expect(page).toHaveURL(/b2b\/support/);
  });

  test('signs out by hand all the same', async ({ page, context, signIn, expectProblem }) => {
    expectProblem(/ERR_INTERNET_DISCONNECTED|Http/);
    await context.route('**/*.none', (route) => route.abort());
    const { here } = scriptsOf(page);
    await page.goto('/login');
    await expect(userField(page)).toBeVisible();
    const needed = new Set(here);
    await signIn();
    await open(page, '/b2b/support', needed);
    // No time passes in this test: only the missing network stands in the way of the sign-out.
    await context.setOffline(true);
    await page.getByRole('button', { name: /^My account/ }).click();
    await page.getByRole('button', { name: 'Sign out', exact: true }).click();
    await expect(userField(page)).toBeVisible();
    expect(await page.evaluate(() => localStorage.getItem('30'))).toBeNull();
  });

  test.describe('in a consumer portal', () => {
    test.use({ organisation: { demo: 'consumers' } });

    test("has a partner's people signed out, too, who go on where they were", async ({
      page,
      context,
      domain,
      pass,
      expectProblem,
    }) => {
      expectProblem(/ERR_INTERNET_DISCONNECTED|Http/);
      // The organisation set for this group replaces the outer group's as a whole, so the 20
      // minutes have to be set again.
      await domain.change({ switches: { txtSessionTimeout: '20' } });
      await context.route('**/*.none', (route) => route.abort());
      const { here } = scriptsOf(page);
      // Partner's people sign in through their own page and as somebody whom `enter` doesn't know.
      // Like `enter`, it doesn't wait for what follows.
      const signIn = async () => {
        await userField(page).fill('paul');
        await page.getByLabel('Password', { exact: true }).fill('Partner-2027');
        await page.getByLabel('Password', { exact: true }).press('Enter');
      };
      await page.goto('/b2cthirdpartylogin/harbour');
      await expect(userField(page)).toBeVisible();
      const needed = new Set(here);
      await signIn();
      await expect(page).toHaveURL(/b2c\/index/);
      await open(page, '/b2c/report', needed);

      await context.setOffline(true);
      await pass(12 * 60 * minute);
      await expect(userField(page)).toBeVisible();
      await context.setOffline(false);
      await closeMessage(page, 'You were away');
      await signIn();
      await expect(page).toHaveURL(/b2c\/report/);
    });
  });
});

// An empty password marks the row in which only settings change; the conditions below go by it.
for (const [what, password, change, said] of [
  ['a password that was changed elsewhere', 'Another-1', {}, 'your password has been changed'],
  ['a change of settings', '', { switches: { rbtSignUp: 'No' } }, 'changed some settings'],
] as const) {
  test(`${what} asks for a new sign-in, says why, and leads back to the page`, async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    if (password) expectProblem(/401|refused: .*signature/);
    await signIn();
    // Spreading an empty text adds nothing, so the second row leaves the user as they are. In the
    // first, 'Another-1' replaces the password.
    const user = { ...domain.user(), ...(password && { password }) };
    await domain.change({ users: [user], ...change });
    // A changed password shows by itself, as requests signed with the old one are refused. Changed
    // settings have to be announced.
    if (!password) await domain.announceChange();
    await page.goto('/b2b/support');
    await closeMessage(page, said);
    await page.getByLabel('User name or email').fill(user.UserCode);
    await page.getByLabel('Password', { exact: true }).fill(user.password);
    await page.getByRole('button', { name: 'Sign in', exact: true }).click();
    await expect(page).toHaveURL(/b2b\/support/);
    await expect(page.getByRole('button', { name: /^My account/ })).toBeVisible();
  });
}

test('a wrong clock is called so on the first visit', async ({ page, expectProblem }) => {
  expectProblem(/401|CLOCK_WRONG|refused: .*time/);
  // Set before the first page opens, so that the app starts with a clock 15 minutes ahead of the
  // server's.
  await page.clock.install({ time: Date.now() + 15 * minute });
  await page.goto('/');
  await expect(page.getByRole('alert')).toContainText('clock is wrong');
  // Corrects the time without running any timers, as if somebody had set the clock right by hand.
  await page.clock.setSystemTime(Date.now());
  await page.getByRole('button', { name: 'Load again' }).click();
  await expect(page.getByLabel('User name or email')).toBeVisible();
});

test.describe('on a phone without a network', () => {
  test.use({ phone: { system: 'android' } });

  test('nobody is signed out, and the organisation stays known', async ({
    page,
    domain,
    device,
    signIn,
    pass,
  }) => {
    await signIn();
    await device.loseNetwork();
    await pass(31 * minute);
    await page.reload();
    await expect(page.getByRole('button', { name: /^My account/ })).toBeVisible();
    await page.getByRole('button', { name: /^My account/ }).click();
    // Playwright dismisses a dialog that nobody listens for, which would answer the question with
    // no. The listener therefore comes before the click.
    page.once('dialog', (question) => void question.accept());
    await page.getByRole('button', { name: 'Sign out' }).click();
    await expect(page.getByLabel('User name or email')).toBeVisible();
    // And it is the one that they sign in to once there is a network.
    await device.connect('wifi');
    await closeMessage(page, 'online again');
    await enter(page, domain);
    await expect(page.getByRole('button', { name: /^My account/ })).toBeVisible();
  });

  test('whoever was away for days signs in when the server answers again, and not before', async ({
    page,
    context,
    domain,
    device,
    signIn,
    pass,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await signIn();
    await device.loseNetwork();
    await pass(3 * 24 * 60 * minute);
    // Somebody has it in their hands.
    await page.getByRole('button', { name: /^My account/ }).click();
    await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible();
    await page.reload();
    await page.getByRole('button', { name: /^My account/ }).click();

    // A network that leads nowhere: the phone says that it is online.
    const asked = page.waitForEvent('requestfailed', (request) => /version/i.test(request.url()));
    // Only what the phone reports changes here. The browser context stays offline until
    // `setOffline(false)` below, so the request for the version fails.
    await device.set({ connection: 'wifi' });
    await device.ask((phone) => phone.connect('wifi'), null);
    await asked;
    await page.getByRole('button', { name: 'OK' }).click();
    await page.getByRole('button', { name: /^My account/ }).click();
    await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible();

    // Whatever it says.
    await domain.answer('GET v1/Appmanagement/version/validate', { status: 500 });
    await context.setOffline(false);
    // When the app asks next isn't known here. Each round moves the clock on by a minute and gives
    // the page five seconds to show the form.
    await expect(async () => {
      await pass(minute);
      await expect(page.getByLabel('User name or email')).toBeVisible({ timeout: 5000 });
    }).toPass();
    await expect(page.getByRole('dialog').filter({ hasText: 'You were away' })).toBeVisible();
  });
});
