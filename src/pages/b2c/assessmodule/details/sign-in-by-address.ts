import { inject } from '@angular/core';
import { type CanMatchFn, RedirectCommand, Router } from '@angular/router';
import type { AddressSignIn } from '@/auth/component/ssomodule/sso.module';

/**
 * Other systems may lead to an assessment by an address that also signs its learner in: `crunch` holds
 * user code, password and organisation. The sign-on page takes it, and leads on to the rest of the address:
 * nothing else of the app gets to see it, nor does it stay in the address bar.
 */
export const signInByAddress: CanMatchFn = (_route, segments) => {
  const crunch = segments.map(({ parameters }) => parameters['crunch']).find(Boolean);
  if (!crunch) return true;
  const router = inject(Router);
  const asked = router.serializeUrl(router.currentNavigation()!.extractedUrl);
  const info: AddressSignIn = { crunch, page: asked.replace(/;crunch=[^;/?#]*/, '') };
  return new RedirectCommand(router.parseUrl('/sso'), { info, skipLocationChange: true });
};
