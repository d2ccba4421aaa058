/*
 * Checks that an address is accepted only if its host is trusted and its path, not merely its
 * query, contains a known page name; `about:blank` fails too.
 */
import { isAssertionPage } from './saml-auth-service';

describe('a SAML assertion is read', () => {
  const trusted = ['https://acme.example/', 'https://api.lms.example/api'];
  it.each([
    ['https://acme.example/samlassertionconsumer?encResponse=x', true],
    ['https://api.lms.example/shareResponse.aspx?encResponse=x', true],
    ['https://evil.example/samlassertionconsumer?encResponse=x', false],
    ['https://acme.example/other?next=samlassertionconsumer', false],
    ['about:blank', false],
  ])('from %s: %s', (address, read) => expect(isAssertionPage(address, trusted)).toBe(read));
});
