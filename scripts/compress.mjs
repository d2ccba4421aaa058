// Lays a Brotli copy beside each text file of the built site, as small as it gets:
//
//   node scripts/compress.mjs [configuration]
//
// A web server that sends these spares
// learners a tenth of what it would compress by itself.
import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { outputFolders } from './configuration.mjs';

const compress = promisify(brotliCompress);
const { site } = outputFolders(process.argv[2] ?? 'production');
const texts = readdirSync(site, { recursive: true }).filter((name) =>
  /\.(js|mjs|css|html|json|svg)$/.test(name),
);
await Promise.all(
  texts.map(async (name) => {
    const text = await readFile(join(site, name));
    // Less than a packet can't become quicker.
    if (text.length > 1000) await writeFile(join(site, `${name}.br`), await compress(text));
  }),
);
