/*
 * Checks the written form of days and times, which depends on the device's clock, the learner's
 * choice and the locale. The pipes inject in their fields, so they are created inside an injection
 * context.
 */
import { registerLocaleData } from '@angular/common';
import british from '@angular/common/locales/en-GB';
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { enAppSession } from '../session/app-session';
import { signIn } from '../testing';
import { provideDayFormat } from './day-format';
import { localDay, ServerDatePipe, ServerTimePipe } from './server-date';

it('names the day of this device, also late in the evening', () => {
  // A day taken in UTC would already be 1 February on a device west of Greenwich.
  expect(localDay(new Date(2027, 0, 31, 23, 59))).toBe('2027-01-31');
});

it('writes a day as the learner has chosen, and as their language does before that', () => {
  const { storage } = signIn({ session: { DateFormatID: '1' }, providers: [provideDayFormat()] });
  const pipe = TestBed.runInInjectionContext(() => new ServerDatePipe());
  const written = () => pipe.transform('2027-01-31T21:05:00', 'EEEE, day');
  expect(written()).toBe('Sunday, 31/01/2027');
  // The same pipe must follow the new choice, so the format is read at each call and not kept.
  storage.set(enAppSession.DateFormatID, '3');
  expect(written()).toBe('Sunday, 01/31/2027');
  storage.set(enAppSession.DateFormatID, '');
  expect(written()).toBe('Sunday, 31 Jan 2027');
});

it('writes times as the language does, and leaves what is none', () => {
  // Angular can't format for "en-GB" before its data is registered.
  registerLocaleData(british);
  TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'en-GB' }] });
  const pipe = TestBed.runInInjectionContext(() => new ServerTimePipe());
  // "-" doesn't begin with a digit and comes back as it is; null becomes empty.
  expect(['04:30 PM', '16:30', '-', null].map((time) => pipe.transform(time))).toEqual([
    '16:30',
    '16:30',
    '-',
    '',
  ]);
});
