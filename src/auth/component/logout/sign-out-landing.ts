import { loginPage } from '@/core/navigation/start-page';

export interface SignedOutVisitor {
  model: string;
  onPhone: boolean;
  /** A browser without a network holds the sign-in page alone. */
  isCutOff: boolean;
  /** Empty when no partner sent the visitor. */
  partner: string;
  withCoupon: boolean;
  /** Empty when the organisation has none. */
  landingPage: string;
  page: string;
  /** Where the session ended by itself; empty after a sign-out by hand. */
  leftPage: string;
}

/** Where a visitor goes after signing out: a route, a page to load, or the partner's own entry. */
export type SignOutLanding =
  { route: string[] } | { load: string } | { partner: string } | { page: string };

export function landingAfterSignOut(visitor: SignedOutVisitor): SignOutLanding {
  const { onPhone, partner, withCoupon, landingPage, leftPage } = visitor;
  const model = visitor.model.toLowerCase();
  if (model === 'b2c') {
    // Its guard asks for the sign-in, and leads back. A partner's people sign in elsewhere.
    if (leftPage && (!partner || withCoupon)) return { page: leftPage };
    if (onPhone && !partner) return { route: ['b2chome'] };
    if (landingPage && !leftPage) return { route: [landingPage] };
    if (!partner) return { load: 'b2chome' };
    if (withCoupon) return { route: ['b2chome'] };
    return onPhone ? { partner } : { route: ['b2cthirdpartylogin', partner] };
  }
  if (model === 'coaching') return { route: ['coaching', 'splash'] };
  if (!onPhone && visitor.page.includes('admin_home.aspx')) {
    return { load: '/admin/admin_home.aspx' };
  }
  return { page: leftPage || (visitor.isCutOff ? `/${loginPage}` : '/') };
}
