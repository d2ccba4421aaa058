const months = 'Jan Feb Mar Apr May June July Aug Sept Oct Nov Dec'.split(' ');
const two = (number: number): string => String(number).padStart(2, '0');

/** A time stamp of the server, which counts in UTC, as "05 June 2023, 03:07PM" of the reader's clock. */
export function timeSince(stamp: string): string {
  const utc = new Date(stamp);
  if (Number.isNaN(utc.getTime())) return stamp;
  const time = new Date(utc.getTime() - utc.getTimezoneOffset() * 60_000);
  const hours = time.getHours();
  return (
    `${two(time.getDate())} ${months[time.getMonth()]} ${time.getFullYear()}, ` +
    `${two(hours % 12 || 12)}:${two(time.getMinutes())}${hours < 12 ? 'AM' : 'PM'}`
  );
}

export const fileName = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

/** Fits a file's name into a line of the list, with its extension. */
export const shortName = (name: string): string =>
  name.length > 26 ? `${name.slice(0, 20)}...${name.split('.')[1] ?? ''}` : name;
