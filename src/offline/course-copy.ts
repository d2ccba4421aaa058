import { inject, Injectable, injectAsync } from '@angular/core';
import type { Id } from '@/core/learning/courses/course-record';
import { Device } from '@/device/device';
import type { CourseStore } from './store/course-store';

/** For pages that are open on the web, too: what keeps a phone's courses loads on a phone alone. */
@Injectable({ providedIn: 'root' })
export class CourseCopy {
  private readonly device = inject(Device);
  private readonly load = injectAsync(() =>
    import('./store/course-store').then((loaded) => loaded.CourseStore),
  );

  /** The learner's courses on this phone; undefined on the web. */
  async store(): Promise<CourseStore | undefined> {
    return this.device.isPhone ? this.load() : undefined;
  }

  /** Takes over how a course stands now, where a phone holds it. Without an answer all stays as it is. */
  async renew(courseId: Id | null | undefined): Promise<void> {
    await (await this.store())?.renew(courseId);
  }
}
