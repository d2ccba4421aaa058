import { inject, Injectable } from '@angular/core';
import { AlertService, AppSessionObject, enAppSession } from '@/appservices';
import { Turns } from '@/core/files/turns';
import type { Id } from '@/core/learning/courses/course-record';
import { bookmarkAction } from '@/core/learning/paths/bookmark';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { answerOf } from '@/core/server/answer-of';
import { isBookmarked } from '@/pages/shared/paths/paths.module';
import { isSame } from '@/wire/answers';
import { PathReader } from './path-reader';

/** Sets the learner's bookmarks of learning paths, or takes them away. */
@Injectable()
export class Bookmarks {
  private readonly alerts = inject(AlertService);
  private readonly reader = inject(PathReader);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);
  /** The server only turns a bookmark over, so one change waits for the other. */
  private readonly turns = new Turns();
  private failures = 0;

  /** Shows at once what a press asks for, and tells what the server then holds. */
  set(id: Id, wanted: boolean, show: (isMarked: boolean) => void): Promise<void> {
    const { failures } = this;
    show(wanted);
    return this.turns.take(async () => {
      // What was pressed before a failure was told has had its answer with that.
      if (failures !== this.failures) return;
      const isMarked = await this.toggle(id).then(
        () => wanted,
        () => this.read(id, !wanted),
      );
      if (isMarked === wanted) {
        this.alerts.success(wanted ? 'BOOKMARK_ADDED' : 'BOOKMARK_REMOVED');
        return;
      }
      this.failures += 1;
      show(isMarked);
      this.alerts.error('BOOKMARK_FAILED');
    });
  }

  /** It can have arrived although the answer got lost. */
  private async read(id: Id, otherwise: boolean): Promise<boolean> {
    const rows = await this.reader.list().catch(() => []);
    const row = rows.find(({ REF_LP_ID }) => isSame(REF_LP_ID, id));
    return row ? isBookmarked(row) : otherwise;
  }

  private async toggle(learningPathId: Id): Promise<void> {
    const action = bookmarkAction(this.session.domainId, 'LEARNINGPATH', learningPathId);
    const user = this.session.text(enAppSession.UserCode);
    await answerOf(this.server.postBookmarkData(action, user));
  }
}
