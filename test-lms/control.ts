// The control address of tests: /__control/ on the same port, open to this machine alone.
//
//   POST   /__control/domains              {addresses, apiSecretKey?, answerTime?, demo?, data}   makes an organisation
//   GET    /__control/domains/<id>         all that it holds now
//   PATCH  /__control/domains/<id>         {data?, clockOffset?, answerTime?, changed?}   changes parts of it
//   DELETE /__control/domains/<id>
//   POST   /__control/domains/<id>/answers one prepared answer (prepared-answers.ts)
//   DELETE /__control/domains/<id>/answers back to the server's own answers
//   GET    /__control/domains/<id>/journal its requests, the oldest first
import type { IncomingMessage, ServerResponse } from 'node:http';
import { consumerDemoData, demoData } from './demo/index.ts';
import {
  addDomain,
  domainById,
  moveClock,
  removeDomain,
  switchOf,
  type Domain,
  type NewDomain,
} from './domain.ts';
import type { PreparedAnswer } from './prepared-answers.ts';
import { bodyOf } from './router.ts';

interface Change {
  data?: Record<string, unknown>;
  clockOffset?: number;
  answerTime?: number;
  /** The organisation's settings changed: clients load them again. */
  changed?: boolean;
}

const isLocal = (address = '') => /^(::ffff:)?127\.|^::1$/.test(address);

function change(domain: Domain, { data, clockOffset, answerTime, changed }: Change) {
  for (const [name, value] of Object.entries(data ?? {})) {
    const old = domain.data[name];
    const merge = name === 'switches' && old && value;
    domain.data[name] = merge ? { ...old, ...value } : value;
  }
  // New credentials count at once: what the old ones signed is refused.
  domain.apiId = switchOf(domain, 'txtAPPID') || domain.apiId;
  domain.apiSecretKey = switchOf(domain, 'txtAPPKEY') || domain.apiSecretKey;
  if (answerTime !== undefined) domain.answerTime = answerTime;
  if (clockOffset !== undefined) moveClock(domain, clockOffset);
  if (changed) domain.lastUpdated = new Date().toISOString().slice(0, 23);
  return domain;
}

function act(method: string, domain: Domain, part: string, body: unknown) {
  switch (`${method} ${part}`) {
    case 'GET ':
      return domain;
    case 'PATCH ':
      return change(domain, body as Change);
    case 'DELETE ':
      return removeDomain(domain);
    case 'GET journal':
      return domain.journal;
    case 'POST answers':
      return domain.prepared.push(body as PreparedAnswer);
    case 'DELETE answers':
      domain.prepared = [];
      return true;
    default:
      return undefined;
  }
}

export async function answerControl(
  request: IncomingMessage,
  response: ServerResponse,
  path: string,
) {
  const send = (status: number, value: unknown) =>
    response
      .writeHead(status, { 'Content-Type': 'application/json' })
      .end(JSON.stringify(value ?? null));
  // A page in a browser has no business here either.
  if (!isLocal(request.socket.remoteAddress) || request.headers.origin) {
    send(403, 'The control address is for tests on this machine.');
    return;
  }
  const body = JSON.parse((await bodyOf(request)).toString('utf8') || 'null') as unknown;
  const [, id, part = ''] = /^\/domains(?:\/(\d+)(?:\/(\w+))?)?$/.exec(path) ?? [];
  if (!id && request.method === 'POST') {
    const { demo, ...wanted } = body as NewDomain & { demo?: boolean | 'consumers' };
    const held = demo === 'consumers' ? consumerDemoData() : demo && demoData();
    send(200, addDomain({ ...wanted, data: { ...held, ...wanted.data } }));
    return;
  }
  const domain = domainById(id);
  const result = domain && act(request.method ?? 'GET', domain, part, body);
  send(result === undefined ? 404 : 200, result);
}
