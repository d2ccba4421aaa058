/*
 * Keeps the stored course list of a phone in step with the server, one course at a time. A renewal
 * reads the stored file, asks the server for the course, narrows the answer to the fields named in
 * `changing` and writes these over the matching rows of the current user.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CommonService } from '../../common/common-service';
import { LocalBackendService } from '../../files/local-backend-service';
import { AppSessionObject } from '../../session/app-session';
import { type CourseRecord, type Id, isSame } from './course-record';
import { ElearnSharedDataService } from './elearn-shared-data-service';

/** What a result can change in the record of its course. */
const changing = [
  'PostAssess_Availibility',
  'PostAssessmentNoOfAttempts',
  'PostAssessmentStatus',
  'PostAssessmentYourHighScore',
  'Post_ScoreDisplay_Text',
  'PreAssess_Availibility',
  'PreAssessmentNoOfAttempts',
  'PreAssessmentstatus',
  'PreAssessmentyourhighscore',
  'Pre_ScoreDisplay_Text',
  'assessmentStatus',
  'LearningPathIDs',
  'Score',
  'courseStatus',
  'feedback_Form',
  'IsCertificate',
  'certificateURL',
  'IsCourseExpired',
  'isMobileCompatible',
  'courseLevel',
  'CourseExpiredOn',
  'downloadURL',
  'CourseOrientations',
  'CourseCompletionDate',
  'rating',
  'Availibility',
  'CourselaunchURL',
  'allRatings',
];

interface LocalCourses {
  courses: (CourseRecord & { Ref_UserId?: Id })[];
}

/** The course list that a phone holds for the time without a network. */
@Injectable({ providedIn: 'root' })
export class CourseCopy {
  private readonly common = inject(CommonService);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly local = inject(LocalBackendService);
  private readonly session = inject(AppSessionObject);

  /** Takes over how the course stands now. Without a list, or without an answer, all stays as it is. */
  async renew(courseId: Id | undefined): Promise<void> {
    if (!courseId || !this.common.isMobile()) return;
    // Taken before the first wait, so the rows changed below belong to the user for whom the call
    // began.
    const { domainId, userId } = this.session;
    const file = 'courseList.json';
    try {
      // The value read is dropped; what counts is a failure, which leads to the catch before the
      // server is asked or the file is touched.
      await firstValueFrom(this.local.get(file));
      const reply = await firstValueFrom(this.elearn.getCourseData(domainId, courseId));
      const live = Object.entries(reply?.courses?.[0] ?? {});
      // Only fields that the answer holds are taken: { id: 5, name: 'x', Score: '80' } leaves {
      // Score: '80' }. A field that is absent keeps its stored value, while one sent as null
      // replaces it.
      const news = Object.fromEntries(live.filter(([name]) => changing.includes(name)));
      await this.local.change<LocalCourses>(file, { courses: [] }, (list) => ({
        ...list,
        courses: list.courses.map((course) =>
          isSame(course.id, courseId) && isSame(course.Ref_UserId, userId)
            ? { ...course, ...news }
            : course,
        ),
      }));
    } catch (error) {
      // The error ends here, so a caller that awaits the renewal goes on even when it failed.
      console.warn(error);
    }
  }
}
