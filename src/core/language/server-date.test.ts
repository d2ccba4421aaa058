import { TestBed } from '@angular/core/testing';
import { enAppSession } from '../session/app-session';
import { signIn } from '../testing';
import { provideDayFormat } from './day-format';
import { localDay, ServerDatePipe } from './server-date';

it('names the day of this device, also late in the evening', () => {
  expect(localDay(new Date(2027, 0, 31, 23, 59))).toBe('2027-01-31');
});

it('writes a day as the learner has chosen, and as their language does before that', () => {
  const { storage } = signIn({ session: { DateFormatID: '1' }, providers: [provideDayFormat()] });
  const pipe = TestBed.runInInjectionContext(() => new ServerDatePipe());
  const written = () => pipe.transform('2027-01-31T21:05:00', 'EEEE, day');
  expect(written()).toBe('Sunday, 31/01/2027');
  storage.set(enAppSession.DateFormatID, '3');
  expect(written()).toBe('Sunday, 01/31/2027');
  storage.set(enAppSession.DateFormatID, '');
  expect(written()).toBe('Sunday, 31 Jan 2027');
});
