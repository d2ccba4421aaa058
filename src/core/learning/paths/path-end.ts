/** The day on which something ends, without its time; empty when it never does. */
export function endDay(date: string | null | undefined): string {
  const day = (date ?? '').split('T')[0]!;
  return ['', '1900-01-01', 'NA'].includes(day.toUpperCase()) ? '' : day;
}

/** Whether that day is behind us. */
export function isExpired(date: string | null | undefined, today = new Date()): boolean {
  const [year, month, day] = endDay(date).split('-').map(Number);
  if (!year || !month || !day) return false;
  return (
    new Date(year, month - 1, day) <
    new Date(today.getFullYear(), today.getMonth(), today.getDate())
  );
}
