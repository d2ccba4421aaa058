import type { IncomingHttpHeaders } from 'node:http';

/** One request to an organisation's API, as a test reads it afterwards. */
export interface JournalEntry {
  time: string;
  method: string;
  /** Path after "/api/", with its query. */
  path: string;
  headers: Record<string, string>;
  /** Parsed when it was JSON, else text. */
  body: unknown;
  /** "ok", or why the server refused the request's signature. */
  verdict: string;
  status: number;
  /** The signed-in user's code; "" for a visitor. */
  user: string;
}

const utf8 = new TextDecoder('utf-8', { fatal: true });

/**
 * The headers that name people and coupons, whose letters may be any. Node gives each byte as a letter; those
 * that are no UTF-8 are meant as they stand.
 */
export function readHeaders(headers: IncomingHttpHeaders): IncomingHttpHeaders {
  const read = { ...headers };
  for (const name of ['authorization', 'couponcode']) {
    const value = headers[name];
    if (typeof value !== 'string') continue;
    try {
      read[name] = utf8.decode(Buffer.from(value, 'latin1'));
    } catch {
      // One byte a letter.
    }
  }
  return read;
}

const noted = [
  'authorization',
  'x-xsrf-token',
  'couponcode',
  'lpid',
  'userdomainid',
  'userdevice',
  'content-type',
  'origin',
  'referer',
];

export const headersOfInterest = (headers: IncomingHttpHeaders) =>
  Object.fromEntries(
    noted.flatMap((name) => (name in headers ? [[name, String(headers[name])]] : [])),
  );
