import { inject, Injectable } from '@angular/core';
import { Certificates } from '@/core/learning/certificates';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';

/** The course's certificate, and the end of a course that is a document. */
@Injectable()
export class Certificate {
  private readonly certificates = inject(Certificates);
  private readonly loader = inject(CourseLoader);
  private readonly state = inject(CourseDetailsState);
  readonly isBusy = this.certificates.isBusy;

  showCertificate(): void {
    const course = this.state.course()!;
    void this.certificates.show({
      ModuleType: 'LMS',
      ModuleName: course.name,
      ModuleDate: course.CourseCompletionDate,
      ModuleScore: course.Score ?? null,
      ModuleID: course.id,
      isByCoupon: true,
    });
  }

  /** Closes the document. The course may have another status now. */
  deleteCertificate(): void {
    this.state.pdfURL.set('');
    void this.loader.getCourseDetails();
  }
}
