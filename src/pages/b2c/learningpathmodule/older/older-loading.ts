import { inject, Injectable } from '@angular/core';
import { PathLoading } from '../master/path-loading';
import type { LPWithCourseDetails } from '../rules/path-records';
import type { RollUp } from '../rules/roll-up';
import { openSteps, uncounted } from './open-steps';
import { PathStatus } from './path-status';

/** Reads a path for a player that knows no assignments and no paths inside the path. */
@Injectable()
export class OlderLoading extends PathLoading {
  private readonly status = inject(PathStatus);
  protected override readonly failure = [
    'Learning Path With Course Details',
    'Learning Path Details',
    'getLearrningPathDetails',
  ] as const;

  override begin(): void {
    // The server learns it from the launch.
  }

  override async getInternalLPData(): Promise<void> {
    // A path inside the path shows as one step.
  }

  /** The server counts how far the learner is when it hears of steps that are done, and not before. */
  protected override async ask(id: string): Promise<LPWithCourseDetails | undefined> {
    const record = await this.reader.path(id, 0);
    const done = record ? uncounted(record) : [];
    if (done.length === 0) return record;
    await Promise.all(
      done.map(({ Step, ModuleID }) => this.status.updateStatus('Percentage', Step, ModuleID)),
    );
    return this.reader.path(id, 0);
  }

  protected override rollUp(path: LPWithCourseDetails): RollUp {
    return openSteps(path, this.common.isMobile());
  }
}
