/*
 * Gives `chooseLanding` plain facts and compares the whole choice, including `used`, the storage
 * key that its caller then removes. The cases vary two base sets, so each shows which fact
 * outranks another.
 */
import { chooseLanding, type LandingChoice, type LandingFacts } from './landing-rules';

/**
 * On its own this would lead to `/`, the return address. `deepLink` is null and not `[]`, because
 * an empty list counts as a link.
 */
const nothing: LandingFacts = {
  stored: [],
  fresh: [],
  deepLink: null,
  asked: '',
  returnUrl: '/',
  shoppingPage: '',
};
/**
 * The fresh list matters for deep links, which count only when it has entries. With `[]` as the
 * link, the first module wins and `asked` is passed over.
 */
const courses = { ...nothing, stored: [{ path: '/elearn' }], fresh: [{ path: '/elearn' }] };

describe('after signing in, a learner lands', () => {
  it.each<[string, LandingFacts, LandingChoice]>([
    ['on the first module', courses, { route: ['/elearn'] }],
    [
      'on the first module as the server gives it now',
      { ...courses, fresh: [{ path: '/assess' }] },
      { route: ['/assess'] },
    ],
    [
      'on the stored one when the server is silent',
      { ...courses, fresh: [] },
      { route: ['/elearn'] },
    ],
    [
      'on the return address without any module',
      { ...nothing, returnUrl: '/b2b/report' },
      { route: ['/b2b/report'] },
    ],
    [
      'on the page that was asked for',
      { ...courses, asked: 'b2b/report' },
      { route: ['b2b', 'report'], used: 'redirectUrl' },
    ],
    [
      'on a deep link before all others',
      { ...courses, asked: 'b2b/report', deepLink: ['b2b', 'elearn'] },
      { route: ['b2b', 'elearn'], used: 'deeplinkReturnURL' },
    ],
    [
      'on the first module for an empty deep link, which stays',
      { ...courses, asked: 'b2b/report', deepLink: [] },
      { route: ['/elearn'] },
    ],
    [
      'where a visitor of the catalogue was, on a first sign-in',
      { ...courses, stored: [], shoppingPage: 'b2b/shoppingcart' },
      { route: ['b2b/shoppingcart'] },
    ],
  ])('%s', (_, facts, choice) => expect(chooseLanding(facts)).toEqual(choice));
});
