/*
 * Checks where a signed-out visitor is led, one visitor and one expected landing per row. The rows
 * start from three base visitors and change only the fields they are about. Several set two
 * competing fields at once, such as a landing page and a left page, to pin down which one wins.
 */
import {
  landingAfterSignOut,
  type SignedOutVisitor,
  type SignOutLanding,
} from './sign-out-landing';

/**
 * Matches no special case, so it falls through to the last line and gets `/`.
 */
const web: SignedOutVisitor = {
  model: 'b2b',
  onPhone: false,
  isCutOff: false,
  partner: '',
  withCoupon: false,
  landingPage: '',
  page: 'https://acme.example/logout',
  leftPage: '',
};
/**
 * The model alone selects the consumer branch, where a left page is looked at before phone,
 * landing page and partner.
 */
const consumer = { ...web, model: 'b2c' };
/**
 * With a partner, a left page counts only together with a coupon: `/b2c/index` alone still leads
 * to `b2cthirdpartylogin`, but with `withCoupon` it is returned.
 */
const partner = { ...consumer, partner: 'oakbank' };

describe('after signing out, a visitor', () => {
  it.each<[string, SignedOutVisitor, SignOutLanding]>([
    ['of an organisation starts anew', web, { page: '/' }],
    ['without a network signs in', { ...web, isCutOff: true }, { page: '/login?q=redirect' }],
    [
      'whose time was up comes back to their page',
      { ...web, leftPage: '/b2b/support' },
      { page: '/b2b/support' },
    ],
    ['keeps away from its landing page', { ...web, landingPage: 'welcome' }, { page: '/' }],
    [
      'of the administration returns there',
      { ...web, page: 'https://acme.example/admin/admin_home.aspx#/logout' },
      { load: '/admin/admin_home.aspx' },
    ],
    [
      'of coaching sees its splash',
      { ...web, model: 'Coaching' },
      { route: ['coaching', 'splash'] },
    ],
    ['of a consumer portal loads its home', consumer, { load: 'b2chome' }],
    [
      'of a consumer portal comes back as well',
      { ...consumer, leftPage: '/b2c/index' },
      { page: '/b2c/index' },
    ],
    [
      'of a consumer portal with a landing page sees that',
      { ...consumer, landingPage: 'welcome' },
      { route: ['welcome'] },
    ],
    [
      'of a consumer portal comes back past its landing page',
      { ...consumer, landingPage: 'welcome', leftPage: '/b2c/index' },
      { page: '/b2c/index' },
    ],
    [
      'of a partner comes back by its sign-in',
      { ...partner, landingPage: 'welcome', leftPage: '/b2c/index' },
      { route: ['b2cthirdpartylogin', 'oakbank'] },
    ],
    [
      'of a consumer portal on a phone sees its home',
      { ...consumer, onPhone: true, landingPage: 'welcome' },
      { route: ['b2chome'] },
    ],
    ['of a partner signs in there', partner, { route: ['b2cthirdpartylogin', 'oakbank'] }],
    ['of a partner on a phone too', { ...partner, onPhone: true }, { partner: 'oakbank' }],
    ['with a coupon goes home', { ...partner, withCoupon: true }, { route: ['b2chome'] }],
    [
      'with a coupon comes back as well',
      { ...partner, withCoupon: true, leftPage: '/b2c/index' },
      { page: '/b2c/index' },
    ],
  ])('%s', (_, visitor, landing) => expect(landingAfterSignOut(visitor)).toEqual(landing));
});
