import { inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { webAddress } from '@/core/navigation/web-address';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { CourseDetailsState } from './course-details-state';
import { LaunchWindow } from './launch/launch-window';

/** The course's certificate, and the viewer in the page that shows it or a course's own document. */
@Injectable()
export class Certificate {
  private readonly _base = inject(BaseComponentHelper);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly state = inject(CourseDetailsState);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(LaunchWindow);
  readonly isBusy = signal(false);

  /** A phone shows it in the page, a browser in a tab of its own. */
  async showCertificate(): Promise<void> {
    const { _commonService, _modalService } = this._base;
    if (!_commonService.isOnLine()) {
      _modalService.error(this.translate.instant('Please check Internet'));
      return;
    }
    const isPhone = _commonService.isMobile();
    // Only a click may open a tab, so it opens before the answer is there.
    const tab = isPhone ? null : window.open('', '_blank');
    this.isBusy.set(true);
    try {
      const address = await this.load();
      if (tab) tab.location.replace(address);
      else this.show(address);
    } catch {
      tab?.close();
      _modalService.error(this.translate.instant('Certificate not found !'));
    }
    this.isBusy.set(false);
  }

  /** Closes the viewer. A course that was read in it may have another status now. */
  deleteCertificate(): void {
    const wasCourse = !this.state.certificateURL();
    this.state.pdfURL.set('');
    this.state.certificateURL.set('');
    this.state.modalRunning = false;
    if (wasCourse) void this.window.resetAndReloadPage();
  }

  private show(address: string): void {
    this.state.certificateURL.set(address);
    this.state.pdfURL.set(address);
    this.state.modalRunning = true;
  }

  private async load(): Promise<string> {
    const { state } = this;
    const course = state.course()!;
    const path = await firstValueFrom(
      this.elearn.loadCertificate(
        Number(state.domain_id),
        'LMS',
        course.name,
        course.CourseCompletionDate ?? '',
        course.Score && course.Score !== '-' ? String(course.Score) : '0',
        state.session(enAppSession.full_name),
        state.session(enAppSession.thirdPartyName),
        Number(course.id),
      ),
    );
    const address = webAddress(this._base._commonService.getProcessedUrl(state.domainUrl, path));
    if (!path || !address) throw new Error('The server has no certificate.');
    return address;
  }
}
