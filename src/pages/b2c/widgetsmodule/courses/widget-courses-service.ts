import { Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import { rowsOf } from '@/wire/answers';

export interface AssessmentRow {
  id: Id;
  Topic_ID: Id;
  name: string;
  /** "Not Started", "Failed" or "Passed". */
  status: string;
}

export interface LearningPathRow {
  REF_LP_ID: Id;
  assignmentId?: Id | null;
  LearningPath_Name: string;
  /** -1 before the first step. */
  percentage?: number | string | null;
}

type Rows<T> = Observable<T[]>;

/** What the learner was given, has to do soon and opened last. The server's keys differ in their letters. */
@Injectable()
export class WidgetCoursesService extends BaseService {
  recentlyAddedCourses(DomainID: string, Count: number): Rows<CourseRecord> {
    const query = { DomainID, startIndex: 0, Count, CoursesType: 'RecentAssigned' };
    return this.get<{ RecentAssigned?: CourseRecord[] }>('courses/RecentAssigned', query).pipe(
      map(([answer]) => rowsOf(answer?.RecentAssigned ?? [])),
    );
  }

  upcomingExpiryCourses(DomainID: string, Count: number): Rows<CourseRecord> {
    return this.get('courses/upcomingexpiry', { DomainID, startIndex: 0, Count });
  }

  recentlyAccessedCourses(DomainID: string, Count: number): Rows<CourseRecord> {
    return this.get('courses/RecentAccessed', { DomainID, startIndex: 0, Count });
  }

  recentlyAddedAssessment(domainId: string, count: number): Rows<AssessmentRow> {
    return this.get('assessment/assigned/recent', { domainId, startIndex: 0, count });
  }

  upcomingExpiryAssessment(domainId: string, count: number): Rows<AssessmentRow> {
    return this.get('assessment/upcomingexpiry', { domainId, startIndex: 0, count });
  }

  recentlyAccessedAssessment(domainId: string, Count: number): Rows<AssessmentRow> {
    return this.get('assessment/accessed/recent', { domainId, startIndex: 0, Count });
  }

  recentlyAccessedlearningpath(
    DomainID: string,
    Count: number,
    Type: string,
  ): Rows<LearningPathRow> {
    return this.get('LearningPath/QuickRedirection', { DomainID, startIndex: 1, Count, Type });
  }

  private get<T>(path: string, query: Record<string, string | number>): Rows<T> {
    const { _apiService } = this._baseServiceHelper;
    return _apiService.get(`v1/${path}`, query).pipe(map((answer) => rowsOf<T>(answer ?? [])));
  }
}
