import { DATE_PIPE_DEFAULT_OPTIONS } from '@angular/common';
import { inject, type Provider } from '@angular/core';
import { AppSessionObject, enAppSession } from '../session/app-session';

/** The ways of writing a day that learners choose from, by the number that the server keeps. */
export const dayFormats: Readonly<Record<string, string>> = {
  1: 'dd/MM/yyyy',
  2: 'yyyy/MM/dd',
  3: 'MM/dd/yyyy',
};

/** Every `date` without a format of its own is written as the learner has chosen. */
export const provideDayFormat = (): Provider => ({
  provide: DATE_PIPE_DEFAULT_OPTIONS,
  useFactory: () => {
    const session = inject(AppSessionObject);
    return {
      get dateFormat() {
        return dayFormats[session.text(enAppSession.DateFormatID)] ?? 'd MMM y';
      },
    };
  },
});
