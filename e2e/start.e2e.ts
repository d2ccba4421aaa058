import { expect, test } from './fixture';

test('the page asks the LMS for its organisation and shows its name', async ({ page, domain }) => {
  await domain.change({ switches: { txtProjectTitle: 'Bright Harbour' } });
  await page.goto('/');
  await expect(page).toHaveTitle(/Bright Harbour/);
  const [asked] = await domain.journal('GET v1/DomainSettings/SwitchOptions_v2');
  expect(asked).toMatchObject({ verdict: 'ok', status: 200, user: '' });
});

test('a learner signs in and comes to the first page', async ({ page, domain, signIn }) => {
  await signIn();
  await expect(page).toHaveURL(/\/b2b\/elearn/);
  const [signedIn] = await domain.journal('POST v1/User/Signin_v2');
  expect(signedIn?.status).toBe(200);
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
