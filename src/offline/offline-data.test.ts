/*
 * Runs OfflineData against a phone from providePhone and checks what is left on it after each way
 * of emptying it. Every test starts with `open`, which sets up the injector; data then goes in
 * through the stores or the device's files. Most tests read the LocalDB folder back, since a file
 * without anything to keep has to be gone and not merely empty. The IsSyn flag decides most
 * outcomes: '0' is work the server still lacks, '1' is work it has.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { CommonService } from '@/core/common/common-service';
import { FileManagerService } from '@/core/files/file-manager-service';
import type { VersionReply } from '@/core/common/replies';
import { LocalBackendService } from '@/core/files/local-backend-service';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { WebDevice } from '@/device/web-device';
import { LoggingService } from '@/logging/logging-service';
import { DownloadQueue } from './downloads/download-queue';
import { OfflineData } from './offline-data';
import { LocalStore } from './store/local-store';
import type { DownloadManagerEntry, FileName, LocalCourse } from './store/records';

/**
 * Has to run before a test injects anything else, because it configures the module. Spies on
 * services come after it, on the instances that OfflineData shares.
 */
function open(device = providePhone()) {
  // Sending the log fails in every test here. `send` catches that, so no clearing may depend on
  // it.
  const log = { setEventLogFromLocaljsonToServer: () => Promise.reject(new Error('offline')) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideTranslateService(),
      provideRouter([]),
      { provide: LoggingService, useValue: log },
      device,
    ],
  });
  // `canGo` needs an answer from the server before data goes for an updated app. By default there
  // is one, and a test can make a call fail.
  const server = vi.spyOn(TestBed.inject(CommonService), 'checkForNewVersion');
  server.mockResolvedValue({} as VersionReply);
  const backend = TestBed.inject(LocalBackendService);
  const folder = TestBed.inject(FileManagerService).folderDirectory;
  return {
    data: TestBed.inject(OfflineData),
    server,
    // Replaces the whole table with one run, so a second call turns an unsent run into a sent one.
    store: (IsSyn: string) => backend.set([{ course: 5, IsSyn }], 'scormTable.json'),
    files: async () => {
      const files = await TestBed.inject(Device).files.list(`${folder}LocalDB/`);
      // Sorted, so that the order in which the device lists files doesn't matter.
      return files.map(({ name }) => name).sort();
    },
  };
}

describe("a phone's data", () => {
  // OfflineData reports failures it survives with console.warn, which would only clutter the
  // output.
  beforeEach(() => vi.spyOn(console, 'warn').mockReturnValue());
  afterEach(() => vi.restoreAllMocks());

  it('goes, whether or not the log could be sent', async () => {
    const { data, store, files } = open();
    await store('1');
    expect(await data.clear()).toBe(true);
    expect(await files()).toEqual([]);
  });

  // The first call writes clearWhenSent.json before it tries anything, and that mark makes
  // `clearIfDue` try again. With IsSyn '0' both calls stop at `hasUnsent`; with '1' everything
  // goes.
  it('stays for an updated app until the server has all of it, and goes at the next start', async () => {
    const { data, store, files } = open();
    await store('0');
    expect(await data.clear(true)).toBe(false);
    expect(await data.clearIfDue()).toBe(false);
    expect(await files()).toContain('scormTable.json');
    await store('1');
    expect(await data.clearIfDue()).toBe(true);
    expect(await files()).toEqual([]);
    // The mark lay among the files that went, so nothing is due any more and a further start
    // clears nothing.
    expect(await data.clearIfDue()).toBe(false);
  });

  it('stays for an updated app until the server answers, and while a course plays', async () => {
    const { data, server, store, files } = open();
    await store('1');
    // Fails a single call. Later ones get the answer from `open`, so the next refusal can only
    // come from the course being held.
    server.mockRejectedValueOnce(new Error('no way there'));
    expect(await data.clear(true)).toBe(false);
    const close = TestBed.inject(DownloadQueue).hold('a course');
    expect(await data.clearIfDue()).toBe(false);
    expect(await files()).toContain('scormTable.json');
    close();
    expect(await data.clearIfDue()).toBe(true);
    expect(await files()).toEqual([]);
  });

  it('stays for a scan, too, that the server has not got yet', async () => {
    const { data, files } = open();
    // Scans carry their flag as isSync, not IsSyn, and must hold the clearing up all the same.
    await TestBed.inject(LocalBackendService).set([{ isSync: '0' }], 'qrcodeData.json');
    expect(await data.clear(true)).toBe(false);
    expect(await files()).toContain('qrcodeData.json');
  });

  // Both return before they send or delete anything. False also tells the caller that the learner
  // need not sign in again.
  it('is none on the web, and nobody is signed out', async () => {
    const { data } = open({ provide: Device, useClass: WebDevice });
    expect([await data.clear(), await data.clearIfDue()]).toEqual([false, false]);
  });

  const run = { courseID: 5, IsSyn: '0' };
  const film = { id: 5, IsSyn: '0', IsDownloaded: '1', newUpdatedPath: 'here' };
  const step = { ModuleID: 5, IsDownloadedOffline: '1', newUpdatedPath: 'here' };
  // Where it matters, a row still to be sent stands beside one already sent, so a case shows which
  // of the two is kept.
  const full = {
    'scormTable.json': [run, { ...run, IsSyn: '1' }],
    'courseList.json': { topics: [{}], courses: [film, { ...film, IsSyn: '1' }] },
    'LPWithCourseDetails.json': [{ IsSyn: '0', StepDetails: [step] }, { IsSyn: '1' }],
    'OffileStoreLearningpathIDStatus.json': [{ Percentage: 40 }],
    'downloadManager.json': [{ FolderName: 'five' }],
    'libraryList.json': { topicList: [], documentList: [{ IsSyn: '1' }] },
  };
  // A row that outlives its package must no longer claim to be downloaded, or it would point at a
  // folder that is gone.
  const gone = { IsDownloaded: '0', newUpdatedPath: '' };
  const reset = { ...step, IsDownloadedOffline: '0', newUpdatedPath: '' };

  // Each case names the method to call and the files it leaves with their contents. `clear` goes
  // through all of LocalDB and keeps unsent parts. `clearCache` reduces only its own list, so both
  // paths stay, sent or not, while the learner's unsent run goes.
  it.each([
    [
      'an order leaves what could not be sent, and nothing else',
      'clear' as const,
      {
        'scormTable.json': [run],
        'courseList.json': { topics: [], courses: [{ ...film, ...gone }] },
        'LPWithCourseDetails.json': [{ IsSyn: '0', StepDetails: [reset] }],
        'OffileStoreLearningpathIDStatus.json': [{ Percentage: 40 }],
      },
    ],
    [
      "the learner's own word leaves the paths, whose steps can be downloaded again",
      'clearCache' as const,
      {
        'LPWithCourseDetails.json': [
          { IsSyn: '0', StepDetails: [reset] },
          { IsSyn: '1', StepDetails: [] },
        ],
        'OffileStoreLearningpathIDStatus.json': [{ Percentage: 40 }],
      },
    ],
  ])('goes with its packages: %s', async (_, way, left) => {
    const { data, files } = open();
    const store = TestBed.inject(LocalStore);
    for (const [name, value] of Object.entries(full)) {
      await TestBed.inject(LocalBackendService).set(value, name);
    }
    const { files: disk } = TestBed.inject(Device);
    // Lies in the folder that the downloadManager.json row names, so it has to go with the
    // packages.
    const content = `${TestBed.inject(FileManagerService).folderDirectory}downloadedpackeged/five/a`;
    await disk.write(content, '');
    expect(await data[way]()).toBe(true);
    expect(await disk.kindOf(content)).toBeNull();
    // Compares the full list of names, so a file that should have gone fails the test too.
    expect(await files()).toEqual(Object.keys(left).sort());
    for (const [name, value] of Object.entries(left)) {
      expect(await store.find(name as FileName)).toEqual(value);
    }
  });

  it('has no half package left when the app was closed while it went', async () => {
    const { data } = open();
    const store = TestBed.inject(LocalStore);
    const { files } = TestBed.inject(Device);
    const localPath = 'downloadedpackeged/five';
    const folder = TestBed.inject(FileManagerService).folderDirectory + localPath;
    await store.change('courseList.json', () => ({
      topics: [],
      courses: [{ ...film, localPath } as unknown as LocalCourse],
    }));
    await store.change('downloadManager.json', () => [
      { FolderName: 'five', DownloadStatus: 'Done' } as DownloadManagerEntry,
    ]);
    await files.write(`${folder}/a`, '');
    // A removal that never ends stands for an app closed halfway. By then `deletePackages` has
    // marked the entry as pending, which is what the next start goes by.
    const closed = vi.spyOn(files, 'removeTree').mockReturnValue(new Promise(() => undefined));
    // Not awaited, as this promise never settles.
    void data.clearCache();
    await vi.waitFor(() => expect(closed).toHaveBeenCalled());
    closed.mockRestore();
    // A second queue beside the injected one plays the next start: it finds the pending entry in
    // the same store and finishes the removal.
    await TestBed.runInInjectionContext(() => new DownloadQueue()).tidied;
    expect(await files.kindOf(folder)).toBeNull();
    expect((await store.read('courseList.json')).courses).toMatchObject([gone]);
  });

  it('goes for one learner alone, who may not be the one who is signed in', async () => {
    const { data } = open();
    const { files } = TestBed.inject(Device);
    const root = `${TestBed.inject(FileManagerService).folderDirectory}downloadedpackeged/`;
    const rows = [7, 8].map((Ref_UserId) => ({
      FolderName: `of${Ref_UserId}`,
      DownloadStatus: 'Done',
      Ref_UserId,
      Ref_Domain_ID: 1,
    }));
    await TestBed.inject(LocalBackendService).set(rows, 'downloadManager.json');
    for (const { FolderName } of rows) await files.write(`${root}${FolderName}/a`, '');
    // The domain comes first, then the user. They are strings here and numbers in the rows, which
    // `isSame` has to match: 7 loses its file, 8 keeps it.
    await data.eraseDownloads('1', '7');
    const left = rows.map(({ FolderName }) => files.kindOf(`${root}${FolderName}/a`));
    expect(await Promise.all(left)).toEqual([null, 'file']);
  });

  it("goes on a learner's own word but for what others on the phone have still to send", async () => {
    const { data } = open();
    const store = TestBed.inject(LocalStore);
    // `run` and `film` name no user and count as the learner's own, so they go even though unsent.
    // Of user 8, the unsent run stays and the sent one goes.
    const others = { ...run, userID: 8 };
    const course = { ...film, Ref_UserId: 8, Ref_Domain_ID: 1 };
    for (const [name, value] of Object.entries({
      'scormTable.json': [run, others, { ...others, IsSyn: '1' }],
      'courseList.json': { topics: [], courses: [film, course] },
    })) {
      await TestBed.inject(LocalBackendService).set(value, name);
    }
    expect(await data.clearCache()).toBe(true);
    expect(await store.read('scormTable.json')).toEqual([others]);
    expect(await store.read('courseList.json')).toEqual({
      topics: [],
      courses: [{ ...course, ...gone }],
    });
  });

  it('goes although others have still to send what they did, which stays', async () => {
    const { data, files } = open();
    const event = { UserCode: 'bob', CurrentDomainID: '8', IsSyn: '0' };
    const backend = TestBed.inject(LocalBackendService);
    const log = () => TestBed.inject(LocalStore).find('localLogData.json' as FileName);
    await backend.set(
      [event, { IsSyn: '0', UserCode: '', CurrentDomainID: '' }],
      'localLogData.json',
    );
    expect(await data.clearCache()).toBe(true);
    expect(await log()).toEqual([event]);
    // Bob's event is still unsent, yet `hasUnsent` passes over the log; otherwise this would be
    // false until Bob signs in again.
    expect(await data.clear(true)).toBe(true);
    expect(await log()).toEqual([event]);
    expect(await files()).toEqual(['localLogData.json']);
  });

  it('stays when the phone does not let go of it', async () => {
    const { data, store, files } = open();
    await store('1');
    const { webView } = TestBed.inject(Device);
    // The web view is cleared before any file is touched, so a failure there leaves even a sent
    // run in place.
    vi.spyOn(webView, 'clearCache').mockRejectedValue(new Error('busy'));
    expect([await data.clear(), await data.clearCache()]).toEqual([false, false]);
    expect(await files()).toEqual(['scormTable.json']);
  });
});
