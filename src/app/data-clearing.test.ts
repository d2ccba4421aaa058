import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { CommonService, enAppSession, EncryptedStorage, LoggingService } from '@/appservices';
import { Events } from '@/core/events';
import { FileManagerService } from '@/core/files/file-manager-service';
import { LocalBackendService } from '@/core/files/local-backend-service';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { DataClearing } from './data-clearing';

// Each row gives the sign-in state, the `IsSyn` mark of the one stored result, the files left and
// the addresses visited.
it.each([
  ['signs a learner out', true, '1', [], ['/logout?returnUrl=%2F']],
  [
    'leaves results that could not be sent',
    true,
    '0',
    ['scormTable.json'],
    ['/logout?returnUrl=%2F'],
  ],
  ['leaves the page alone when nobody is signed in', false, '1', [], []],
  [
    'waits for results that nobody can send now',
    false,
    '0',
    ['clearWhenSent.json', 'scormTable.json'],
    [],
  ],
])('an order to empty the phone %s', async (_, hasLoggedIn, IsSyn, left, pages) => {
  localStorage.clear();
  const log = {
    setDeviceInfo: () => undefined,
    setEventLogFromLocaljsonToServer: async () => 'no file find',
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([]),
      provideTranslateService(),
      { provide: LoggingService, useValue: log },
      providePhone(),
    ],
  });
  vi.spyOn(TestBed.inject(CommonService), 'checkForNewVersion').mockResolvedValue({} as never);
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  TestBed.inject(EncryptedStorage).set(enAppSession.hasLoggedIn, hasLoggedIn);
  // The result must be stored before the order is published, or there would be nothing to keep.
  await TestBed.inject(LocalBackendService).set([{ course: 5, IsSyn }], 'scormTable.json');

  // Injecting the service creates it, and its constructor subscribes. An order published earlier
  // would find no listener.
  TestBed.inject(DataClearing);
  TestBed.inject(Events).publish('clearUserData');
  const folder = `${TestBed.inject(FileManagerService).folderDirectory}LocalDB/`;
  // The subscriber doesn't hand its promise back, so the test repeats both checks until they hold.
  // A folder that can't be listed counts as empty.
  await vi.waitFor(async () => {
    const files = await TestBed.inject(Device)
      .files.list(folder)
      .catch(() => []);
    expect(files.map(({ name }) => name).sort()).toEqual(left);
    expect(navigate.mock.calls).toEqual(pages.map((page) => [page]));
  });
});
