/** The time of a visit as hh:mm:ss, or null when the course gave something else. */
export function normaliseSessionTime(value: string): string | null {
  const text = /p/i.test(value) ? PTHMStoHHMMSS(value) : value;
  const parts = text.replace(/\..*/s, '').split(':');
  if (parts.length < 3) return null;
  const [hours = '', minutes, seconds] = parts.map(validVal);
  return [Number(hours) >= 24 ? '23' : hours, minutes, seconds].join(':');
}

function validVal(part: string): string {
  if (!/^\d*$/.test(part)) return '00';
  const text = part.length > 2 ? part.slice(-2) : part;
  if (Number(text) > 59) return '59';
  return text.length < 2 ? `0${text}` : text;
}

/** Reads a duration such as PT1H30M5.5S; days and longer units are left out. */
function PTHMStoHHMMSS(value: string): string {
  const [, hours, minutes, seconds] =
    /t(?:(.*)h)?(?:(.*)m)?(?:(.*)s)?/s.exec(value.toLowerCase()) ?? [];
  const unit = (text: string | undefined, most: number) => {
    const number = Math.min(Number(text) || 0, most);
    return number < 10 ? `0${number}` : String(number);
  };
  return [unit(hours, 23), unit(minutes, 59), unit(seconds, 59)].join(':');
}

/** The sum of two times "hh:mm:ss" in whole seconds; a time without ":" counts as hours. */
export function CalculateTotalTime(total: unknown, added: unknown): string {
  const [one, other] = [partsOf(total), partsOf(added)];
  const [hours, minutes, seconds] = one.map((part, at) => part + other[at]!) as Parts;
  const allMinutes = minutes + carryOf(seconds);
  return [hours + carryOf(allMinutes), allMinutes % 60, seconds % 60]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':');
}

type Parts = [hours: number, minutes: number, seconds: number];

function partsOf(time: unknown): Parts {
  const given = String(time ?? '');
  const text = ['', 'null', 'undefined'].includes(given) ? '00:00:00' : given;
  const parts = (text.includes(':') ? text : `${text}:00:00`).split(':').map(Number.parseFloat);
  return [parts[0] ?? NaN, parts[1] ?? NaN, parts[2] ?? NaN];
}

const carryOf = (part: number): number => Math.floor(part / 60) || 0;
