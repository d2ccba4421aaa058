const mimeTypes: Record<string, string> = {
  txt: 'text/plain',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  doc: 'application/msword',
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  bmp: 'image/bmp',
  png: 'image/png',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  rtf: 'application/rtf',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
};

export const mimeType = (extension: string): string | undefined =>
  mimeTypes[extension.toLowerCase()];

const units = ['bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

export function fileSize(size: string | number): string {
  let value = parseInt(String(size), 10) || 0;
  let unit = 0;
  while (value >= 1024 && unit < units.length - 1) {
    value /= 1024;
    unit++;
  }
  return `${value.toFixed(unit > 0 && value < 10 ? 1 : 0)} ${units[unit]}`;
}

/** Stars in place of the digits between the first `start` and the last `end` characters. */
export function maskedNumber(start: number, end: number, number: string): string {
  const tail = Math.max(start, number.length - end);
  const hidden = number.slice(start, tail).replace(/\d/g, '*');
  return number.slice(0, start) + hidden + number.slice(tail);
}

/** A price as the server sends it ("200", "₹ | 200" or "₹ | 250 | 200") as markup. */
export function priceMarkup(price?: string | null): string {
  if (!price) return 'Free';
  const parts = price.split(' | ');
  const [currency, amount, reduced] = parts;
  if (parts.length === 3) {
    return `${currency} <strike>${amount}  </strike>&nbsp;${reduced}/-`;
  }
  return parts.length === 2 ? `${currency} ${amount}/-` : `${price}/-`;
}
