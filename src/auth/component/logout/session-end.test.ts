/*
 * Checks that page and reason are judged separately, so one can be dropped while the other stays.
 */
import { convertToParamMap } from '@angular/router';
import { sessionEnd } from './session-end';

// `//other.example` loses a slash and stays on this site.
it.each([
  [{}, '', ''],
  [{ returnUrl: '/b2b/report?tab=2', reason: 'SESSION_OVER' }, '/b2b/report?tab=2', 'SESSION_OVER'],
  [{ returnUrl: '//other.example', reason: 'You have won' }, '/other.example', ''],
  [
    { returnUrl: '/logout?returnUrl=%2Flogout', reason: 'SETTINGS_CHANGED' },
    '',
    'SETTINGS_CHANGED',
  ],
])('the way out with %j leads back to "%s" and says "%s"', (query, page, reason) => {
  expect(sessionEnd(convertToParamMap(query))).toEqual({ page, reason });
});
