import qrcode from 'qrcode-generator';
import type { TrainingSessionRow } from '../../training-records';

/** What a session's code says. The scanner takes the batch as text alone. */
export const sessionQrContent = (row: TrainingSessionRow): string =>
  JSON.stringify({
    trainingName: row.trainingName,
    sessionName: row.sessionName,
    Unique_ID: row.Unique_ID,
    Batch_ID: String(row.batchID),
  });

// Names in any script come out as they went in.
qrcode.stringToBytes = (text) => [...new TextEncoder().encode(text)];

/** Without the white margin of four modules, readers don't find the code. */
const margin = 4;

export interface QrCode {
  /** How many modules it is wide, its margin included. */
  size: number;
  /** The dark modules, as the path of an SVG. */
  path: string;
}

export function drawQrCode(text: string): QrCode {
  const code = qrcode(0, 'L');
  code.addData(text);
  code.make();
  const count = code.getModuleCount();
  let path = '';
  for (let row = 0; row < count; row++) {
    for (let column = 0; column < count; column++) {
      if (code.isDark(row, column)) path += `M${column + margin} ${row + margin}h1v1h-1z`;
    }
  }
  return { size: count + 2 * margin, path };
}
