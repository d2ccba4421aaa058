// What somebody who wishes learners ill would try. Whoever can write a link must get nothing by it.
import type { BrowserContext } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { Domain, expect, learner, test } from './fixture';
import { launchPages } from '../scripts/launch-pages.mjs';
import { enciphered, type Launch, launchFields, leaveResults, linkTo, openWindow } from './launch';

/** A server of somebody else's that agrees to everything. Gives what it gets to hear. */
async function stranger(context: BrowserContext, site = 'https://stranger.example') {
  // The list is handed back at once and filled later by the route handler, so a test holds on to
  // it and looks at the end. An empty list then means that no request has reached the site.
  const heard: string[] = [];
  // The route belongs to the context and not to one page, so requests from windows that a page
  // opens are heard, too.
  await context.route(`${site}/**`, (route) => {
    heard.push(`${route.request().method()} ${route.request().url()}`);
    // With this header a call from the page's own origin gets a readable answer instead of a
    // browser error, so a page that did turn to the stranger would carry on with it.
    return route.fulfill({ headers: { 'Access-Control-Allow-Origin': '*' }, json: true });
  });
  return heard;
}

/** The passphrase of launch data lies in the public scripts, so anybody can write a link like this. */
async function preparedLink(domain: Domain, player: string, launch: Launch) {
  // Each field is encoded by itself before the join, so a "||" within a value can't be taken for
  // the separator: "a||b" goes in as "a%7C%7Cb".
  const fields = await launchFields(domain, launch);
  return `${domain.url}/assets/SCORM/${player}?t=1&data=${enciphered(fields.map(encodeURIComponent).join('||'))}`;
}

test.describe('a link to a launch page that names an API of its own', () => {
  const elsewhere = 'https://stranger.example/api';
  const initialize = 'POST v2/Elearning/ScormInitialize';

  // The last entry of a row is the call to the LMS that proves that this player has begun its
  // work.
  for (const [player, url, firstCall] of [
    ['Launch', '/Courses/fire-safety/index.html', initialize],
    ['LaunchMedia', '/Courses/media/extinguisher.webm', 'POST v1/Note/GetFolders'],
    ['LaunchH5P', '/Courses/office-quiz', initialize],
  ] as const) {
    test(`has ${player} sign calls to the LMS alone`, async ({ page, domain, context, signIn }) => {
      const heard = await stranger(context);
      await signIn();
      // Without secrets in the address, the page takes those of the learner who is signed in.
      const fields = { 4: '', 6: elsewhere, 7: '', 21: `${domain.url}/api/v1/User?`, 23: 'NOTES' };
      const launch = { course: 1, url, type: player === 'LaunchMedia' ? 'Video Course' : '' };
      await openWindow(page, await preparedLink(domain, player, { ...launch, fields }));
      // The wait for the first call has to come before the look at the stranger's list. Right
      // after the window opens that list is empty anyway, which would prove nothing.
      await expect.poll(() => domain.journal(firstCall)).not.toHaveLength(0);
      expect(heard).toEqual([]);
    });
  }

  test('leaves results that wait in the browser to the LMS', async ({
    page,
    domain,
    context,
    expectProblem,
  }) => {
    expectProblem(/401|signature/);
    const heard = await stranger(context);
    // Browser storage belongs to an origin, so the page has to be at the site before results can
    // be left there. A picture will do for that.
    await page.goto('/Courses/thumbnails/exit.svg');
    const results = await leaveResults(page, domain, domain.user().UserCode);
    // Here the secrets are made up, where the tests above leave them empty to have the page take
    // the learner's own.
    const fields = { 4: 'invented', 6: elsewhere, 7: 'invented' };
    const launch = { course: 55, url: '/Courses/fire-safety/index.html', fields };
    const window = await openWindow(page, await preparedLink(domain, 'Launch', launch));
    // Once the alert shows, the page has met its failure, so the checks that follow don't run too
    // early.
    await expect(window.getByRole('alert')).toBeVisible();
    expect(heard).toEqual([]);
    // The whole string is compared, so the results may be neither removed, which would give null,
    // nor rewritten.
    expect(await page.evaluate(() => localStorage.getItem('UserKeyValues'))).toBe(results);
  });
});

/** Those that ask are all but a few, so a new page belongs to them until it says here why not. */
const pages = Object.keys(launchPages);

test.describe("a link that has a launch page show a stranger's page", () => {
  const theirs = 'https://stranger.example/sign-in';
  /** The address bar names the stranger. */
  const leaves = ['external'];
  /** Its packages run as the learner. */
  const refuses = ['h5p'];

  for (const folder of pages) {
    test(`is not followed at once by "${folder}"`, async ({ page, domain, context }) => {
      const heard = await stranger(context);
      // The wait starts before the page opens, because a dialog can appear while it loads and
      // would hold up the loading until somebody answers it.
      const refused = page.waitForEvent('dialog').then((dialog) => dialog.accept());
      // Most folders show no dialog, and their wait ends in a rejection that nobody awaits. This
      // handler keeps that from counting as an unhandled error, while the await for "h5p" further
      // down still fails if its dialog is missing.
      refused.catch(() => undefined);
      await page.goto(await linkTo(folder, domain, theirs));
      // This folder goes straight to the stranger, so the checks for silence below can't hold for
      // it and the test ends here.
      if (leaves.includes(folder)) return expect(page).toHaveURL(theirs);
      if (refuses.includes(folder)) await refused;
      else await expect(page.getByRole('alert')).toContainText('a page of stranger.example');
      // This has to stay before the press on the button: up to here the stranger may not have
      // heard a thing, not even a request for a frame.
      expect(heard).toEqual([]);
      await expect(page.locator('iframe')).toHaveCount(0);
      if (refuses.includes(folder)) return;
      await page.getByRole('button', { name: 'Open stranger.example' }).click();
      await expect(page.locator('iframe')).toBeVisible();
      // One request is the frame's own page. It is answered with plain JSON, which loads nothing
      // further.
      expect(heard).toHaveLength(1);
    });
  }
});

test.describe('with somebody signed in', () => {
  // What isn't replaced here, such as the password, is the same as the learner's.
  const noor = { ...learner, id: 2, UserCode: 'noor', Email: 'noor@test.example' };
  test.use({ organisation: { users: [learner, noor] } });

  test("a link with somebody else's user code lets nobody in", async ({ page, domain, signIn }) => {
    await signIn('noor');
    // Base64 hides nothing: whoever knows a user code can write this address.
    await page.goto(`/sso?empcode=${btoa(learner.UserCode)}`);
    await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);
    await page.getByRole('button', { name: texts.BACKTOSIGNIN }).click();
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
    // No call is named, so the check covers whatever the journal holds, not just attempts to sign
    // in.
    expect((await domain.journal()).filter(({ user }) => user === learner.UserCode)).toEqual([]);
  });

  const contentOf = (folder: string) =>
    folder === 'h5p' ? '/Courses/office-quiz' : '/Courses/fire-safety/index.html';

  for (const folder of ['course', 'media', 'h5p', 'review']) {
    test(`a colleague's link asks before "${folder}" counts for them`, async ({
      page,
      domain,
      signIn,
    }) => {
      await signIn('noor');
      await page.goto(await linkTo(folder, domain, contentOf(folder)));
      await expect(page.getByRole('alert')).toContainText('made for Sam Rivers');
      // This is asked while the question is still open. After "Go on" calls in Sam's name are
      // expected, so the check would be wrong any later.
      expect((await domain.journal()).map(({ user }) => user)).not.toContain('sam');
      await page.getByRole('button', { name: 'Go on for Sam Rivers' }).click();
      await expect(page.locator('iframe')).toBeVisible();
    });
  }

  test('signing out ends what runs in windows of its own', async ({ page, domain, signIn }) => {
    test.slow();
    await signIn(learner.UserCode);
    /** It knows no learner, or has nothing of ours in it. */
    const stay = ['offline-media', 'external'];
    const windows = [];
    for (const folder of pages.filter((one) => !stay.includes(one))) {
      // The wait has to begin before the window is opened, or the event could pass unseen.
      const opened = page.waitForEvent('popup');
      const address = await linkTo(folder, domain, contentOf(folder));
      // A script opens the window because browsers let scripts close only windows of that kind.
      // "void" keeps the new window from being returned, as it can't be handed over to the test.
      await page.evaluate((target) => void open(target), address);
      const window = await opened;
      await expect(window.locator('iframe')).toBeVisible();
      // Hostile content would like to stay.
      await window.evaluate(() => void (globalThis.close = () => undefined));
      // The folder is kept beside its window because the end that is expected differs by folder.
      windows.push({ folder, window });
    }
    await page.getByRole('button', { name: /^My account/ }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    for (const { folder, window } of windows) {
      // No script of a film can stay behind.
      if (folder === 'media') {
        // The window of a film may stay open, as long as its frame is gone and the learner is told
        // why.
        await expect(window.getByRole('alert')).toContainText('you are logged out');
        await expect(window.locator('iframe')).toHaveCount(0);
      } else {
        // The folder serves as the message of the check, so a failure names the window that
        // stayed.
        await expect.poll(() => window.isClosed(), folder).toBe(true);
      }
    }
  });
});

test('a link that shows another organisation runs none of its scripts beside the sign-in', async ({
  page,
  domain,
  context,
}) => {
  const heard = await stranger(context, 'https://www.googletagmanager.com');
  // The site's own copy of the push service's script, which starts for whoever has an id for it.
  await context.route('**/sdks/OneSignalSDK.js', (route) => {
    heard.push(`${route.request().method()} ${route.request().url()}`);
    return route.fulfill({ contentType: 'text/javascript', body: '' });
  });
  const other = await Domain.make({
    switches: {
      txtGoogleTagManagerID: 'GTM-7',
      rbtOneSignal: 'YES',
      txtOneSignalAppID: 'push-7',
    },
  });
  const password = page.getByLabel(texts.PASSWORD, { exact: true });
  // The link counts for later visits, too.
  for (const address of [`/login?domainurl=${encodeURIComponent(other.url)}`, '/login']) {
    await page.goto(domain.url + address);
    await password.fill(learner.password);
  }
  await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
  await password.press('Enter');
  await expect(page).toHaveURL(/\/b2b\//);
  // The sign-in did go to the other organisation. Without this, the silence checked next could
  // merely mean that the link had been ignored.
  expect(await other.journal('POST v1/User/Signin_v2')).toHaveLength(1);
  expect(heard).toEqual([]);

  // The counterpart: at its own address the other organisation does load both scripts, so the
  // routes above are able to hear them.
  await page.goto(other.url);
  // Each entry is cut down to its file name and named once, however often it was loaded. Capitals
  // sort before small letters, which puts "OneSignalSDK.js" first.
  const scripts = () => [...new Set(heard.map((one) => /\w+\.js/.exec(one)?.[0]))].sort();
  await expect.poll(scripts).toEqual(['OneSignalSDK.js', 'gtm.js']);
  // The test has made this organisation itself, so it also takes it away.
  await other.remove();
});

test.describe('a notification that would cover the page', () => {
  const Massage =
    '<div class="device-window" id="mainloader">Your session has ended. Sign in</div>';
  const row = { Ref_Notification_ID: 1, Category: 'User', Module: '', CreatedOnInDays: 'Today' };
  test.use({ organisation: { data: { notifications: [{ ...row, Massage }] } } });

  test('is a line among the others', async ({ page, signIn }) => {
    await signIn();
    await page.getByRole('button', { name: /^Notifications/ }).click();
    const pane = page.getByRole('region', { name: 'Notifications' });
    const text = pane.getByText('Your session has ended. Sign in');
    await expect(text).toBeVisible();
    // The words are shown, but their element has neither the class nor the id of the markup. Had
    // it kept both, the result would be "device-windowmainloader".
    expect(await text.evaluate(({ className, id }) => className + id)).toBe('');
  });
});

test('no request tells the token of a sign-on link, which servers would log', async ({ page }) => {
  // Reading a header takes time and the listener can't wait for it, so the promises are gathered
  // here and awaited together at the end.
  const referers: Promise<string | null>[] = [];
  page.on('request', (request) => {
    // One that is still under way at the end has nothing to add.
    referers.push(request.headerValue('referer').catch(() => null));
  });
  await page.goto('/sso?data=a-token-that-nobody-knows');
  await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);
  const told = await Promise.all(referers);
  // A request without the header gives null, which the filter passes over. Comparing with an empty
  // list makes a failure print the addresses that did tell.
  expect(told.filter((referer) => referer?.includes('a-token'))).toEqual([]);
});

test('what a script has changed in the files that the browser keeps is gone after a sign-out', async ({
  page,
  signIn,
}) => {
  await signIn();
  await page.evaluate(async () => {
    // This resolves once a worker is active, so there is one for the sign-out to remove.
    await navigator.serviceWorker.ready;
    // Opening a cache creates it. This one has a name of its own, to show that the sign-out leaves
    // other caches alone.
    await caches.open('own');
  });
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
  const left = await page.evaluate(async () => [
    (await navigator.serviceWorker.getRegistrations()).length,
    navigator.serviceWorker.controller,
    await caches.keys(),
  ]);
  // No worker is registered, none controls the page, and the test's own cache is the one left. A
  // worker that was merely unregistered would go on controlling a page until it is loaded anew,
  // hence the null.
  expect(left).toEqual([0, null, ['own']]);
});
