import { _ } from '@ngx-translate/core';
import { map, type Observable } from 'rxjs';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import { type Standing, standingOf, statusAt } from '@/core/learning/standing';
import type {
  AssessmentRow,
  LearningPathRow,
  WidgetCoursesService,
} from './widget-courses-service';

export type Tab = 'course' | 'assessment' | 'learningpath';

/** Something to learn, whatever it is. */
export interface Item {
  id: Id;
  /** Its topic; of a learning path the assignment. */
  under: Id;
  name: string;
  standing: Standing;
  /** Until when, as the server writes it. */
  due?: string | null;
}

export interface ListRules {
  /** As "show more" names the list. */
  key: string;
  tab: Tab;
  heading: string;
  /** Only where the organisation wants to see what expires. */
  expires?: boolean;
  /** How often a load that failed is repeated by itself. */
  repeats: 0 | 2;
  /** As the error log names the load. */
  operation: string;
  load: (service: WidgetCoursesService, domain: string, count: number) => Observable<Item[]>;
  hasMore: (rows: number, count: number) => boolean;
}

const courses = map((rows: CourseRecord[]): Item[] =>
  rows.map(({ id, topicId, name, courseStatus, CourseExpiredOn }) => ({
    ...{ id, under: topicId, name, due: CourseExpiredOn },
    standing: standingOf(courseStatus),
  })),
);
const assessments = map((rows: AssessmentRow[]): Item[] =>
  rows.map(({ id, Topic_ID, name, status }) => ({
    ...{ id, under: Topic_ID, name },
    standing: standingOf(status),
  })),
);
const paths = map((rows: LearningPathRow[]): Item[] =>
  rows.map((row) => {
    const { REF_LP_ID: id, assignmentId, LearningPath_Name: name } = row;
    return { id, under: assignmentId || 0, name, standing: standingOf(statusAt(row.percentage)) };
  }),
);

const isFull = (rows: number, count: number) => rows >= count;

const added = _('RECENTLY_ADDED');
const expiring = _('EXPIRES_SOON');
const opened = _('RECENTLY_OPENED');

/** The short lists of each tab: first what learners were at. */
export const lists: readonly ListRules[] = [
  {
    key: 'recent_access_course',
    tab: 'course',
    heading: opened,
    repeats: 0,
    operation: 'recentlyAccessedCourses',
    load: (service, domain, count) => service.recentlyAccessedCourses(domain, count).pipe(courses),
    hasMore: isFull,
  },
  {
    key: 'recent_added_course',
    tab: 'course',
    heading: added,
    repeats: 2,
    operation: 'recentlyAddedCources',
    load: (service, domain, count) => service.recentlyAddedCourses(domain, count).pipe(courses),
    hasMore: isFull,
  },
  {
    key: 'upcoming_expiry_course',
    tab: 'course',
    heading: expiring,
    expires: true,
    repeats: 0,
    operation: 'upcomingExpiryCourses',
    load: (service, domain, count) => service.upcomingExpiryCourses(domain, count).pipe(courses),
    hasMore: isFull,
  },
  {
    key: 'recent_access_assessment',
    tab: 'assessment',
    heading: opened,
    repeats: 0,
    operation: 'recentlyAccessedAssessment',
    load: (service, domain, count) =>
      service.recentlyAccessedAssessment(domain, count).pipe(assessments),
    hasMore: isFull,
  },
  {
    key: 'recent_added_assessment',
    tab: 'assessment',
    heading: added,
    repeats: 2,
    operation: 'recentlyAddedAssessment',
    load: (service, domain, count) =>
      service.recentlyAddedAssessment(domain, count).pipe(assessments),
    hasMore: isFull,
  },
  {
    key: 'upcoming_expiry_assessment',
    tab: 'assessment',
    heading: expiring,
    expires: true,
    repeats: 0,
    operation: 'upcomingExpiryAssesmnt',
    load: (service, domain, count) =>
      service.upcomingExpiryAssessment(domain, count).pipe(assessments),
    hasMore: isFull,
  },
  {
    key: 'recent_learning_path',
    tab: 'learningpath',
    heading: added,
    repeats: 0,
    operation: 'recentlyAccessedlearningpath',
    load: (service, domain, count) =>
      service.recentlyAccessedlearningpath(domain, count, 'recentAssigned').pipe(paths),
    // The server sends a row beyond those asked for when there are more.
    hasMore: (rows, count) => rows > count,
  },
];
