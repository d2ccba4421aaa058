// The files of the stand-in phone, read and written past the app.
import type { Page } from '@playwright/test';
import crypto from 'crypto-js';
import { settings } from '../test-lms/settings.ts';
import { enciphered } from './launch';

/** Each file's text by its path, such as "data/LocalDB/courseList.json". */
export const storedFiles = (page: Page) =>
  page.evaluate(async () => {
    const files = await new Promise<IDBObjectStore>((resolve) => {
      const request = indexedDB.open('device-files');
      request.onsuccess = () => resolve(request.result.transaction('files').objectStore('files'));
    });
    return new Promise<Record<string, string>>((resolve) => {
      const found: Record<string, string> = {};
      files.openCursor().onsuccess = ({ target }) => {
        const cursor = (target as IDBRequest<IDBCursorWithValue | null>).result;
        if (!cursor) return resolve(found);
        const bytes = cursor.value as Uint8Array | null;
        if (bytes) found[String(cursor.key)] = new TextDecoder().decode(bytes);
        cursor.continue();
      };
    });
  });

/** Puts files there, as an earlier run of the app has left them; null makes a folder. */
export const storeFiles = (page: Page, files: Record<string, string | null>) =>
  page.evaluate(async (all) => {
    const database = await new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open('device-files');
      request.onsuccess = () => resolve(request.result);
    });
    const transaction = database.transaction('files', 'readwrite');
    for (const [path, text] of Object.entries(all)) {
      const content = text === null ? null : new TextEncoder().encode(text);
      transaction.objectStore('files').put(content, path);
    }
    await new Promise((resolve) => (transaction.oncomplete = resolve));
  }, files);

const pathOf = (name: string) => `data/LocalDB/${name}.json`;

/** What the text of such a file says. */
export function readable<T>(text: string): T {
  const once = Buffer.from(text, 'base64').toString();
  const plain = crypto.AES.decrypt(once, settings.storagePassphrase).toString(crypto.enc.Utf8);
  return JSON.parse(plain) as T;
}

/** What a file of the local database holds. */
export const localData = async <T>(page: Page, name: string): Promise<T> =>
  readable((await storedFiles(page))[pathOf(name)] ?? '');

export const keepLocalData = (page: Page, data: Record<string, unknown>) =>
  storeFiles(
    page,
    Object.fromEntries(
      Object.entries(data).map(([name, value]) => [
        pathOf(name),
        enciphered(JSON.stringify(value)),
      ]),
    ),
  );
