import { inject, Injectable } from '@angular/core';
import { type Params, Router } from '@angular/router';
import { readDenial } from '@/wire/answers';
import { answerOf } from '../server/answer-of';
import { NavigationService } from '../navigation/navigation-service';
import { AppSessionObject } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import type { Id } from './courses/course-record';
import { ElearnSharedDataService } from './courses/elearn-shared-data-service';
import { PhoneCourses } from './phone-courses';

/** Opens courses, assessments and learning paths from pages outside of their areas. */
@Injectable({ providedIn: 'root' })
export class LearningOpener {
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly navigation = inject(NavigationService);
  private readonly phone = inject(PhoneCourses);
  private readonly router = inject(Router);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private turn = 0;

  /** A course of the learner's own list. `way`: what its address says of the learning path that leads there. */
  openOwnCourse(topicId: Id, courseId: Id, way?: Params): void {
    const [topic, course] = [this.sealed(topicId), this.sealed(courseId)];
    this.navigation.navigate(['elearn', 'courses', topic, 'details', course], way);
  }

  /**
   * A course that the learner may not be enrolled in, which the server is asked for first. False when
   * it has no such course; rejects when it doesn't answer. Whoever has gone on meanwhile stays there.
   */
  async openCourse(topicId: Id, courseId: Id, way?: Params): Promise<boolean> {
    const turn = ++this.turn;
    const page = this.router.url;
    const hasGoneOn = () => turn !== this.turn || page !== this.router.url;
    if (this.phone.hasCourse && (await this.phone.hasCourse(courseId))) {
      if (!hasGoneOn()) this.openOwnCourse(topicId, courseId, way);
      return true;
    }
    const reply = await answerOf(this.elearn.getCourseData(this.session.domainId, courseId));
    const [course] = reply?.courses ?? [];
    if (!course) return false;
    if (!readDenial(course.IsEnrolled)) await this.phone.fetchCourse?.(courseId);
    if (!hasGoneOn()) this.openOwnCourse(topicId, courseId, way);
    return true;
  }

  openAssessment(topicId: Id, assessmentId: Id): void {
    const [topic, assessment] = [this.sealed(topicId), this.sealed(assessmentId)];
    this.navigation.navigate(['assess', 'assesslist', topic, 'assessdetails', assessment]);
  }

  openLearningPath(pathId: Id, assignmentId?: Id | null): void {
    this.navigation.navigate(this.routeOfPath(pathId, assignmentId));
  }

  /** Inside the business model's area, for links: `['..', ...opener.routeOfPath(7)]`. */
  routeOfPath(pathId: Id, assignmentId?: Id | null): string[] {
    return ['learningpath', 'masterdetails', this.sealed(pathId), this.sealed(assignmentId || 0)];
  }

  /** Ids stand enciphered in addresses. */
  private sealed(id: Id): string {
    return this.storage.encrypt(String(id));
  }
}
