// npm start: the client against a local LMS, from nothing to an address in one command.
import { ensureInstalled, ensurePort, run, serve } from './setup.mjs';

await ensurePort(4300, 'PORT');
ensureInstalled();
if (!run('node', ['scripts/build.mjs'])) process.exit(1);
serve('node', ['test-lms/server.ts']);
