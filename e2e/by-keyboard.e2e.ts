import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });
test.beforeEach(({ signIn }) => signIn('maya'));

test('a rating is given with the keys alone, and lets nobody get stuck', async ({ page }) => {
  for (const name of ['Working safely', 'Fire and evacuation', 'Using an extinguisher']) {
    await page.getByRole('link', { name, exact: true }).click();
  }
  const ratings = page.locator('app-new-rating-component');
  const stars = ratings.getByRole('radio');
  await stars.first().focus();
  await page.keyboard.press('Shift+Tab');
  await expect(stars.first()).not.toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  for (let star = 1; star < 4; star++) await page.keyboard.press('ArrowRight');
  await expect(stars.nth(3)).toBeChecked();
  const send = ratings.getByRole('button', { name: 'Send rating' });
  await expect(send).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(send).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(ratings).toContainText(/Your rating\s*4 of 5/);
});

test('a dialog says what it asks, not how it is closed', async ({ page }) => {
  await page.goto('/b2b/classroomtraining');
  await page
    .getByRole('button', { name: /^Cancel/ })
    .first()
    .press('Enter');
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('textbox', { name: 'Reason' })).toBeFocused();
  await expect(dialog).toHaveAccessibleDescription(/You lose your place/);
  await page.keyboard.press('Escape');
  await expect(dialog).toBeHidden();

  const enrol = page.getByRole('button', { name: /^Enrol/ });
  await enrol.first().press('Enter');
  await expect(dialog).toBeFocused();
  await expect(dialog).toHaveAccessibleDescription(/./);
});

test('a contrast theme shows where the keyboard is, and what is chosen', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await page.goto('/b2b/accomplishments');
  const chosen = page.getByRole('tab', { name: 'My journey' });
  const other = page.getByRole('tab', { name: 'Badges' });
  const line = (width: string) => ['outline-width', width] as const;
  await expect(chosen).toHaveCSS(...line('2px'));
  await expect(other).toHaveCSS('outline-style', 'none');
  await chosen.focus();
  await page.keyboard.press('ArrowRight');
  await expect(other).toHaveCSS(...line('3px'));
});
