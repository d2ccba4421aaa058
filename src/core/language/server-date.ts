import { DATE_PIPE_DEFAULT_OPTIONS, formatDate } from '@angular/common';
import { inject, LOCALE_ID, Pipe, type PipeTransform } from '@angular/core';

/** A day of this device as "yyyy-MM-dd", the form in which days are compared. */
export const localDay = (date = new Date()): string => formatDate(date, 'yyyy-MM-dd', 'en-US');

/** Reads "2027-01-31", perhaps with a time, and "31/01/2027", as local time; null for other texts. */
export function readDate(text: string | null | undefined): Date | null {
  const [, isoYear, isoMonth, isoDay] = /^(\d{4})-(\d\d)-(\d\d)/.exec(text ?? '') ?? [];
  const [, day = isoDay, month = isoMonth, year = isoYear] =
    /^(\d{1,2})\/(\d{1,2})\/(\d{4})/.exec(text ?? '') ?? [];
  if (!day) return null;
  const [, hours = '0', minutes = '0', half = ''] =
    /[T\s](\d{1,2}):(\d\d)(?::\d\d)?(?:\.\d+)?\s*([AP]M)?/i.exec(text ?? '') ?? [];
  const hour = half ? (Number(hours) % 12) + (/p/i.test(half) ? 12 : 0) : Number(hours);
  const date = new Date(Number(year), Number(month) - 1, Number(day), hour, Number(minutes));
  // 31/02 and the like are no days.
  return date.getMonth() === Number(month) - 1 ? date : null;
}

/**
 * A date of the server's in the learner's language: `{{ row.starts | serverDate: 'EEEE, day' }}`.
 * The word "day" stands for the form of a day that the learner has chosen.
 */
@Pipe({ name: 'serverDate' })
export class ServerDatePipe implements PipeTransform {
  private readonly locale = inject(LOCALE_ID);
  private readonly chosen = inject(DATE_PIPE_DEFAULT_OPTIONS, { optional: true });

  transform(text: string | null | undefined, format = 'EEE, day'): string {
    const date = readDate(text);
    const day = this.chosen?.dateFormat ?? 'd MMM y';
    return date ? formatDate(date, format.replace('day', day), this.locale) : (text ?? '');
  }
}
