import { inject, Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { ApiService } from '@/core/server/api-service';
import { enAppSession } from '@/core/session/app-session';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import { LocalBackendService } from '@/core/files/local-backend-service';
import * as ApiConstant from '@/core/server/tables/api-constant';
import type { UploadKind } from './records';
import { type LocalRow, scormEntries } from './scorm-entries';

const files: Record<UploadKind, { name: string; moduleCode: string }> = {
  CourseData: { name: 'courseList.json', moduleCode: 'Elearn' },
  LibraryData: { name: 'libraryList.json', moduleCode: 'Library' },
  LPData: { name: 'LPWithCourseDetails.json', moduleCode: 'Learning Path' },
  OfflineLoggedData: { name: 'localLogData.json', moduleCode: 'OfflineLog' },
};

/** Local files that a push message orders to the server. Nothing on the phone changes. */
@Injectable({ providedIn: 'root' })
export class OrderedUploads {
  private readonly _apiService = inject(ApiService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _localBackendService = inject(LocalBackendService);

  async send(kind: UploadKind): Promise<unknown> {
    const { name, moduleCode } = files[kind];
    const content = await this.read(name);
    if (Array.isArray(content) && content.length === 0) return null;
    return this.upload(moduleCode, content);
  }

  async sendScorm(): Promise<unknown> {
    const tracking = await this.read<LocalRow[]>('scormTable.json');
    const statuses = await this.read<LocalRow[]>('UserCourseStatusDetails.json');
    const history = await this.read<LocalRow[]>('UserCourseStatusDetailsHistory.json');
    if (tracking.length === 0) return 'no data for sync';
    const domainId = this._encryptedStorage.read(enAppSession.domainID);
    return this.upload('ScormData', scormEntries(domainId, tracking, statuses, history));
  }

  post(
    domainId: string | null,
    userCode: string | null,
    moduleCode: string,
    form: FormData,
  ): Observable<unknown> {
    // A user code may hold "&" or "+"; the server reads the same code either way.
    const user = encodeURIComponent(userCode ?? '');
    return this._apiService.post(
      `${ApiConstant.supportModule.postmobileBackendDta}?DomainID=${domainId ?? ''}&UserCode=${user}&ModuleCode=${moduleCode}`,
      form,
    );
  }

  private upload(moduleCode: string, content: unknown): Promise<unknown> {
    const form = new FormData();
    form.set('UserResponseData', JSON.stringify(content));
    const stored = (key: enAppSession) => this._encryptedStorage.read(key);
    return firstValueFrom(
      this.post(stored(enAppSession.domainID), stored(enAppSession.UserCode), moduleCode, form),
    );
  }

  private async read<T>(fileName: string): Promise<T> {
    const text = await firstValueFrom(this._localBackendService.get(fileName));
    return JSON.parse(this._encryptedStorage.decrypt(text)) as T;
  }
}
