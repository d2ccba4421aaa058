import type { Locator } from '@playwright/test';
import { expect, test } from './fixture';
import { enciphered } from './launch';

test.use({ organisation: { demo: true, answerTime: 100 } });
test.beforeEach(({ signIn }) => signIn('maya'));

/** Goes there with the Tab key alone, and presses another one. */
async function reach(target: Locator, key: string) {
  await expect(target).toBeVisible();
  const isThere = () => target.evaluate((element) => element === document.activeElement);
  for (let presses = 0; presses < 80 && !(await isThere()); presses++) {
    await target.page().keyboard.press('Tab');
  }
  await expect(target).toBeFocused();
  await target.page().keyboard.press(key);
}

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

test('a test is taken and passed with the keys alone', async ({ page }) => {
  const [topic, assessment] = ['11', '203'].map(enciphered);
  await page.goto(`/b2b/assess/assesslist/${topic}/assessdetails/${assessment}`);
  const press = (name: string) => reach(page.getByRole('button', { name, exact: true }), 'Enter');
  const choose = async (name: string) => {
    await expect(page.getByRole('radio', { name })).toBeVisible();
    await reach(page.getByRole('radio').first(), 'Space');
    for (let at = 0; at < 3 && !(await page.getByRole('radio', { name }).isChecked()); at++) {
      await page.keyboard.press('ArrowDown');
    }
    await expect(page.getByRole('radio', { name })).toBeChecked();
  };
  await reach(page.locator('#LAUNCHASSESS'), 'Enter');
  await press('Begin');
  await choose('turn round and take the other stairs');
  await press('Next');
  for (const name of ['Close the door', 'Look whether somebody is left']) {
    await reach(page.getByRole('checkbox', { name }), 'Space');
  }
  await press('Next');
  await choose('When the alarm stops');
  await press('Hand in');
  const question = page.getByRole('dialog', { name: 'Hand in now?' });
  await reach(question.getByRole('button', { name: 'Hand in' }), 'Enter');
  await expect(page.getByRole('heading', { name: 'You have passed' })).toBeVisible();
});

test('a place in a class is taken with the keys alone', async ({ page }) => {
  await page.goto('/b2b/classroomtraining');
  const row = page.locator('app-training-row', { hasText: 'First aid for everybody' });
  await reach(row.getByRole('button', { name: /^Enrol/ }), 'Enter');
  await reach(page.getByRole('dialog').getByRole('button', { name: 'Yes' }), 'Enter');
  await reach(page.getByRole('dialog').getByRole('button', { name: 'OK' }), 'Enter');
  await expect(row).toContainText('Waiting for your manager');
});
