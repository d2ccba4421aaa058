/*
 * Runs the machine's parts through their public face: the choice of device, the desktop check, the
 * back button and the file store. The file tests get a Device from providePhone before each case
 * and build every address from its dataDirectory. Archives are made in memory with fflate, written
 * through the same file service and then unpacked, so a case covers writing, unzipping and reading
 * back.
 */
import { TestBed } from '@angular/core/testing';
import { strToU8, zipSync } from 'fflate';
import { BackButton } from './back-button';
import { Device } from './device';
import { provideDevice } from './provide-device';
import { providePhone } from './testing';
import { isDesktopShell } from './web-device';

describe('the machine', () => {
  // The address belongs to the page that all tests here share, so each one hands it back clean.
  afterEach(() => history.replaceState(null, '', '/'));

  it('is no phone, whatever the address says', async () => {
    // Both schemes of a phone shell stand in the query only; the page's own origin stays as it
    // was.
    history.replaceState(null, '', '/?x=file://&y=capacitor://localhost/');
    TestBed.configureTestingModule({ providers: await provideDevice() });
    const device = TestBed.inject(Device);
    expect([device.isPhone, device.isDesktopShell]).toEqual([false, false]);
  });

  // The real navigator goes in beside a made-up process, so the process decides the outcome.
  it.each([
    ['a renderer process', { process: { type: 'renderer' } }, true],
    ['a version of the shell', { process: { versions: { electron: '30' } } }, true],
    ['a browser', { process: { versions: {} } }, false],
  ])('knows the desktop shell by %s', (_, page, expected) =>
    expect(isDesktopShell({ navigator, ...page })).toBe(expected),
  );
});

it('lets the highest priority answer the back button, and among equals the latest', () => {
  const button = new BackButton();
  const pressed: string[] = [];
  button.on(1, () => pressed.push('page'));
  const endCourse = button.on(9, () => pressed.push('course'));
  const endDialog = button.on(9, () => pressed.push('dialog'));
  // A new entry goes before those of equal priority, so the order is now dialog, course, page. A
  // press removes nothing; only the returned functions do.
  button.press();
  endDialog();
  button.press();
  endCourse();
  button.press();
  expect(pressed).toEqual(['dialog', 'course', 'page']);
});

describe('files', () => {
  let files: Device['files'];
  let folder: string;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [providePhone()] });
    files = TestBed.inject(Device).files;
    folder = files.dataDirectory;
  });

  it('are kept in folders', async () => {
    // The second text is shorter on purpose: written over the first without cutting it off, the
    // file would read "newger".
    await files.write(`${folder}a/b/one.txt`, 'longer');
    await files.write(`${folder}a/b/one.txt`, 'new');
    await files.write(`${folder}a/two.txt`, 'two');
    expect(await files.readText(`${folder}a/b/one.txt`)).toBe('new');
    // Without isDeep the list stops at this folder, so b/one.txt is left out.
    expect((await files.list(`${folder}a`)).map(({ name }) => name)).toEqual(['two.txt']);

    await files.move(`${folder}a/b/one.txt`, `${folder}a/two.txt`);
    expect(await files.kindOf(`${folder}a/b/one.txt`)).toBeNull();
    expect(await files.readText(`${folder}a/two.txt`)).toBe('new');

    await files.removeTree(`${folder}a/`);
    expect(await files.kindOf(`${folder}a/two.txt`)).toBeNull();
  });

  it('never lie outside the folders of the app', async () => {
    // The first address begins with a valid folder but climbs out by "..", the second begins with
    // none of the app's folders.
    await expect(files.write(`${folder}a/../../../x.txt`, '')).rejects.toThrow('outside');
    await expect(files.readText('https://example.org/x.txt')).rejects.toThrow('outside');
  });

  it('come out of an archive, those of Windows too', async () => {
    // Longer than what is unpacked in one go, and hardly to be packed.
    const film = Uint8Array.from({ length: 600_000 }, (_, at) => (at * at * 2654435761) >>> 13);
    // One entry for each case: a backslash as separator, a folder without files, a packed file and
    // one stored as it is.
    const archive = zipSync({
      'index.html': strToU8('<p>'),
      'js\\app.js': strToU8('1'),
      'empty/': new Uint8Array(),
      'film.bin': film,
      'stored.bin': [film, { level: 0 }],
    });
    await files.write(`${folder}course.zip`, archive as Uint8Array<ArrayBuffer>);
    expect(await files.unzip(`${folder}course.zip`, `${folder}course`)).toBe(0);
    expect(await files.readText(`${folder}course/js/app.js`)).toBe('1');
    expect(await files.kindOf(`${folder}course/empty`)).toBe('folder');
    for (const name of ['film.bin', 'stored.bin']) {
      const bytes = await files.readBytes(`${folder}course/${name}`);
      expect(Buffer.compare(bytes, film)).toBe(0);
    }
  });

  it.each([
    ['a Mac, which names them in UTF-8 without saying so', 'C39C', 'Ü.html'],
    ['an older Windows', '819AE1', 'üÜß.html'],
  ])('keep their names in an archive of %s', async (_, bytes, name) => {
    const plain = 'x'.repeat(bytes.length / 2);
    const archive = Buffer.from(zipSync({ [`${plain}.html`]: strToU8('<p>') })).toString('latin1');
    // A zip names each entry twice, before its data and in the directory at the end, hence
    // replaceAll. Latin1 maps every byte to one character and back without loss.
    const renamed = archive.replaceAll(plain, Buffer.from(bytes, 'hex').toString('latin1'));
    await files.write(`${folder}named.zip`, new Uint8Array(Buffer.from(renamed, 'latin1')));
    expect(await files.unzip(`${folder}named.zip`, `${folder}course`)).toBe(0);
    expect(await files.readText(`${folder}course/${name}`)).toBe('<p>');
  });

  it('stay where they are when an archive is broken or reaches out of its folder', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // No further than into the folders of the app, where others' files lie.
    const evil = zipSync({ 'a/../../outside.txt': strToU8('x') }) as Uint8Array<ArrayBuffer>;
    await files.write(`${folder}evil.zip`, evil);
    // Forty bytes end inside the first entry's name, and the directory at the archive's end is
    // gone.
    await files.write(`${folder}cut.zip`, evil.subarray(0, 40));
    expect(await files.unzip(`${folder}evil.zip`, `${folder}course/`)).not.toBe(0);
    // Seen from course/, the entry's name leads to this very place, which is still inside the data
    // folder.
    expect(await files.kindOf(`${folder}outside.txt`)).toBeNull();
    expect(await files.unzip(`${folder}cut.zip`, `${folder}course/`)).not.toBe(0);
  });
});
