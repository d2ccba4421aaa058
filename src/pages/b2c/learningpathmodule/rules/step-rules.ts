import { readDay, readFlag, readText, readWord } from '@/wire/answers';
import { standingOf } from '@/wire/statuses';
import { documentsOf, nestedSteps, type StepDetails } from './path-records';

/** Kinds that never count toward a percentage. */
export const newLIItems = [
  'MILESTONE',
  'ATTENDANCE',
  'INFO',
  'SCORECARD',
  'FEEDBACK',
  'TOLLGATE',
] as const;

const upper = (text: unknown): string => readText(text).toUpperCase();

export const counts = ({ Step }: StepDetails): boolean => !newLIItems.some((kind) => kind === Step);
export const isPath = ({ Step }: StepDetails): boolean => upper(Step) === 'LEARNINGPATH';
export const isLaunchable = ({ Availability }: StepDetails): boolean =>
  upper(Availability) === 'LAUNCH';

const isReached = ({ linearActive, stepActive }: StepDetails): boolean =>
  !!(linearActive || stepActive);

/** A path inside the path is done from the percentage on that the step's condition names, else when all is. */
export function reachesCondition({ Condition, ModuleScore }: StepDetails): boolean {
  const asked = parseFloat(readText(Condition));
  return (Number.isNaN(asked) ? 100 : asked) <= Number(ModuleScore);
}

/** An editor may have added one just now: until somebody begins with it, it is not done. */
const isTask = ({ Step }: StepDetails): boolean =>
  ['ELEARNING', 'ASSESSMENT'].includes(upper(Step));

/** A step that has no status, or asks for none, is nobody's to do: it counts as done. */
export const isDoneUnasked = (step: StepDetails): boolean =>
  !isTask(step) || standingOf(step.ModuleStatus).isBegun;

function meets(asked: string, is: string): boolean {
  if (!is) return false;
  if (asked.includes(is) || asked.includes('notstarted')) return true;
  return asked.includes('feedbacksubmitted') ? is === 'submitted' : standingOf(is).isEnough;
}

/** Whether a step meets its condition. This is what counts toward the path's percentage. */
export function chkStepCompleted(step: StepDetails): boolean {
  if (step.skip_If_Expire && readDay(step.ModuleExpiry)) return true;
  if (step.skip_If_Locked && upper(step.Availability) === 'LOCKED') return true;
  if (isPath(step)) return reachesCondition(step);
  const condition = readWord(step.Condition);
  if (condition.includes('feedback')) {
    if (Number(step.FeedBackID) > 0) return meets(condition, readWord(step.FeedBack));
    // Without a form there is only the course or the test itself to do.
    if (!isTask(step)) return true;
  }
  const asked = condition
    .split(',')
    .filter((word) => !word.includes('feedback'))
    .join();
  const is = readWord(step.ModuleStatus);
  return asked && is ? meets(asked, is) : isDoneUnasked(step);
}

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

/** Courses, assessments and classes open from the page, when it is their turn. The other kinds have places of their own. */
export function canLaunch(step: StepDetails): boolean {
  const isNested = !!step.parentLPID;
  return (
    ['ELEARNING', 'ASSESSMENT', 'TMS'].includes(upper(step.Step)) &&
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
  const next = steps.find((step) => step.linearActive && !step.isStepCompleted);
  return next ? [next, ...nextSteps(nestedSteps(next))] : [];
}
