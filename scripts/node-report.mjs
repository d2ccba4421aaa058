// A reporter for node --test: names what failed, and leaves the counts where npm test adds them up.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';

export default async function* report(source) {
  const counts = { passed: 0, failed: 0 };
  for await (const { type, data } of source) {
    if (type === 'test:stdout' || type === 'test:stderr') yield data.message;
    if (data?.details?.type === 'suite') continue;
    if (type === 'test:pass') counts.passed += 1;
    if (type === 'test:fail') {
      counts.failed += 1;
      yield `\nFailed: ${data.name} (${data.file}:${data.line})\n${data.details.error.cause?.stack ?? data.details.error}\n`;
    }
  }
  mkdirSync(join(root, '.build/reports'), { recursive: true });
  writeFileSync(join(root, '.build/reports/lms.json'), JSON.stringify(counts));
  yield `${counts.passed} passed, ${counts.failed} failed\n`;
}
