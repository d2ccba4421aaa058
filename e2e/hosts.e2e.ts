/*
 * Plays the app inside hosts that differ from an ordinary browser tab: a Microsoft Teams tab, a
 * desktop shell, a phone app of one client and a portal that isolates itself. Each host is either
 * a stub page with the app in an iframe or a setting such as the user agent, and the tests then
 * work through that frame and the windows it opens. Routes and permissions are set on the browser
 * context before the first `goto`, because the frame asks for its resources as soon as the host
 * page loads. `openTab` carries the Teams tests from the organisation code to the list of courses.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { Domain, expect, learner, test } from './fixture';

/** Holds the app as Microsoft Teams does, and answers what it asks of Teams. */
const teamsPage = (address: string, entityId = 'elearn') => `<!doctype html>
<iframe src="${address}" style="width: 100%; height: 90vh" allow="local-network-access"></iframe>
<script>
  const context = { entityId: '${entityId}', subEntityId: '', hostClientType: 'web', loginHint: '${learner.Email}' };
  const runtime = JSON.stringify({ apiVersion: 4, hostVersionsInfo: {}, isLegacyTeams: false, supports: {} });
  const answers = { initialize: ['content', 'web', runtime, '2.0.1'], getContext: [context] };
  addEventListener('message', ({ data, source, origin }) => {
    const { id, uuid, func } = data;
    if (answers[func]) source.postMessage({ id, uuid, uuidAsString: data.uuidAsString, args: answers[func] }, origin);
  });
</script>`;

/** Chooses an organisation in a tab of Teams, which has the app from `address`. */
async function openTab(page: Page, domain: Domain, address = domain.url) {
  const context = page.context();
  // The host page has a public address while the app is served from this machine, so the frame
  // needs this permission to load; the iframe's `allow` hands it on.
  await context.grantPermissions(['local-network-access']);
  await context.route('https://teams.microsoft.com/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: teamsPage(`${address}/login`) }),
  );
  await context.route('https://res.cdn.office.net/**', (route) => route.fulfill({ json: {} }));
  await page.goto('https://teams.microsoft.com/tab');
  // A frame locator looks the iframe up again at each use, so the returned `tab` stays valid after
  // the page has gone to another address.
  const tab = page.frameLocator('iframe');
  // The code is the first label of the host name: for `app.localhost` it is `app`. `hostname`
  // leaves the port out.
  await tab.getByLabel(texts.ORGANISATIONCODE).fill(new URL(domain.url).hostname.split('.')[0]!);
  await tab.getByLabel(texts.ORGANISATIONCODE).press('Enter');
  // No name or password was typed, so a list of courses means that the sign-in went through
  // without them.
  await expect(tab.getByRole('heading', { name: 'Courses', level: 1 })).toBeVisible();
  return tab;
}

test('a tab of Microsoft Teams signs its person in, hears of what they do, and lets them stay out', async ({
  page,
  context,
}) => {
  // Teams shows secure pages alone, and those of this machine count as such.
  const domain = await Domain.make(
    {
      users: [learner],
      data: {
        topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }],
        courses: [
          {
            ...{ id: 1, topicId: 1, name: 'Ways out', type: 'Single File Course' },
            downloadURL: '/Courses/media/first-aid.png',
          },
        ],
      },
    },
    'app.localhost',
  );
  const tab = await openTab(page, domain);
  const courses = tab.getByRole('heading', { name: 'Courses', level: 1 });

  // Another tab of Teams has another page, which is asked for like any start.
  await context.route('https://teams.microsoft.com/paths', (route) =>
    route.fulfill({ contentType: 'text/html', body: teamsPage(domain.url, 'learningpath') }),
  );
  // Playwright tries the route added last first, so this address gets the page with `learningpath`
  // although the pattern in `openTab` matches it too.
  await page.goto('https://teams.microsoft.com/paths');
  await expect(tab.getByRole('heading', { name: 'Learning paths', level: 1 })).toBeVisible();
  // This frame starts at `/login` again, and nobody types a code, so the courses come up only if
  // the organisation was kept.
  await page.goto('https://teams.microsoft.com/tab');
  await expect(courses).toBeVisible();

  // The window has a storage of its own.
  await tab.getByRole('link', { name: 'Safety' }).click();
  await tab.getByRole('link', { name: 'Ways out' }).click();
  // The wait starts before the click, since a window that opens at once would otherwise be missed.
  const opened = page.waitForEvent('popup');
  await tab.getByRole('button', { name: 'Start', exact: true }).click();
  const window = await opened;
  await expect(tab.getByRole('button', { name: 'Open again' })).toBeVisible();
  await expect(window.locator('#mediaContainer img')).toBeVisible();

  // Frame 0 is the Teams page and frame 1 the app. Only the frame goes to `/logout`, so the host
  // page around it stays.
  await page.frames()[1]!.evaluate(() => location.assign('/logout'));
  await expect(tab.getByRole('button', { name: texts.ANOTHERORGANISATION })).toBeVisible();
  await expect(window.getByText('you are logged out')).toBeVisible();
  // After a logout the tab waits for this press; signing in by itself would undo the logout at
  // once.
  await tab.getByRole('button', { name: 'Microsoft Teams' }).click();
  await expect(courses).toBeVisible();
});

test('a tab of Microsoft Teams plays a course on the site of its organisation, and hears of its end', async ({
  page,
}) => {
  const desk = { id: 1, topicId: 1, name: 'Sit well', type: 'SCORM Course' };
  const data = {
    topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }],
    courses: [{ ...desk, launchURL: '/Courses/desk-setup' }],
  };
  const domain = await Domain.make({ users: [learner], data });
  // The app comes from this second site, which has no users, while the learner and the course
  // exist only in `domain`.
  const host = await Domain.make({ users: [] });
  const tab = await openTab(page, domain, host.url);
  await tab.getByRole('link', { name: 'Safety' }).click();
  await tab.getByRole('link', { name: 'Sit well' }).click();
  const opened = page.waitForEvent('popup');
  await tab.getByRole('button', { name: 'Start', exact: true }).click();
  const window = await opened;
  // The last button may close the window immediately, so the wait for that has to exist before the
  // first one is pressed.
  const closed = window.waitForEvent('close');
  for (const name of ['Start', 'Next', 'Finish']) {
    await window.frameLocator('#courseHolder').getByRole('button', { name }).click();
  }
  await closed;
  // Nothing reloads the tab, so the new status has to reach it from the window that has just
  // closed.
  await expect(tab.locator('app-coursedetails').getByText('Completed')).toBeVisible();
});

test.describe('the desktop shell', () => {
  test.use({ userAgent: 'Mozilla/5.0 Chrome/150 Electron/40' });

  test('signs people in and opens their courses as a browser does', async ({ page, signIn }) => {
    await signIn();
    await page.goto('/b2b/elearn');
    await expect(page.getByRole('heading', { name: 'Courses', level: 1 })).toBeVisible();
  });
});

test.describe('a phone app made for one client', () => {
  test.use({ phone: { system: 'android', build: { isClientBinding: true } } });

  test('offers the organisations of that client, and signs in to the chosen one', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    const files = { 'CSS/custom/style.css': '', 'CSS/custom/responsive.css': '' };
    // `parent` puts this organisation below the one of the fixture, and that is why the login page
    // offers it.
    const below = await Domain.make({ users: [learner], data: { parent: domain.id, files } });
    await page.goto('/login');
    // `host` includes the port, unlike the `hostname` in `openTab`, so the button's name must show
    // the port too.
    await page.getByRole('button', { name: new URL(below.url).host }).click();
    await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(learner.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page.getByRole('heading', { name: 'Courses', level: 1 })).toBeVisible();
  });
});

test('a portal that isolates itself gets no hold on the windows of its frames, and links open all the same', async ({
  page,
  context,
  expectProblem,
}) => {
  expectProblem(/Microsoft Teams|ERR_/);
  const rules = { id: 1, topicId: 1, name: 'House rules', type: 'Direct Linked Course' };
  const data = {
    topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }],
    courses: [{ ...rules, launchURL: 'www.rules.example/policy' }],
  };
  const domain = await Domain.make({ users: [learner], data });
  await context.grantPermissions(['local-network-access']);
  // Under this policy a window opened by a frame from another origin gets no opener, and
  // `window.open` returns null to the app.
  await context.route('https://intranet.example/', (route) =>
    route.fulfill({
      headers: { 'content-type': 'text/html', 'cross-origin-opener-policy': 'same-origin' },
      body: `<iframe src="${domain.url}/login" width="900" height="700" allow="local-network-access"></iframe>`,
    }),
  );
  await context.route('https://www.rules.example/policy', (route) =>
    route.fulfill({ contentType: 'text/html', body: 'Be kind.' }),
  );
  await page.goto('https://intranet.example/');
  const app = page.frameLocator('iframe');
  await app.locator('input[autocomplete="username"]').fill(learner.UserCode);
  await app.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').fill(learner.password);
  await app.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').press('Enter');
  await app.getByRole('link', { name: 'Safety' }).click();
  await app.getByRole('link', { name: 'House rules' }).click();
  // The context reports new pages whether or not they have an opener, so the wait doesn't depend
  // on a tie to the portal.
  const opened = context.waitForEvent('page');
  await app.getByRole('button', { name: 'Start', exact: true }).click();
  await expect((await opened).getByText('Be kind.')).toBeVisible();
  // The app has no handle to the window here, yet it must count the course as opened and not
  // report a blocked window.
  await expect(app.getByRole('button', { name: 'Open again' })).toBeVisible();
});
