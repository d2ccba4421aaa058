import { inject, Injectable, Injector } from '@angular/core';
import type { Id } from '@/core/learning/courses/course-record';
import { Device } from '@/device/device';
import type { CourseStore } from './store/course-store';

/** For pages that are open on the web, too: what keeps a phone's courses loads on a phone alone. */
@Injectable({ providedIn: 'root' })
export class CourseCopy {
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);

  /** The learner's courses on this phone; undefined on the web. */
  async store(): Promise<CourseStore | undefined> {
    if (!this.device.isPhone) return undefined;
    const { CourseStore } = await import('./store/course-store');
    return this.injector.get(CourseStore);
  }

  /**
   * Takes over how a course stands now, where a phone holds it; `fields` are those that can have changed.
   * Without an answer all stays as it is.
   */
  async renew(courseId: Id | null | undefined, fields?: readonly string[]): Promise<void> {
    try {
      await (await this.store())?.renew(courseId, fields);
    } catch (error) {
      console.warn(error);
    }
  }
}
