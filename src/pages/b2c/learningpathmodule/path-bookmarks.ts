/*
 * Connects the shared bookmark logic with the learning paths of this area. A press goes to
 * `Bookmarks` with two ways to the server: one turns the mark over, the other looks up in the
 * learner's list how it stands.
 */
import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { bookmarkAction } from '@/core/learning/paths/bookmark';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { Bookmarks, isBookmarked } from '@/pages/shared/paths/paths.exports';
import { isSame } from '@/wire/answers';
import { PathReader } from './path-reader';

/** The bookmarks of this area's pages. */
@Injectable()
export class PathBookmarks {
  private readonly bookmarks = inject(Bookmarks);
  private readonly reader = inject(PathReader);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  press(id: Id, isMarked: boolean, show: (isMarked: boolean) => void): Promise<void> {
    // The action names the path but not the wanted state, so the same one serves for marking and
    // unmarking.
    const action = bookmarkAction(this.session.domainId, 'LEARNINGPATH', id);
    const user = this.session.text(enAppSession.UserCode);
    return this.bookmarks.press({
      id,
      isMarked,
      show,
      turnOver: () => this.server.postBookmarkData(action, user),
      readBack: async (isSent) => (isSent ? undefined : this.read(id)),
    });
  }

  private async read(id: Id): Promise<boolean | undefined> {
    // A list that fails becomes an empty one, so the result is undefined, as for a path that is
    // not in the list. False is kept for a row that is there and has no bookmark.
    const rows = await this.reader.list().catch(() => []);
    const row = rows.find(({ REF_LP_ID }) => isSame(REF_LP_ID, id));
    return row && isBookmarked(row);
  }
}
