import type { Frame, Page } from '@playwright/test';
import axe from 'axe-core';

/** Each document takes the checker in once, however often it is looked at. */
async function takeIn(frame: Frame): Promise<void> {
  if (!(await frame.evaluate(() => 'axe' in globalThis))) await frame.evaluate(axe.source);
}

/** What an accessibility checker has against the page, or a part of it: each rule with its elements. */
export async function violations(page: Page, part = 'html'): Promise<[string, string[]][]> {
  // Colours are what they are to be once nothing moves.
  await page.waitForFunction(() =>
    document.getAnimations().every(({ playState }) => playState !== 'running'),
  );
  await Promise.all(page.frames().map(takeIn));
  return page.evaluate(async (selector) => {
    const checker = (globalThis as unknown as { axe: typeof axe }).axe;
    const found = await checker.run(selector, { resultTypes: ['violations'] });
    return found.violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)]);
  }, part);
}
