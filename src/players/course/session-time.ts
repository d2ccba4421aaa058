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
