import { _ } from '@ngx-translate/core';
import type { Look } from '@/ui/figure';
import { readText, readWord } from '@/wire/answers';

/** How somebody stands with a course, a test, a learning path or a class. */
export interface Standing {
  /** A translation key; of a status that no row knows, the server's own word. */
  text: string;
  /** Of a tag, and of its part in a chart. */
  look: Look;
  /** The learner has been at it. */
  isBegun: boolean;
  isDone: boolean;
}

/** What a page says of it, with a number or a day in the text where there is one. */
export interface Told extends Pick<Standing, 'text' | 'look'> {
  value?: string | number | null;
  day?: Date | null;
}

/** What has a list that can be narrowed by its statuses. */
export type Listed = 'course' | 'test' | 'path';

type Row = Partial<Standing> & {
  text: string;
  /** Whose lists and charts offer it, in the order of the rows. */
  of?: readonly Listed[];
};

const done = { look: 'good', isBegun: true, isDone: true } as const;

/**
 * Every status, by its word as `readWord` gives it. A new one needs a row here and nothing else: cards,
 * filters, charts and reports all ask this table.
 */
const table: Record<string, Row> = {
  notstarted: { text: _('NOTSTARTED'), of: ['course', 'test', 'path'] },
  inprogress: { text: _('INPROGRESS'), look: 'now', isBegun: true, of: ['course', 'path'] },
  failed: { text: _('NOT_PASSED_YET'), look: 'wait', isBegun: true, of: ['test'] },
  // Handed in, or left in the middle: the server's lists don't tell.
  underevaluation: { text: _('NO_RESULT_YET'), look: 'wait', isBegun: true },
  completed: { text: _('COMPLETED'), ...done, of: ['course', 'path'] },
  passed: { text: _('PASSED'), ...done, of: ['test'] },
  // Documents and classes.
  notviewed: { text: _('NOTSTARTED') },
  viewed: { text: _('VIEWED'), ...done },
  notattended: { text: _('NOTSTARTED') },
  attended: { text: _('PRESENT'), ...done },
  absent: { text: _('ABSENT'), look: 'bad' },
  present: { text: _('PRESENT'), ...done },
  // What people answer to a class.
  noresponse: { text: _('AWAITINGSTAUTS'), look: 'wait' },
  accepted: { text: _('ACCEPTED'), look: 'good' },
  rejected: { text: _('REJECTED'), look: 'bad' },
  cancelled: { text: _('CANCELLED') },
  // Why something doesn't open.
  locked: { text: _('LOCKED') },
  comingsoon: { text: _('COMING SOON'), look: 'wait' },
  expired: { text: _('EXPIRED'), look: 'bad' },
};
const rows = new Map(Object.entries(table));

const nothing = { look: '', isBegun: false, isDone: false } as const;

/** Of a status as the server writes it, in any letters. Without one, nothing has begun. */
export function standingOf(status: unknown): Standing {
  const { text, look, isBegun, isDone } = {
    ...nothing,
    ...(rows.get(readWord(status) || 'notstarted') ?? { text: readText(status) }),
  };
  return { text, look, isBegun, isDone };
}

/** What somebody has answered to a class: nothing yet, unless it says so. */
export const answerOf = (status: unknown): Standing => standingOf(readWord(status) || 'noresponse');

export const isDone = (status: unknown): boolean => standingOf(status).isDone;

/** The statuses that lists and charts of a kind tell apart, by their words. */
export const statusesOf = (kind: Listed): (Standing & { value: string })[] =>
  [...rows]
    .filter(([, { of }]) => of?.includes(kind))
    .map(([value]) => ({ value, ...standingOf(value) }));

/** The parts of a chart in the looks of the statuses that they name, where those tell them all apart. */
export function withLooks<Part extends { text: string }>(
  parts: Part[],
): (Part & { look?: Look })[] {
  const looks = parts.map(({ text }) => standingOf(text).look);
  const differ = new Set(looks).size === looks.length;
  return differ ? parts.map((part, at) => ({ ...part, look: looks[at]! })) : parts;
}

/** The status that a percentage stands for; below 0 nobody has begun. */
export function statusAt(percentage: unknown): 'notstarted' | 'inprogress' | 'completed' {
  const done = Number(readText(percentage) || -1);
  if (done >= 100) return 'completed';
  return done >= 0 ? 'inprogress' : 'notstarted';
}
