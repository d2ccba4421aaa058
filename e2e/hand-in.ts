import type { Page } from '@playwright/test';

/** Hands in the test that is open: the button, and the question that follows it. */
export async function handIn(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Hand in' }).click();
  const question = page.getByRole('dialog', { name: 'Hand in now?' });
  await question.getByRole('button', { name: 'Hand in' }).click();
}
