import {
  counts,
  isDoneUnasked,
  isPath,
  reachesCondition,
} from '@/core/learning/paths/step-completion';
import { readFlag, readWord } from '@/wire/answers';
import type { LPWithCourseDetails, StepDetails } from '../rules/path-records';
import { percentOf } from '../rules/read-path';
import { countedStep, type RollUp } from '../rules/roll-up';
import { holdsUp } from '../rules/step-rules';

/** A step is done when its condition names the status that it has. */
export function isComplete(step: StepDetails): boolean {
  if (isPath(step)) return reachesCondition(step);
  const [is, asked] = [readWord(step.ModuleStatus), readWord(step.Condition)];
  return asked && is ? asked.includes(is) : isDoneUnasked(step);
}

/** The steps that are done, when the path's percentage is behind them. */
export function uncounted(path: LPWithCourseDetails) {
  const { IsEnrolled, Percentage, StepDetails } = path;
  const steps = StepDetails.filter(counts).map((step) => countedStep(step, path));
  const done = steps.filter(isComplete);
  const share = Math.round((done.length / steps.length) * 100);
  return readFlag(IsEnrolled) && share > Number(Percentage) ? done : [];
}

/** This player knows steps in one line, and neither locks nor documents. */
const unknown = {
  Availability: 'Launch',
  IsTemporaryLock: false,
  IsTimedStep: false,
  AboveAllCompleted: false,
  DocumentUrl: [],
  // A phone's files name a path here for every step.
  parentLPID: 0,
  level1StepDetails: [],
};

/**
 * Opens the first step and those that are done, or on a phone those that the path's percentage has reached.
 * Whoever is in the path also has the step in the place after as many as these are.
 */
export function openSteps(path: LPWithCourseDetails, isPhone: boolean): RollUp {
  const percent = percentOf(path);
  const steps = path.StepDetails;
  path.DocumentUrl = [];
  for (const step of steps) Object.assign(step, unknown);
  const isReached = (step: StepDetails) =>
    isPhone ? Math.floor((step.StepNo / steps.length) * 100) <= percent : isComplete(step);
  const open = steps.filter((step, at) => at === 0 || isReached(step));
  const further = steps[open.length];
  if (further && readFlag(path.IsEnrolled)) open.push(further);
  const current = steps.findIndex((step) => !isComplete(step) && holdsUp(step));

  steps.forEach((step, at) => {
    const place = current < 0 ? -1 : Math.sign(at - current);
    Object.assign(step, {
      // A milestone says that all before it is done.
      isStepCompleted: isComplete(step) && (counts(step) || place < 0),
      // Also where a later step was done first: the way through the path begins here.
      linearActive: place === 0,
      stepActive: open.includes(step),
      stepCSS: `m-timeline-1__item m-timeline-1__item--left ${colours[place + 1]}`,
    });
  });
  return { percent, posts: [] };
}

/** Before the current step, for it, and behind it. */
const colours = ['blue_box', 'purple_box', 'grey_box'];
