import type { Provider } from '@angular/core';
import { Device } from './device';
import type { FileStore, Stored } from './stand-in/file-store';
import { StandInDevice, type StandInSettings } from './stand-in/stand-in-device';

/** Files that last as long as the test. */
class MemoryStore implements FileStore {
  private readonly files = new Map<string, Stored>();

  get(path: string): Promise<Stored | undefined> {
    return Promise.resolve(this.files.get(path));
  }

  put(path: string, content: Stored): Promise<void> {
    this.files.set(path, content);
    return Promise.resolve();
  }

  delete(path: string): Promise<void> {
    this.files.delete(path);
    return Promise.resolve();
  }

  /**
   * Compares plain text: `a/b` also finds `a/bc`, and an empty start finds every path.
   */
  paths(start: string): Promise<string[]> {
    return Promise.resolve([...this.files.keys()].filter((path) => path.startsWith(start)));
  }
}

/** For module tests: a phone with files of its own. */
export const providePhone = (settings: StandInSettings = {}): Provider => ({
  provide: Device,
  // Runs once per injector, so a fresh test bed starts with an empty store and sees no files of
  // the test before.
  useFactory: () => new StandInDevice(settings, new MemoryStore()),
});
