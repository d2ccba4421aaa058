/*
 * Asks the guard directly and reads from a real router, which accepts any address, where the
 * visitor ends up. The guard answers at once but navigates later, when the business model is
 * known, so checks of the new address have to wait.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import {
  type ActivatedRouteSnapshot,
  provideRouter,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { enAppSession, EncryptedStorage, MultiTenancy } from '@/appservices';
import { AuthGuard } from './auth-guard';

const ask = (url: string) =>
  TestBed.inject(AuthGuard).canActivate(
    {} as ActivatedRouteSnapshot,
    { url } as RouterStateSnapshot,
  );

describe('the guard of the signed-in pages', () => {
  let tenancy: MultiTenancy;
  let storage: EncryptedStorage;

  beforeEach(() => {
    localStorage.clear();
    const anyPage = [{ path: '**', children: [] }];
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideRouter(anyPage)] });
    tenancy = TestBed.inject(MultiTenancy);
    storage = TestBed.inject(EncryptedStorage);
  });

  it('lets only a stored "true" pass', async () => {
    tenancy.currentDomainModel = 'b2b';
    storage.set(enAppSession.hasLoggedIn, false);
    expect(ask('/b2b/elearn')).toBe(false);
    // Written past EncryptedStorage, a plain "true" still doesn't count as signed in; only the
    // value that the storage itself wrote does.
    localStorage.setItem(String(enAppSession.hasLoggedIn), 'true');
    expect(ask('/b2b/elearn')).toBe(false);
    storage.set(enAppSession.hasLoggedIn, true);
    expect(ask('/b2b/elearn')).toBe(true);
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toMatch(/^\/login/));
  });

  // The %20 in the asked address shows how often it was encoded: once gives %2520, as for the
  // login page, and twice gives %252520, as for b2chome.
  it.each([
    ['b2b', {}, '/login?returnUrl=%2Fb2b%2Fa%2520page%3Fx%3D1&q=redirect'],
    // Only whoever asks for no page in particular begins at the page for everybody.
    [
      'b2b',
      { txtLandingPageDefaultURL: 'b2caboutus' },
      '/login?returnUrl=%2Fb2b%2Fa%2520page%3Fx%3D1&q=redirect',
    ],
    [
      'b2b',
      { loginJourny: 'without login' },
      '/approot/listcatalogue?returnUrl=%2Fb2b%2Fa%2520page%3Fx%3D1',
    ],
    ['b2c', {}, '/b2chome?returnUrl=%252Fb2b%252Fa%252520page%253Fx%253D1'],
    ['coaching', {}, '/coaching/splash?returnUrl=%2Fcoaching%2Findex'],
  ])('leads visitors of %s with %o to %s', async (model, facts, page) => {
    expect(ask('/b2b/a%20page?x=1')).toBe(false);
    // The model isn't known yet, so the refused visitor is still where the router began.
    expect(TestBed.inject(Router).url).toBe('/');
    Object.assign(tenancy, facts);
    tenancy.currentDomainModel = model;
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(page));
  });
});
