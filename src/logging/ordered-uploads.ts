import { inject, Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { ApiService } from '@/core/server/api-service';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import { LocalBackendService } from '@/core/files/local-backend-service';
import * as ApiConstant from '@/core/server/tables/api-constant';
import { withQuery } from '@/core/server/query';
import { type IsOwn, ownRows } from './own-rows';
import type { UploadKind } from './records';
import { type LocalRow, scormEntries } from './scorm-entries';

const files: Record<UploadKind, { name: string; moduleCode: string }> = {
  CourseData: { name: 'courseList.json', moduleCode: 'Elearn' },
  LibraryData: { name: 'libraryList.json', moduleCode: 'Library' },
  LPData: { name: 'LPWithCourseDetails.json', moduleCode: 'Learning Path' },
  OfflineLoggedData: { name: 'localLogData.json', moduleCode: 'OfflineLog' },
};

/** A list of rows, or an object with such lists. */
type Content = LocalRow[] | Record<string, unknown>;

/**
 * Local files that a push message orders to the server, as far as they are the learner's. Nothing on the
 * phone changes.
 */
@Injectable({ providedIn: 'root' })
export class OrderedUploads {
  private readonly _apiService = inject(ApiService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _localBackendService = inject(LocalBackendService);
  private readonly session = inject(AppSessionObject);

  async send(kind: UploadKind): Promise<unknown> {
    const learner = this.learner();
    const { name, moduleCode } = files[kind];
    const content = ownPart(await this.read<Content>(name), learner.isOwn);
    if (Array.isArray(content) && content.length === 0) return null;
    return this.upload(learner, moduleCode, content);
  }

  async sendScorm(): Promise<unknown> {
    const learner = this.learner();
    const rows = async (name: string) => (await this.read<LocalRow[]>(name)).filter(learner.isOwn);
    const tracking = await rows('scormTable.json');
    const statuses = await rows('UserCourseStatusDetails.json');
    const history = await rows('UserCourseStatusDetailsHistory.json');
    if (tracking.length === 0) return 'no data for sync';
    const entries = scormEntries(learner.domainId, tracking, statuses, history);
    return this.upload(learner, 'ScormData', entries);
  }

  post(
    domainId: string | null,
    userCode: string | null,
    moduleCode: string,
    form: FormData,
    signer = this._apiService.signer(),
  ): Observable<unknown> {
    return this._apiService.postAs(
      signer,
      withQuery(ApiConstant.supportModule.postmobileBackendDta, {
        DomainID: domainId ?? '',
        UserCode: userCode ?? '',
        ModuleCode: moduleCode,
      }),
      form,
    );
  }

  /** Noted before any file is read: the same message can order a sign-out. */
  private learner() {
    return {
      isOwn: ownRows(this.session),
      domainId: this.session.domainId,
      userCode: this.session.text(enAppSession.UserCode),
      signer: this._apiService.signer(),
    };
  }

  private upload(
    { domainId, userCode, signer }: ReturnType<OrderedUploads['learner']>,
    moduleCode: string,
    content: unknown,
  ): Promise<unknown> {
    const form = new FormData();
    form.set('UserResponseData', JSON.stringify(content));
    return firstValueFrom(this.post(domainId, userCode, moduleCode, form, signer));
  }

  private async read<T>(fileName: string): Promise<T> {
    const text = await firstValueFrom(this._localBackendService.get(fileName));
    return JSON.parse(this._encryptedStorage.decrypt(text)) as T;
  }
}

const ownPart = (content: Content, isOwn: IsOwn): Content =>
  Array.isArray(content)
    ? content.filter(isOwn)
    : Object.fromEntries(
        Object.entries(content).map(([name, part]) => [
          name,
          Array.isArray(part) ? (part as object[]).filter(isOwn) : part,
        ]),
      );
