import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { generic } from '@/core/server/tables/api-constant';
import type { Id } from './course-record';

/** Takes the learner into what they chose from the catalogue. */
@Injectable({ providedIn: 'root' })
export class EnrollCourseService extends BaseService {
  enrollcourse(domainId: Id, courseId: Id): Observable<unknown> {
    return this.enrol(domainId, courseId, 'Elearn');
  }

  enrollassess(domainId: Id, assessmentId: Id): Observable<unknown> {
    return this.enrol(domainId, assessmentId, 'Assess');
  }

  enrollLearningPath(domainId: Id, learningPathId: Id): Observable<unknown> {
    return this.enrol(domainId, learningPathId, 'LearningPath');
  }

  private enrol(DomainID: Id, Module_ID: Id, ModuleType: 'Assess' | 'Elearn' | 'LearningPath') {
    const body = { DomainID, Module_ID, ModuleType };
    return this._baseServiceHelper._apiService.post(generic.catalogue_enroll, body);
  }
}
