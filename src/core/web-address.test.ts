/*
 * Pins which addresses webAddress opens, made absolute where needed, and which give an empty
 * string instead.
 */
import { webAddress } from './web-address';

it.each([
  ['https://lms.example/a', 'https://lms.example/a'],
  ['/b2b/library', `${location.origin}/b2b/library`],
  ['javascript:alert(1)', ''],
  [' data:text/html,x', ''],
  ['-', ''],
  ['', ''],
])('the address "%s" opens "%s"', (address, opened) => expect(webAddress(address)).toBe(opened));
