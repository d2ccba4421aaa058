import { inject, Injectable } from '@angular/core';
import { Certificates } from '@/core/learning/certificates';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';

/** The course's certificate, and the viewer in the page that shows it or a course's own document. */
@Injectable()
export class Certificate {
  private readonly certificates = inject(Certificates);
  private readonly loader = inject(CourseLoader);
  private readonly state = inject(CourseDetailsState);
  readonly isBusy = this.certificates.isBusy;

  /** A phone shows it in the page, a browser in a tab of its own. */
  async showCertificate(): Promise<void> {
    const course = this.state.course()!;
    const address = await this.certificates.show({
      ModuleType: 'LMS',
      ModuleName: course.name,
      ModuleDate: course.CourseCompletionDate,
      ModuleScore: course.Score ?? null,
      ModuleID: course.id,
      isByCoupon: true,
    });
    if (!address) return;
    this.state.certificateURL.set(address);
    this.state.pdfURL.set(address);
    this.state.modalRunning = true;
  }

  /** Closes the viewer. A course that was read in it may have another status now. */
  deleteCertificate(): void {
    const wasCourse = !this.state.certificateURL();
    this.state.pdfURL.set('');
    this.state.certificateURL.set('');
    this.state.modalRunning = false;
    if (wasCourse) void this.loader.getCourseDetails();
  }
}
