/** Whole seconds as hh:mm:ss, with as many hours as there are. */
export const secTOhhmmss = (seconds: number): string =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':');

export function hhmmssTOsec(text: string): number {
  const [hours = 0, minutes = 0, seconds = 0] = text.split(':').map(Number);
  return hours * 3600 + minutes * 60 + seconds || 0;
}

const twoDigits = (number: number): string => String(number).padStart(2, '0');

/** "12/31/2026 23:59", month first and in UTC: what phones store and send. */
export function utcDateTime(now = new Date()): string {
  const date = [now.getUTCMonth() + 1, now.getUTCDate()].map(twoDigits).join('/');
  const time = [now.getUTCHours(), now.getUTCMinutes()].map(twoDigits).join(':');
  return `${date}/${now.getUTCFullYear()} ${time}`;
}

/** "31/12/2026 11:59 PM", day first and in local time: how course lists show a moment. */
export function localDateTime(now = new Date()): string {
  const date = [now.getDate(), now.getMonth() + 1].map(twoDigits).join('/');
  const hours = now.getHours();
  const time = [hours % 12 || 12, now.getMinutes()].map(twoDigits).join(':');
  return `${date}/${now.getFullYear()} ${time} ${hours < 12 ? 'AM' : 'PM'}`;
}
