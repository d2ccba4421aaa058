import type { Certificate } from '@/core/learning/certificates';
import { standingOf, statusAt, type Told } from '@/core/learning/standing';
import { chkStepCompleted, counts, isPath } from '@/core/learning/paths/step-completion';
import { readDay, readText, readWord } from '@/wire/answers';
import type { StepDetails } from '../rules/path-records';
import { canLaunch, chkCardCompleted, getCardLPParams, getParentClass } from '../rules/step-rules';

interface Kind {
  /** What it is called. */
  text: string;
  /** For what opens elsewhere: who completes it, and how. */
  how?: string;
  /** As whose the server makes its certificate; the other kinds have none. */
  certificate?: Certificate['ModuleType'];
}

const kinds: Record<string, Kind> = {
  ELEARNING: { text: 'COURSE', certificate: 'LMS' },
  ASSESSMENT: { text: 'TEST', certificate: 'AMS' },
  TMS: { text: 'CLASS', how: 'STEP_CLASS_TEXT', certificate: 'TMS' },
  LIBRARY: { text: 'DOCUMENT', how: 'STEP_DOCUMENT_TEXT' },
  SURVEY: { text: 'SURVEY', how: 'STEP_SURVEY_TEXT' },
  ASSIGNMENT: { text: 'ASSIGNMENT', how: 'STEP_ASSIGNMENT_TEXT' },
  LEARNINGPATH: { text: 'LEARNINGPATH_ONE', certificate: 'LearningPath' },
  MILESTONE: { text: 'MILESTONE' },
};

export const kindOf = ({ Step }: StepDetails): Kind =>
  kinds[Step.toUpperCase().trim()] ?? { text: 'STEP' };

export const isDone = (step: StepDetails): boolean =>
  counts(step) ? getParentClass(step) === 'blue_box' : !!step.isStepCompleted;

/** Nothing but the learner's feedback is missing. */
export const awaitsFeedback = (step: StepDetails): boolean =>
  /feedback/i.test(step.Condition ?? '') &&
  Number(step.FeedBackID) > 0 &&
  !chkStepCompleted(step) &&
  (!readText(step.ModuleStatus) || standingOf(step.ModuleStatus).isOver);

export const hasCertificate = (step: StepDetails): boolean =>
  !!step.IsCertificate && !!kindOf(step).certificate && chkCardCompleted(step);

/** The class has been, and nobody has noted yet that the learner was there. */
const isOver = (step: StepDetails): boolean =>
  step.Step === 'TMS' && (readDay(step.SessionEndDateTime)?.getTime() ?? Infinity) < Date.now();

/** Who completes a step that opens elsewhere, and how. */
export const howOf = (step: StepDetails): string =>
  isOver(step) ? 'STEP_CLASS_OVER' : (kindOf(step).how ?? '');

/** How the step stands, in a word. Null for a mark on the way that nobody works at. */
export function standingOfStep(step: StepDetails): Told | null {
  if (!counts(step)) return isDone(step) ? { text: 'REACHED', look: 'good' } : null;
  const state = getCardLPParams(step);
  const availability = readWord(step.Availability);
  // What is done stays so, also when nobody can open it any more.
  if (state === 'lp_step_expired' && !isDone(step)) return standingOf('Expired');
  if (state === 'lp_temp_locked') return { text: 'ISTEMPORARYLOCKTEXT', look: 'wait' };
  if (state === 'lp_timed' && !isDone(step)) return standingOf('Coming soon');
  if (awaitsFeedback(step)) return { text: 'FEEDBACK_OWED', look: 'wait' };
  const standing = standingOf(isPath(step) ? statusAt(step.ModuleScore || -1) : step.ModuleStatus);
  // A step may ask for less than its course, test or class does.
  if (isDone(step)) return standing.isDone ? standing : standingOf('Completed');
  if (isOver(step)) return { text: 'ENDED', look: 'wait' };
  if (['expired', 'comingsoon'].includes(availability)) return standingOf(availability);
  return state === 'lp_locked' ? standingOf('Locked') : standing;
}

/** Why a step can't be opened now, and what opens it; empty for one that can, or is done. */
export function reasonOf(step: StepDetails): string {
  const availability = (step.Availability ?? '').toUpperCase();
  if (step.expiryFlag) return 'PATHEXPIREDSTATUSDEFINITION';
  if (step.IsTemporaryLock) return 'ISTEMPORARYLOCKTEXTSTATUSDEFINITION';
  if (isDone(step)) return '';
  if (readWord(step.ModuleStatus) === 'underevaluation') return 'TEST_HANDED_IN';
  // Mostly the learner has no attempt left.
  if (step.Step === 'ASSESSMENT' && availability === 'LOCKED') return 'ASSESSMENT_LOCKED';
  if (['LOCKED', 'EXPIRED', 'COMING SOON'].includes(availability)) {
    return `${availability}STATUSDEFINITION`;
  }
  if (step.linearActive || step.stepActive) return '';
  return step.AboveAllCompleted ? 'STEP_AFTER_ALL' : 'STEP_AFTER_OTHERS';
}

/** What the button says that opens the step; empty for a step without one. */
export function actionOf(step: StepDetails): string {
  if (!canLaunch(step)) return '';
  // These have pages of their own: on that of a class, people enrol and find their way.
  if (step.Step === 'TMS' || isPath(step)) return step.linearActive ? 'GO_TO_STEP' : 'OPEN';
  const { isBegun, isOver } = standingOf(step.ModuleStatus);
  if (step.Step === 'ASSESSMENT' && isOver) return 'TAKE_AGAIN';
  if (isDone(step)) return 'OPEN_AGAIN';
  return isBegun ? 'CONTINUE' : 'START';
}
