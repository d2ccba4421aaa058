import { Injectable, inject } from '@angular/core';
import { readText, rowsOf } from '@/wire/answers';
import { CommonService } from '../common/common-service';
import type { UserModuleEntry } from '../common/replies';
import { answerOf } from '../server/answer-of';
import { AppSessionObject, enAppSession } from './app-session';
import { EncryptedStorage } from './encrypted-storage';

/** The modules that the organisation opens to the learner. The first one is where they start. */
@Injectable({ providedIn: 'root' })
export class UserModules {
  private readonly common = inject(CommonService);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);

  /** As the session keeps them; empty when it has none. */
  async stored(): Promise<UserModuleEntry[]> {
    try {
      return entriesOf(JSON.parse(this.session.text(enAppSession.userModule)));
    } catch {
      return [];
    }
  }

  /** As the server gives them now. The session keeps them. */
  async fetched(): Promise<UserModuleEntry[]> {
    const question = this.common.getUserModule(this.session.domainId);
    const answer = (await answerOf(question)) ?? [];
    const entries = entriesOf(answer);
    this.storage.set(enAppSession.userModule, JSON.stringify(answer));
    return entries;
  }

  /** The stored ones, else the server's; empty when it gives none. */
  async list(): Promise<UserModuleEntry[]> {
    const stored = await this.stored();
    return stored.length > 0 ? stored : this.fetched().catch(() => []);
  }

  /** Path of the learner's first module, such as "/elearn"; empty when they have none. */
  async firstPath(): Promise<string> {
    return (await this.list())[0]?.path ?? '';
  }
}

const entriesOf = (answer: unknown): UserModuleEntry[] =>
  rowsOf<UserModuleEntry>(answer).map((row) => ({
    ...row,
    Name: readText(row.Name),
    title: readText(row.title),
    path: readText(row.path),
  }));
