import { readDay } from '@/wire/answers';

/** Whether the last day of something is behind us. What has none never ends. */
export function isExpired(lastDay: unknown, today = new Date()): boolean {
  const end = readDay(lastDay);
  return !!end && end < new Date(today.getFullYear(), today.getMonth(), today.getDate());
}
