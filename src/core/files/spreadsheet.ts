import type { CellObject } from 'write-excel-file/universal';

const line = { borderStyle: 'thin' } as const;
const place = { align: 'left', alignVertical: 'center' } as const;

/** "FFD2FF4D", "#d2ff4d" and "d2ff4d" are the same colour. */
const colourOf = (text: string) => `#${text.replace('#', '').slice(-6)}`;

function cellOf(value: unknown): CellObject {
  const cell = { ...place, wrap: true };
  if (value === null || value === undefined) return cell;
  const plain = typeof value === 'number' || typeof value === 'boolean' || value instanceof Date;
  return {
    ...cell,
    value: plain ? value : String(value),
    ...(value instanceof Date && { format: 'dd/mm/yyyy' }),
  };
}

/**
 * An xlsx file with one sheet: the fields of the first record are the columns. Widths count only
 * when there is one for each column.
 */
export async function writeSpreadsheet(
  records: object[],
  sheetName: string,
  widths: number[] = [],
  headerColours: string[] = [],
): Promise<Blob> {
  const { default: writeExcelFile } = await import('write-excel-file/universal');
  const columns = Object.keys(records[0] ?? {});
  const header = columns.map((value, index) => ({
    value,
    ...place,
    ...line,
    backgroundColor: colourOf(headerColours[index] ?? 'd2ff4d'),
  }));
  const rows = records.map((record) =>
    columns.map((column) => cellOf((record as Record<string, unknown>)[column])),
  );
  return writeExcelFile(
    [header, ...rows, []],
    {
      // What a sheet's name can't hold makes the whole file unreadable.
      sheet: sheetName.replace(/[\\/*?:[\]]/g, ' ').slice(0, 31) || 'Sheet1',
      columns: widths.length === columns.length ? widths.map((width) => ({ width })) : undefined,
    },
    { fontFamily: 'Calibri', fontSize: 11 },
  ).toBlob();
}
