import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject } from '@/appservices';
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
    const isIn = await this.ask().catch(() => {
      state.problem.set({ text: 'ENROL_FAILED' });
      return null;
    });
    if (isIn === false) state.problem.set({ text: 'ENROLLATTEMPTSEXCEEDED' });
    if (!isIn) throw new Error('The learner is not enrolled.');
    await this.loading.readAll();
    const found = state.masterLPDetails()?.StepDetails.find(({ StepNo }) => StepNo === step.StepNo);
    if (!found) throw new Error('The step is gone.');
    return found;
  }

  private async ask(): Promise<boolean> {
    for (;;) {
      const answer = await firstValueFrom(
        this.server.enrollLP(this.session.domainId, this.state.mainLPId),
      );
      if (String(answer).toUpperCase() === 'MODULEENROLLED') {
        this.enrollTry = 0;
        return true;
      }
      // After four refusals a further press makes one attempt.
      if (this.enrollTry >= tries - 1) return false;
      this.enrollTry++;
    }
  }
}
