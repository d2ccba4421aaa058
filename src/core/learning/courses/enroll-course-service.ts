import { inject, Injectable } from '@angular/core';
import { BaseService } from '@/core/base';
import { answerOf } from '@/core/server/answer-of';
import { generic } from '@/core/server/tables/api-constant';
import { PhoneCourses } from '../phone-courses';
import type { Id } from './course-record';

/** Why somebody is not enrolled, as the key of the text that tells them; null when they are. */
export type EnrolProblem = 'ENROL_FAILED' | 'ENROLLATTEMPTSEXCEEDED' | null;

/** Takes the learner into what they chose. */
@Injectable({ providedIn: 'root' })
export class EnrollCourseService extends BaseService {
  private readonly phone = inject(PhoneCourses);

  /** The course is the learner's now, and belongs to what their phone holds. */
  async enrollcourse(domainId: Id, courseId: Id): Promise<EnrolProblem> {
    const problem = await this.enrol(domainId, courseId, 'Elearn');
    if (!problem) await this.phone.fetchCourse?.(courseId);
    return problem;
  }

  enrollassess(domainId: Id, assessmentId: Id): Promise<EnrolProblem> {
    return this.enrol(domainId, assessmentId, 'Assess');
  }

  enrollLearningPath(domainId: Id, learningPathId: Id): Promise<EnrolProblem> {
    return this.enrol(domainId, learningPathId, 'LearningPath');
  }

  private async enrol(
    DomainID: Id,
    Module_ID: Id,
    ModuleType: 'Assess' | 'Elearn' | 'LearningPath',
  ): Promise<EnrolProblem> {
    const body = { DomainID, Module_ID, ModuleType };
    try {
      const answer = await answerOf(this.api.post(generic.catalogue_enroll, body));
      // Any other text refuses.
      return String(answer).toUpperCase() === 'MODULEENROLLED' ? null : 'ENROLLATTEMPTSEXCEEDED';
    } catch {
      return 'ENROL_FAILED';
    }
  }
}
