// npm run dev: the client with live reload, its API answered by the test LMS behind it.
import { ensureInstalled, ensurePort, run, serve } from './setup.mjs';

const port = await ensurePort(4300, 'PORT');
const lmsPort = await ensurePort(0);
ensureInstalled();
run('node', ['scripts/players.mjs', 'development']);
run('node', ['scripts/texts.mjs']);
run('node', ['scripts/pdf.mjs']);
serve('node', ['test-lms/server.ts'], { env: { PORT: lmsPort, CLIENT_PORT: port } });
// ng would take PORT for its own.
const env = { PORT: undefined, LMS_PORT: lmsPort };
serve('ng', ['serve', '--port', String(port), ...process.argv.slice(2)], { env });
