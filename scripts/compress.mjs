// Lays a Brotli copy beside each text file of dist/, as small as it gets. A web server that sends these spares
// learners a tenth of what it would compress by itself.
import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { root } from './setup.mjs';

const compress = promisify(brotliCompress);
const dist = join(root, 'dist');
const texts = readdirSync(dist, { recursive: true }).filter((name) =>
  /\.(js|mjs|css|html|json|svg)$/.test(name),
);
await Promise.all(
  texts.map(async (name) => {
    const text = await readFile(join(dist, name));
    // Less than a packet can't become quicker.
    if (text.length > 1000) await writeFile(join(dist, `${name}.br`), await compress(text));
  }),
);
