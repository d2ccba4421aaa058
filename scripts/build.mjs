// npm run build [-- configuration]: the launch pages, then the app that carries them.
import { ensureInstalled, run } from './setup.mjs';

ensureInstalled();
const configuration = process.argv[2] ?? 'production';
const built =
  run('node', ['scripts/players.mjs', configuration]) &&
  run('ng', ['build', '--configuration', configuration]);
process.exit(built ? 0 : 1);
