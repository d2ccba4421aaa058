/*
 * Checks the limits for attachments by type and size.
 */
import { faultOf } from './attachment-rules';

// Exactly 3,000,000 bytes still pass, one more doesn't. Browsers give an empty type for files they
// don't know.
it.each([
  ['image/png', 3_000_000, ''],
  ['image/png', 3_000_001, 'VALIDATEFILESIZE'],
  ['audio/mpeg', 1, ''],
  ['audio/mp3', 1, ''],
  ['image/bmp', 1, 'VALIDATIONIMAGETYPESELECT'],
  ['', 1, 'VALIDATIONIMAGETYPESELECT'],
])('judges a file of type "%s" with %i bytes: "%s"', (type, size, fault) => {
  expect(faultOf({ type, size })).toBe(fault);
});
