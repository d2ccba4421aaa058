/** Tells good from bad, in a `.tag` as in a chart. */
export type Look = '' | 'good' | 'now' | 'wait' | 'bad';

/** One part of a small figure. */
export interface FigurePart {
  /** A translation key or a finished text. */
  text: string;
  value: number;
  /** Without one, the parts differ in turn. */
  look?: Look;
}

const looks: Record<Look, string> = {
  '': 'color-mix(in oklab, var(--ink-2) 30%, white)',
  good: 'var(--good)',
  now: 'var(--brand)',
  wait: '#c98500',
  bad: 'var(--bad)',
};

/** Told apart also by those who see no red or green: they differ in brightness. */
const inTurn = [
  'var(--brand)',
  'color-mix(in oklab, var(--brand) 15%, #f0a44b)',
  'color-mix(in oklab, var(--brand) 20%, #0c7f76)',
  'color-mix(in oklab, var(--brand) 10%, #f3c6de)',
  'color-mix(in oklab, var(--brand) 15%, #701c53)',
];

export const colourOf = ({ look }: FigurePart, at = 0): string =>
  look === undefined ? inTurn[at % inTurn.length]! : looks[look];
