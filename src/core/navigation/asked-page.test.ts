/*
 * Checks how an address is read as a page of the app, and how keepsAskedPage carries that page
 * along in returnUrl while somebody moves between the pages at the door.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { askedPage, keepsAskedPage, ownPage } from './asked-page';

// An address without "/" is decoded as a whole; one with "/" stays encoded, so "%26" survives in
// the first row. Leading slashes of both kinds shrink to one.
it.each([
  ['/b2b/report?name=a%26b', '/b2b/report?name=a%26b'],
  ['%2Fb2c%2Freport%3Ftab%3D2', '/b2c/report?tab=2'],
  ['b2b/report', '/b2b/report'],
  ['//evil.example/x', '/evil.example/x'],
  ['/\\evil.example', '/evil.example'],
  ['@evil.example', '/@evil.example'],
  ['/', ''],
  ['', ''],
])('takes %s for the page %s', (address, page) => expect(ownPage(address)).toBe(page));

it('goes along from page to page at the door, with what the link carries, and is left there', async () => {
  const atDoor = ['login', 'b2chome', 'changepassword'].map((path) => ({
    path,
    canActivate: [keepsAskedPage],
    children: [],
  }));
  const routes = [...atDoor, { path: '**', children: [] }];
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/login?returnUrl=%2Fb2b%2Freport%3Fname%3Da%2526b');
  // This link has no returnUrl, so the guard redirects; the state arrives because the redirect
  // takes over the navigation's extras.
  await router.navigateByUrl('/changepassword?step=2', { state: { why: 'expired' } });
  expect(TestBed.inject(Location).getState()).toMatchObject({ why: 'expired' });
  await router.navigateByUrl('/b2chome');
  expect(askedPage(router)).toBe('/b2b/report?name=a%26b');
  await router.navigateByUrl('/login?returnUrl=%2Fb2c%2Findex');
  expect(askedPage(router)).toBe('/b2c/index');
  // This address carries no returnUrl, so the login after it finds nothing to take along.
  await router.navigateByUrl('/b2c/index');
  await router.navigateByUrl('/login');
  expect(router.url).toBe('/login');
});
