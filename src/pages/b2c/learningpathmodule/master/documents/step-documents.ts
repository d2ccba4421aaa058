import { inject, Injectable, injectAsync, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { fileName } from '@/core/common/addresses';
import { Helpers } from '@/core/helpers';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { documentViewed } from '@/core/learning/paths/document-views';
import { chkStepCompleted } from '@/core/learning/paths/step-completion';
import type { StoredFile } from '@/device/device';
import { PathCopy } from '@/offline/path-copy';
import { documentsOf, type ReferenceDocument, type StepDetails } from '../../rules/path-records';
import { MasterState } from '../master-state';
import { PathLoading } from '../path-loading';

/** A reference document, and whose it is: a step's, or with null the path's own. */
interface StepDocument extends ReferenceDocument {
  step: StepDetails | null;
}

interface Choice {
  dialogId: 'Refrence_Popup' | 'ref_document_zip_popup';
  files: { name: string; open: () => unknown }[];
}

/** A colleague may have brought its document to this phone, or the server not have heard that it was opened. */
const isUnread = (step: StepDetails | null): boolean =>
  step?.Step === 'LIBRARY' && !chkStepCompleted(step);

/** The documents to look things up in that belong to a path and its steps. */
@Injectable()
export class StepDocuments {
  private readonly _base = inject(BaseComponentHelper);
  private readonly copy = inject(PathCopy);
  private readonly loading = inject(PathLoading);
  private readonly onPhone = injectAsync(() =>
    import('../phone/phone-documents').then((loaded) => loaded.PhoneDocuments),
  );
  private readonly server = inject(LearningPathService);
  private readonly state = inject(MasterState);

  /** What the learner chooses from: documents or, on a phone, what an archive held. */
  readonly choice = signal<Choice | null>(null);
  private isFetching = false;

  /** Shows a step's documents, to choose one. Null for those of the path itself. */
  openRefDoc(step: StepDetails | null): void {
    const documents = documentsOf(step ?? this.state.masterLPDetails()!, step?.StepNo);
    if (documents.length === 0) {
      return this.state.problem.set({ text: 'Reference document not found!' });
    }
    const files = documents.map((document) => ({
      // Links may end with one.
      name: fileName(document.DocumentUrl.replace(/\/$/, '')),
      open: () => this.openRefDocLink({ ...document, step }),
    }));
    this.choice.set({ dialogId: 'Refrence_Popup', files });
  }

  async openRefDocLink(document: StepDocument): Promise<void> {
    const { _commonService, _navigation } = this._base;
    const address = _commonService.getThumbnailUrl(document.DocumentUrl);
    const isPhone = _commonService.isMobile();
    if (isPhone && Number(document.DocumentID) !== 0) return this.openOnPhone(document, address);
    // Without a network a link shows nothing.
    if (isPhone && !_commonService.isOnLine()) {
      return this.state.problem.set({ text: 'Please check Internet' });
    }
    // A phone counts links only where a step waits for that.
    if (!isPhone || isUnread(document.step)) void this.count(document, address);
    const isOpen = await _navigation.openTab(address).catch(() => null);
    if (!isOpen) {
      this.state.problem.set({ text: isOpen === null ? 'CONTENT_MISSING' : 'WINDOW_BLOCKED' });
    }
  }

  /** One of the files that an archive held. */
  async openofflineRefDoc(file: StoredFile): Promise<void> {
    try {
      await (await this.onPhone()).open(file);
    } catch (error) {
      console.warn(error);
      this.state.problem.set({ text: 'FILE_NOT_OPENED' });
    }
  }

  /** The document comes to the phone once, and counts as viewed with that. */
  private async openOnPhone(document: StepDocument, address: string): Promise<void> {
    if (this.isFetching) return;
    this.isFetching = true;
    Helpers.setLoading(true);
    try {
      const { files, isNew } = await (await this.onPhone()).fetch(document.DocumentID, address);
      if (isNew || isUnread(document.step)) void this.count(document, address);
      if (files.length === 1) await this.openofflineRefDoc(files[0]!);
      else
        this.choice.set({
          dialogId: 'ref_document_zip_popup',
          files: files.map((file) => ({
            name: file.name,
            open: () => this.openofflineRefDoc(file),
          })),
        });
    } catch (error) {
      this.state.problem.set({ text: (error as Error).message });
    } finally {
      this.isFetching = false;
      Helpers.setLoading(false);
    }
  }

  private async count({ step, DocumentID }: StepDocument, address: string): Promise<void> {
    const { domainId } = this._base._appSessionObject;
    const path = step?.Ref_LearningPath_ID ?? this.state.mainLPId;
    const document = [domainId, path, step?.ModuleID ?? 0, DocumentID, address] as const;
    const isRead = step?.Step === 'LIBRARY';
    try {
      const store = isRead && !this._base._commonService.isOnLine() && (await this.copy.store());
      if (store) await store.keepViewed(path, step.ModuleID, documentViewed(...document));
      else await firstValueFrom(this.server.updateDownloadCount(...document));
      // A document of the library is done with that.
      if (isRead) await this.loading.readListOf(step);
    } catch (error) {
      this._base._globalErrorHandler.logError(
        error,
        'LearningpathModule',
        'MasterDetailsComponent',
        'openRefDoc',
      );
    }
  }
}
