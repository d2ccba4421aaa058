import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { answerControl } from './control.ts';
import { answerFile } from './files.ts';
import { answerPage } from './pages.ts';
import { answerCall } from './router.ts';

async function handle(request: IncomingMessage, response: ServerResponse) {
  const address = request.url ?? '/';
  response.setHeader('X-Content-Type-Options', 'nosniff');
  if (address.startsWith('/api/')) {
    await answerCall(request, response, address.slice('/api/'.length));
    return;
  }
  let path;
  try {
    path = decodeURIComponent(address.replace(/[?#].*$/s, ''));
  } catch {
    response.writeHead(400).end();
    return;
  }
  if (path.startsWith('/__control/')) {
    await answerControl(request, response, path.slice('/__control'.length));
  } else if (!(await answerPage(request, response, path))) {
    await answerFile(request, response, path);
  }
}

export function createLms() {
  const server = createServer((request, response) => {
    handle(request, response).catch((problem: unknown) => {
      console.error(`${request.method} ${request.url}`, problem);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    });
  });
  // Longer than a browser keeps a connection, so that none closes under a request on its way.
  server.keepAliveTimeout = 600_000;
  return server;
}
