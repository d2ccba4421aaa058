import { chkStepCompleted, counts, isTask } from '@/core/learning/paths/step-completion';
import { readFlag, readText, readWord } from '@/wire/answers';
import { standingOf } from '@/wire/statuses';
import { documentsOf, nestedSteps, type StepDetails } from './path-records';

const upper = (text: unknown): string => readText(text).toUpperCase();

export const isLaunchable = ({ Availability }: StepDetails): boolean =>
  upper(Availability) === 'LAUNCH';

const isReached = ({ linearActive, stepActive }: StepDetails): boolean =>
  !!(linearActive || stepActive);

/** A document of the library has no page here: without one to open, nobody may have to wait behind it. */
export const holdsUp = (step: StepDetails): boolean =>
  upper(step.Step) !== 'LIBRARY' || documentsOf(step, step.StepNo).length > 0;

/** What alone counts as done of a kind of step, where all above must be, whatever their conditions. */
const doneStatuses: Record<string, string[]> = {
  ASSESSMENT: ['PASSED'],
  ELEARNING: ['PASSED', 'COMPLETED'],
  TMS: ['PRESENT'],
  LIBRARY: ['VIEWED'],
  ASSIGNMENT: ['PASSED'],
};

/** Strictly done, for steps that ask it of all above them. Kinds that don't count never are. */
export function chkLICompleted(step: StepDetails): boolean {
  if (step.Step === 'LEARNINGPATH') return Number(step.ModuleScore) === 100;
  if (step.Step === 'SURVEY') return chkStepCompleted(step);
  return doneStatuses[step.Step]?.includes(upper(step.ModuleStatus)) ?? false;
}

/** The card's own, plainer idea of a step that is done. It decides how the card looks, and no more. */
export function chkCardCompleted(step: StepDetails): boolean {
  const [is, asked] = [readWord(step.ModuleStatus), readWord(step.Condition)];
  if (!is) return !isTask(step);
  const { isBegun, isOver, isEnough } = standingOf(is);
  return asked.includes(is) || (isBegun && !isOver && asked.includes('notstarted')) || isEnough;
}

export type StepState =
  | ''
  | 'lp_locked'
  | 'lp_availablee'
  | 'lp_done'
  | 'lp_timed'
  | 'lp_temp_locked'
  | 'lp_step_expired';

/** The class that says how a step stands; organisations' style sheets know it by this name. */
export function getLPParams(step: StepDetails): StepState {
  if (step.expiryFlag || upper(step.Availability) === 'EXPIRED') return 'lp_step_expired';
  return stateWithin(step, chkStepCompleted);
}

/** The same on the step's card. */
export const getCardLPParams = (step: StepDetails): StepState =>
  step.expiryFlag ? 'lp_step_expired' : stateWithin(step, chkCardCompleted);

function stateWithin(step: StepDetails, isDone: (step: StepDetails) => boolean): StepState {
  if (step.IsTemporaryLock) return 'lp_temp_locked';
  if (step.IsTimedStep && !isLaunchable(step)) return 'lp_timed';
  if (isDone(step)) return 'lp_done';
  if (!isReached(step) || upper(step.Availability) === 'LOCKED') return 'lp_locked';
  return isLaunchable(step) ? 'lp_availablee' : '';
}

/** The colour of the card: done, next, or later. */
export function getParentClass(step: StepDetails): 'blue_box' | 'purple_box' | 'grey_box' {
  if (step.isStepCompleted || (counts(step) && chkCardCompleted(step))) return 'blue_box';
  return step.linearActive ? 'purple_box' : 'grey_box';
}

const isEnrolled = ({ IsEnrolled }: StepDetails): boolean => readFlag(IsEnrolled);

/** Courses, assessments, classes and paths open from the page, when it is their turn. The other kinds have places of their own. */
export function canLaunch(step: StepDetails): boolean {
  const isNested = !!step.parentLPID;
  return (
    ['ELEARNING', 'ASSESSMENT', 'TMS', 'LEARNINGPATH'].includes(upper(step.Step)) &&
    isReached(step) &&
    !step.IsTemporaryLock &&
    (isLaunchable(step) || (isNested && ['', '-'].includes(step.Availability ?? ''))) &&
    isEnrolled(step) &&
    !step.expiryFlag
  );
}

/** The first step takes the learner into the whole path. */
export function showLPEnrolledBtn(step: StepDetails, isPhone: boolean): boolean {
  return (
    !!step.IsEnrolled &&
    !isEnrolled(step) &&
    !step.parentLPID &&
    !(step.StepNo > 1) &&
    isLaunchable(step) &&
    isReached(step) &&
    (!isPhone || upper(step.Step) === 'ASSESSMENT' || !!step.IsMobileCompatible)
  );
}

/** The steps to do next, from the path's own down to the innermost list that is loaded. */
export function nextSteps(steps: StepDetails[]): StepDetails[] {
  const next = steps.find(
    (step) => step.linearActive && !step.isStepCompleted && !step.IsTemporaryLock && holdsUp(step),
  );
  return next ? [next, ...nextSteps(nestedSteps(next))] : [];
}
