import type { Look } from '@/wire/statuses';

/** One part of a small figure. */
export interface FigurePart {
  /** A translation key or a finished text. */
  text: string;
  value: number;
  /** Without one, the parts differ in turn. */
  look?: Look;
}

/** From the tokens of a `.tag`. They differ in brightness, too. */
const looks: Record<Look, string> = {
  '': 'color-mix(in oklab, var(--ink-2) 30%, white)',
  good: 'var(--good)',
  now: 'var(--brand)',
  wait: 'color-mix(in oklab, var(--wait) 45%, orange)',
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

/** Of two parts that look alike, the later one is paler. */
export const coloursOf = (parts: readonly Pick<FigurePart, 'look'>[]): string[] =>
  parts.map(({ look }, at) => {
    if (look === undefined) return inTurn[at % inTurn.length]!;
    const before = parts.slice(0, at).filter((one) => one.look === look).length;
    return `color-mix(in oklab, ${looks[look]} ${100 / (before + 1)}%, white)`;
  });
