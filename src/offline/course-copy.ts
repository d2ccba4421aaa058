import { inject, Injectable, Injector } from '@angular/core';
import type { Id } from '@/core/learning/courses/course-record';
import { Device } from '@/device/device';

/** For pages that are open on the web, too: what keeps a phone's courses loads on a phone alone. */
@Injectable({ providedIn: 'root' })
export class CourseCopy {
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);

  /**
   * Takes over how a course stands now, where a phone holds it; `fields` are those that can have changed.
   * Without an answer all stays as it is.
   */
  async renew(courseId: Id | null | undefined, fields?: readonly string[]): Promise<void> {
    if (!courseId || !this.device.isPhone) return;
    try {
      const { CourseStore } = await import('./store/course-store');
      await this.injector.get(CourseStore).renew(courseId, fields);
    } catch (error) {
      console.warn(error);
    }
  }
}
