import type { Page } from '@playwright/test';
import { brotliCompressSync } from 'node:zlib';

/** Counts the scripts and styles of a page, in bytes as browsers get them over https. */
export function countReceived(page: Page) {
  let sizes: Promise<number>[] = [];
  page.on('response', (response) => {
    if (!['script', 'stylesheet'].includes(response.request().resourceType())) return;
    const size = response.body().then((body) => brotliCompressSync(body).length);
    // What comes later may still be on its way when the page closes.
    sizes.push(size.catch(() => 0));
  });
  return {
    restart: () => void (sizes = []),
    bytes: async () => (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0),
  };
}
