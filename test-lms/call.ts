// What a call is given and what it may answer; router.ts tells how to add one.
import type { IncomingHttpHeaders } from 'node:http';
import type { Domain, User } from './domain.ts';
import type { Form } from './signature.ts';

export interface Call {
  domain: Domain;
  user: User;
  visitor: boolean;
  form: Form;
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: unknown;
  /** The body as it came. */
  raw: Uint8Array<ArrayBuffer>;
  /** The organisation's time. */
  now: Date;
  text: (name: string) => string;
  number: (name: string) => number;
}

export type Handler = (call: Call) => unknown;
export type Calls = Record<string, Handler | { forms: readonly Form[]; handler: Handler }>;

/** A learner or, before the sign-in, nobody. */
export const everybody: readonly Form[] = ['signed', 'nobody'];
/** The same also while the client doesn't know its organisation yet. */
export const everybodyOrBuild: readonly Form[] = [...everybody, 'build'];

export const accept = (forms: readonly Form[], handler: Handler) => ({ forms, handler });

/** Somebody looks at a page of another server than the API. */
export interface Visit {
  /** The organisation under whose address the page lies. */
  domain: Domain;
  params: Record<string, string>;
  query: URLSearchParams;
  /** The organisation's time. */
  now: Date;
}

/** By path: '/books/:id', '/books/:rest(.*)'. A text is HTML, everything else JSON. */
export type Pages = Record<string, (visit: Visit) => unknown>;

export class Answer {
  readonly status: number;
  readonly body: string | Buffer;
  readonly type: string;
  constructor(status: number, body: string | Buffer, type: string) {
    this.status = status;
    this.body = body;
    this.type = type;
  }
}

/** An answer that is not JSON, or has a status of its own. */
export const answer = (status: number, body: string | Buffer = '', type = 'text/plain') =>
  new Answer(status, body, type);

export function refuse(status: number, reason: string): never {
  throw answer(status, JSON.stringify({ Message: reason }), 'application/json');
}
