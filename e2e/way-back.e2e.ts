import type { Page } from '@playwright/test';
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

const heading = (page: Page, name: string) =>
  page.getByRole('heading', { name, exact: true, level: 1 });

/** Has something lie over the page, closes it, and sees that the page is still there. */
async function closesAllOverPage(page: Page, back: () => Promise<unknown>) {
  await page.goto('/b2b/accomplishments');
  await expect(heading(page, 'Achievements')).toBeVisible();
  await page.getByRole('combobox', { name: 'Achievements' }).selectOption('Certificates');
  const over = {
    Menu: page.getByRole('navigation', { name: 'Menu' }).getByRole('button', { name: 'Close' }),
    Notifications: page.getByRole('region', { name: 'Notifications' }),
    'My account': page.getByRole('region', { name: 'My account' }),
  };
  for (const [name, layer] of Object.entries(over)) {
    await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
    await expect(layer).toBeVisible();
    await back();
    await expect(layer).toBeHidden();
  }
  await expect(heading(page, 'Achievements')).toBeVisible();
}

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('"back" closes what lies over the page, and leaves the page beneath', async ({
    page,
    device,
    signIn,
  }) => {
    await signIn('maya');
    await closesAllOverPage(page, device.pressBack);

    const document = page.getByRole('dialog', { name: 'Certificate' });
    await page.getByRole('button', { name: 'Certificate: First aid', exact: true }).click();
    await expect(document).toBeVisible();
    await device.pressBack();
    await expect(document).toBeHidden();
    await expect(heading(page, 'Achievements')).toBeVisible();

    await page.goto('/b2b/learningpath');
    const filters = page.getByRole('dialog', { name: 'Filters' });
    await page.getByRole('button', { name: 'Filters' }).click();
    await expect(filters).toBeVisible();
    await device.pressBack();
    await expect(filters).toBeHidden();

    await device.connect('none');
    const message = page.getByRole('dialog', { name: 'Please note' });
    await expect(message).toBeVisible();
    await device.pressBack();
    await expect(message).toBeHidden();
    await expect(heading(page, 'Learning paths')).toBeVisible();
  });
});

test("the browser's own button does, too", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await signIn('maya');
  await closesAllOverPage(page, () => page.evaluate(() => history.back()));
});
