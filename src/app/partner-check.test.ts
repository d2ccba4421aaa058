/*
 * Runs PartnerCheck against a faked tenancy, server and navigation, once for each row of a table.
 * Each run checks that the app is not ready while the check is under way and ready afterwards,
 * which page was asked for, and whether the partner's logo was stored.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import {
  CommonService,
  enAppSession,
  EncryptedStorage,
  MultiTenancy,
  NavigationService,
} from '@/appservices';
import { AppState } from './app-state';
import { PartnerCheck } from './partner-check';

// The columns are the title, the organisation's model, the server's answer, where null makes the
// request fail, and the expected route.
it.each([
  [
    'a partner: their sign-in page',
    'b2c',
    [{ logoUrl: '/smith.png' }],
    ['b2cthirdpartylogin', 'Smith & Co'],
  ],
  ['nobody known: not found', 'b2c', [], ['b2cnotfound']],
  ['a silent server: not found', 'b2c', null, ['b2cnotfound']],
  ['an organisation without partners: nowhere', 'b2b', [{ logoUrl: '' }], undefined],
])('a name in the address leads to %s', async (_, model, partners, page) => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideRouter([]), provideTranslateService()] });
  const tenancy = TestBed.inject(MultiTenancy);
  vi.spyOn(tenancy, 'initMultiTenancy').mockResolvedValue('1');
  vi.spyOn(tenancy, 'setProjetIconTitleForTP').mockReturnValue();
  tenancy.currentDomainModel = model;
  vi.spyOn(TestBed.inject(CommonService), 'checkForThirdParty').mockReturnValue(
    partners ? of(partners) : throwError(() => new Error('down')),
  );
  const go = vi.spyOn(TestBed.inject(NavigationService), 'navigate').mockReturnValue();
  const state = TestBed.inject(AppState);

  // Not awaited yet: setReady(false) runs before the first await inside, so the next line can see
  // it. The encoded name has to reach the route as Smith & Co.
  const check = TestBed.inject(PartnerCheck).checkForThirdParty('Smith%20%26%20Co');
  expect(state.isPlatformIntialize()).toBe(false);
  await check;
  expect(state.isPlatformIntialize()).toBe(true);
  // Without a call to navigate this reads undefined, which is what the last row expects.
  expect(go.mock.calls[0]?.[0]).toEqual(page);
  const storage = TestBed.inject(EncryptedStorage);
  const isPartner = page?.[0] === 'b2cthirdpartylogin';
  expect(storage.read(enAppSession.tpLogoUrl)).toBe(isPartner ? '/smith.png' : null);
});
