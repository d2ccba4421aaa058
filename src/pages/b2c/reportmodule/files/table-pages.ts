import { pageHeight, pageWidth } from './pdf';

/** Sharp also when printed. */
const scale = 2;
const padding = 4;

/** A table of finished texts. */
export interface TextTable {
  title: string;
  headings: readonly string[];
  rows: readonly (readonly string[])[];
}

/** How a text breaks into lines of that width; a word that is too long breaks itself. */
function linesOf(pen: CanvasRenderingContext2D, text: string, width: number): string[] {
  const lines = [''];
  for (const word of text.split(/\s+/)) {
    const longer = `${lines.at(-1)} ${word}`.trim();
    if (pen.measureText(longer).width <= width) {
      lines[lines.length - 1] = longer;
      continue;
    }
    if (lines.at(-1)) lines.push('');
    for (const { segment } of new Intl.Segmenter().segment(word)) {
      if (lines.at(-1) && pen.measureText(lines.at(-1) + segment).width > width) lines.push('');
      lines[lines.length - 1] += segment;
    }
  }
  return lines;
}

/** Gives each column what its longest texts need, and divides what is too little. */
function widthsOf(pen: CanvasRenderingContext2D, { headings, rows }: TextTable): number[] {
  const needed = headings.map((heading, at) => {
    const texts = [heading, ...rows.slice(0, 200).map((row) => row[at] ?? '')];
    const widest = Math.max(...texts.map((text) => pen.measureText(text).width));
    return Math.min(widest, 220) + 2 * padding;
  });
  const all = needed.reduce((sum, one) => sum + one, 0);
  return needed.map((one) => (one * pageWidth) / all);
}

/**
 * Draws a table page by page, cut between rows, in whatever script its texts are. Each page comes on
 * the same canvas: take it before asking for the next.
 */
export function* drawTable(table: TextTable): Generator<HTMLCanvasElement> {
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(pageWidth * scale);
  canvas.height = Math.round(pageHeight * scale);
  const pen = canvas.getContext('2d')!;
  const isRtl = document.documentElement.dir === 'rtl';
  const size = Math.max(5, Math.min(9, 70 / table.headings.length));
  const lineHeight = size * 1.4;
  const font = (weight: number, height = size) => `${weight} ${height}px system-ui, sans-serif`;
  pen.scale(scale, scale);
  pen.font = font(600);
  const widths = widthsOf(pen, table);
  let top = 0;

  const drawRow = (texts: readonly string[], weight: number, isDry = false): number => {
    pen.font = font(weight);
    const cells = widths.map((width, at) => linesOf(pen, texts[at] ?? '', width - 2 * padding));
    const height = Math.max(...cells.map((lines) => lines.length)) * lineHeight + 2 * padding;
    if (isDry) return height;
    if (weight > 400) {
      pen.fillStyle = '#eef0f5';
      pen.fillRect(0, top, pageWidth, height);
    }
    pen.fillStyle = '#1b2130';
    let left = 0;
    cells.forEach((lines, at) => {
      const start = isRtl ? pageWidth - left - padding : left + padding;
      lines.forEach((line, row) => {
        pen.fillText(line, start, top + padding + row * lineHeight);
      });
      left += widths[at]!;
    });
    top += height;
    pen.fillStyle = '#d5d9e2';
    pen.fillRect(0, top - 0.5, pageWidth, 0.5);
    return height;
  };
  const begin = () => {
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, pageWidth, pageHeight);
    pen.textBaseline = 'top';
    pen.textAlign = isRtl ? 'right' : 'left';
    top = 0;
  };

  begin();
  pen.font = font(700, 14);
  pen.fillStyle = '#1b2130';
  pen.fillText(table.title, isRtl ? pageWidth : 0, 0);
  top = 24;
  drawRow(table.headings, 600);
  let isBare = true;
  for (const row of table.rows) {
    if (!isBare && top + drawRow(row, 400, true) > pageHeight) {
      yield canvas;
      begin();
      drawRow(table.headings, 600);
    }
    drawRow(row, 400);
    isBare = false;
  }
  yield canvas;
}
