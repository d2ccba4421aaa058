import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { AlertService } from '@/appservices';
import { Turns } from '@/core/files/turns';
import type { Id } from '@/core/learning/courses/course-record';
import { answerOf } from '@/core/server/answer-of';

/** A path's bookmark that is pressed, as its page shows it and asks the server for it. */
export interface Pressed {
  id: Id;
  isMarked: boolean;
  show: (isMarked: boolean) => void;
  turnOver: () => Observable<unknown>;
  /** How the server has it after that; undefined when it can't be told. */
  readBack: (isSent: boolean) => Promise<boolean | undefined>;
}

/** Sets the learner's bookmarks of learning paths, or takes them away. */
@Injectable({ providedIn: 'root' })
export class Bookmarks {
  private readonly alerts = inject(AlertService);
  /** The server only turns a bookmark over, so one change waits for the other. */
  private readonly turns = new Turns();
  /** What the server holds and the learner wants, by the id of a path until both are one. */
  private readonly open = new Map<string, { isHeld: boolean; wanted: boolean }>();

  /** Shows at once what a press asks for, and tells what the server then holds. */
  press({ id, isMarked, show, turnOver, readBack }: Pressed): Promise<void> {
    const key = String(id);
    const one = this.open.get(key) ?? { isHeld: isMarked, wanted: !isMarked };
    this.open.set(key, one);
    one.wanted = !isMarked;
    show(one.wanted);
    return this.turns.take(async () => {
      const { wanted } = one;
      let isSent = true;
      if (one.isHeld !== wanted) {
        isSent = await answerOf(turnOver()).then(
          () => true,
          () => false,
        );
        // It can have arrived although the answer got lost.
        one.isHeld = (await readBack(isSent)) ?? (isSent ? wanted : one.isHeld);
      }
      // Whoever has changed their mind meanwhile hears of that press.
      if (one.wanted !== wanted || this.open.get(key) !== one) return;
      this.open.delete(key);
      show(one.isHeld);
      if (!isSent && one.isHeld !== wanted) this.alerts.error('BOOKMARK_FAILED');
      else this.alerts.success(one.isHeld ? 'BOOKMARK_ADDED' : 'BOOKMARK_REMOVED');
    });
  }
}
