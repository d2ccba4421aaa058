/*
 * Checks both written forms of a moment, UTC and local.
 */
import { localDateTime, utcDateTime } from './times';

it('writes a moment as phones store it, and as lists show it', () => {
  expect(utcDateTime(new Date('2027-01-05T04:07:00Z'))).toBe('01/05/2027 04:07');
  // Month 2 is March; hours 0 and 12 both read 12.
  const shown = [
    [13, 7],
    [0, 5],
    [12, 30],
  ].map(([hours, minutes]) => localDateTime(new Date(2025, 2, 9, hours, minutes)));
  expect(shown).toEqual(['09/03/2025 01:07 PM', '09/03/2025 12:05 AM', '09/03/2025 12:30 PM']);
});
