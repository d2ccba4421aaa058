// npm run dev: the client with live reload, its API answered by the test LMS behind it.
import { spawn } from 'node:child_process';
import { ensureInstalled, root, run } from './setup.mjs';

ensureInstalled();
run('node', ['scripts/players.mjs', 'development']);
const lms = spawn('node', ['test-lms/server.ts'], { cwd: root, stdio: 'inherit' });
process.on('exit', () => lms.kill());
process.exit(run('ng', ['serve', ...process.argv.slice(2)]) ? 0 : 1);
