// npm run dev: the client with live reload, its API answered by the test LMS behind it.
import { spawn } from 'node:child_process';
import { ensureInstalled, root, run } from './setup.mjs';

ensureInstalled();
run('node', ['scripts/players.mjs', 'development']);
const lms = spawn('node', ['test-lms/server.ts'], { cwd: root, stdio: 'inherit' });
process.on('exit', () => lms.kill());
// ng would take PORT for its own; here it is the LMS's, as everywhere.
const env = { PORT: undefined, LMS_PORT: process.env.PORT ?? '4300' };
process.exit(run('ng', ['serve', ...process.argv.slice(2)], { env }) ? 0 : 1);
