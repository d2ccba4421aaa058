import { decoded, webAddress } from './web-address';

it.each([
  ['https://lms.example/a', 'https://lms.example/a'],
  ['/b2b/library', `${location.origin}/b2b/library`],
  ['javascript:alert(1)', ''],
  [' data:text/html,x', ''],
  ['-', ''],
  ['', ''],
])('the address "%s" opens "%s"', (address, opened) => expect(webAddress(address)).toBe(opened));

it('a partner may be called "100%"', () =>
  expect(['100%', 'Fit%20%26%20well'].map(decoded)).toEqual(['100%', 'Fit & well']));
