import { inject, Injectable } from '@angular/core';
import { readText } from '@/wire/answers';
import { AppSessionObject, enAppSession } from './app-session';
import { EncryptedStorage } from './encrypted-storage';
import * as StoredKeys from './stored-keys';

type ChangeDate = 'DomainChangeDate' | 'PasswordChangeDate';

const digits = (text: string): string => text.replace(/\D/g, '') || text;

/**
 * Tells by the server's dates that settings or a password have changed. Its calls may write the same moment
 * in several ways, so each text leads to one change at most.
 */
@Injectable({ providedIn: 'root' })
export class ChangeDates {
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);

  /** Is it another date than the session's, and news? */
  hasChanged(date: ChangeDate, said: unknown): boolean {
    const text = readText(said);
    const known = this.session.text(enAppSession[date]).trim();
    if (!text || !known || known === 'null' || digits(known) === digits(text)) return false;
    return !this.followed().includes(this.entry(date, text));
  }

  /** Whoever acts on a change says so before: what the session is made of may never read like it. */
  follow(date: ChangeDate, said: unknown): void {
    const entry = this.entry(date, readText(said));
    const entries = [entry, ...this.followed().filter((one) => one !== entry)].slice(0, 10);
    this.storage.set(StoredKeys.followedChanges, JSON.stringify(entries));
  }

  private entry(date: ChangeDate, text: string): string {
    const { domainId, owner } = this.session;
    return [date, date === 'DomainChangeDate' ? domainId : owner, text].join(' ');
  }

  private followed(): string[] {
    return JSON.parse(this.storage.read(StoredKeys.followedChanges) || '[]') as string[];
  }
}
