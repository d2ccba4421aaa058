import type { DeviceFiles, StoredFile, TransferProgress } from '../device';
import { nameOf, pathBelow } from '../paths';
import { unzip } from '../unzip';
import type { FileStore } from './file-store';

/** Bytes of a file that the browser had better keep to itself. */
const large = 1_000_000;

const bytesOf = async (blob: Blob) => new Uint8Array(await blob.arrayBuffer());
const noFile = () => new Error('There is no such file or folder.');
/**
 * "data/a/b.txt" gives "data/a", and "data" gives an empty path, which ends the loop in
 * makeFolder. Without the clamp, the -1 for no slash would turn "data" into "dat".
 */
const parentOf = (path: string) => path.slice(0, Math.max(0, path.lastIndexOf('/')));

export class StandInFiles implements DeviceFiles {
  private readonly root = `${location.origin}/device-files/`;
  readonly dataDirectory = `${this.root}data/`;
  readonly documentsDirectory = `${this.root}documents/`;
  readonly externalRootDirectory = `${this.root}shared/`;
  readonly applicationDirectory = `${location.origin}/`;

  constructor(
    private readonly store: FileStore,
    private readonly opened: (address: string) => void = () => undefined,
  ) {}

  async kindOf(address: string): Promise<'file' | 'folder' | null> {
    const found = await this.store.get(this.path(address));
    // undefined is no entry and null a folder; an empty file is still an object and so counts as a
    // file.
    return found === undefined ? null : found ? 'file' : 'folder';
  }

  async makeFolder(address: string): Promise<void> {
    // Walks upwards, so "data/a/b" also records "data/a" and "data". A file in the way throws
    // instead of being replaced by a folder.
    for (let path = this.path(address); path; path = parentOf(path)) {
      const there = await this.store.get(path);
      if (there) throw new Error(`${path} is a file.`);
      await this.store.put(path, null);
    }
  }

  async list(folder: string, isDeep = false): Promise<StoredFile[]> {
    if ((await this.kindOf(folder)) !== 'folder') throw noFile();
    const files: StoredFile[] = [];
    // The slash keeps "data/ab" out of the list of "data/a".
    const start = `${this.path(folder)}/`;
    for (const path of await this.store.paths(start)) {
      // Looks for a further slash after the start: below "data/a/", "c/d.txt" is deep and "b.txt"
      // is not. Folders drop out through their null content.
      const isBelow = path.includes('/', start.length);
      if ((isBelow && !isDeep) || !(await this.store.get(path))) continue;
      files.push(this.entry(this.root + path));
    }
    return files;
  }

  async readText(address: string): Promise<string> {
    return new TextDecoder().decode(await this.readBytes(address));
  }

  async readBytes(address: string): Promise<Uint8Array<ArrayBuffer>> {
    const content = await this.store.get(this.path(address));
    if (!content) throw noFile();
    return content instanceof Blob ? bytesOf(content) : content;
  }

  async write(address: string, data: string | Uint8Array<ArrayBuffer> | Blob): Promise<StoredFile> {
    const path = this.path(address);
    if ((await this.store.get(path)) === null) throw new Error(`${path} is a folder.`);
    await this.makeFolder(this.root + parentOf(path));
    await this.store.put(path, await this.stored(data));
    return this.entry(address);
  }

  async remove(address: string): Promise<void> {
    if ((await this.kindOf(address)) !== 'file') throw noFile();
    await this.store.delete(this.path(address));
  }

  async removeTree(folder: string): Promise<void> {
    if ((await this.kindOf(folder)) !== 'folder') throw noFile();
    const path = this.path(folder);
    // What lies in a folder goes before the folder, also when the app is closed meanwhile.
    const all = await this.store.paths(`${path}/`);
    // BrowserStore gives keys in ascending order, where a folder comes before what it holds, so
    // the reversed list starts with the deepest entries.
    for (const below of all.reverse()) await this.store.delete(below);
    await this.store.delete(path);
  }

  async move(from: string, to: string): Promise<void> {
    // The source goes only after the copy is stored, so a failed write leaves it in place.
    await this.write(to, await this.readBytes(from));
    await this.remove(from);
  }

  async download(
    url: string,
    address: string,
    onProgress?: (progress: TransferProgress) => void,
  ): Promise<StoredFile> {
    const reply = await fetch(url);
    if (!reply.ok || !reply.body) throw new Error(`The server answered ${reply.status}.`);
    // Without the header the total is 0, and progress is reported as not computable.
    const total = Number(reply.headers.get('content-length') ?? 0);
    let whole = new Blob();
    let pieces: Uint8Array<ArrayBuffer>[] = [];
    let loaded = 0;
    for (const reader = reply.body.getReader(); ;) {
      const { value, done } = await reader.read();
      if (done) break;
      pieces.push(value);
      loaded += value.length;
      // All of a large file at the end would hold up the page.
      if (loaded - whole.size > large) {
        whole = new Blob([whole, ...pieces]);
        pieces = [];
      }
      onProgress?.({ loaded, total, lengthComputable: total > 0 });
    }
    // Stored only after the last byte, so a broken transfer leaves the address as it was.
    return this.write(address, new Blob([whole, ...pieces]));
  }

  unzip(archive: string, folder: string): Promise<number> {
    return unzip(this, archive, folder);
  }

  async openWith(address: string): Promise<void> {
    if ((await this.kindOf(address)) !== 'file') throw noFile();
    this.opened(address);
  }

  private stored(data: string | Uint8Array<ArrayBuffer> | Blob) {
    if (typeof data === 'string') return new TextEncoder().encode(data);
    // The browser copies bytes each time it is asked for them, which holds up the page.
    const blob = data instanceof Blob ? data : new Blob([data]);
    // Up to and including 1 000 000 bytes a file is stored as an array, above that as a Blob;
    // readBytes gives an array for both.
    return blob.size > large ? blob : bytesOf(blob);
  }

  private entry(address: string): StoredFile {
    const path = this.path(address);
    return {
      name: nameOf(path),
      nativeURL: address,
      fullPath: path.slice(path.indexOf('/')),
    };
  }

  private path(address: string): string {
    const path = pathBelow(this.root, address);
    if (path === null) throw new Error('The address lies outside the folders of the app.');
    return path;
  }
}
