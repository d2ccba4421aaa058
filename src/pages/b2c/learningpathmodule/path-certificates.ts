/*
 * Opens certificates for the learner in two ways. For a step, its kind decides under which name
 * the shared `Certificates` asks for it. For a whole path, the address is looked up among the
 * learner's certificates and opened in a new tab, and a failure ends in a message. Both ways write
 * to the event log first and do not wait for it.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { Certificates } from '@/core/learning/certificates';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { isSame } from '@/wire/answers';
import type { StepDetails } from './rules/path-records';
import { kindOf } from './step-card/step-words';

/** The certificates of learning paths and of their steps. Call both within the click. */
@Injectable()
export class PathCertificates {
  private readonly _base = inject(BaseComponentHelper);
  private readonly certificates = inject(Certificates);
  private readonly server = inject(LearningPathService);

  async showCourseCertificate(step: StepDetails): Promise<void> {
    const { certificate } = kindOf(step);
    // A kind of step without a certificate name ends here, before anything is logged or asked.
    if (!certificate) return;
    void this._base._loggingService.setEventslog('event_certificates', 'Success', step.ModuleName);
    await this.certificates.show({
      ModuleType: certificate,
      ModuleName: step.ModuleName,
      ModuleDate: step.CompletionDate,
      ModuleScore: step.ModuleScore,
      ModuleID: step.ModuleID,
      isByCoupon: true,
    });
  }

  /** A path's own certificate lies ready on the server. */
  async downloadCertificate(learningPathId: Id, name: string): Promise<void> {
    const { _alertService, _loggingService, _navigation } = this._base;
    void _loggingService.setEventslog('event_learningpath_downloadcertificate', 'Success', name);
    try {
      // The promise of the address is handed over without awaiting it, so that `openTab` is called
      // while the click still counts. Browsers tend to block a window that is asked for only after
      // a server's answer.
      const isOpen = await _navigation.openTab(this.getCertificate(learningPathId));
      if (!isOpen) _alertService.error('WINDOW_BLOCKED');
    } catch {
      _alertService.error('Certificate not found !');
    }
  }

  private async getCertificate(learningPathId: Id): Promise<string> {
    const { _appSessionObject: session, _commonService } = this._base;
    const request = this.server.getLearningPathCertificate(session.domainId, session.userId);
    // The request names the learner but no path, so the answer has to be searched for the right
    // row. No answer counts as no rows.
    const rows = (await firstValueFrom(request)) ?? [];
    const own = rows.find(({ ref_Course_id }) => isSame(ref_Course_id, learningPathId));
    // A missing row and a row without an address end the same way. The error makes the promise
    // given to `openTab` fail, instead of leading the tab to an empty address.
    if (!own?.CertificateUrl) throw new Error('The server has no certificate.');
    return _commonService.addressOnSite(own.CertificateUrl);
  }
}
