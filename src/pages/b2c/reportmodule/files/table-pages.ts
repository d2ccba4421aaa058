/*
 * Lays out a table on page-sized canvases and records where each line of text stands. `drawTable`
 * first fixes the column widths, then breaks each row into lines, and yields the page when the
 * next row would not fit. The closures share the pen, the current height `top` and the list
 * `written`, so their order matters: the font must be set before anything is measured, and `begin`
 * must run before a row is drawn. Right-to-left pages mirror the columns.
 */
import '@/wire/segmenter';
import { type Line, pageHeight, pageWidth } from './pdf';

/** Sharp also when printed. */
const scale = 2;
const padding = 4;
const ink = '#1b2130';

/** A table of finished texts. */
export interface TextTable {
  title: string;
  headings: readonly string[];
  rows: readonly (readonly string[])[];
}

type Pen = CanvasRenderingContext2D;

/** How a text breaks into lines of that width; a word that is too long breaks itself. */
function linesOf(pen: Pen, text: string, width: number): string[] {
  const fits = (line: string) => pen.measureText(line).width <= width;
  if (fits(text)) return [text];
  const lines: string[] = [];
  let line = '';
  const end = () => {
    lines.push(line);
    line = '';
  };
  for (const word of text.split(/\s+/)) {
    const longer = line ? `${line} ${word}` : word;
    if (fits(longer)) {
      line = longer;
      continue;
    }
    if (line) end();
    // Breaks by what a reader sees as one character, so a letter and its combining accent stay
    // together. A line takes at least one such segment even if that is too wide, which avoids
    // empty lines. The rest of the word stays open, and the next word may join it.
    for (const { segment } of new Intl.Segmenter().segment(word)) {
      if (line && !fits(line + segment)) end();
      line += segment;
    }
  }
  end();
  return lines;
}

/** Each column has room for its longest word; what is left goes to those with longer texts. */
function widthsOf(pen: Pen, { headings, rows }: TextTable): number[] {
  const widest = (texts: readonly string[], most: number) =>
    Math.min(most, Math.max(...texts.map((text) => pen.measureText(text).width))) + 2 * padding + 1;
  const columns = headings.map((heading, at) => {
    // Only the first 200 rows are measured, which bounds the work for long tables; wider words
    // further down are broken by `linesOf`.
    const texts = [heading, ...rows.slice(0, 200).map((row) => row[at] ?? '')];
    const least = widest(
      texts.flatMap((text) => text.split(/\s+/)),
      120,
    );
    // The added 1 keeps the sum of `more` above zero, so the division below is sound even when no
    // column wants extra room.
    return { least, more: Math.max(0, widest(texts, 260) - least) + 1 };
  });
  const least = columns.reduce((sum, one) => sum + one.least, 0);
  const more = columns.reduce((sum, one) => sum + one.more, 0);
  const left = pageWidth - least;
  // On a page 500 wide, columns with `least` 100 and 200 and `more` 1 and 3 share the remaining
  // 200 as 50 and 150, giving 150 and 350. If the least widths already overfill the page, all
  // shrink in proportion.
  return columns.map((one) =>
    left > 0 ? one.least + (left * one.more) / more : (one.least * pageWidth) / least,
  );
}

/**
 * Draws a table page by page, cut between rows, in whatever script its texts are. Each page comes on
 * the same canvas, with the lines written on it: take it before asking for the next.
 */
export function* drawTable(table: TextTable): Generator<[HTMLCanvasElement, Line[]]> {
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(pageWidth * scale);
  canvas.height = Math.round(pageHeight * scale);
  const pen = canvas.getContext('2d')!;
  const isRtl = document.documentElement.dir === 'rtl';
  // Up to 8 columns get size 9, 12 columns get 6, and from 15 on it stays at 5.
  const size = Math.max(5, Math.min(9, 72 / table.headings.length));
  const lineHeight = size * 1.4;
  const setFont = (weight: number, height = size) => {
    pen.font = `${weight} ${height}px system-ui, sans-serif`;
  };
  pen.scale(scale, scale);
  // Widths are measured in the heavier weight of the headings, not in the lighter one of the rows.
  setFont(600);
  const widths = widthsOf(pen, table);
  let top = 0;
  let written: Line[] = [];
  const write = (text: string, start: number, y: number, height: number) => {
    pen.fillText(text, start, y);
    const { width } = pen.measureText(text);
    const base = y + height * 0.85;
    // `start` is the right edge of the text in right-to-left pages, but the record always holds
    // the left one.
    written.push({ text, left: isRtl ? start - width : start, base, width, size: height });
  };

  const broken = (texts: readonly string[]) => {
    // Measures with whatever font is set at the moment. A row shorter than the headings gets empty
    // cells.
    const cells = widths.map((width, at) => linesOf(pen, texts[at] ?? '', width - 2 * padding));
    const most = cells.reduce((lines, cell) => Math.max(lines, cell.length), 1);
    return { cells, height: most * lineHeight + 2 * padding };
  };
  const draw = ({ cells, height }: ReturnType<typeof broken>) => {
    pen.fillStyle = ink;
    let left = 0;
    cells.forEach((lines, at) => {
      const start = isRtl ? pageWidth - left - padding : left + padding;
      lines.forEach((line, row) => write(line, start, top + padding + row * lineHeight, size));
      left += widths[at]!;
    });
    top += height;
    pen.fillStyle = '#d5d9e2';
    pen.fillRect(0, top - 0.5, pageWidth, 0.5);
  };
  const begin = (title = '') => {
    // A new list instead of an emptied one, because the page handed out before still refers to the
    // old.
    written = [];
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, pageWidth, pageHeight);
    pen.textBaseline = 'top';
    pen.textAlign = isRtl ? 'right' : 'left';
    pen.fillStyle = ink;
    setFont(700, 14);
    write(title, isRtl ? pageWidth : 0, 3, 14);
    top = title ? 26 : 0;
    setFont(600);
    const headings = broken(table.headings);
    pen.fillStyle = '#eef0f5';
    pen.fillRect(0, top, pageWidth, headings.height);
    draw(headings);
    // The rows that follow are measured and drawn in this weight.
    setFont(400);
  };

  begin(table.title);
  for (const texts of table.rows) {
    const row = broken(texts);
    if (top + row.height > pageHeight) {
      yield [canvas, written];
      begin();
    }
    draw(row);
  }
  // The last page comes even without rows, then with just the title and the headings.
  yield [canvas, written];
}
