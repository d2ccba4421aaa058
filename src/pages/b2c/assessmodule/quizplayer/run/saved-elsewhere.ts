import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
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

/** An assignment that is gone must not keep anybody from a new attempt. */
function noneIfRefused(error: unknown): string {
  if (error instanceof HttpErrorResponse && [400, 403, 404].includes(error.status)) return '';
  throw error;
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
    const own = Number(request().assignmentID || 0);
    // A path may have been taken away since.
    const all = [0, ...this.lastSave.leftUnder(), ...(await this.ofPaths())];
    for (const assignmentID of new Set(all.map(Number))) {
      if (assignmentID === own) continue;
      request.update((one) => ({ ...one, assignmentID }));
      const saved = await this.lastSave.loadNewest().catch(noneIfRefused);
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
