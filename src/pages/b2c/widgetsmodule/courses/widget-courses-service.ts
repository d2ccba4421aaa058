/*
 * Fetches the short lists of courses, assessments and learning paths, and turns their differing
 * rows into one Item shape that the widget can treat alike. Each public method builds the query
 * for its address; get then fetches the rows and maps them one by one. Where the rows lie deeper
 * in the answer, the method calls ask and unpacks them itself. The service keeps no results
 * between calls.
 */
import { Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import { standingOfCourse } from '@/core/learning/courses/course-rules';
import { standingOf, statusAt, type Told } from '@/core/learning/standing';
import { standingOfTest, type TestRow } from '@/core/learning/test-standing';
import { rowsOf } from '@/wire/answers';

/** Something to learn, whatever it is. */
export interface Item {
  id: Id;
  /** Its topic; of a learning path the assignment. */
  under: Id;
  name: string;
  standing: Told;
  /** Until when, as the server writes it. */
  due?: string | null;
}

interface AssessmentRow extends TestRow {
  id: Id;
  Topic_ID: Id;
  name: string;
}

interface LearningPathRow {
  REF_LP_ID: Id;
  assignmentId?: Id | null;
  LearningPath_Name: string;
  /** -1 before the first step. */
  percentage?: number | string | null;
}

type Items = Observable<Item[]>;
type Query = Record<string, string | number>;

/**
 * The one mapper that fills in due; items of the other kinds have none.
 */
const courseItem = (row: CourseRecord): Item => ({
  id: row.id,
  under: row.topicId,
  name: row.name,
  standing: standingOfCourse(row),
  due: row.CourseExpiredOn,
});
const assessmentItem = (row: AssessmentRow): Item => ({
  id: row.id,
  under: row.Topic_ID,
  name: row.name,
  standing: standingOfTest(row),
});
/**
 * Without an assignment, be it null or missing, under becomes 0, so that it always holds an id.
 */
const pathItem = (row: LearningPathRow): Item => ({
  id: row.REF_LP_ID,
  under: row.assignmentId || 0,
  name: row.LearningPath_Name,
  standing: standingOf(statusAt(row.percentage)),
});

/** What the learner was given, has to do soon and opened last. The server's keys differ in their letters. */
@Injectable()
export class WidgetCoursesService extends BaseService {
  /**
   * The rows lie one level deeper here, in the RecentAssigned field of the answer's first entry.
   * If the entry or the field is missing, the list is empty.
   */
  recentlyAddedCourses(DomainID: string, Count: number): Items {
    const query = { DomainID, startIndex: 0, Count, CoursesType: 'RecentAssigned' };
    return this.ask<{ RecentAssigned?: unknown }>('courses/RecentAssigned', query).pipe(
      map(([answer]) => rowsOf<CourseRecord>(answer?.RecentAssigned ?? []).map(courseItem)),
    );
  }

  upcomingExpiryCourses(DomainID: string, Count: number): Items {
    return this.get('courses/upcomingexpiry', { DomainID, startIndex: 0, Count }, courseItem);
  }

  recentlyAccessedCourses(DomainID: string, Count: number): Items {
    return this.get('courses/RecentAccessed', { DomainID, startIndex: 0, Count }, courseItem);
  }

  recentlyAddedAssessment(domainId: string, count: number): Items {
    return this.get(
      'assessment/assigned/recent',
      { domainId, startIndex: 0, count },
      assessmentItem,
    );
  }

  upcomingExpiryAssessment(domainId: string, count: number): Items {
    return this.get(
      'assessment/upcomingexpiry',
      { domainId, startIndex: 0, count },
      assessmentItem,
    );
  }

  /**
   * The parameters' names become the query's keys, so renaming one changes the request: this call
   * sends domainId with Count, its two neighbours domainId with count.
   */
  recentlyAccessedAssessment(domainId: string, Count: number): Items {
    return this.get(
      'assessment/accessed/recent',
      { domainId, startIndex: 0, Count },
      assessmentItem,
    );
  }

  /**
   * Sends 1 as startIndex where the other calls send 0, and asks for recentAssigned unless told
   * otherwise. The answer may hold a row more than Count, which hasMore takes as the sign that
   * there are more.
   */
  recentlyAccessedlearningpath(DomainID: string, Count: number, Type = 'recentAssigned'): Items {
    const query = { DomainID, startIndex: 1, Count, Type };
    return this.get('LearningPath/QuickRedirection', query, pathItem);
  }

  /**
   * For answers that are the rows themselves; the server's order is kept.
   */
  private get<Row>(path: string, query: Query, itemOf: (row: Row) => Item): Items {
    return this.ask<Row>(path, query).pipe(map((rows) => rows.map(itemOf)));
  }

  /**
   * A null or missing answer becomes an empty list, so the mappers behind this get an array in any
   * case.
   */
  private ask<Row>(path: string, query: Query): Observable<Row[]> {
    return this.api.get(`v1/${path}`, query).pipe(map((answer) => rowsOf(answer ?? [])));
  }
}
