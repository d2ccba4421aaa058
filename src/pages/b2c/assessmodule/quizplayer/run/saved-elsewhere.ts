import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { pathsOf } from '@/core/learning/paths/path-pings';
import { answerOf } from '@/core/server/answer-of';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { LastSave } from './last-save';
import { QuizRun } from './quiz-run';

interface PathRecord {
  AssignmentID?: Id | null;
}

/**
 * The server says that a saved attempt waits, but keeps it under the assignment by which it was begun: that of
 * a learning path, or 0 on the test's own page. Whoever comes by another way goes on with it there.
 */
@Injectable()
export class SavedElsewhere {
  private readonly lastSave = inject(LastSave);
  private readonly paths = inject(LearningPathService);
  private readonly run = inject(QuizRun);
  private readonly server = inject(AssessmentSharedDataService);

  /** The attempt, under whose assignment the run then stands; empty when there is none. */
  async find(): Promise<string> {
    const { request } = this.run;
    const own = request().assignmentID || 0;
    for (const assignmentID of new Set([0, ...(await this.ofPaths())])) {
      if (Number(assignmentID) === Number(own)) continue;
      request.update((one) => ({ ...one, assignmentID }));
      await this.lastSave.bring();
      const saved = await firstValueFrom(this.lastSave.load());
      if (saved) return saved;
    }
    request.update((one) => ({ ...one, assignmentID: own }));
    return '';
  }

  /** A path that can't be had keeps nobody from the test. */
  private async ofPaths(): Promise<Id[]> {
    const { domainID, request } = this.run;
    const { assessmentID } = request();
    const [test] = await this.server.getAssessmentDetails(domainID, assessmentID).catch(() => []);
    const records = pathsOf(test ?? {}).map((path) =>
      answerOf(this.paths.getLPWithCourseDetails<PathRecord>(domainID, path)).catch(() => []),
    );
    return (await Promise.all(records)).flat().flatMap(({ AssignmentID }) => AssignmentID || []);
  }
}
