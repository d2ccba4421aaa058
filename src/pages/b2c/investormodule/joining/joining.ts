import { inject, Injectable, signal } from '@angular/core';
import { CommonService } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import type { UserStatus } from '@/pages/b2c/consumerservices/public-calls.exports';

/** A learning path that a stranger wants to open. */
export interface ChosenPath {
  id: Id;
  assignmentId?: Id | null;
  name: string;
}

/** What the server says of the address that somebody has typed. */
export type NamedPerson = UserStatus & { typed: string };

/**
 * The one way from the public pages into an account: `choose` opens `app-joining` over the page, for a
 * learning path or for none.
 */
@Injectable({ providedIn: 'root' })
export class Joining {
  private readonly common = inject(CommonService);
  readonly path = signal<ChosenPath | null>(null);
  readonly person = signal<NamedPerson | null>(null);

  /** `person`: who is to go on there. */
  choose(path: ChosenPath | null, person: NamedPerson | null = null): void {
    this.path.set(path);
    this.person.set(person);
    this.common.isSignupPoupDisplay = true;
  }

  close(): void {
    this.common.isSignupPoupDisplay = false;
  }
}
