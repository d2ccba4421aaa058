import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withRouterConfig } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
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
      const page = await RouterTestingHarness.create();
      await page.navigateByUrl(address);
      expect(TestBed.inject(Router).url).toBe(shown);
      // Some bring a whole page frame.
    },
    20_000,
  );
});
