import type { StepDetails } from '../rules/path-records';

/** What the learner wants of a step. The player does it. */
export interface StepEvent {
  launchWhat: 'module' | 'enroll' | 'feedback' | 'certificate' | 'openReferenceDoc' | 'released';
  stepDetails: StepDetails;
}
