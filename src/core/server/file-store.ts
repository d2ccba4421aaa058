import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject } from '../session/app-session';
import { ApiService } from './api-service';
import { withQuery } from './query';
import { userProfile } from './tables/api-constant';

/** The server doesn't keep the file; the message says why, in its own words. */
export class FileRefused extends Error {}

/** Keeps files that people send along with a form. */
@Injectable({ providedIn: 'root' })
export class FileStore {
  private readonly api = inject(ApiService);
  private readonly session = inject(AppSessionObject);

  /** Gives the file's path as the server names it: some organisations' servers encode it. */
  async save(file: File, moduleName: 'TMS' | 'Support'): Promise<string> {
    const form = new FormData();
    form.append('uploadFile', file);
    const path = withQuery(userProfile.saveFile + encodeURIComponent(this.session.domainId), {
      Ref_User_Id: this.session.userId || 0,
      ModuleName: moduleName,
    });
    const { Key, Value } = await firstValueFrom(
      this.api.post<{ Key: unknown; Value: string }>(path, form),
    );
    if (!Number(Key)) throw new FileRefused(Value);
    return Value;
  }
}
