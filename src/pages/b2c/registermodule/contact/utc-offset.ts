/** How far this device's clock is ahead of UTC, as the server wants it: "+05:30". */
export function utcOffset(date = new Date()): string {
  const minutes = -date.getTimezoneOffset();
  const parts = [Math.trunc(Math.abs(minutes) / 60), Math.abs(minutes) % 60];
  return (minutes < 0 ? '-' : '+') + parts.map((part) => String(part).padStart(2, '0')).join(':');
}
