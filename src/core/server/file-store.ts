import { inject, Injectable } from '@angular/core';
import { AppSessionObject } from '../session/app-session';
import { answerOf } from './answer-of';
import { ApiService } from './api-service';
import { withQuery } from './query';
import { userProfile } from './tables/api-constant';

/** In milliseconds: where the network is weak, ten bytes go in each. */
const patienceFor = ({ size }: File): number => 30_000 + size / 10;

/** The server doesn't keep the file; the message says why, in its own words. */
export class FileRefused extends Error {}

/** Keeps files that people send along with a form. */
@Injectable({ providedIn: 'root' })
export class FileStore {
  private readonly api = inject(ApiService);
  private readonly session = inject(AppSessionObject);
  private readonly stored = new WeakMap<File, string>();

  /**
   * Gives the file's path as the server names it: some organisations' servers encode it. '' without a
   * file. What arrived once isn't sent again when the form that it belongs to got lost.
   */
  async save(file: File | null, moduleName: 'TMS' | 'Support' | 'User'): Promise<string> {
    if (!file) return '';
    const path = this.stored.get(file) ?? (await this.send(file, moduleName));
    this.stored.set(file, path);
    return path;
  }

  private async send(file: File, moduleName: string): Promise<string> {
    const form = new FormData();
    form.append('uploadFile', file);
    const path = withQuery(userProfile.saveFile + encodeURIComponent(this.session.domainId), {
      // A learner's picture belongs to them; everything else is only sent by them.
      [moduleName === 'User' ? 'ModuleID' : 'Ref_User_Id']: this.session.userId || 0,
      ModuleName: moduleName,
    });
    const { Key, Value } = await answerOf(
      this.api.post<{ Key: unknown; Value: string }>(path, form),
      patienceFor(file),
    );
    if (!Number(Key)) throw new FileRefused(Value);
    return Value;
  }
}
