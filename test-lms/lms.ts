import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { createServer as createSecureServer } from 'node:https';
import { createServer as createPort, type Socket } from 'node:net';
import { certificate } from './certificate.ts';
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

function answer(request: IncomingMessage, response: ServerResponse) {
  handle(request, response).catch((problem: unknown) => {
    console.error(`${request.method} ${request.url}`, problem);
    if (!response.headersSent) response.writeHead(500);
    response.end();
  });
}

/** The first byte of a connection by https. */
const handshake = 22;

/** Answers http and https on one port. */
export function createLms() {
  // Longer than a browser keeps a connection, so that none closes under a request on its way.
  const keepAliveTimeout = 600_000;
  const plain = createServer({ keepAliveTimeout }, answer);
  const secure = createSecureServer({ ...certificate, keepAliveTimeout }, answer);
  return createPort((socket: Socket) => {
    // A connection that a client keeps doesn't keep the process.
    socket.unref();
    socket.on('error', () => socket.destroy());
    socket.once('data', (first: Buffer) => {
      socket.pause();
      socket.unshift(first);
      (first[0] === handshake ? secure : plain).emit('connection', socket);
      process.nextTick(() => socket.resume());
    });
  });
}
