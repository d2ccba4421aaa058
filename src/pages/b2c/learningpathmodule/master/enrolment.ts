import { inject, Injectable } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import type { EnrolProblem } from '@/core/learning/courses/enroll-course-service';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import type { StepDetails } from '../rules/path-records';
import { MasterState } from './master-state';
import { PathLoading } from './path-loading';

/** A refusal counts only when the server has given it four times in a row. */
const tries = 4;

/** Takes the learner into the path. */
@Injectable()
export class Enrolment {
  private readonly loading = inject(PathLoading);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);
  private readonly state = inject(MasterState);
  private enrollTry = 0;

  /**
   * Gives the step as it stands afterwards. Rejects when the learner has not been taken in, which they
   * have been told.
   */
  async enrollForLP(step: StepDetails): Promise<StepDetails> {
    const { state } = this;
    state.problem.set(null);
    const text = await this.ask();
    if (text) {
      state.problem.set({ text });
      throw new Error('The learner is not enrolled.');
    }
    await this.loading.readAll();
    const found = state.masterLPDetails()?.StepDetails.find(({ StepNo }) => StepNo === step.StepNo);
    if (!found) throw new Error('The step is gone.');
    return found;
  }

  private async ask(): Promise<EnrolProblem> {
    for (;;) {
      const problem = await this.server.enrollLP(this.session.domainId, this.state.mainLPId);
      if (!problem) this.enrollTry = 0;
      // After four refusals a further press makes one attempt.
      if (problem !== 'ENROLLATTEMPTSEXCEEDED' || this.enrollTry >= tries - 1) return problem;
      this.enrollTry++;
    }
  }
}
