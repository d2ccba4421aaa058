/** A line of text on a page: its size in points and its height above the bottom edge. */
export interface PdfLine {
  text: string;
  size: number;
  y: number;
}

const width = 842;
const height = 595;

/** About the width of a text in Helvetica, near enough to centre it. */
const widthOf = ({ text, size }: PdfLine) => text.length * size * 0.5;

const escaped = (text: string) => text.replace(/[\\()]/g, '\\$&');

/** One page in landscape with centred lines inside a frame. */
export function pdfPage(lines: PdfLine[]): Buffer {
  const frame = `0.2 0.35 0.75 RG 3 w 30 30 ${width - 60} ${height - 60} re S 0.1 0.12 0.2 rg`;
  const texts = lines.map(
    (line) =>
      `BT /F ${line.size} Tf ${((width - widthOf(line)) / 2).toFixed(1)} ${line.y} Td (${escaped(line.text)}) Tj ET`,
  );
  const drawing = [frame, ...texts].join('\n');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>`,
    `<< /Length ${Buffer.byteLength(drawing, 'latin1')} >>\nstream\n${drawing}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  return Buffer.from(file, 'latin1');
}

export const certificatePage = (texts: string[]): Buffer =>
  pdfPage(texts.map((text, index) => ({ text, size: index === 1 ? 38 : 22, y: 430 - index * 80 })));
