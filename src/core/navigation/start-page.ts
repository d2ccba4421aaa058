/** What decides where a signed-out visitor starts who asks for no page in particular. */
export interface Visitor {
  /** The organisation's business model. */
  model: string;
  /** The organisation's landing page; empty when it has none. */
  landingPage: string;
  isPhone: boolean;
  journeyWithoutLogin: boolean;
  /** The page that sign-in will return to. */
  isFromCart: string;
  /** Asked for the sign-in page, now or earlier. */
  wantsLogin: boolean;
  /** Phone builds show their landing page only when they are made so. */
  phoneHasLandingPage: boolean;
  /** Asked for a page inside a guarded area: its visitors see no landing page. */
  asksForChild: boolean;
}

export const loginPage = 'login?q=redirect';

/**
 * The route of the landing page; empty without one. It is one of the public pages, whose names begin
 * alike: any other leads visitors back to it, or says that this client doesn't have it.
 */
export function landingPageOf(setting: string): string {
  const page = setting.replace(/^\//, '');
  return /^b2c\w/i.test(page) ? page : '';
}

export function signedOutStart(visitor: Visitor): string {
  if (visitor.model === 'b2c') return visitor.landingPage || 'b2chome';
  if (visitor.model === 'coaching') return 'coaching/splash';
  if (visitor.wantsLogin) return loginPage;
  if (visitor.asksForChild) return visitor.journeyWithoutLogin ? 'listcatalogue' : loginPage;
  const landingPage = visitor.isPhone && !visitor.phoneHasLandingPage ? '' : visitor.landingPage;
  const returns = ['/shoppingcart', '/home'].includes(visitor.isFromCart);
  return landingPage || (visitor.journeyWithoutLogin && !returns ? 'listcatalogue' : loginPage);
}

export interface Learner {
  model: string;
  isPhone: boolean;
  isOnline: boolean;
  /** "LXP" has a home page of its own on phones. */
  interface: string;
}

/** Does every way begin with this page? Behind the sign-in and the consumers' home there is no other. */
export const isStart = (address: string): boolean =>
  /^\/(b2croot\/)?(login|logout|proxy|b2chome|b2cthirdpartylogin|b2c\/index)(?![^/?#;])/.test(
    address,
  );

/** The page to open, or undefined when it is the first module of the learner's menu. */
export function signedInStart(learner: Learner): string | undefined {
  const { model, isPhone, isOnline } = learner;
  if (model === 'b2c') return isPhone && !isOnline ? 'b2c/learningpath' : 'b2c/index';
  if (model === 'coaching') return 'coaching/index';
  if (isPhone && !isOnline) return `${model}/elearn`;
  if (isPhone && learner.interface === 'LXP') return `${model}/home`;
  return undefined;
}

/** Menus name a module as "/elearn", "elearn" or "b2b/elearn". */
export function moduleAddress(model: string, path: string): string {
  const segments = path.split('/').filter(Boolean);
  if (segments[0] === model) segments.shift();
  return [model, ...segments].join('/');
}
