/*
 * Pins down the pure rules that choose a first page, for visitors and for learners, and the
 * address of a module. They take plain values and return routes, so no Angular set-up is needed.
 * In signedOutStart the order of the checks decides, which is why several cases combine settings
 * that pull in different directions.
 */
import { landingPageOf, moduleAddress, signedInStart, signedOutStart } from './start-page';

describe('a signed-out visitor starts at', () => {
  const staff = {
    model: 'b2b',
    landingPage: '',
    isPhone: false,
    journeyWithoutLogin: false,
    isFromCart: '',
    wantsLogin: false,
    phoneHasLandingPage: false,
    asksForChild: false,
  };
  const open = { ...staff, journeyWithoutLogin: true };
  const landing = 'b2caboutus';
  const asks = { landingPage: landing, wantsLogin: true };

  // From the cart, "/shoppingcart" counts as a page to return to, so sign-in wins although the
  // journey without login would give the catalogue.
  it.each([
    ['the sign-in page', staff, 'login?q=redirect'],
    ['the landing page', { ...staff, landingPage: landing }, landing],
    ['the catalogue, where nobody has to sign in', open, 'listcatalogue'],
    ['sign-in, coming from the cart', { ...open, isFromCart: '/shoppingcart' }, 'login?q=redirect'],
    ['sign-in, when asked for', { ...open, ...asks }, 'login?q=redirect'],
    ['sign-in, when asked for where all do it', { ...staff, ...asks }, 'login?q=redirect'],
    ['the catalogue on a phone', { ...open, landingPage: landing, isPhone: true }, 'listcatalogue'],
    [
      'the landing page on a phone made for it',
      { ...open, landingPage: landing, isPhone: true, phoneHasLandingPage: true },
      landing,
    ],
    ['the consumer home', { ...staff, model: 'b2c' }, 'b2chome'],
    [
      'the coaching splash',
      { ...staff, model: 'coaching', landingPage: landing },
      'coaching/splash',
    ],
  ])('%s', (_, visitor, page) => expect(signedOutStart(visitor)).toBe(page));
});

// The pattern wants a word character right after "b2c": "b2c/index" fails on its slash, while
// "/b2croot/b2chelp" passes once its leading slash is cut.
it('a landing page that only leads back here, or that the client lacks, is none', () => {
  const none = ['na', '', '/login', 'proxy', 'home', 'b2b/index', 'b2c', 'b2c/index', 'welcome'];
  expect(none.filter(landingPageOf)).toEqual([]);
  expect(['b2caboutus', '/b2croot/b2chelp'].map(landingPageOf)).toEqual([
    'b2caboutus',
    'b2croot/b2chelp',
  ]);
});

it('a learner starts with the first module, but for consumers, phones offline and LXP phones', () => {
  const start = (model: string, isPhone: boolean, isOnline: boolean, look = '') =>
    signedInStart({ model, isPhone, isOnline, interface: look });
  // Undefined stands for the first module of the menu. Being offline is checked before the LXP
  // look, so an offline LXP phone gets "b2b/elearn" and not "b2b/home".
  expect(start('b2b', false, true, 'LXP')).toBeUndefined();
  expect(start('b2b', true, true, 'LXP')).toBe('b2b/home');
  expect(start('b2b', true, false, 'LXP')).toBe('b2b/elearn');
  expect(start('b2c', true, false)).toBe('b2c/learningpath');
  expect(start('b2c', false, true)).toBe('b2c/index');
  expect(start('coaching', true, false)).toBe('coaching/index');
});

// Empty segments and a leading model are dropped before the model is put in front, so "b2b/elearn"
// doesn't become "b2b/b2b/elearn".
it.each(['/elearn', 'elearn', 'b2b/elearn'])('a menu entry "%s" leads to its module', (path) =>
  expect(moduleAddress('b2b', path)).toBe('b2b/elearn'),
);
