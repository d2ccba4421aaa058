/** A4 without margins of 1 cm, in points. */
export const pageWidth = 538.593;
export const pageHeight = 785.2119;
const [paperWidth, paperHeight, margin] = [595.276, 841.89, 28.347];

export interface Picture {
  jpeg: Uint8Array<ArrayBuffer>;
  width: number;
  height: number;
}

export async function pictureOf(canvas: HTMLCanvasElement): Promise<Picture> {
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.8));
  if (!blob) throw new Error('The browser made no picture.');
  const { width, height } = canvas;
  return { jpeg: new Uint8Array(await blob.arrayBuffer()), width, height };
}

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
  const pages = pictures.map((_, at) => `${3 + at * 3} 0 R`);
  add('<< /Type /Catalog /Pages 2 0 R >>');
  add(`<< /Type /Pages /Kids [${pages.join(' ')}] /Count ${pages.length} >>`);
  pictures.forEach(({ jpeg, width, height }, at) => {
    const id = 3 + at * 3;
    const scale = Math.min(pageWidth / width, pageHeight / height);
    const [w, h] = [width * scale, height * scale].map((one) => one.toFixed(2));
    const bottom = (paperHeight - margin - height * scale).toFixed(2);
    const draw = `q ${w} 0 0 ${h} ${margin} ${bottom} cm /P Do Q`;
    add(
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${paperWidth} ${paperHeight}] ` +
        `/Contents ${id + 1} 0 R /Resources << /XObject << /P ${id + 2} 0 R >> >> >>`,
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
