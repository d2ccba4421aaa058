/*
 * Puts data sets in through set, change or changeAll on a phone made for tests, then looks at them
 * through the service or straight in the files under LocalDB. Interruptions are played by spies on
 * write or move of the same files object that the service uses; the real method is bound
 * beforehand, so that a spy can call it without calling itself. One last test does without the
 * phone.
 */
import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { EncryptedStorage } from '../session/encrypted-storage';
import { LocalBackendService } from './local-backend-service';

/**
 * Goes through get, which takes the text from the file each time; the service's own read may
 * answer from the text it remembers.
 */
const read = async (name: string): Promise<unknown> => {
  const text = await firstValueFrom(TestBed.inject(LocalBackendService).get(name));
  return JSON.parse(TestBed.inject(EncryptedStorage).decrypt(text));
};

describe('the local database of a phone', () => {
  let backend: LocalBackendService;
  let files: Device['files'];

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), providePhone()] });
    backend = TestBed.inject(LocalBackendService);
    files = TestBed.inject(Device).files;
  });

  it('keeps a data set unreadable and gives it back', async () => {
    const list = [{ name: 'Fire safety' }];
    expect(await backend.set(list, 'courseList.json')).toBe(list);
    const text = await files.readText(`${files.dataDirectory}LocalDB/courseList.json`);
    expect(text).not.toMatch(/[^A-Za-z0-9=]/);
    // Decoding alone must not bring the name back, so the text has to be enciphered and not merely
    // encoded.
    expect(atob(atob(text))).not.toContain('Fire');
    expect(await read('courseList.json')).toEqual(list);
    await backend.set([], 'courseList.json');
    expect(await read('courseList.json')).toEqual([]);
  });

  it('fails to read what was never written', async () => {
    await expect(firstValueFrom(backend.get('none.json'))).rejects.toThrow();
  });

  it('keeps the old data set when a write is cut off, and says so on the console', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    await backend.set('old', 'a.json');
    const write = files.write.bind(files);
    // The cut-off text lands in new/a.json, and the error comes before any move, so a.json still
    // holds the old value.
    vi.spyOn(files, 'write').mockImplementation(async (address, data) => {
      await write(address, String(data).slice(0, 20));
      throw new Error('The battery is empty.');
    });
    expect(await backend.set('new', 'a.json')).toBe('new');
    expect(log).toHaveBeenCalledOnce();
    expect(await read('a.json')).toBe('old');
  });

  it('writes and reads one file in the order of the calls', async () => {
    const write = files.write.bind(files);
    let slow = true;
    vi.spyOn(files, 'write').mockImplementation(async (address, data) => {
      // The third argument is evaluated when the timer is set, so slow is false at once and only
      // the first write waits 20 ms.
      if (slow) await new Promise((go) => setTimeout(go, 20, (slow = false)));
      return write(address, data);
    });
    const writes = [backend.set(1, 'a.json'), backend.set(2, 'a.json')];
    // Both sets have queued for a.json before this read does, so it waits for them and finds 2
    // although the first write is the slow one.
    expect(await read('a.json')).toBe(2);
    await Promise.all(writes);
    expect(await read('a.json')).toBe(2);
  });

  it('loses no change of two that come at once, and none when a write fails', async () => {
    const add = (row: number) =>
      backend.change<number[]>('rows.json', [], (rows) => [...rows, row]);
    expect(await Promise.all([add(1), add(2)])).toEqual([[1], [1, 2]]);
    const work = files.write.bind(files);
    const write = vi.spyOn(files, 'write').mockImplementation(async (address) => {
      await work(address, 'half a fi');
      throw new Error('The phone is full.');
    });
    // Unlike set, change passes the failure on to its caller.
    await expect(add(3)).rejects.toThrow('full');
    write.mockRestore();
    // The half-written rows.json was removed from the new folder when its write failed.
    expect(await files.list(`${files.dataDirectory}LocalDB/new`)).toEqual([]);
    expect(await add(4)).toEqual([1, 2, 4]);
    expect(await read('rows.json')).toEqual([1, 2, 4]);
  });

  describe('changes what belongs together at once', () => {
    const names = ['a.json', 'b.json', 'c.json'];
    const write = (value: string) =>
      backend.changeAll(
        names.map((fileName) => ({ fileName, whenMissing: '', edit: () => value })),
      );
    const readAll = (from = backend) => Promise.all(names.map((name) => from.read(name)));

    it('for whoever reads it meanwhile', async () => {
      await write('old');
      const done = write('new');
      let isDone = false;
      void done.then(() => (isDone = true));
      const found = new Set<string>();
      while (!isDone) found.add((await readAll()).join());
      // The change holds the turns of all three files before the first read asks, so not even that
      // one finds the old values.
      expect([...found]).toEqual(['new,new,new']);
    });

    // The number is how many calls get through before the app stops. Three data sets take four
    // writes, the fourth being the list in new/ready: with 2 the third data set is cut, with 3 the
    // list. With 2 moves the list is whole, so the new values win.
    it.each([
      ['before all is written', 'write', 2, 'old'],
      ['before it was clear that all is written', 'write', 3, 'old'],
      ['while it takes its place', 'move', 2, 'new'],
    ] as const)('for an app that was closed %s', async (_when, step, last, stands) => {
      await write('old');
      let count = 0;
      const work = files[step].bind(files) as (...values: unknown[]) => Promise<never>;
      // Never settles, so the first service neither cleans up nor ends its turn, just as if the
      // app were gone.
      const closed = new Promise<never>(() => undefined);
      const spy = vi.spyOn(files, step).mockImplementation(async (...values: unknown[]) => {
        if (++count <= last) return work(...values);
        // Half of it is there, and some phones delete a file before another one takes its place.
        if (step === 'write') await work(values[0], String(values[1]).slice(0, -1));
        else await files.remove(String(values[1]));
        return closed;
      });
      void write('new');
      await vi.waitFor(() => expect(count).toBeGreaterThan(last));
      spy.mockRestore();
      const injector = TestBed.inject(EnvironmentInjector);
      // A second instance has its own turns, remembered texts and recovery, as after a restart,
      // but finds the same files.
      const next = runInInjectionContext(injector, () => new LocalBackendService());
      expect(await readAll(next)).toEqual([stands, stands, stands]);
      const left = await files.kindOf(`${files.dataDirectory}LocalDB/new`);
      expect(left).toBeNull();
    });
  });

  it('begins anew where a file is damaged', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    // Written past the service, so it has no remembered text and must try to decipher this.
    await files.write(`${files.dataDirectory}LocalDB/rows.json`, 'half a fi');
    await backend.change<number[]>('rows.json', [], (rows) => [...rows, 1]);
    expect(await read('rows.json')).toEqual([1]);
    expect(log).toHaveBeenCalledOnce();
  });
});

it('keeps nothing on the web', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const backend = TestBed.inject(LocalBackendService);
  expect(await backend.set(5, 'a.json')).toBe(5);
  await expect(firstValueFrom(backend.get('a.json'))).rejects.toThrow('not available');
});
