import { readText, readWord } from '@/wire/answers';
import { type Listed, type Look, type Standing, standingOf, statuses } from '@/wire/statuses';

export { isDone, type Listed, type Standing, standingOf } from '@/wire/statuses';

/** What a page says of it, with a number or a day in the text where there is one. */
export interface Told extends Pick<Standing, 'text' | 'look'> {
  value?: string | number | null;
  day?: Date | null;
}

/** What somebody has answered to a class: nothing yet, unless it says so. */
export const answerOf = (status: unknown): Standing => standingOf(readWord(status) || 'noresponse');

/** The statuses that lists and charts of a kind tell apart, by their words. */
export const statusesOf = (kind: Listed): (Standing & { value: string })[] =>
  [...statuses]
    .filter(([, { of }]) => of?.includes(kind))
    .map(([value]) => ({ value, ...standingOf(value) }));

/** The parts of a chart in the looks of the statuses that they name; several other words take turns. */
export function withLooks<Part extends { text: string }>(
  parts: Part[],
): (Part & { look?: Look })[] {
  const others = parts.filter(({ text }) => !statuses.has(readWord(text)));
  return others.length > 1
    ? parts
    : parts.map((part) => ({ ...part, look: standingOf(part.text).look }));
}

/** The status that a percentage stands for; below 0 nobody has begun. */
export function statusAt(percentage: unknown): 'notstarted' | 'inprogress' | 'completed' {
  const done = Number(readText(percentage) || -1);
  if (done >= 100) return 'completed';
  return done >= 0 ? 'inprogress' : 'notstarted';
}
