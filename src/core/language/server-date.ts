import { DATE_PIPE_DEFAULT_OPTIONS, formatDate } from '@angular/common';
import { inject, LOCALE_ID, Pipe, type PipeTransform } from '@angular/core';
import { readDay } from '@/wire/answers';

/** A day of this device as "yyyy-MM-dd", the form in which days are compared. */
export const localDay = (date = new Date()): string => formatDate(date, 'yyyy-MM-dd', 'en-US');

/**
 * A date of the server's in the learner's language: `{{ row.starts | serverDate: 'EEEE, day' }}`.
 * The word "day" stands for the form of a day that the learner has chosen.
 */
@Pipe({ name: 'serverDate' })
export class ServerDatePipe implements PipeTransform {
  private readonly locale = inject(LOCALE_ID);
  private readonly chosen = inject(DATE_PIPE_DEFAULT_OPTIONS, { optional: true });

  transform(text: string | null | undefined, format = 'EEE, day'): string {
    const date = readDay(text);
    const day = this.chosen?.dateFormat ?? 'd MMM y';
    if (date) return formatDate(date, format.replace('day', day), this.locale);
    // A year before 1901 says that there is no date; anything else is shown as the server wrote it.
    return /0001|1900/.test(text ?? '') ? '' : (text ?? '');
  }
}

/** A time as the server shows it, "04:30 PM", as the learner's language writes it. */
@Pipe({ name: 'serverTime' })
export class ServerTimePipe implements PipeTransform {
  private readonly locale = inject(LOCALE_ID);

  transform(text: string | null | undefined): string {
    const time = /^\s*\d/.test(text ?? '') ? readDay(`2000-01-01 ${text!.trim()}`) : null;
    return time ? formatDate(time, 'shortTime', this.locale) : (text ?? '');
  }
}
