/*
 * Signs in on a test domain in the browser and checks what that sets off: records posted to the
 * domain's log, requests to other hosts, and scripts or partner pages that depend on the
 * organisation's switches. The first tests compare what the page did with what the server's
 * journal and data hold. Requests to other origins are collected by a route handler, which has to
 * be in place before the sign-in so that none slips past. The later groups give their organisation
 * its settings through test.use.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixture';

/**
 * The order counts as well as the names, because the keys of the posted body are compared with
 * this list by toEqual.
 */
const eventFields = [
  'LogType',
  'SectionType',
  'SelectedLanguage',
  'CurrentDomainID',
  'CurrentDomainURL',
  'CurrentBrowser',
  'MachineUser',
  'UserCode',
  'UserName',
  'UserType',
  'Action',
  'Message',
  'AlertMessage',
  'ClientIPAddress',
  'ActionStatus',
];

/** Answers whatever the page asks of other hosts, and lists it. */
async function outsideRequests(page: Page, home: string): Promise<string[]> {
  // The array is handed back while still empty, and the handler goes on filling it. Callers
  // therefore read it only after the page has done its work.
  const asked: string[] = [];
  await page.route(
    (url) => url.origin !== home,
    (route) => {
      asked.push(route.request().url());
      return route.fulfill({ contentType: 'text/javascript', body: '' });
    },
  );
  return asked;
}

test('a sign-in is on the log and its device registered, and nobody outside hears of it', async ({
  page,
  domain,
  signIn,
}) => {
  const outside = await outsideRequests(page, domain.url);
  await signIn();
  // The page behind the sign-in has events of its own.
  await expect.poll(() => domain.journal('POST Admin/Logging')).not.toHaveLength(0);
  const [event] = await domain.journal('POST Admin/Logging');
  expect(Object.keys(event!.body as object)).toEqual(eventFields);
  expect(event).toMatchObject({ user: 'sam', body: { UserCode: 'sam' } });

  // The server could decipher the record with the key that the request named.
  const devices = await domain.data<object[]>('devices');
  expect(devices).toEqual([expect.objectContaining({ User_Id: '1', Flag: 'LOGIN' })]);
  expect(outside).toEqual([]);
  expect(await page.evaluate(() => 'dataLayer' in window || '_paq' in window)).toBe(false);
});

test('a failure that a screen has caught is on the log', async ({
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500/);
  await domain.answer('GET v1/Notification/CountAndCategories', { status: 500 });
  await signIn();
  // Reads the journal anew at each poll, since the record may arrive after the sign-in has
  // finished.
  const failures = async () =>
    (await domain.journal('POST Admin/Logging'))
      .map(({ body }) => body as Record<string, string>)
      .filter(({ ActionStatus }) => ActionStatus === 'exception');
  await expect.poll(failures).toContainEqual(
    expect.objectContaining({
      LogType: 'NotificationsComponent',
      SectionType: 'NotificationsModule',
    }),
  );
});

test.describe('an organisation with analytics', () => {
  test.use({
    organisation: { switches: { txtGoogleTrackingID: 'G-7', txtGoogleTagManagerID: 'GTM-7' } },
  });

  test('has each service loaded once and gets the page views', async ({ page, domain, signIn }) => {
    const outside = await outsideRequests(page, domain.url);
    await signIn();
    // Entries are array-like and read by position: the name at index 1, its parameters at index 2.
    const pageViews = () =>
      page.evaluate(() =>
        ((window as { dataLayer?: ArrayLike<unknown>[] }).dataLayer ?? [])
          .filter((entry) => entry[1] === 'page_view')
          .map((entry) => entry[2]),
      );
    await expect
      .poll(pageViews)
      .toContainEqual(
        expect.objectContaining({ page_path: expect.stringContaining('/b2b/elearn') }),
      );
    // Sorting makes the load order irrelevant. A service loaded twice would add a third entry and
    // fail the comparison.
    expect(outside.map((url) => new URL(url).search).sort()).toEqual(['?id=G-7', '?id=GTM-7']);
  });
});

test.describe('an organisation with push messages', () => {
  test.use({ organisation: { switches: { rbtOneSignal: 'Yes', txtOneSignalAppID: 'push-app' } } });

  test('has its learners asked for them where the site holds the service’s script', async ({
    page,
    domain,
    signIn,
  }) => {
    // The wait starts before the navigation, or the request could be over before anybody listens.
    const asked = page.waitForRequest(/OneSignalSDK\.js$/);
    await page.goto('/');
    // The app's page, which the server has for every address, is no script.
    await (await asked).response();

    await domain.answer('sdks/OneSignalSDK.js', {
      type: 'text/javascript',
      body: `OneSignal = {
        push: (work) => work(),
        init: async ({ appId }) => document.body.setAttribute('data-push', appId),
        showNativePrompt: async () => {},
        isPushNotificationsEnabled: async () => true,
        getUserId: async () => 'player 1',
        on: () => {},
      };`,
    });
    await signIn();
    await expect(page.locator('body')).toHaveAttribute('data-push', 'push-app');
  });
});

test.describe('a consumer organisation', () => {
  test.use({
    organisation: {
      switches: { rbtBusinessModel: 'b2c' },
      data: { partners: [{ name: 'oakbank', logoUrl: '/logo.svg' }] },
    },
  });

  test('takes the name in an unknown address for a partner, if the server knows it', async ({
    page,
  }) => {
    await page.goto('/oakbank');
    await expect(page).toHaveURL(/\/b2cthirdpartylogin\/oakbank$/);
    await page.goto('/nobody');
    await expect(page).toHaveURL(/b2cnotfound/);
    // The failed look-up of "nobody" must leave the partner found before in place.
    expect(await page.evaluate(() => localStorage.getItem('tp'))).toBe('oakbank');
  });
});
