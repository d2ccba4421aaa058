/*
 * Runs the pure functions behind a domain's address, facts, languages and logos against tables of
 * inputs and expected results. Nothing is injected: surroundings and switches are passed in as
 * plain values, so a row is a complete case. The one state that outlives a call is localStorage,
 * where an address from a link is kept.
 */
import { environment } from '@/environments/environment';
import { domainAddress } from './address';
import { shownLogos } from './look';
import { domainFacts, languageCode, pageLayout } from './domain-facts';

describe('the address of the domain', () => {
  const build = environment.appDomainbaseURL.replace(/^https?:\/\/|\/$/g, '');
  const browser = { hasOwnAddress: true, origin: 'https://www.acme.test', query: '' };
  const linked = { ...browser, query: '?domainurl=https%3A%2F%2Flinked.test' };

  // A linked address outlives its call, so without this the row with `linked` could decide the one
  // after it.
  beforeEach(() => localStorage.clear());

  it.each([
    ['', browser, 'acme.test'],
    ['', { ...browser, hasOwnAddress: false }, build],
    ['http://given.test', browser, 'given.test'],
    ['http://localhost:4200', browser, build],
    ['localhost:4200', browser, 'localhost:4200'],
    ['http://given.test', linked, 'linked.test'],
    ['', { ...browser, query: '?domainurl=%' }, 'acme.test'],
  ])('%s %o', (given, surroundings, address) =>
    expect(domainAddress(given, surroundings)).toBe(address),
  );

  it('is remembered from a link', () => {
    domainAddress('', linked);
    expect(domainAddress('http://given.test', browser)).toBe('linked.test');
  });
});

describe('the facts of a domain', () => {
  // A switch missing from the record reads as '', as `SwitchValue` demands.
  const facts = (switches: Record<string, string>) => domainFacts((key) => switches[key] ?? '');

  // Only "b2c" and "coaching" are kept, after case and outer blanks are gone: "coaching " counts,
  // while "Both" and "-" fall to "b2b".
  it.each([
    ['Both', 'b2b'],
    ['B2C', 'b2c'],
    ['coaching ', 'coaching'],
    ['', 'b2b'],
    ['-', 'b2b'],
  ])('business model %s', (value, model) =>
    expect(facts({ rbtBusinessModel: value }).currentDomainModel).toBe(model),
  );

  it.each([
    ['No', 'no'],
    ['Yes', 'yes'],
    ['', 'yes'],
    ['-', 'yes'],
  ])('only "no" takes the menu away: %j', (value, complete) =>
    expect(facts({ rbtCompleteVersionOfLMS: value }).isCompleteVersion).toBe(complete),
  );

  it.each([
    ['Template5', 'template5'],
    ['TEMPLATE6', 'template6'],
    ['Template1', 'template6'],
    ['None', 'template6'],
    ['', 'template6'],
  ])('the template %j gives pages for everybody the layout %s', (template, layout) =>
    expect(pageLayout(template)).toBe(layout),
  );

  // This differs from `pageLayout`, which turns the same "None" into "template6".
  it('takes the first template where none is chosen', () =>
    expect(facts({ ddlTemplates: 'None' }).currentDomainTemplate).toBe('template1'));

  it('finds the language that the domain names', () => {
    const languages = [{ Language_Name: 'hindi', Language_Code: 'hi', Ref_Language_ID: 2 }];
    expect(languageCode(languages, 'Hindi')).toBe('hi');
    expect(languageCode(languages, 'Klingon')).toBe('en');
  });
});

describe('the logos of a page that a partner may brand', () => {
  // In the fourth row partner and own logo are the same picture, so it shows once. In the last,
  // null means no partner, and the own logo stays although the choice would hide it.
  it.each([
    ['partner.png', 'Only Third Party Logo', '', 'partner.png'],
    ['partner.png', 'Third Party With Project Logo', 'own.png', 'partner.png'],
    ['partner.png', 'Only Project Logo', 'own.png', ''],
    ['own.png', 'Third Party With Project Logo', 'own.png', ''],
    ['partner.png', '', 'own.png', ''],
    [null, 'Only Third Party Logo', 'own.png', ''],
  ])('%s, %s', (partner, choice, brProjectLogo, brProjectLogoForTp) =>
    expect(shownLogos('own.png', partner, choice)).toEqual({ brProjectLogo, brProjectLogoForTp }),
  );
});
