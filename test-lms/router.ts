// The API's calls and how they are answered.
//
// To add a call: write it into the file of its area in areas/ (or a new file, listed in areas/index.ts):
//
//   export const library: Calls = {
//     'GET v1/Library/Books?DomainID=&Topic=': ({ domain }) => booksOf(domain),
//     'POST v1/Library/Books/:id/Loan {DomainID, Reason?}': ({ domain, user, params, text }) => {
//       booksOf(domain).find((book) => book.id === params.id)?.loans.push(text('Reason'));
//       return 'Success';
//     },
//     'GET v1/Library/Opening?DomainID=': accept(everybody, () => ({ from: 8, to: 17 })),
//   };
//   const booksOf = domainData<Book[]>('books', () => []);
//
// - The name is the contract's row: method, path, query keys and body. What differs is refused with 400
//   before the function runs; contract.ts tells how to write it.
// - What the function returns goes out as JSON; a text becomes a JSON string. `answer()` gives another
//   status or a body of its own kind; `refuse()` ends a call with a status and a reason.
// - A learner must have signed a call in the app, unless `accept` names other forms (see signature.ts).
// - `text` and `number` read a field of the query or the body, whatever its case; `body` is all of it.
// - `user` is who signed; reading it for a visitor's call refuses that call. `visitor` is true for those.
// - `domainData` keeps an area's data in the organisation. A file demo/books.json fills it for the demo
//   organisation, and a test's domain for itself.
//
// Pages of other servers, outside the API (a company's sign-in server, say): see `Pages` in call.ts.
import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import { calls } from './areas/index.ts';
import { fromBase64 } from './ciphers.ts';
import { accept, answer, Answer, refuse, type Call, type Handler } from './call.ts';
import { faultOf, namedDomain, readTerms, type Terms } from './contract.ts';
import { domainByAddress, domainById, nowAt, type Domain, type User } from './domain.ts';
import { headersOfInterest, readHeaders, type JournalEntry } from './journal.ts';
import { pathPattern } from './pages.ts';
import { takePrepared, type PreparedAnswer } from './prepared-answers.ts';
import { checkRequest, Refusal, type Form } from './signature.ts';

interface Route {
  terms: Terms;
  pattern: RegExp;
  forms: readonly Form[];
  handler: Handler;
}

const routes: Route[] = Object.entries(calls).map(([name, call]) => {
  const terms = readTerms(name);
  const { forms, handler } = typeof call === 'function' ? accept(['signed'], call) : call;
  return { terms, pattern: pathPattern(terms.path), forms, handler };
});

/** For a call that nobody has written yet: the reason that its caller hears is just that. */
const anyForm: Form[] = ['signed', 'nobody', 'build', 'launch', 'bare', 'plain', 'open'];

/** Fields by name in any case, from the query first. */
function fieldReader(query: URLSearchParams, body: unknown) {
  const fields = new Map<string, unknown>();
  if (body && typeof body === 'object') {
    for (const [name, value] of Object.entries(body)) fields.set(name.toLowerCase(), value);
  }
  for (const [name, value] of query) fields.set(name.toLowerCase(), value);
  return (name: string) => {
    const value = fields.get(name.toLowerCase()) ?? '';
    return typeof value === 'object' ? JSON.stringify(value) : String(value);
  };
}

const parse = (body: Buffer) => {
  const text = body.toString('utf8');
  try {
    return text === '' ? '' : (JSON.parse(text) as unknown);
  } catch {
    return text;
  }
};

export async function bodyOf(request: IncomingMessage) {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks);
}

const toAnswer = (result: unknown) =>
  result instanceof Answer
    ? result
    : answer(200, JSON.stringify(result ?? null), 'application/json; charset=utf-8');

async function run(route: Route, signer: Known, params: Call['params'], parts: Parts) {
  const { domain, user, form } = signer;
  const text = fieldReader(parts.query, parts.body);
  return toAnswer(
    await route.handler({
      ...parts,
      domain,
      get user() {
        return user ?? refuse(401, 'Sign in first.');
      },
      visitor: !user,
      form,
      params,
      now: nowAt(domain),
      text,
      number: (name) => Number(text(name)),
    }),
  );
}
type Parts = Pick<Call, 'query' | 'headers' | 'body' | 'raw'>;
interface Known {
  domain: Domain;
  user?: User;
  form: Form;
}

/** Waits as long as it likes, so that answers come late and out of order. */
async function dawdle(domain: Domain | undefined) {
  // Half on the way in: of two requests under way, the later one may land first.
  const time = (Math.random() * (domain?.answerTime ?? 0)) / 2;
  if (time > 0) await sleep(time);
}

/** Answers a request under /api/ and writes it into its organisation's journal. */
export async function answerCall(request: IncomingMessage, response: ServerResponse, path: string) {
  const { method = 'GET' } = request;
  const headers = readHeaders(request.headers);
  response.setHeader('Access-Control-Allow-Origin', headers.origin ?? '*');
  response.setHeader('Vary', 'Origin');
  response.setHeader('Cache-Control', 'no-store');
  if (method === 'OPTIONS') {
    response.setHeader(
      'Access-Control-Allow-Methods',
      headers['access-control-request-method'] ?? '*',
    );
    response.setHeader(
      'Access-Control-Allow-Headers',
      headers['access-control-request-headers'] ?? '*',
    );
    response.writeHead(204).end();
    return;
  }

  const raw = await bodyOf(request);
  const body = parse(raw);
  const [name = '', queryText = ''] = path.split(/\?(.*)/s);
  const query = new URLSearchParams(queryText.replace(/\+/g, '%2B'));
  const parts = { query, headers, body, raw };
  const entry: JournalEntry = {
    time: new Date().toISOString(),
    method,
    path,
    headers: headersOfInterest(headers),
    body,
    verdict: 'ok',
    status: 0,
    user: '',
  };
  // Where a refused call is written down; who asks is told by the credentials alone.
  let domain = domainByAddress(headers.origin ?? headers.host);
  let result: Answer;
  let params: Call['params'] = {};
  // Of two areas' rows for one call, the later one counts.
  const route = routes.findLast((one) => {
    const found = one.terms.method === method && one.pattern.exec(decodeURI(name));
    if (found) params = { ...found.groups };
    return found;
  });
  let prepared: PreparedAnswer | undefined;
  try {
    await dawdle(domain);
    const signer = checkRequest({ method, path, headers, body: raw }, route?.forms ?? anyForm);
    // One host may serve many organisations: a link then names theirs by its address.
    const linked = domainByAddress(fromBase64(query.get('DomainURL') ?? ''));
    domain = signer.domain ?? domainById(namedDomain(query, body)) ?? domain ?? linked;
    if (!domain) refuse(400, 'This names no organisation.');
    entry.user = signer.user?.UserCode ?? '';
    const fault = route && faultOf(route.terms, query, body, signer.domain?.id);
    if (fault) {
      entry.verdict = `not as agreed: ${fault}`;
      refuse(400, entry.verdict);
    }
    prepared = takePrepared(domain, method, name);
    if (prepared?.late) await sleep(prepared.late);
    if (prepared?.lost === 'request') return;
    if (prepared && ('body' in prepared || (prepared.status ?? 200) >= 400)) {
      result = toAnswer(prepared.body);
      if (prepared.type) result = answer(200, String(prepared.body), prepared.type);
      result = answer(prepared.status ?? 200, result.body, result.type);
    } else if (!route) {
      refuse(404, `This server has no call ${method} ${name} yet.`);
    } else {
      result = await run(route, { ...signer, domain }, params, parts);
    }
  } catch (problem) {
    if (problem instanceof Answer) {
      result = problem;
    } else if (problem instanceof Refusal) {
      entry.verdict = problem.message;
      result = answer(401, JSON.stringify({ Message: problem.message }), 'application/json');
    } else {
      console.error(`${method} ${path}`, problem);
      result = answer(500, JSON.stringify({ Message: String(problem) }), 'application/json');
    }
  }
  entry.status = result.status;
  domain?.journal.push(entry);
  if (domain && domain.journal.length > 5000) domain.journal.shift();
  if (prepared?.lost) return;
  await dawdle(domain);
  response.writeHead(result.status, { 'Content-Type': result.type }).end(result.body);
}
