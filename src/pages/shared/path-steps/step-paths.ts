/*
 * Looks up, for one course or test, which learning paths of the learner lead through it. `through`
 * takes the path ids from the record and has `find` ask the server about each; what comes back is
 * narrowed to paths that hold the step and have the learner enrolled. Nothing is kept between
 * calls.
 */
import { inject, Injectable } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { isExpired } from '@/core/learning/paths/path-end';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { pathsOf } from '@/core/learning/paths/path-pings';
import { answerOf } from '@/core/server/answer-of';
import { isSame, readFlag, readText, rowsOf } from '@/wire/answers';
import type { StepKind } from './step-rules';

/** A learning path of the learner's that leads through a course or a test. */
export interface StepPath {
  id: Id;
  name: string;
  /** Under which the step counts there. */
  assignmentId: Id;
  /** The learner can still go on in it. */
  isOpen: boolean;
}

interface OwnPath {
  AssignmentID?: Id | null;
  LearningPathName?: unknown;
  ExpiryDate?: unknown;
  IsEnrolled?: unknown;
  Percentage?: unknown;
  StepDetails?: unknown;
}

interface OwnStep {
  Step?: unknown;
  ModuleID?: Id;
  AssignmentID?: Id | null;
}

/** Finds the learner's paths that lead through a course or a test. */
@Injectable({ providedIn: 'root' })
export class StepPaths {
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  async through(
    kind: StepKind,
    id: Id,
    record: { LearningPathIDs?: unknown },
  ): Promise<StepPath[]> {
    // The requests run side by side and the results keep the order of the ids. If one request
    // fails, the whole call fails.
    const found = await Promise.all(pathsOf(record).map((path) => this.find(path, kind, id)));
    return found.filter((path) => path !== null);
  }

  private async find(pathId: string, kind: StepKind, id: Id): Promise<StepPath | null> {
    const request = this.server.getLPWithCourseDetails(this.session.domainId, pathId);
    const [path] = rowsOf<OwnPath>(await answerOf(request));
    // The kind is compared as well as the id, since a course and a test can share one.
    const step = rowsOf<OwnStep>(path?.StepDetails ?? []).find(
      ({ Step, ModuleID }) => readText(Step).toUpperCase() === kind && isSame(ModuleID, id),
    );
    if (!path || !step || !readFlag(path.IsEnrolled)) return null;
    // `||` passes over 0 as well as null: a step with 0 in a path with 12 gives 12. A percentage
    // that is missing becomes NaN, which is not below 100, so the path counts as closed.
    return {
      id: pathId,
      name: readText(path.LearningPathName),
      assignmentId: step.AssignmentID || path.AssignmentID || 0,
      isOpen: Number(path.Percentage) < 100 && !isExpired(path.ExpiryDate),
    };
  }
}
