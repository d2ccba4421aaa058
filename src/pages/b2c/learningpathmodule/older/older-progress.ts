/*
 * Saves progress for the older player in one case only, a step that is completed. The course
 * status goes to the server first, and PathStatus is told after that has succeeded; a failure is
 * logged and returned as false.
 */
import { inject, Injectable } from '@angular/core';
import type { AssignedStatusBody } from '@/core/learning/courses/elearn-requests';
import { plannedTime } from '@/core/learning/launch/launch-rules';
import { answerOf } from '@/core/server/answer-of';
import { type ResumePoint, silence, start, StepProgress } from '../master/launch/step-progress';
import type { StepDetails } from '../rules/path-records';
import { PathStatus } from './path-status';

/** Films, documents and links begin at their start here, and the server only hears that they are done. */
@Injectable()
export class OlderProgress extends StepProgress {
  private readonly status = inject(PathStatus);

  override async begin(): Promise<ResumePoint> {
    return start;
  }

  override async save(step: StepDetails, Status: AssignedStatusBody['Status']): Promise<boolean> {
    // Other statuses count as saved without a request, so true doesn't prove that the server heard
    // anything.
    if (Status !== 'Completed') return true;
    // The time sent is the planned one, not a measured one: a duration of 90 goes out as 01:30:00.
    const body = {
      DomainID: Number(this.session.domainId),
      CourseID: Number(step.ModuleID),
      Course_Status: Status,
      LastAccessedDate: new Date().toLocaleString().replaceAll(',', ''),
      TotalAccessTime: plannedTime(step.ModuleDuration),
    };
    try {
      await answerOf(this.elearn.setStatus(body), silence);
    } catch (error) {
      this.report(error, 'setCompletion');
      return false;
    }
    // Awaited one after the other, so the percentage is reported before the date.
    await this.status.updateStatus('Percentage', 'ELEARNING', step.ModuleID);
    await this.status.updateStatus('LastAccessedDate', 'ELEARNING', step.ModuleID);
    return true;
  }

  protected override report(error: unknown, method: string): void {
    this.errors.logError(error, 'Elearn', 'launchmedia', method);
  }
}
