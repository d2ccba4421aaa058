/** What a file holds, or null for a folder. */
export type Stored = Uint8Array<ArrayBuffer> | Blob | null;

/** Files by their path, a folder's path without a "/" at its end. */
export interface FileStore {
  get(path: string): Promise<Stored | undefined>;
  put(path: string, content: Stored): Promise<void>;
  delete(path: string): Promise<void>;
  /** The paths that begin so. */
  paths(start: string): Promise<string[]>;
}

/** Files that are still there after a reload. `stand-in-files.js` reads the same database. */
export class BrowserStore implements FileStore {
  private readonly database = new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('device-files', 1);
    request.onupgradeneeded = () => request.result.createObjectStore('files');
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('The browser keeps no files.'));
  });

  get(path: string): Promise<Stored | undefined> {
    return this.ask('readonly', (files) => files.get(path) as IDBRequest<Stored | undefined>);
  }

  async put(path: string, content: Stored): Promise<void> {
    await this.ask('readwrite', (files) => files.put(content, path));
  }

  async delete(path: string): Promise<void> {
    await this.ask('readwrite', (files) => files.delete(path));
  }

  paths(start: string): Promise<string[]> {
    const range = IDBKeyRange.bound(start, `${start}\uffff`);
    return this.ask('readonly', (files) => files.getAllKeys(range) as IDBRequest<string[]>);
  }

  private async ask<T>(
    mode: IDBTransactionMode,
    work: (files: IDBObjectStore) => IDBRequest<T>,
  ): Promise<T> {
    const transaction = (await this.database).transaction('files', mode);
    const request = work(transaction.objectStore('files'));
    return new Promise((resolve, reject) => {
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error ?? new Error('Storing failed.'));
    });
  }
}
