/*
 * Checks which addresses may be opened and how incomplete ones are filled in; an empty string
 * means there is nothing to open.
 */
import { decoded, siteAddress, webAddress, withProtocol } from './web-address';

it.each([
  ['https://lms.example/a', 'https://lms.example/a'],
  ['/b2b/library', `${location.origin}/b2b/library`],
  ['javascript:alert(1)', ''],
  [' data:text/html,x', ''],
  ['-', ''],
  ['', ''],
])('the address "%s" opens "%s"', (address, opened) => expect(webAddress(address)).toBe(opened));

// A bare host needs a dot before any colon or slash: "NA" has none, and in the script the colon
// comes first.
it.each([
  ['www.acme.example', 'https://www.acme.example/'],
  [' acme.example:8080/shop?a=b.c', 'https://acme.example:8080/shop?a=b.c'],
  ['HTTP://acme.example', 'http://acme.example/'],
  ['/assets/terms.pdf', `${location.origin}/assets/terms.pdf`],
  ['javascript:open("a.example")', ''],
  ['NA', ''],
  ['-', ''],
])('the site "%s" opens "%s"', (text, opened) => expect(siteAddress(text)).toBe(opened));

// A lone "%" makes decodeURIComponent throw, and the text then comes back as it was.
it('a partner may be called "100%"', () =>
  expect(['100%', 'Fit%20%26%20well'].map(decoded)).toEqual(['100%', 'Fit & well']));

it.each([
  ['acme.example/a.png', 'https://acme.example/a.png'],
  ['acme.example:8080/a.png', 'https://acme.example:8080/a.png'],
  ['http://acme.example/a.png', 'http://acme.example/a.png'],
  ['HTTPS://acme.example/a.png', 'HTTPS://acme.example/a.png'],
  ['./assets/a.png', './assets/a.png'],
  ['/assets/a.png', '/assets/a.png'],
  ['', ''],
  [null, ''],
])('the picture %s lies at "%s"', (address, expected) => {
  expect(withProtocol(address, 'https://')).toBe(expected);
});
