import { readText, readWord } from './answers';

/** Tells good from bad, in a `.tag` as in a chart. */
export type Look = '' | 'good' | 'now' | 'wait' | 'bad';

/** What has a list that can be narrowed by its statuses. */
export type Listed = 'course' | 'test' | 'path';

/** How somebody stands with a course, a test, a learning path or a class. */
export interface Standing {
  /** A translation key; of a status that no row knows, the server's own word. */
  text: string;
  /** Of a tag, and of its part in a chart. */
  look: Look;
  /** The learner has been at it. */
  isBegun: boolean;
  /** That try has ended, well or not. */
  isOver: boolean;
  isDone: boolean;
  /** Whatever a step of a learning path asks for, this is enough. */
  isEnough: boolean;
}

type Row = Partial<Standing> & {
  text: string;
  /** Whose lists and charts offer it, in the order of the rows. */
  of?: readonly Listed[];
};

/** Marks a translation key. */
const _ = (key: string) => key;

const over = { isBegun: true, isOver: true } as const;
const done = { ...over, look: 'good', isDone: true } as const;
const complete = { ...done, isEnough: true } as const;

/**
 * Every status that the server writes, by its word as `readWord` gives it. A new one needs a row here and
 * nothing else: players, steps, cards, filters, charts and reports all ask this table.
 */
const table: Record<string, Row> = {
  notstarted: { text: _('NOTSTARTED'), of: ['course', 'test', 'path'] },
  inprogress: { text: _('INPROGRESS'), look: 'now', isBegun: true, of: ['course', 'path'] },
  failed: { text: _('NOT_PASSED_YET'), look: 'wait', ...over, of: ['test'] },
  // Handed in, or left in the middle: the server's lists don't tell.
  underevaluation: { text: _('NO_RESULT_YET'), look: 'wait', ...over },
  completed: { text: _('COMPLETED'), ...complete, of: ['course', 'path'] },
  passed: { text: _('PASSED'), ...complete, of: ['test'] },
  // Documents and classes.
  notviewed: { text: _('NOTSTARTED') },
  viewed: { text: _('VIEWED'), ...done },
  notattended: { text: _('NOTSTARTED') },
  attended: { text: _('PRESENT'), ...done },
  absent: { text: _('ABSENT'), look: 'bad', isOver: true },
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
export const statuses: ReadonlyMap<string, Row> = new Map(Object.entries(table));

/** Of a status as the server writes it, in any letters. Without one, nothing has begun. */
export function standingOf(status: unknown): Standing {
  const row = statuses.get(readWord(status) || 'notstarted') ?? { text: readText(status) };
  const { text, look = '' } = row;
  const { isBegun = false, isOver = false, isDone = false, isEnough = false } = row;
  return { text, look, isBegun, isOver, isDone, isEnough };
}

export const isDone = (status: unknown): boolean => standingOf(status).isDone;
