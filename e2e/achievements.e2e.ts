import { violations } from './accessibility';
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

test('a learner looks back on what they have finished and opens a certificate', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('maya');
  await page.getByRole('button', { name: 'Achievements' }).click();
  const first = page.getByRole('button', { name: 'Certificate: First aid', exact: true });
  await expect(first).toBeVisible();
  await expect(page.getByRole('heading', { level: 2 }).first()).toHaveText(/^20\d\d$/);
  expect(await violations(page, 'main')).toEqual([]);

  // The server takes its time; the tab has opened within the press all the same.
  await domain.answer('POST Admin/V2/CertificateFile/View', { late: 4000 });
  const opened = page.waitForEvent('popup');
  await first.press('Enter');
  const certificate = await (
    await opened
  ).waitForEvent('response', (response) => response.url().includes('/Certificates/'));
  expect(certificate.status()).toBe(200);
  const [asked] = await domain.journal('POST Admin/V2/CertificateFile/View');
  expect(asked!.body).toMatchObject({ ModuleType: 'TMS', ModuleName: 'First aid', ModuleID: 0 });

  await page.getByRole('tab', { name: 'My journey' }).press('ArrowRight');
  await expect(page.getByRole('tabpanel').getByText('Always curious')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Badges' })).toHaveText(/3/);
  expect(await violations(page, 'main')).toEqual([]);

  // On a phone's width a list takes the place of the tabs.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole('combobox', { name: 'Achievements' }).selectOption('Certificates');
  await expect(page.getByRole('button', { name: /^Certificate: / })).toHaveCount(9);
  expect(await violations(page, 'main')).toEqual([]);
});
