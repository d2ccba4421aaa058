import type { Domain } from './domain.ts';

/** What a test wants one path to answer, in place of what the server would say. */
export interface PreparedAnswer {
  /** Any method when left out. */
  method?: string;
  /** Path as the client names it ("v1/User/Signin_v2", "Courses/7/index.html"), without its query. */
  path: string;
  /** JSON for the API, text for a file. Left out: the server's own answer. */
  body?: unknown;
  status?: number;
  /** "text/html" and the like; JSON when left out. */
  type?: string;
  /** Milliseconds to wait before answering. */
  late?: number;
  /**
   * Nobody ever answers: the request has got lost on its way to the server, or the server's answer on
   * its way back.
   */
  lost?: 'request' | 'answer';
  /** How many requests it holds for; all of them when left out. */
  times?: number;
}

const plain = (path: string) =>
  path
    .toLowerCase()
    .replace(/[?#].*$/, '')
    .replace(/^\/?(api\/)?/, '');

/** The latest answer prepared for this request, counted down. */
export function takePrepared(domain: Domain, method: string, path: string) {
  const found = domain.prepared.findLast(
    (answer) =>
      answer.times !== 0 &&
      plain(answer.path) === plain(path) &&
      (!answer.method || answer.method.toUpperCase() === method),
  );
  if (found?.times) found.times -= 1;
  return found;
}
