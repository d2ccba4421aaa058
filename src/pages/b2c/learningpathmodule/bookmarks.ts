import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';

/** Sets the learner's bookmark of a learning path, or takes it away. */
@Injectable()
export class Bookmarks {
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  /** Rejects when the bookmark stays as it was. */
  async toggle(learningPathId: Id): Promise<void> {
    const action = {
      DomainID: Number(this.session.domainId),
      ActionName: 'OBJECT_BOOKMARKED',
      ObjectTypeAndID: `${learningPathId}|LEARNINGPATH`,
      SearchText: '',
      SharedUsersID: '',
    } as const;
    const user = this.session.text(enAppSession.UserCode);
    await firstValueFrom(this.server.postBookmarkData(action, user));
  }
}
