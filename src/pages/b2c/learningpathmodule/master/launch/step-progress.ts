import { inject, Injectable } from '@angular/core';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import type { AssignedStatusBody } from '@/core/learning/courses/elearn-requests';
import { plannedTime } from '@/core/learning/launch/launch-rules';
import { answerOf } from '@/core/server/answer-of';
import type { StepDetails } from '../../rules/path-records';

/** Where the learner left a film ("hh:mm:ss") or a document (its page). */
export interface ResumePoint {
  AccessedTime: string;
  LessonLocation: string;
}

/** A learner who has clicked wants to see something. */
const patience = 5000;
/** A server that says nothing for so long has not taken it. */
export const silence = 20_000;

export const start: ResumePoint = { AccessedTime: '00:00:00', LessonLocation: '1' };

/** What the server keeps of steps that have no player which reports by itself. */
@Injectable()
export class StepProgress {
  protected readonly elearn = inject(ElearnSharedDataService);
  protected readonly errors = inject(GlobalErrorHandler);
  protected readonly session = inject(AppSessionObject);

  /** Tells that the learner begins with a step, and gives where they left it. */
  async begin(step: StepDetails): Promise<ResumePoint> {
    const AccessedTime = new Date().toLocaleString().replaceAll(',', '');
    const body = this.body(step, { AccessedTime, LessonLocation: start.LessonLocation });
    try {
      const request = this.elearn.nonSCORMLaunchStatusV2({ ...body, Status: 'InProgress' });
      const reply: unknown = await answerOf(request, patience);
      const [point] = (reply as Partial<ResumePoint>[] | null) ?? [];
      return {
        AccessedTime: point?.AccessedTime || start.AccessedTime,
        LessonLocation: point?.LessonLocation || start.LessonLocation,
      };
    } catch (error) {
      // Better from the beginning than not at all.
      this.report(error, 'launchCourse');
      return start;
    }
  }

  /** False when the server could not take it. */
  async save(
    step: StepDetails,
    Status: AssignedStatusBody['Status'],
    LessonLocation: string,
    AccessedTime = plannedTime(step.ModuleDuration),
  ): Promise<boolean> {
    const body = this.body(step, { AccessedTime, LessonLocation });
    try {
      await answerOf(this.elearn.setStatusV2({ ...body, Status }), silence);
      return true;
    } catch (error) {
      this.report(error, 'setCompletion');
      return false;
    }
  }

  private body(step: StepDetails, point: ResumePoint) {
    return {
      AssignmentID: Number(step.AssignmentID),
      DomainID: Number(this.session.domainId),
      CourseID: Number(step.ModuleID),
      ...point,
    };
  }

  protected report(error: unknown, method: string): void {
    this.errors.logError(error, 'Learningpath', 'masterlpdetails', method);
  }
}
