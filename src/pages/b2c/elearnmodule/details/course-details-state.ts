import { inject, Injectable, signal } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { inCatalogue } from '@/core/learning/courses/elearn-requests';
import type { Delivery } from '@/core/learning/launch/launch-window';
import { PathSteps } from '@/pages/shared/path-steps/path-steps.exports';
import { readDenial } from '@/wire/answers';

/**
 * All that the course page shows and remembers. Each topic of the page has a service of its own that
 * works on this state; the component only binds them.
 */
@Injectable()
export class CourseDetailsState {
  private readonly steps = inject(PathSteps);
  private readonly session = inject(AppSessionObject);

  /** The page's course. */
  readonly course = signal<CourseRecord | null>(null);
  /** "old": it stands there, and the server's latest word on it is missing. */
  readonly view = signal<'loading' | 'shown' | 'old' | 'missing' | 'failed'>('loading');
  /** Has the server got what the learner has done last? "unsent" waits in the browser. */
  readonly results = signal<Delivery>('sent');

  courseId = '';
  topicId = '';
  readonly isCatalogue = inCatalogue();
  /** When the page was opened, as local date and time without commas. */
  p_LastAccessedDate = '';

  /** The course itself, where it is a document that the page shows. */
  readonly pdfURL = signal('');

  /** A learning path opens its courses to whoever is in it. */
  isOwn({ IsEnrolled, LearningPathIDs }: CourseRecord): boolean {
    return !readDenial(IsEnrolled) || !['', 'null'].includes(LearningPathIDs ?? '');
  }

  /** Who comes from a learning path is enrolled at the start. */
  mustEnrol(course: CourseRecord): boolean {
    return this.isCatalogue
      ? readDenial(course.IsEnrolled)
      : !this.isOwn(course) && !this.steps.launchedFromLP();
  }

  opened(): void {
    this.p_LastAccessedDate = new Date().toLocaleString().replaceAll(',', '');
  }

  get domain_id(): string {
    return this.session.domainId;
  }
}
