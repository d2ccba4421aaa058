import type { Page } from '@playwright/test';

/** Reads the characters that the page draws last, from its next load on. */
export async function drawnCaptcha(page: Page): Promise<() => Promise<string>> {
  await page.addInitScript(() => {
    const { fillText } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
      document.documentElement.dataset['drawn'] = text;
      fillText.call(this, text, ...place);
    };
  });
  return () => page.evaluate(() => document.documentElement.dataset['drawn'] ?? '');
}
