import { inject, Injector } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import { CommonService, GlobalErrorHandler } from '@/appservices';
import { decrypt } from '@/wire/stored-value';

/**
 * Other systems may lead to an assessment by an address that also signs its learner in: `crunch` holds
 * user code, password and organisation. Nothing else of the app gets to see it, nor does it stay in the
 * address bar.
 */
export const signInByAddress: CanMatchFn = async (_route, segments) => {
  const crunch = segments.map(({ parameters }) => parameters['crunch']).find(Boolean);
  if (!crunch) return true;
  const common = inject(CommonService);
  const errors = inject(GlobalErrorHandler);
  const injector = inject(Injector);
  const router = inject(Router);
  const asked = router.serializeUrl(router.currentNavigation()!.extractedUrl);
  try {
    await common.isAppInitialized();
    await signIn(injector, crunch);
  } catch (error) {
    const method = 'decryptSessionAndAssignToStorage()';
    errors.logError(error, 'Assessment', 'launchAssessment', method);
  }
  return router.parseUrl(asked.replace(/;crunch=[^;/?#]*/, ''));
};

async function signIn(injector: Injector, crunch: string): Promise<void> {
  const [userCode = '', password = '', domainId = ''] = decrypt(crunch).split(':');
  const [{ SignInSession }, { AuthService }] = await Promise.all([
    import('@/auth/session/session.module'),
    import('@/auth/auth-service'),
  ]);
  const session = injector.get(SignInSession);
  const server = injector.get(AuthService);
  const result = await session.ask(() => server.login(userCode, password, domainId));
  if (result?.Message !== 'User Login Successful.') throw new Error(result?.Message);
  await session.open(result, { password });
}
