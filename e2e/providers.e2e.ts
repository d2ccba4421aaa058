/*
 * Signs learners in with an account at an outside provider, in a browser and on a phone. Both
 * groups use the same settings and the same two users, so the account picked at the provider
 * decides who comes in. In the browser begin() hands over the provider's window, on which the test
 * then acts as the user would; on the phone the provider appears in a frame within the page. Each
 * test first breaks off an attempt and then succeeds, which shows that a failed one leaves nothing
 * that blocks the next.
 */
import type { Page } from '@playwright/test';
import { expect, learner, test } from './fixture';

const switches = {
  rbtIsAzureADAuthentication: 'Yes',
  txtAzureADClientId: 'client-m',
  txtAzureADTenantId: 'tenant-1',
  txtGoogleLoginClientID: 'client-g',
};
/**
 * Whatever is not listed is taken over from the learner, so the two differ by id, code, first name
 * and email.
 */
const other = {
  ...learner,
  id: 2,
  UserCode: 'noor',
  FirstName: 'Noor',
  Email: 'noor@test.example',
};

/** Presses the provider's button and gives the window that it opens. */
async function begin(page: Page, provider: string) {
  // Waiting starts before the click, as the window may open at once.
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: provider }).click();
  return opened;
}

test.describe('an account elsewhere', () => {
  test.use({ organisation: { switches, users: [learner, other] } });

  test('signs in once, after a refusal, a closed window and a change of mind', async ({
    page,
    domain,
  }) => {
    await page.goto('/login');
    const refused = await begin(page, 'Google');
    await refused.getByRole('link', { name: 'Cancel' }).click();
    await expect(page.getByText('You did not allow the sign-in.')).toBeVisible();

    const closed = await begin(page, 'Google');
    // The window is closed only after the provider's page has appeared in it.
    await expect(closed.getByRole('link', { name: 'Sam Rivers' })).toBeVisible();
    await closed.close();
    await expect(page.getByText(/window was closed/)).toBeVisible();

    const google = await begin(page, 'Google');
    await expect(google.getByRole('heading', { name: 'google' })).toBeVisible();
    // The second attempt goes on in the window of the first.
    await page.getByRole('button', { name: 'Microsoft' }).click();
    await google.getByRole('heading', { name: 'microsoft' }).waitFor();
    await google.getByRole('link', { name: 'Noor Rivers' }).click();

    await page.waitForURL((url) => !/login/.test(url.pathname));
    expect(google.isClosed()).toBe(true);
    const signedIn = await domain.journal('POST v1/token/sso/login/mobile_v2');
    // Exactly one request, with the email of the account picked last: the attempts that were
    // broken off sent none.
    expect(signedIn.map(({ body }) => body)).toEqual([{ emailID: other.Email }]);
  });
});

test.describe('on a phone', () => {
  test.use({
    phone: { system: 'android' },
    organisation: { switches, users: [learner, other] },
  });

  test('who gives up with one provider comes in with another', async ({ page }) => {
    await page.goto('/login');
    const told = page.waitForEvent('dialog');
    // The click is not awaited yet, since an open dialog can hold it up. Its promise is kept and
    // awaited after the alert has been accepted.
    const pressed = page.getByRole('button', { name: 'Google' }).click();
    const alert = await told;
    expect(alert.message()).toBe('error: User cancelled dialog');
    await alert.accept();
    await pressed;

    await page.getByRole('button', { name: 'Microsoft' }).click();
    const provider = page.frameLocator('.device-window iframe');
    await provider.getByRole('link', { name: 'Noor Rivers' }).click();
    await page.waitForURL((url) => !/login/.test(url.pathname));
    await expect(page.locator('.device-window')).toHaveCount(0);
  });
});
