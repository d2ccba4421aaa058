import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { PathCopy } from '@/offline/path-copy';
import { readText, rowsOf } from '@/wire/answers';
import type { PathListRow } from '@/pages/shared/paths/paths.exports';
import type { LPWithCourseDetails } from './rules/path-records';
import { readPath } from './rules/read-path';
import type { FlatRow } from './timeline/timeline-rules';

/** The one place that this area's pages get their records from. A phone keeps them, and shows them offline. */
@Injectable()
export class PathReader {
  private readonly copy = inject(PathCopy);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  /** The learner's paths, or in the catalogue all of the organisation's. */
  async list(isCatalogue = false): Promise<PathListRow[]> {
    const ask = async () => {
      const { domainId } = this.session;
      const user = this.session.text(enAppSession.UserCode);
      const request = this.server.getLearningPathList<PathListRow>(domainId, user, 'own');
      return rowsOf<PathListRow>(await firstValueFrom(request));
    };
    const lists = isCatalogue ? undefined : await this.copy.lists();
    return lists ? lists.list(ask) : ask();
  }

  /** What a phone has kept of the learner's list; empty on the web. */
  async storedList(): Promise<PathListRow[]> {
    return (await (await this.copy.lists())?.stored<PathListRow>()) ?? [];
  }

  /** How a phone holds the path at this moment. */
  async stored(learningPathId: Id): Promise<LPWithCourseDetails | undefined> {
    const store = await this.copy.store();
    return read(await store?.find(learningPathId));
  }

  /** A path with its steps and what the learner has done in them; undefined when there is none. */
  async path(learningPathId: Id, assignmentId: Id): Promise<LPWithCourseDetails | undefined> {
    const store = await this.copy.store();
    if (store) return read(await store.path(learningPathId, assignmentId));
    const { domainId } = this.session;
    const [path] = await this.server.getLPMergedData(domainId, learningPathId, assignmentId);
    return read(path);
  }

  /** The steps of a path in one line, with what the learner has done in them. */
  async flatRows(learningPathId: Id): Promise<FlatRow[]> {
    const ask = async () => {
      const { domainId } = this.session;
      const request = this.server.getLearningPathDetails<FlatRow>(domainId, learningPathId);
      return rowsOf<FlatRow>(await firstValueFrom(request));
    };
    const lists = await this.copy.lists();
    return lists ? lists.steps(learningPathId, ask) : ask();
  }

  /** What kinds of paths the organisation has. Without an answer the list does without that filter. */
  async contentTypes(): Promise<string[]> {
    const request = this.server.ObjectList({
      DomainID: this.session.domainId,
      FilterValues: '',
      SearchText: '',
      ObjectCode: 'ContentType',
    });
    const types = rowsOf<{ ObjectName: unknown }>(await firstValueFrom(request).catch(() => []));
    return types.map(({ ObjectName }) => readText(ObjectName));
  }
}

const read = (path: object | undefined): LPWithCourseDetails | undefined =>
  path && readPath(path as LPWithCourseDetails);
