import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { FileManagerService } from '@/core/files/file-manager-service';
import { LocalBackendService } from '@/core/files/local-backend-service';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { WebDevice } from '@/device/web-device';
import { LoggingService } from '@/logging/logging-service';
import { OfflineData } from './offline-data';

function open(device = providePhone()) {
  const log = { setEventLogFromLocaljsonToServer: () => Promise.reject(new Error('offline')) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideTranslateService(),
      { provide: LoggingService, useValue: log },
      device,
    ],
  });
  const backend = TestBed.inject(LocalBackendService);
  const folder = TestBed.inject(FileManagerService).folderDirectory;
  return {
    data: TestBed.inject(OfflineData),
    store: (IsSyn: string) => backend.set([{ course: 5, IsSyn }], 'scormTable.json'),
    files: async () => {
      await vi.advanceTimersByTimeAsync(2100);
      const files = await TestBed.inject(Device).files.list(`${folder}LocalDB/`);
      return files.map(({ name }) => name).sort();
    },
  };
}

describe("a phone's data", () => {
  beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout'] }));
  afterEach(() => vi.useRealTimers());

  it('goes, whether or not the log could be sent', async () => {
    const { data, store, files } = open();
    await store('0');
    expect(await data.clear()).toBe(true);
    expect(await files()).toEqual([]);
  });

  it('stays for an updated app until the server has all of it, and goes at the next start', async () => {
    const { data, store, files } = open();
    await store('0');
    expect(await data.clear(true)).toBe(false);
    expect(await data.clearIfDue()).toBe(false);
    expect(await files()).toContain('scormTable.json');
    await store('1');
    expect(await data.clearIfDue()).toBe(true);
    expect(await files()).toEqual([]);
    expect(await data.clearIfDue()).toBe(false);
  });

  it('stays for a scan, too, that the server has not got yet', async () => {
    const { data, files } = open();
    await TestBed.inject(LocalBackendService).set([{ isSync: '0' }], 'qrcodeData.json');
    expect(await data.clear(true)).toBe(false);
    expect(await files()).toContain('qrcodeData.json');
  });

  it('is none on the web, and nobody is signed out', async () => {
    const { data } = open({ provide: Device, useClass: WebDevice });
    expect([await data.clear(), await data.clearIfDue()]).toEqual([false, false]);
  });
});
