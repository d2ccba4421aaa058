/*
 * Checks the wording at the borders between units, with ages in seconds.
 */
import { dateAgo } from './date-ago';

const day = 86_400;

it.each([
  [-60, 'Just now'],
  [28, 'Just now'],
  [29, '29 seconds ago'],
  [60, '1 minute ago'],
  [119, '1 minute ago'],
  [120, '2 minutes ago'],
  [7 * day, '1 week ago'],
  [30 * day, '1 month ago'],
  [364 * day, '12 months ago'],
  [365 * day, '1 year ago'],
])('%i seconds are "%s"', (age, text) => {
  // A negative age gives a time ahead of the clock. 364 days make 12 months of 30 days.
  const stamp = new Date(Date.now() - age * 1000).toISOString();
  expect(dateAgo(stamp, 'Just now', 'en')).toBe(text);
});

it('leaves a time that nobody can read as it is', () =>
  expect(dateAgo('yesterday', 'Just now', 'en')).toBe('yesterday'));
