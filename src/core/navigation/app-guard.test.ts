/*
 * Checks where the guard leads visitors and learners from the sign-in page and from an address
 * that is only passed through. Each test begins with empty storage, sets what the tenancy, the
 * session or the phone says, and then opens an address. The guard often can't answer before the
 * organisation's model is known, so the helpers start the navigation first, supply the model and
 * read the router's address once it is idle.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { Device } from '@/device/device';
import type { StandInDevice, StandInSettings } from '@/device/stand-in/stand-in-device';
import { providePhone } from '@/device/testing';
import { AppGuard } from './app-guard';
import { enAppSession } from '../session/app-session';
import { CommonService } from '../common/common-service';
import { EncryptedStorage } from '../session/encrypted-storage';
import { MultiTenancy } from '../domain/multi-tenancy';

@Component({ template: '' })
class Page {}

let router: Router;
let tenancy: MultiTenancy;
let storage: EncryptedStorage;

function begin(phone?: StandInSettings) {
  // Flags such as the one for a forgotten password live here and would otherwise carry over into
  // the next test.
  localStorage.clear();
  vi.spyOn(console, 'log').mockReturnValue();
  // Two paths are guarded, and the catch-all takes the other addresses, so wherever the guard
  // leads can be read from the router.
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      phone ? providePhone(phone) : [],
      provideRouter([
        ...['login', 'proxy'].map((path) => ({
          path,
          component: Page,
          canActivate: [AppGuard],
        })),
        { path: '**', component: Page },
      ]),
    ],
  });
  router = TestBed.inject(Router);
  tenancy = TestBed.inject(MultiTenancy);
  storage = TestBed.inject(EncryptedStorage);
}

/** Where somebody is once the organisation is known, and all that follows from it has happened. */
async function learnOrganisation(model = 'b2b') {
  tenancy.currentDomainModel = model;
  TestBed.tick();
  // The guard goes on in promises, so a navigation that it starts needs a moment to begin before
  // an idle router means anything.
  await turn();
  await vi.waitFor(() => expect(router.currentNavigation()).toBeNull());
  return router.url;
}

/** Lets everything go on that waits for nothing else. */
const turn = () => new Promise((resolve) => setTimeout(resolve));

function open(address: string) {
  // This isn't awaited, because the answer may depend on the model that only the next step
  // supplies.
  void router.navigateByUrl(address);
  return learnOrganisation();
}

it('waits for the organisation, then shows a visitor the sign-in page', async () => {
  begin();
  void router.navigateByUrl('/proxy');
  await turn();
  expect(router.url).toBe('/');
  expect(await learnOrganisation()).toBe('/login?q=redirect');
});

it('leads somebody whom another tab has signed in to the page for which this one asked them', async () => {
  begin();
  storage.set(enAppSession.hasLoggedIn, true);
  const asked = '/login?returnUrl=%2Fb2b%2Freport%3Ftab%3D2&q=redirect';
  expect(await open(asked)).toBe('/b2b/report?tab=2');
});

// A plain "/login" outweighs the landing page. It is led to the address with "q=redirect", which
// the guard lets through, so the redirect ends there.
it.each([
  ['the landing page', '/proxy', '/b2caboutus'],
  ['the sign-in page that they ask for', '/login', '/login?q=redirect'],
])('leads a visitor to %s', async (_, asked, page) => {
  begin();
  tenancy.txtLandingPageDefaultURL = 'b2caboutus';
  expect(await open(asked)).toBe(page);
});

it.each([
  ['stays where visitors start elsewhere', 'b2b', '/login?q=redirect'],
  ["gives way to the consumers' own", 'b2c', '/b2caboutus'],
])('the sign-in page opens at once, and %s', async (_, model, after) => {
  begin();
  tenancy.txtLandingPageDefaultURL = 'b2caboutus';
  // This can be awaited although the model is unknown: "q=redirect" opens the page at once, and
  // the guard looks for a better start meanwhile.
  await router.navigateByUrl('/login?q=redirect');
  expect(router.url).toBe('/login?q=redirect');
  expect(await learnOrganisation(model)).toBe(after);
});

it('brings somebody who gave up on a forgotten password back to the sign-in page', async () => {
  begin();
  tenancy.txtLandingPageDefaultURL = 'b2caboutus';
  tenancy.loginJourny = 'without login';
  localStorage.setItem('IsForgotPasswordPage', 'true');
  expect(await open('/proxy')).toBe('/login?q=redirect');
  // The flag counts once: the guard resets it as it reads it, so the next visit goes by the
  // landing page again.
  expect(localStorage.getItem('IsForgotPasswordPage')).toBe('false');
});

it.each([
  ['the first module of the stored menu', '[{"path":"/elearn"},{"path":"/assess"}]', '/b2b/elearn'],
  ['the start page when there is no menu to be had', '', '/b2b/index'],
])('leads a learner to %s', async (_, menu, page) => {
  begin();
  storage.set(enAppSession.hasLoggedIn, true);
  storage.set(enAppSession.userModule, menu);
  // The server fails in both rows, so the first shows that the stored menu is enough by itself.
  vi.spyOn(TestBed.inject(CommonService), 'getUserModule').mockReturnValue(
    throwError(() => new Error('down')),
  );
  expect(await open('/login?q=redirect')).toBe(page);
});

it.each([
  ['recognised', '/b2b/elearn', []],
  ['none', '/b2b/elearn', []],
  ['refused', '/', ['exit']],
] as const)('a phone that asks who holds it: %s', async (biometrics, page, asked) => {
  begin({ biometrics });
  storage.set(enAppSession.hasLoggedIn, true);
  storage.set(enAppSession.IsAutoLoginbyfingerprintAllow, true);
  vi.spyOn(TestBed.inject(CommonService), 'getUserModule').mockReturnValue(
    of([{ path: 'elearn' } as never]),
  );
  // After a refusal the guard's promise never settles, so the wait for an idle router gives up
  // with an error, which is dropped here.
  void open('/proxy').catch(() => undefined);
  const { control } = TestBed.inject(Device) as StandInDevice;
  await vi.waitFor(() => expect([router.url, control.asked]).toEqual([page, asked]));
});

it('a page stays when it has answered the press on "back" itself, and can be left after that', () => {
  begin();
  const guard = TestBed.inject(AppGuard);
  TestBed.inject(CommonService).setBackClicked(true);
  // The first call takes the mark back, which is why the second one lets the page go.
  expect([guard.canDeactivate(), guard.canDeactivate()]).toEqual([false, true]);
});
