/*
 * Checks the first steps of the app: the organisation's title, a plain sign-in, the refusal of an
 * old browser and the start on a phone. Most tests look both at the page and at the journal of
 * requests that the test domain keeps. One test needs no browser and reads the list of files that
 * belongs to an address.
 */
import { pageFiles } from '../scripts/page-files.mjs';
import { expect, test } from './fixture';

test('the page asks the LMS for its organisation and shows its name', async ({ page, domain }) => {
  await domain.change({ switches: { txtProjectTitle: 'Bright Harbour' } });
  await page.goto('/');
  await expect(page).toHaveTitle(/Bright Harbour/);
  // Taken before any sign-in, which is why the user is expected to be empty.
  const [asked] = await domain.journal('GET v1/DomainSettings/SwitchOptions_v2');
  expect(asked).toMatchObject({ verdict: 'ok', status: 200, user: '' });
});

test('a learner signs in and comes to the first page', async ({ page, domain, signIn }) => {
  await signIn();
  await expect(page).toHaveURL(/\/b2b\/elearn/);
  const [signedIn] = await domain.journal('POST v1/User/Signin_v2');
  expect(signedIn?.status).toBe(200);
});

test('a browser that is too old names those that work, and starts nothing', async ({ page }) => {
  // Init scripts run before the page's own, so the page finds a browser without toSorted from its
  // first line on.
  await page.addInitScript(() => delete (Array.prototype as { toSorted?: unknown }).toSorted);
  await page.goto('/');
  await expect(page.getByText('Learning needs a newer browser: Chrome')).toBeVisible();
  await expect(page.getByText('Please wait')).toBeHidden();
  await expect(page.locator('app-root')).toHaveCount(0);
});

test('where learners begin, the page itself loads beside the app', async () => {
  // Pairs of address and files; an address that is missing gives undefined, which fails the check
  // too.
  const files = new Map(await pageFiles());
  for (const [address, page] of [
    ['b2b/index', 'widgetsmodule/home/widget-home'],
    ['b2b/home', 'widgetsmodule/learninghome/learning-home'],
    ['b2b/report', 'reportmodule/report'],
    ['b2c/index', 'index/index'],
  ] as const) {
    expect(files.get(address)).toContain(`src/pages/b2c/${page}.component.ts`);
  }
});

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('the app starts and finds its organisation', async ({ page, domain, device }) => {
    await page.goto('/');
    await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
    expect(await domain.journal('GET v1/DomainSettings/Certificate')).not.toHaveLength(0);
    expect(await device.asked()).toBeInstanceOf(Array);
  });
});
