// npm run build [-- configuration]: the launch pages, the app that carries them, and its early start.
import { ensureInstalled, run } from './setup.mjs';

ensureInstalled();
const configuration = process.argv[2] ?? 'production';
const built =
  run('node', ['scripts/players.mjs', configuration]) &&
  run('node', ['scripts/texts.mjs']) &&
  run('node', ['scripts/pdf.mjs']) &&
  run('ng', ['build', '--configuration', configuration, '--stats-json']) &&
  run('node', ['scripts/early.mjs', configuration]) &&
  run('node', ['scripts/policy.mjs', configuration]) &&
  run('node', ['scripts/compress.mjs', configuration]);
process.exit(built ? 0 : 1);
