/** What the LMS takes. Browsers and older systems name MP3 files differently. */
export const allowedTypes: readonly string[] = [
  'image/jpeg',
  'image/jpg',
  'image/png',
  'image/gif',
  'text/plain',
  'audio/x-ms-wma',
  'audio/mp3',
  'audio/mpeg',
  'application/msword',
  'application/x-shockwave-flash',
  'application/vnd.ms-excel',
  'application/vnd.ms-powerpoint',
  'application/pdf',
  'video/quicktime',
];

const mostBytes = 3_000_000;

/** The translation key of what is wrong with a file; empty when it can be sent. */
export function faultOf({ type, size }: Pick<File, 'type' | 'size'>): string {
  if (!allowedTypes.includes(type)) return 'VALIDATIONIMAGETYPESELECT';
  return size > mostBytes ? 'VALIDATEFILESIZE' : '';
}
