import { badgeText, storeTime } from './notification-rules';

describe('notifications', () => {
  it.each([
    [0, ''],
    [5, '05'],
    [42, '42'],
    [99, '99'],
    [100, '99+'],
  ])('%i new ones show as "%s" on the bell', (count, text) => {
    expect(badgeText(count)).toBe(text);
  });

  it.each([
    [new Date(2024, 4, 7, 14, 5, 33), '5/7/2024 8:35:00 AM'],
    [new Date(2024, 4, 7, 3, 0, 0), '5/6/2024 9:30:00 PM'],
    [new Date(2024, 4, 7, 17, 30, 0), '5/7/2024 12:00:00 PM'],
  ])('a look at %s is stored as "%s"', (now, text) => expect(storeTime(now)).toBe(text));
});
