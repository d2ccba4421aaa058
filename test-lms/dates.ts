/** "2027-01-31..." as the course pages write it, 31/01/2027; any other text stays. */
export const dayText = (date: string) =>
  date.replace(/^(\d{4})-(\d\d)-(\d\d).*$/s, (_, year, month, day) => `${day}/${month}/${year}`);

/** The same with the time of day, 31/01/2027 09:05 PM. */
export function momentText(date: string) {
  const [, hours, minutes] = /T(\d\d):(\d\d)/.exec(date) ?? [];
  if (!hours) return dayText(date);
  const hour = Number(hours) % 12 || 12;
  return `${dayText(date)} ${String(hour).padStart(2, '0')}:${minutes} ${Number(hours) < 12 ? 'AM' : 'PM'}`;
}

/** Seconds of "hh:mm:ss"; anything else counts nothing. */
export const seconds = (time: string) => {
  const [, hours, minutes, rest] = /^(\d+):(\d\d?):(\d\d?)/.exec(time) ?? [];
  return hours ? Number(hours) * 3600 + Number(minutes) * 60 + Number(rest) : 0;
};

export const timeText = (total: number) =>
  [total / 3600, (total / 60) % 60, total % 60]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':');

/** The sum of durations, as "hh:mm:ss". */
export const sumOfTimes = (times: string[]) =>
  timeText(times.reduce((sum, time) => sum + seconds(time), 0));
