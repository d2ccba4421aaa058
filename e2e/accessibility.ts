import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';

/** What an accessibility checker has against the page, or a part of it: each rule with its elements. */
export async function violations(page: Page, part = 'html'): Promise<[string, string[]][]> {
  // Colours are what they are to be once nothing moves.
  await page.waitForFunction(() =>
    document.getAnimations().every(({ playState }) => playState !== 'running'),
  );
  const found = await new AxeBuilder({ page }).include(part).analyze();
  return found.violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)]);
}
