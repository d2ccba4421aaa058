/*
 * Runs addresses through the app's real route table and compares where the router ends up. The
 * rows cover addresses that stay as they are, redirects to public and administration pages, and
 * unknown ones, which have to end at /404.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { routes } from './app.routes';

describe('an address leads to', () => {
  it.each([
    ['/b2caboutus', '/b2croot/b2caboutus'],
    ['/b2cdistributor/1/2/3/4', '/b2croot/b2cdistributor/1/2/3/4'],
    ['/b2croot/progress', '/b2croot/progress'],
    ['/b2croot/nowhere/at/all', '/b2croot/b2cnotfound'],
    ['/jwtauthenticate', '/jwtauthenticate'],
    ['/deeplinkurl/abc', '/deeplinkurl/abc'],
    ['/17/sso', '/17/sso'],
    ['/managepassword', '/managepassword/changepassword'],
    ['/addmodifycourse/12', '/approot/addmodifycourse/12'],
    ['/comm/processlogs/mail', '/approot/comm/processlogs'],
    ['/addmodifytrainingvenue', '/approot/addmodifytrainingvenue/0'],
    ['/acme', '/404'],
    ['/acme/further', '/404'],
  ])(
    '%s: %s',
    async (address, shown) => {
      TestBed.configureTestingModule({
        providers: [
          provideRouter(routes, withRouterConfig({ paramsInheritanceStrategy: 'always' })),
          provideTranslateService(),
        ],
      });
      // Without an outlet: no page is shown, of which some bring a whole frame.
      const router = TestBed.inject(Router);
      // Really imports the lazy modules on the way, hence the 20 seconds for a row.
      await router.navigateByUrl(address);
      // The url is the one after all redirects, so /b2croot/nowhere/at/all has lost its unknown
      // segments by now.
      expect(router.url).toBe(shown);
    },
    20_000,
  );
});
