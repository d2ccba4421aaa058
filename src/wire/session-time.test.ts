/*
 * Checks how a course's session time is brought to hh:mm:ss, and how two times are added with
 * their carries.
 */
import { CalculateTotalTime, normaliseSessionTime } from './session-time';

// Each part keeps its last two digits before the limit applies: 123 hours become 23, 120 minutes
// 20, but 75 minutes 59.
it.each([
  ['2:5:7', '02:05:07'],
  ['0000:12:05', '00:12:05'],
  ['123:75:08.25', '23:59:08'],
  ['0:120:00', '00:20:00'],
  ['x:1:2:3', '00:01:02'],
  ['30:00', null],
  ['45', null],
  ['PT1H30M5.5S', '01:30:05'],
  ['PT90M', '00:59:00'],
  ['PT26H', '23:00:00'],
  ['pt45s', '00:00:45'],
  ['P3D', '00:00:00'],
])('the session time %s counts as %s', (given, time) => {
  expect(normaliseSessionTime(given)).toBe(time);
});

// Fractions count before they are cut: 59.99 and 0.02 seconds make 60.01, a full minute.
it.each([
  ['01:50:40', '00:20:30', '02:11:10'],
  ['', '00:10:05', '00:10:05'],
  [null, '00:10:05', '00:10:05'],
  ['5', '00:00:30', '05:00:30'],
  ['99:59:59', '00:00:01', '100:00:00'],
  ['00:00:59.99', '00:00:00.02', '00:01:00'],
  ['00:00:00', '01:75:30.5', '02:15:30'],
  ['00:01:00', 'x:y:z', 'NaN:NaN:NaN'],
])('%s and %s make %s', (total, added, sum) => {
  expect(CalculateTotalTime(total, added)).toBe(sum);
});
