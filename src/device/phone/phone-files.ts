/*
 * Gives the app its file operations on a phone through Capacitor's plugins. Callers name files by
 * web view addresses; findFolders must finish first, since it fills the list of roots by which
 * place turns an address into a plugin directory and a relative path. Text, byte writes, moves and
 * deletions go to the Filesystem plugin, byte reads go through fetch, and downloads through
 * FileTransfer. Methods that store a file answer with an entry built from the address alone,
 * without asking the disk again.
 */
import { Capacitor } from '@capacitor/core';
import { FileTransfer } from '@capacitor/file-transfer';
import { FileViewer } from '@capacitor/file-viewer';
import { Directory, Encoding, Filesystem } from '@capacitor/filesystem';
import type { DeviceFiles, StoredFile, TransferProgress } from '../device';
import { nameOf, pathBelow } from '../paths';
import { unzip } from '../unzip';

/** Bytes go over the bridge as text, so a large file goes in pieces (a multiple of 3 bytes). */
const pieceSize = 3 * 2 ** 20;

/**
 * A data address reads like "data:…;base64,QUJD"; everything up to the first comma is cut, so the
 * bytes 65, 66, 67 give "QUJD".
 */
function toBase64(bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error ?? new Error('The data could not be read.'));
    reader.readAsDataURL(new Blob([bytes]));
  });
}

interface Place {
  directory: Directory;
  path: string;
}

export class PhoneFiles implements DeviceFiles {
  dataDirectory = '';
  documentsDirectory = '';
  externalRootDirectory = '';
  readonly applicationDirectory = `${location.origin}/`;
  private roots: { address: string; directory: Directory }[] = [];

  /**
   * Fills the three empty directory fields and the roots behind them; until then place throws for
   * any address. Outside Android no third root is added, and the shared folder is the documents
   * folder.
   */
  async findFolders(): Promise<void> {
    const rootOf = async (directory: Directory) => {
      const { uri } = await Filesystem.getUri({ directory, path: '' });
      const address = `${Capacitor.convertFileSrc(uri).replace(/\/*$/, '')}/`;
      this.roots.push({ address, directory });
      return address;
    };
    this.dataDirectory = await rootOf(Directory.Data);
    this.documentsDirectory = await rootOf(Directory.Documents);
    this.externalRootDirectory =
      Capacitor.getPlatform() === 'android'
        ? await rootOf(Directory.ExternalStorage)
        : this.documentsDirectory;
  }

  async kindOf(address: string): Promise<'file' | 'folder' | null> {
    // A failed stat counts as nothing there, but place throws before the catch is attached, so an
    // address outside the roots still rejects.
    const found = await Filesystem.stat(this.place(address)).catch(() => null);
    return found && (found.type === 'directory' ? 'folder' : 'file');
  }

  async makeFolder(address: string): Promise<void> {
    if ((await this.kindOf(address)) === 'folder') return;
    await Filesystem.mkdir({ ...this.place(address), recursive: true });
  }

  async list(folder: string, isDeep = false): Promise<StoredFile[]> {
    const { files } = await Filesystem.readdir(this.place(folder));
    const base = folder.replace(/\/*$/, '/');
    const found = files.map(({ name, type }) => {
      if (type === 'file') return [this.entry(base + name)];
      // Folders themselves never appear in the result. A nested list is flat already, so one
      // flat() after Promise.all is enough at any depth.
      return isDeep ? this.list(base + name, isDeep) : [];
    });
    return (await Promise.all(found)).flat();
  }

  async readText(address: string): Promise<string> {
    const { data } = await Filesystem.readFile({
      ...this.place(address),
      encoding: Encoding.UTF8,
    });
    return data as string;
  }

  async readBytes(address: string): Promise<Uint8Array<ArrayBuffer>> {
    // The result is dropped: the call is there to throw for an address outside the roots before
    // anything is fetched.
    this.place(address);
    // These characters would otherwise be read as an escape, a fragment or a query: "50%#1.txt" is
    // fetched as "50%25%231.txt".
    const reply = await fetch(address.replace(/[%#?]/g, encodeURIComponent));
    if (!reply.ok) throw new Error('There is no such file.');
    return new Uint8Array(await reply.arrayBuffer());
  }

  async write(address: string, data: string | Uint8Array<ArrayBuffer> | Blob): Promise<StoredFile> {
    const place = this.place(address);
    if (typeof data === 'string') {
      await Filesystem.writeFile({ ...place, data, encoding: Encoding.UTF8, recursive: true });
      return this.entry(address);
    }
    const bytes = data instanceof Blob ? new Uint8Array(await data.arrayBuffer()) : data;
    // writeFile replaces what was there and the loop appends the rest: 7 MiB go as pieces of 3, 3
    // and 1 MiB. Empty data still makes this first call.
    const first = await toBase64(bytes.subarray(0, pieceSize));
    await Filesystem.writeFile({ ...place, data: first, recursive: true });
    for (let at = pieceSize; at < bytes.length; at += pieceSize) {
      const piece = await toBase64(bytes.subarray(at, at + pieceSize));
      await Filesystem.appendFile({ ...place, data: piece });
    }
    return this.entry(address);
  }

  async remove(address: string): Promise<void> {
    await Filesystem.deleteFile(this.place(address));
  }

  async removeTree(folder: string): Promise<void> {
    await Filesystem.rmdir({ ...this.place(folder), recursive: true });
  }

  async move(from: string, to: string): Promise<void> {
    const [source, target] = [this.place(from), this.place(to)];
    await Filesystem.rename({
      from: source.path,
      directory: source.directory,
      to: target.path,
      toDirectory: target.directory,
    });
  }

  async download(
    url: string,
    address: string,
    onProgress?: (progress: TransferProgress) => void,
  ): Promise<StoredFile> {
    // Only a whole file may lie at the address: callers take what they find there.
    const part = `${address}.part`;
    await this.makeFolder(address.slice(0, address.lastIndexOf('/') + 1));
    const { uri } = await Filesystem.getUri(this.place(part));
    const listener = await FileTransfer.addListener('progress', (progress) => {
      // The listener can hear of other transfers too, so those with another url are passed over.
      if (progress.url !== url) return;
      const { bytes: loaded, contentLength: total, lengthComputable } = progress;
      onProgress?.({ loaded, total, lengthComputable });
    });
    try {
      await FileTransfer.downloadFile({ url, path: uri, progress: !!onProgress });
      await this.move(part, address);
    } catch (error) {
      // The part may not exist yet, and a failure to remove it must not hide the error of the
      // download.
      await this.remove(part).catch(() => undefined);
      throw error;
    } finally {
      await listener.remove();
    }
    return this.entry(address);
  }

  unzip(archive: string, folder: string): Promise<number> {
    return unzip(this, archive, folder);
  }

  async openWith(address: string): Promise<void> {
    const { uri } = await Filesystem.getUri(this.place(address));
    await FileViewer.openDocumentFromLocalPath({ path: uri });
  }

  private entry(address: string): StoredFile {
    const { path } = this.place(address);
    return { name: nameOf(path), nativeURL: address, fullPath: `/${path}` };
  }

  private place(address: string): Place {
    for (const { address: root, directory } of this.roots) {
      const path = pathBelow(root, address);
      if (path !== null) return { directory, path };
    }
    throw new Error('The address lies outside the folders of the app.');
  }
}
