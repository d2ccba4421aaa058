/*
 * Answers pages of the servers around an organisation, as the areas list them by route. The Host
 * header picks the organisation, then the first route whose pattern fits the path gets its
 * parameters, the query and the organisation's own time. The result of answerPage tells the caller
 * whether a response went out or the path is still open.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { pages } from './areas/index.ts';
import { Answer, answer } from './call.ts';
import { domainByAddress, nowAt } from './domain.ts';

/** Paths with parameters: ':id' is one part, ':rest(.*)' whatever its own pattern takes. */
export const pathPattern = (path: string) =>
  new RegExp(
    `^${path.replace(/:(\w+)(\([^)]+\))?|\./g, (sign, param?: string, own = '[^/]+') =>
      param ? `(?<${param}>${own})` : `\\${sign}`,
    )}$`,
    'i',
  );

const toAnswer = (result: unknown) => {
  if (result instanceof Answer) return result;
  return typeof result === 'string'
    ? answer(200, result, 'text/html; charset=utf-8')
    : answer(200, JSON.stringify(result), 'application/json');
};

/** Shows a page of one of an organisation's other servers; false when none of them has this path. */
export async function answerPage(request: IncomingMessage, response: ServerResponse, path: string) {
  const domain = domainByAddress(request.headers.host);
  if (!domain || request.method !== 'GET') return false;
  for (const [name, page] of Object.entries(pages)) {
    const found = pathPattern(name).exec(path);
    if (!found) continue;
    // Split at the first "?" alone, so later ones stay in the query: "/a?b=1?c" gives "b=1?c".
    const [, query = ''] = (request.url ?? '').split(/\?(.*)/s);
    const visit = {
      domain,
      params: { ...found.groups },
      query: new URLSearchParams(query),
      now: nowAt(domain),
    };
    let result;
    try {
      result = toAnswer(await page(visit));
    } catch (refused) {
      // A page may break off by throwing an Answer, which is sent like a returned one; real errors
      // go on to the caller.
      if (!(refused instanceof Answer)) throw refused;
      result = refused;
    }
    const { status, body, type } = result;
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Cache-Control', 'no-store');
    response.writeHead(status, { 'Content-Type': type }).end(body);
    return true;
  }
  return false;
}
