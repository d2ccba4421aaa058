import { escapeHtml } from '@/wire/html-text';

/** A name and its value, which is left out when there is none, and an empty line behind it. */
export type LetterFact = [name: string, value: unknown, isLast?: boolean];

/** Tells support, as HTML, what the server has not taken: lines of text, or any record. */
export function supportLetter(facts: readonly LetterFact[], notSaved: unknown): string {
  const lines = facts
    .filter(([, value]) => value !== null && value !== undefined)
    .map(
      ([name, value, isLast]) =>
        `${name} = ${escapeHtml(String(value))}<br>${isLast ? '<br>' : ''}`,
    );
  const left = typeof notSaved === 'string' ? notSaved : JSON.stringify(notSaved);
  return [
    'Hello Team,<br><br>Following API data were not submitted properly due to server problem.<br><br>',
    ...lines,
    `<u>Data not saved:</u><br><b>${escapeHtml(left).replaceAll('\n', '<br>')}</b><br><br>`,
    'Please coordinate with tech team to solve this.<br>',
    `Log submitted at: ${new Date().toUTCString()}`,
  ].join('');
}
