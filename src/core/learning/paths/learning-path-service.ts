import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { learningpath } from '@/core/server/tables/api-constant';
import type { Id } from '../courses/course-record';
import { CourseClient } from '../courses/course-client';

/** A learning path of the learner's list. */
export interface LearningPathRow {
  REF_LP_ID: Id;
  LearningPath_Name: string;
  ExpiryDate: string;
  /** Progress, 0 to 100. */
  percentage: number | string;
}

/** The learning paths that courses are opened from, for the course pages. */
@Injectable()
export class LearningPathService extends CourseClient {
  /** The last list request; callers put the list itself in its place. */
  learningPathListData?: Observable<LearningPathRow[]> | LearningPathRow[];

  getLearningPathList(domainId: Id, user?: string): Observable<LearningPathRow[]> {
    const request = location.href.includes('catalogue/learningpath')
      ? this.getCatalogue<LearningPathRow[]>(domainId, 'LearningPath', user)
      : this.get<LearningPathRow[]>(`${learningpath.assigned}?Ref_Domain_ID=${domainId}`);
    this.learningPathListData = request;
    return request;
  }

  getLPWithCourseDetails(domainId: Id, learningPathId: Id): Observable<unknown[]> {
    return this.get(
      `${learningpath.getLPWithCourseDetails}?Domain_ID=${domainId}&LearningPathID=${learningPathId}`,
    );
  }

  /** One row for each step, in the order of the steps. */
  getLearningPathDetails<Step>(domainId: Id, learningPathId: Id): Observable<Step[]> {
    return this.get(
      `${learningpath.getDetails}${learningPathId}?Domain_ID=${domainId}&LearningPath_ID=${learningPathId}`,
    );
  }

  getLearningPathCertificate(domainId: Id, userId: Id): Observable<unknown[]> {
    return this.get(
      `${learningpath.getCertificate}?DomainID=${domainId}&RefUserId=${userId}&Flag=LERNINGPATH`,
    );
  }
}
