import { inject } from '@angular/core';
import { rowsOf } from '@/wire/answers';
import { EncryptedStorage } from './encrypted-storage';

/** A list that outlives its page. What can't be read is empty. Made where `inject` works. */
export class StoredList<Row> {
  private readonly storage = inject(EncryptedStorage);

  constructor(private readonly key: string) {}

  read(): Row[] {
    try {
      return rowsOf(JSON.parse(this.storage.read(this.key) || '[]'));
    } catch {
      return [];
    }
  }

  /** A full store must not stop what the learner does. */
  write(rows: readonly Row[]): void {
    try {
      if (rows.length > 0) this.storage.set(this.key, JSON.stringify(rows));
      else this.storage.remove(this.key);
    } catch (error) {
      console.warn(error);
    }
  }
}
