import { computed, Injectable, signal } from '@angular/core';
import { isExpired } from '@/core/learning/paths/path-end';
import { readFlag } from '@/wire/answers';
import type { NoPath } from '../path-page.component';
import type { PdfData } from '../pdf-popup/extended-pdf-viewer.component';
import type { LPWithCourseDetails, StepDetails } from '../rules/path-records';
import { nextSteps } from '../rules/step-rules';

/** What did not work, and what the learner can do about it. */
export interface Problem {
  /** A translation key. */
  text: string;
  again?: () => unknown;
}

/** A document that the learner reads in the page. */
export interface OpenDocument extends PdfData {
  step: StepDetails;
}

/** One step among all that the page shows. */
export const stepKey = ({ Ref_LearningPath_ID, StepNo }: StepDetails): string =>
  `${Ref_LearningPath_ID}/${StepNo}`;

/**
 * All that the player of a learning path shows and remembers. Each topic of the page has a service of
 * its own that works on this state; the component only binds them.
 */
@Injectable()
export class MasterState {
  /** The page's path, with the steps of the paths inside it that have been opened. */
  readonly masterLPDetails = signal<LPWithCourseDetails | null>(null);
  readonly noPath = signal<NoPath>('loading');
  readonly percent = signal(0);
  readonly problem = signal<Problem | null>(null);
  readonly document = signal<OpenDocument | null>(null);
  /** The downloaded course that the learner opens on a phone. */
  readonly download = signal<StepDetails | null>(null);
  /** The assessment that the learner takes. */
  readonly quiz = signal<StepDetails | null>(null);
  /** The step that is just being opened, or whose results are on their way. */
  readonly busyStep = signal('');
  /** The steps that are unfolded. */
  readonly openSteps = signal<ReadonlySet<string>>(new Set());

  /** The page's path, and the learner's assignment of it. */
  mainLPId = '';
  assignmentLPid = '0';

  readonly isExpired = computed(() => isExpired(this.masterLPDetails()?.ExpiryDate));
  readonly isEnrolled = computed(() => readFlag(this.masterLPDetails()?.IsEnrolled));
  /** What to do next: a step of the path, and below it the step inside that. */
  readonly next = computed(() => nextSteps(this.masterLPDetails()?.StepDetails ?? []).map(stepKey));

  toggleStep(step: StepDetails, isOpen: boolean): void {
    const steps = new Set(this.openSteps());
    if (isOpen) steps.add(stepKey(step));
    else steps.delete(stepKey(step));
    this.openSteps.set(steps);
  }
}
