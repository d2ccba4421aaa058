/*
 * Runs `FileManagerService` against a test phone and a mocked `fetch`, then looks at the files
 * that are really stored. Each test calls `start` first, which picks the system and fills the
 * shared `manager` and `device`; `answer` then decides what the server replies. Expected addresses
 * are built from the service's own folders, so the tests hold whatever root the phone uses.
 */
import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { unzipSync, strFromU8 } from 'fflate';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { ModalService } from '@/ui/modal-service';
import { CommonService } from '../common/common-service';
import { FileManagerService } from './file-manager-service';

let manager: FileManagerService;
let device: Device;

function start(system: 'android' | 'ios' = 'android') {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      providePhone({ system }),
      provideTranslateService({ lang: 'en' }),
    ],
  });
  // The text has a placeholder so that the certificate test can see which path was filled in.
  TestBed.inject(TranslateService).setTranslation('en', { FILE_STORED_IN: 'Look in {{path}}' });
  manager = TestBed.inject(FileManagerService);
  device = TestBed.inject(Device);
}

/**
 * One `Response` serves all calls and its body can be read only once, so a test with several
 * downloads needs its own mock.
 */
const answer = (status: number, body = 'content') =>
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(body, { status }));

afterEach(() => vi.restoreAllMocks());

it('makes the two folders of the offline features in the app folder of the system', async () => {
  start('ios');
  expect(manager.folderDirectory).toBe(device.files.documentsDirectory);
  // The constructor starts making the folders without waiting for them, so the test has to poll.
  await vi.waitFor(async () => {
    for (const folder of ['LocalDB', 'downloadedpackeged']) {
      expect(await device.files.kindOf(manager.folderDirectory + folder)).toBe('folder');
    }
  });
});

describe('a copy of an image', () => {
  beforeEach(() => start());

  it('is stored once, under a name without blanks', async () => {
    const fetched = answer(200);
    // The encoded blank in `Logo%201.png` is gone from the local name, which leaves `Logo1.png`.
    const stored = `${manager.folderDirectory}commonImages/Logo1.png`;
    const address = 'https://acme.test/img/Logo%201.png';
    expect(await manager.offlineImagesStore(address, 'commonImages')).toBe(stored);
    // `encodeURI` turns `%20` into `%2520` and `encodeAddress` turns that back, so the request
    // keeps the address as given.
    expect(fetched).toHaveBeenCalledWith(address);
    // A plain blank leads to the same local name, so the stored copy is found and nothing is
    // fetched.
    const again = await manager.offlineImagesStore(
      'https://acme.test/img/Logo 1.png',
      'commonImages',
    );
    expect(again).toBe('file exists');
    expect(fetched).toHaveBeenCalledOnce();
  });

  it('is not stored when the server has none, or without network', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    answer(404);
    const store = () => manager.offlineImagesStore('https://acme.test/a.png', 'commonImages');
    expect(await store()).toBe('Download Failed, please try again.');
    TestBed.inject(CommonService).isOnline = false;
    // The failed download left no file, so this second try gets past the check for a copy and
    // stops at the network check.
    expect(await store()).toBe('no internet');
    // The folder is made before the network is checked, so it exists even though no image was
    // stored.
    expect(await device.files.kindOf(`${manager.folderDirectory}commonImages`)).toBe('folder');
  });

  it('never leaves its folder, whatever the address says', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    answer(200);
    // `%2F` is an encoded slash: decoded, the last segment is a path with `..` steps instead of a
    // plain name.
    const address = 'https://acme.test/..%2F..%2FLocalDB%2FcourseList.json';
    await manager.offlineImagesStore(address, 'commonImages');
    const found = await device.files.kindOf(`${manager.folderDirectory}LocalDB/courseList.json`);
    expect(found).toBeNull();
  });
});

it('tells downloads that run side by side apart by their tag', async () => {
  start();
  // Each call gets a fresh `Response`, and the address decides the outcome: 200 for `a.zip`, 500
  // for `b.zip`.
  vi.spyOn(globalThis, 'fetch').mockImplementation((url) =>
    Promise.resolve(new Response('x', { status: String(url).endsWith('a.zip') ? 200 : 500 })),
  );
  const told: unknown[] = [];
  const download = (name: string) =>
    manager.download(
      `https://acme.test/${name}`,
      `packages/${name}`,
      name,
      ({ loaded }, tag) => told.push([loaded, tag]),
      (file, tag) => told.push([file.fullPath, tag]),
      (_, tag) => told.push(['failed', tag]),
    );
  // A failed transfer goes to its callback and its promise still resolves, so the 500 doesn't
  // reject the pair.
  await Promise.all([download('a.zip'), download('b.zip')]);
  // The body "x" is one byte long, hence a `loaded` of 1.
  expect(told).toContainEqual([1, 'a.zip']);
  expect(told).toContainEqual(['/packages/a.zip', 'a.zip']);
  expect(told).toContainEqual(['failed', 'b.zip']);
});

describe('a certificate', () => {
  it('replaces an older one in the shared folder of Android, and the learner hears where', async () => {
    start();
    const success = vi.spyOn(TestBed.inject(ModalService), 'success');
    const place = `${device.files.externalRootDirectory}Download/c.pdf`;
    // An older file must be there first: unlike `offlineImagesStore`, this download doesn't stop
    // when the name is taken.
    await device.files.write(place, 'old');
    answer(200, 'new');
    await manager.downloadCertificate('https://acme.test/c.pdf');
    expect(await device.files.readText(place)).toBe('new');
    // The learner is told `fullPath`, which starts at the shared storage, not the full device
    // address.
    expect(success).toHaveBeenCalledWith('Look in /Download/c.pdf');
  });

  it('opens in the system browser on iOS', async () => {
    start('ios');
    const fetched = answer(200);
    const open = vi.spyOn(device.windows, 'openOutside').mockReturnValue();
    await manager.downloadCertificate('https://acme.test/c.pdf');
    expect(open).toHaveBeenCalledWith('https://acme.test/c.pdf');
    expect(fetched).not.toHaveBeenCalled();
  });
});

it('opens an export as a spreadsheet with the columns of its first record', async () => {
  start();
  // The file name carries the current time, so the clock is fixed to make the name predictable.
  vi.spyOn(Date, 'now').mockReturnValue(1_700_000_000_000);
  const open = vi.spyOn(device.files, 'openWith').mockResolvedValue();
  // The first record sets the columns `Name` and `Score`. The second has no `Score`, and its
  // `Other` belongs to no column.
  await manager.exporttoexcelonMobile(
    [
      { Name: 'Ada', Score: 7 },
      { Name: '=1+1', Other: 'left out' },
    ],
    'Report',
    [20, 10],
    ['FF112233'],
  );
  const place = `${manager.folderDirectory}Report_export_1700000000000.xlsx`;
  // The type is the one found for the extension; the fallback `fileType` would add a charset and
  // not match.
  expect(open).toHaveBeenCalledWith(
    place,
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  );
  // An xlsx file is a zip archive of XML parts, so it can be unpacked and read as text.
  const parts = unzipSync(await device.files.readBytes(place));
  const textOf = (name: string) => strFromU8(parts[name] ?? new Uint8Array());
  const sheet = textOf('xl/worksheets/sheet1.xml');
  expect(sheet).toContain('<v>7</v>');
  // `<f>` marks a formula in a sheet; "=1+1" has to stay plain text, and is looked for among the
  // shared strings below.
  expect(sheet).not.toContain('<f>');
  expect(textOf('xl/sharedStrings.xml')).toMatch(/Name.*Score.*Ada.*=1\+1/s);
  expect(textOf('xl/sharedStrings.xml')).not.toContain('left out');
  expect(textOf('xl/styles.xml')).toMatch(/112233.*d2ff4d/is);
});

it('removes a folder with all in it, but never the whole store for want of a name', async () => {
  start();
  const note = `${manager.folderDirectory}calcTopic/1/note.txt`;
  await device.files.write(note, 'text');
  // Both "" and "/" are empty once the outer slashes are stripped, so the service returns before
  // it removes anything.
  await manager.removeDir('');
  await manager.removeRecursively(manager.folderDirectory, '/');
  expect(await device.files.kindOf(note)).toBe('file');
  // With a real name the same call does remove the folder, including the note in its subfolder.
  await manager.removeRecursively(manager.folderDirectory, 'calcTopic');
  expect(await device.files.kindOf(note)).toBeNull();
});
