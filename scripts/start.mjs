// npm start: the client against a local LMS, from nothing to an address in one command.
import { ensureInstalled, run } from './setup.mjs';

ensureInstalled();
const ready = run('node', ['scripts/build.mjs']) && run('node', ['test-lms/server.ts']);
process.exit(ready ? 0 : 1);
