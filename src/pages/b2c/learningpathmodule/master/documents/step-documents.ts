import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { Certificates } from '@/core/learning/certificates';
import { isSame } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import type { ReferenceDocument, StepDetails } from '../../rules/path-records';
import { MasterState } from '../master-state';

/** A reference document, and whose it is: a step's, or with 0 the path's own. */
interface StepDocument extends ReferenceDocument {
  Ref_LearningPath_ID: string;
  ModuleID: string;
}

/** What belongs to steps besides their content: documents to look things up in, certificates, feedback. */
@Injectable()
export class StepDocuments {
  private readonly _base = inject(BaseComponentHelper);
  private readonly certificates = inject(Certificates);
  private readonly server = inject(LearningPathService);
  private readonly state = inject(MasterState);

  /** The documents that the learner chooses from. */
  readonly referenceLinks = signal<StepDocument[]>([]);
  /** A certificate that a phone shows in the page. */
  readonly certificate = signal('');
  /** The organisation asks for feedback on learning paths. */
  readonly isFeedbackAsked = signal(false);

  constructor() {
    void this._base._appSessionObject.getDomainSetting('chkFeedBack').then((switches) => {
      const values = switches.map(({ SwitchValue }) => SwitchValue?.trim().toUpperCase());
      this.isFeedbackAsked.set(values.includes('LEARNINGPATH'));
    });
  }

  /** Opens a step's only document, or shows which there are. Null for those of the path itself. */
  openRefDoc(step: StepDetails | null): void {
    const stepNo = step?.StepNo ?? 0;
    const of = (documents: ReferenceDocument[] | null | undefined) =>
      (documents ?? []).filter(({ StepNo }) => Number(StepNo) === stepNo);
    const main = of(this.state.masterLPDetails()?.DocumentUrl);
    const found = (main.length > 0 ? main : of(step?.DocumentUrl)).map((document) => ({
      ...document,
      Ref_LearningPath_ID: String(step?.Ref_LearningPath_ID ?? this.state.mainLPId),
      ModuleID: String(step?.ModuleID ?? 0),
    }));
    if (found.length > 1) this.referenceLinks.set(found);
    else if (found[0]) void this.openRefDocLink(found[0]);
    else this.state.problem.set({ text: 'Reference document not found!' });
  }

  async openRefDocLink(document: StepDocument): Promise<void> {
    const { _commonService, _navigation } = this._base;
    const address = _commonService.getThumbnailUrl(document.DocumentUrl);
    // A phone opens plain links without a count.
    if (Number(document.DocumentID) !== 0 || !_commonService.isMobile()) {
      void this.count(document, address);
    }
    const isOpen = await _navigation.openTab(address).catch(() => null);
    if (!isOpen) {
      this.state.problem.set({ text: isOpen === null ? 'CONTENT_MISSING' : 'WINDOW_BLOCKED' });
    }
  }

  async showCourseCertificate(step: StepDetails): Promise<void> {
    void this._base._loggingService.setEventslog('event_certificates', 'Success', step.ModuleName);
    const address = await this.certificates.show({
      ModuleType: step.Step.toUpperCase() === 'ASSESSMENT' ? 'AMS' : 'LMS',
      ModuleName: step.ModuleName,
      ModuleDate: step.CompletionDate,
      ModuleScore: step.ModuleScore,
      ModuleID: step.ModuleID,
    });
    if (address) this.certificate.set(address);
  }

  /** The path's own certificate lies ready on the server. */
  async showPathCertificate(): Promise<void> {
    const { _loggingService, _navigation } = this._base;
    const name = this.state.masterLPDetails()?.LearningPathName;
    void _loggingService.setEventslog('event_learningpath_downloadcertificate', 'Success', name);
    const isOpen = await _navigation.openTab(this.getCertificate()).catch(() => null);
    if (!isOpen) {
      const text = isOpen === null ? 'Certificate not found !' : 'WINDOW_BLOCKED';
      this.state.problem.set({ text });
    }
  }

  /** The way to the form of a step, or with null to that of the path; the form leads back here. */
  loadFeedbackForm(step: StepDetails | null): void {
    const { _encryptedStorage, _loggingService, _navigation } = this._base;
    const path = this.state.masterLPDetails();
    const ids = step
      ? [step.ModuleID, step.FeedBackID]
      : [this.state.mainLPId, path?.Ref_FF_ID ?? 0];
    localStorage.setItem('launchedFromLP', this.state.mainLPId);
    localStorage.setItem('LPType', 'masterdetails');
    const name = step?.ModuleName ?? path?.LearningPathName;
    void _loggingService.setEventslog('event_learningpath_feedback', 'Success', name);
    _navigation.navigate([
      'feedback',
      'feedbackform',
      ...[...ids, 0].map((id) => _encryptedStorage.encrypt(String(id))),
    ]);
  }

  private async getCertificate(): Promise<string> {
    const { _appSessionObject: session, _commonService } = this._base;
    const request = this.server.getLearningPathCertificate(session.domainId, session.userId);
    const rows = (await firstValueFrom(request)) ?? [];
    const own = rows.find(({ ref_Course_id }) => isSame(ref_Course_id, this.state.mainLPId));
    if (!own?.CertificateUrl) throw new Error('The server has no certificate.');
    return _commonService.getProcessedUrl(session.text(enAppSession.domainUrl), own.CertificateUrl);
  }

  private async count(document: StepDocument, address: string): Promise<void> {
    const { Ref_LearningPath_ID, ModuleID, DocumentID } = document;
    const request = this.server.updateDownloadCount(
      this._base._appSessionObject.domainId,
      Ref_LearningPath_ID,
      ModuleID,
      DocumentID,
      address,
    );
    await firstValueFrom(request).catch((error: unknown) =>
      this._base._globalErrorHandler.logError(
        error,
        'LearningpathModule',
        'MasterDetailsComponent',
        'openRefDoc',
      ),
    );
  }
}
