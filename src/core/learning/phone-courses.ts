import { Injectable } from '@angular/core';
import type { Id } from './courses/course-record';

/** What a phone keeps of the learner's courses. The phone app fills it in when it starts; the web keeps nothing. */
@Injectable({ providedIn: 'root' })
export class PhoneCourses {
  /** Whether the page of this course opens without asking the server. */
  hasCourse?: (courseId: Id) => Promise<boolean>;
  /** Takes over what the server says of a course, so that its page finds it. */
  fetchCourse?: (courseId: Id) => Promise<unknown>;
}
