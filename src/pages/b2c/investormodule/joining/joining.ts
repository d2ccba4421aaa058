import { inject, Injectable, signal } from '@angular/core';
import { CommonService } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';

/** A learning path that a stranger wants to open. */
export interface ChosenPath {
  id: Id;
  assignmentId?: Id | null;
  name: string;
}

/**
 * The one way from the public pages into an account: `choose` opens `app-joining` over the page, for a
 * learning path or for none.
 */
@Injectable({ providedIn: 'root' })
export class Joining {
  private readonly common = inject(CommonService);
  readonly path = signal<ChosenPath | null>(null);

  choose(path: ChosenPath | null): void {
    this.path.set(path);
    this.common.isSignupPoupDisplay = true;
  }

  close(): void {
    this.common.isSignupPoupDisplay = false;
  }
}
