import { inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ModalService } from '@/appservices';
import { EnrollCourseService } from '../services/elearnshareddata/enroll-course-service';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';

/** Takes the learner into the course. */
@Injectable()
export class Enrolment {
  private readonly loader = inject(CourseLoader);
  private readonly modal = inject(ModalService);
  private readonly server = inject(EnrollCourseService);
  private readonly state = inject(CourseDetailsState);
  private readonly translate = inject(TranslateService);
  readonly isBusy = signal(false);

  async enrollcourse(): Promise<void> {
    this.isBusy.set(true);
    try {
      await firstValueFrom(this.server.enrollcourse(this.state.domain_id, this.state.courseId));
      localStorage.setItem('AssingedCourse', 'true');
      await this.loader.getCourseDetails();
    } catch {
      this.modal.error(this.translate.instant('ENROL_FAILED'));
    }
    this.isBusy.set(false);
  }
}
