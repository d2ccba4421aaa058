import { HttpErrorResponse } from '@angular/common/http';
import type { LocalStore } from '../store/local-store';
import type { Owner } from '../store/owner';
import type { FileName, Flag, LocalFiles } from '../store/records';

/** One round of sending, from beginning to end for the learner who was signed in then. */
export interface Trip {
  owner: Owner;
  store: LocalStore;
  /** The page frame reports courses and steps by other calls than the pages do. */
  isFrame: boolean;
  post: (path: string, body: unknown) => Promise<unknown>;
  get: (path: string) => Promise<unknown>;
}

/** `none`: nothing was waiting. `failed`: something still waits. */
export type Outcome = 'none' | 'sent' | 'failed';

/** The server was reached and didn't take it. */
export class Refusal extends Error {}

/** The server has said something, be it that it can't. */
export const isAnswer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status > 0;

/** Overloaded, restarting, or not content with the sign-in: the next row would fare no better. */
const ofAll = [401, 408, 429, 502, 503, 504];

/** The server has said no, and would again. */
export const isRefusal = (error: unknown): boolean =>
  error instanceof Refusal ||
  (error instanceof HttpErrorResponse && error.status >= 400 && !ofAll.includes(error.status));

/** A full phone can't note that something was sent. It goes again then, which changes nothing, and so does the rest. */
export const noted = (change: Promise<unknown>): Promise<unknown> =>
  change.catch((error: unknown) => {
    throw new Refusal(`Nobody could note it: ${String(error)}`);
  });

/**
 * Sends one after the other. What the server refuses is passed over; without an answer the rest waits
 * too.
 */
export async function sendEach<T>(
  waiting: readonly T[],
  send: (one: T) => Promise<unknown>,
): Promise<Outcome> {
  let outcome: Outcome = waiting.length > 0 ? 'sent' : 'none';
  for (const one of waiting) {
    try {
      await send(one);
    } catch (error) {
      console.warn('A result has still to wait.', error);
      outcome = 'failed';
      if (!isRefusal(error)) break;
    }
  }
  return outcome;
}

/** Runs all together first; only what is refused together goes one by one. */
export async function sendTogether<T>(
  waiting: readonly T[],
  send: (some: readonly T[]) => Promise<unknown>,
): Promise<Outcome> {
  if (waiting.length < 2) return sendEach(waiting, (one) => send([one]));
  try {
    await send(waiting);
    return 'sent';
  } catch (error) {
    if (isRefusal(error)) return sendEach(waiting, (one) => send([one]));
    console.warn('Results have still to wait.', error);
    return 'failed';
  }
}

/** Marks what the server has. A row that has changed since it was sent goes again. */
export function markSent<Row extends { IsSyn?: Flag }>(
  rows: readonly Row[],
  sent: readonly Row[],
): Row[] {
  const texts = new Set(sent.map((row) => JSON.stringify(row)));
  return rows.map((row) =>
    String(row.IsSyn) === '0' && texts.has(JSON.stringify(row)) ? { ...row, IsSyn: '1' } : row,
  );
}

type ListName = {
  [Name in FileName]: LocalFiles[Name] extends { IsSyn?: Flag }[] ? Name : never;
}[FileName];

export const noteSent = <Name extends ListName>(
  store: LocalStore,
  name: Name,
  sent: LocalFiles[Name],
): Promise<unknown> =>
  store.change(name, (rows) => markSent<{ IsSyn?: Flag }>(rows, sent) as LocalFiles[Name]);
