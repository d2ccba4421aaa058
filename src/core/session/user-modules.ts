import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { rowsOf } from '@/wire/answers';
import { AppSessionObject, enAppSession } from './app-session';
import { CommonService } from '../common/common-service';
import type { UserModuleEntry } from '../common/replies';

/** The modules that the organisation opens to the learner. The first one is where they start. */
@Injectable({ providedIn: 'root' })
export class UserModules {
  private readonly session = inject(AppSessionObject);
  private readonly common = inject(CommonService);

  /** As the session keeps them; empty when it has none. */
  async stored(): Promise<UserModuleEntry[]> {
    return parseList(await this.session.get(enAppSession.userModule));
  }

  async fetched(): Promise<UserModuleEntry[]> {
    const domainID = this.session.domainId;
    return rowsOf((await firstValueFrom(this.common.getUserModule(domainID))) ?? []);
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

function parseList(json: unknown): UserModuleEntry[] {
  try {
    const list: unknown = JSON.parse(String(json || '[]'));
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}
