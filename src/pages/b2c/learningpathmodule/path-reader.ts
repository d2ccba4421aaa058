import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import type { PathListRow } from '@/pages/shared/paths/paths.module';
import type { LPWithCourseDetails } from './rules/path-records';
import type { FlatRow } from './timeline/timeline-rules';

/** The one place that this area's pages get their records from. */
@Injectable()
export class PathReader {
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  /** The learner's paths, or in the catalogue all of the organisation's. */
  async list(): Promise<PathListRow[]> {
    const user = this.session.text(enAppSession.UserCode);
    const request = this.server.getLearningPathList<PathListRow>(
      this.session.domainId,
      user,
      'own',
    );
    return (await firstValueFrom(request)) ?? [];
  }

  /** A path with its steps and what the learner has done in them; undefined when there is none. */
  async path(learningPathId: Id, assignmentId: Id): Promise<LPWithCourseDetails | undefined> {
    const [path] =
      (await this.server.getLPMergedData<LPWithCourseDetails>(
        this.session.domainId,
        learningPathId,
        assignmentId,
        'as described',
      )) ?? [];
    return path;
  }

  /** The steps of a path in one line, with what the learner has done in them. */
  async flatRows(learningPathId: Id): Promise<FlatRow[]> {
    const { domainId } = this.session;
    const request = this.server.getLearningPathDetails<FlatRow>(domainId, learningPathId);
    return (await firstValueFrom(request)) ?? [];
  }

  /** What kinds of paths the organisation has. Without an answer the list does without that filter. */
  async contentTypes(): Promise<string[]> {
    const request = this.server.ObjectList({
      DomainID: this.session.domainId,
      FilterValues: '',
      SearchText: '',
      ObjectCode: 'ContentType',
    });
    const types = (await firstValueFrom(request).catch(() => null)) ?? [];
    return types.map(({ ObjectName }) => ObjectName ?? '');
  }
}
