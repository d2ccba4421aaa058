/** A4 without margins of 1 cm, in points. */
export const pageWidth = 538.593;
export const pageHeight = 785.2119;
const [paperWidth, paperHeight, margin] = [595.276, 841.89, 28.347];
/** The first page's object, behind those of the file and its text. */
const first = 7;

/** A line of text in a picture, in points from its upper left corner. */
export interface Line {
  text: string;
  left: number;
  /** Of the line on which the letters stand. */
  base: number;
  width: number;
  size: number;
}

export interface Picture {
  jpeg: Uint8Array<ArrayBuffer>;
  width: number;
  height: number;
  /** What the picture says, to be found, copied and read aloud. */
  lines: readonly Line[];
}

export async function pictureOf(
  canvas: HTMLCanvasElement,
  lines: readonly Line[] = [],
): Promise<Picture> {
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.8));
  if (!blob) throw new Error('The browser made no picture.');
  const { width, height } = canvas;
  return { jpeg: new Uint8Array(await blob.arrayBuffer()), width, height, lines };
}

const hex = (number: number, digits: number) => number.toString(16).padStart(digits, '0');
const inHex = (text: string) =>
  Array.from({ length: text.length }, (_, at) => hex(text.charCodeAt(at), 4)).join('');

/** In a PDF letters stand as they are seen: Arabic and Hebrew words begin with their last one. */
const asSeen = (text: string): string =>
  text.replace(/[\u0590-\u08ff](?:[\u0590-\u08ff\s]*[\u0590-\u08ff])?/g, (words) =>
    [...words].reverse().join(''),
  );

/** Invisible, over its place in the picture: a viewer needs no letters of any script for it. */
const textOver = ({ text, left, base, width, size }: Line): string => {
  const stretch = (100 * width) / (text.length * size);
  const [x, y] = [margin + left, paperHeight - margin - base].map((one) => one.toFixed(2));
  return `/F ${size} Tf ${stretch.toFixed(2)} Tz 1 0 0 1 ${x} ${y} Tm <${inHex(asSeen(text))}> Tj`;
};

/** Says that the codes of a text are its characters. A range may only run through the last byte. */
const ranges = Array.from({ length: 256 }, (_, at) => {
  const high = hex(at, 2);
  return `<${high}00> <${high}ff> <${high}00>`;
});
const characterMap = [
  '/CIDInit /ProcSet findresource begin 12 dict begin begincmap',
  '/CMapName /Text def /CMapType 2 def',
  '1 begincodespacerange <0000> <ffff> endcodespacerange',
  ...[0, 100, 200].map((from) => {
    const some = ranges.slice(from, from + 100);
    return `${some.length} beginbfrange ${some.join('\n')} endbfrange`;
  }),
  'endcmap CMapName currentdict /CMap defineresource pop end end',
].join('\n');

/** A PDF file with one picture a page, as wide as the page. */
export function pdfOf(pictures: readonly Picture[]): Blob {
  const parts: (string | Uint8Array<ArrayBuffer>)[] = ['%PDF-1.4\n'];
  const offsets: number[] = [];
  // All texts are ASCII: one byte for each character.
  const length = () => parts.reduce((sum, part) => sum + part.length, 0);
  const add = (content: string, stream?: string | Uint8Array<ArrayBuffer>) => {
    offsets.push(length());
    parts.push(`${offsets.length} 0 obj\n${content}`);
    if (stream) parts.push('\nstream\n', stream, '\nendstream');
    parts.push('\nendobj\n');
  };
  const pages = pictures.map((_, at) => `${first + at * 3} 0 R`);
  add('<< /Type /Catalog /Pages 2 0 R >>');
  add(`<< /Type /Pages /Kids [${pages.join(' ')}] /Count ${pages.length} >>`);
  add(
    '<< /Type /Font /Subtype /Type0 /BaseFont /Text /Encoding /Identity-H ' +
      '/DescendantFonts [4 0 R] /ToUnicode 6 0 R >>',
  );
  add(
    '<< /Type /Font /Subtype /CIDFontType2 /BaseFont /Text /DW 1000 /FontDescriptor 5 0 R ' +
      '/CIDSystemInfo << /Registry (Adobe) /Ordering (Identity) /Supplement 0 >> >>',
  );
  add(
    '<< /Type /FontDescriptor /FontName /Text /Flags 4 /FontBBox [0 -200 1000 800] ' +
      '/ItalicAngle 0 /Ascent 800 /Descent -200 /CapHeight 700 /StemV 80 >>',
  );
  add(`<< /Length ${characterMap.length} >>`, characterMap);
  pictures.forEach(({ jpeg, width, height, lines }, at) => {
    const id = first + at * 3;
    const scale = Math.min(pageWidth / width, pageHeight / height);
    const [w, h] = [width * scale, height * scale].map((one) => one.toFixed(2));
    const bottom = (paperHeight - margin - height * scale).toFixed(2);
    const texts = lines.filter(({ text }) => text).map(textOver);
    const draw = [
      `q ${w} 0 0 ${h} ${margin} ${bottom} cm /P Do Q`,
      ...(texts.length ? ['BT 3 Tr', ...texts, 'ET'] : []),
    ].join('\n');
    add(
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${paperWidth} ${paperHeight}] ` +
        `/Contents ${id + 1} 0 R /Resources << /Font << /F 3 0 R >> /XObject << /P ${id + 2} 0 R >> >> >>`,
    );
    add(`<< /Length ${draw.length} >>`, draw);
    add(
      `<< /Type /XObject /Subtype /Image /Width ${width} /Height ${height} ` +
        `/ColorSpace /DeviceRGB /BitsPerComponent 8 /Filter /DCTDecode /Length ${jpeg.length} >>`,
      jpeg,
    );
  });
  const table = offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`);
  const count = offsets.length + 1;
  const start = length();
  parts.push(
    `xref\n0 ${count}\n0000000000 65535 f \n${table.join('')}`,
    `trailer\n<< /Size ${count} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`,
  );
  return new Blob(parts, { type: 'application/pdf' });
}
