// What the app's service worker changes for people. All journeys have it; these can't do without.
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { closeMessage, expect, learner, test } from './fixture';

const password = (page: Page) => page.getByLabel(texts.PASSWORD, { exact: true });

/** From now on the page and the next ones come from the worker. */
const workerInCharge = (page: Page) =>
  page.waitForFunction(() => !!navigator.serviceWorker.controller);

test('a session whose time is up ends on the sign-in page, once', async ({
  page,
  pass,
  signIn,
}) => {
  await signIn(learner.UserCode, '/b2b/support');
  await workerInCharge(page);
  await pass(21 * 60_000);
  await closeMessage(page, 'You were away');
  await expect(page).toHaveURL(/\/login\?returnUrl=%2Fb2b%2Fsupport/);
  await password(page).fill(learner.password);
  await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
  await password(page).press('Enter');
  await expect(page).toHaveURL(/\/b2b\/support/);
});

test('what a page sends as it goes reaches the server', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/last-words/);
  await signIn(learner.UserCode, '/b2b/support');
  await workerInCharge(page);
  await page.evaluate(() =>
    addEventListener('pagehide', () => {
      void fetch('/api/last-words', { method: 'POST', keepalive: true });
    }),
  );
  await page.reload();
  await expect.poll(() => domain.journal('POST last-words')).toHaveLength(1);
});
