import type { Id } from '@/core/learning/courses/course-record';
import { isExpired } from '@/core/learning/paths/path-end';
import {
  chkStepCompleted,
  counts,
  isPath,
  reachesCondition,
} from '@/core/learning/paths/step-completion';
import { readDay, readFlag } from '@/wire/answers';
import { type LPWithCourseDetails, nestedSteps, type StepDetails } from './path-records';
import { chkLICompleted, holdsUp, isLaunchable } from './step-rules';

/** What the server is to be told about a path, the page's own or one inside it. */
export interface StatusPost {
  assignmentId: Id | null;
  learningPathId: Id;
  percentage: number;
  status: 'InProgress' | 'Completed';
}

export interface RollUp {
  /** The path's percentage as the page shows it. */
  percent: number;
  /** One for each path that has risen. */
  posts: StatusPost[];
}

/**
 * A step as a path counts it: what was done up to the path's last day counts, whenever it is told, and what is done
 * later doesn't. A class is done on the day of its session, whenever the trainer notes who was there.
 */
export function countedStep<Step extends StepDetails>(
  step: Step,
  { ExpiryDate }: { ExpiryDate?: string | null },
): Step {
  const doneOn = readDay((step.Step === 'TMS' && step.SessionEndDateTime) || step.CompletionDate);
  const isAhead = !doneOn || doneOn > new Date();
  const isLate = !isAhead && isExpired(ExpiryDate, doneOn);
  return isLate ? { ...step, ModuleStatus: 'Expired', ModuleScore: 0, FeedBack: '' } : step;
}

/**
 * Works out which steps are done and which may be opened, and how far the path and those inside it
 * have come. The tree itself takes the results; call it whenever a part of the tree has been read.
 */
export function processLpDetails(path: LPWithCourseDetails, percent: number): RollUp {
  const steps = path.StepDetails;
  const risen = new Map<string, StatusPost>();
  const result = { percent, posts: [] as StatusPost[] };
  if (steps.length === 0) return result;
  const post = (one: StatusPost) => {
    if (readFlag(path.IsEnrolled)) risen.set(String(one.learningPathId), one);
    else result.percent = 0;
  };

  completeSteps(steps, 0, post);
  activateByShare(steps, result.percent);

  const counted = steps.filter(counts);
  const percentage = Math.round((counted.filter(chkStepCompleted).length / counted.length) * 100);
  if (result.percent < percentage) {
    path.Percentage = result.percent = percentage;
    if (percentage > 0) {
      post({
        assignmentId: path.AssignmentID,
        learningPathId: path.Ref_LearningPath_ID,
        percentage,
        status: percentage === 100 ? 'Completed' : 'InProgress',
      });
    }
  }
  stepActivePositionProcess(steps);
  return { ...result, posts: [...risen.values()] };
}

const stage = (done: number, all: number): string => `(${done} of ${all})`;
const isPassed = (step: StepDetails): boolean =>
  !!(step.IsTemporaryLock || step.isStepCompleted || !holdsUp(step));

/** Counts, from the innermost list outwards, the steps that are done in their order. */
function completeSteps(
  steps: StepDetails[],
  parentLPID: Id,
  post: (one: StatusPost) => void,
): number {
  steps.forEach((step, at) => {
    // What holds nobody up tells nothing of the steps before it.
    const before = steps.slice(0, at).filter(holdsUp);
    // A milestone says that all before it is done.
    const isInOrder = counts(step)
      ? !step.IsLinear || before.slice(-1).every(isPassed)
      : before.every(isPassed);
    step.parentLPID = parentLPID;
    countInside(step, post);
    step.isStepCompleted = isPath(step)
      ? reachesCondition(step)
      : chkStepCompleted(step) && isInOrder;
  });
  return steps.filter(({ isStepCompleted }) => isStepCompleted).length;
}

/**
 * Counts a path inside the path, before anything behind it is judged: in the order of its steps and, where that is
 * not enough, by the kinds that count, without regard to order.
 */
function countInside(step: StepDetails, post: (one: StatusPost) => void): void {
  const nested = nestedSteps(step);
  if (nested.length === 0) return;
  const done = completeSteps(nested, step.Ref_LearningPath_ID ?? 0, post);
  const share = (done / nested.length) * 100;
  activateByShare(nested, Math.round(share));
  step.StageCompleted = stage(done, nested.length);
  if (Number(step.ModuleScore) < share) {
    step.ModuleScore = share;
    post(nestedPost(step, share));
  }
  if (reachesCondition(step)) return;
  const counted = nested.filter(counts);
  const met = counted.filter(chkStepCompleted).length;
  const metShare = (met / counted.length) * 100;
  step.StageCompleted = stage(met, counted.length);
  if (!(Number(step.ModuleScore) < metShare)) return;
  step.ModuleScore = metShare;
  if (reachesCondition(step)) post(nestedPost(step, metShare));
}

const nestedPost = (step: StepDetails, percentage: number): StatusPost => ({
  assignmentId: step.AssignmentID,
  learningPathId: step.ModuleID,
  percentage,
  status: 'Completed',
});

/** Opens steps up to the share that is done, those without an order, and timed ones when it is time. */
function activateByShare(steps: StepDetails[], percent: number): void {
  steps.forEach((step, at) => {
    step.currentPercent = Math.trunc(((at + 1) / steps.length) * 100);
    step.stepActive =
      !step.IsLinear ||
      step.currentPercent <= percent ||
      (!!step.IsTimedStep && isLaunchable(step));
    if (step.AboveAllCompleted && !allStrictlyDone(steps, at)) step.stepActive = false;
  });
}

/** A milestone that is reached holds nobody up. */
const allStrictlyDone = (steps: StepDetails[], before: number): boolean =>
  steps
    .slice(0, before)
    .every((step) =>
      counts(step) ? chkLICompleted(step) || !holdsUp(step) : step.isStepCompleted,
    );

/** Finds the next step in the order, on every level. */
function stepActivePositionProcess(steps: StepDetails[]): void {
  steps.forEach((step, at) => {
    const before = steps.slice(0, at);
    const isReached = before.every(isPassed);
    activateLevelOne(step.level1StepDetails ?? [], isReached, !!step.IsLinear);
    step.linearActive = at === 0 || (isReached && !step.IsTemporaryLock);
    if (at > 0 && step.AboveAllCompleted) {
      step.linearActive = step.stepActive = allStrictlyDone(steps, at);
    }
    if (step.IsTemporaryLock) step.stepActive = false;
  });
}

function activateLevelOne(steps: StepDetails[], isReached: boolean, isLinear: boolean): void {
  steps.forEach((step, at) => {
    const isInOrder = step.AboveAllCompleted
      ? allStrictlyDone(steps, at)
      : steps.slice(0, at).every(isPassed);
    const isNext = at === 0 ? isReached || !isLinear : isReached && isInOrder;
    const isFree = !step.IsLinear || (!!step.IsTimedStep && isLaunchable(step));
    step.linearActive = isNext && !step.IsTemporaryLock;
    step.stepActive = (isNext || isFree) && !step.IsTemporaryLock;
    takeLockedPlace(steps, at);
    activateLevelTwo(step.level2StepDetails ?? []);
  });
}

function activateLevelTwo(steps: StepDetails[]): void {
  steps.forEach((step, at) => {
    const before = steps.slice(0, at).filter(holdsUp);
    step.linearActive = before.every(({ isStepCompleted }) => isStepCompleted);
    if (at > 0 && step.AboveAllCompleted) {
      step.linearActive = step.stepActive = allStrictlyDone(steps, at);
    }
    if (at > 0 && !steps[at - 1]!.stepActive) step.stepActive = false;
    if (step.IsTemporaryLock) step.stepActive = false;
    takeLockedPlace(steps, at);
  });
}

/** A locked step holds nobody up: the one after it takes its place in the order. */
function takeLockedPlace(steps: StepDetails[], at: number): void {
  const [step, before] = [steps[at]!, steps[at - 1]];
  if (!before?.IsTemporaryLock || step.IsTemporaryLock) return;
  if (step.AboveAllCompleted || step.linearActive) return;
  if (!steps.slice(0, at - 1).every(isPassed)) return;
  before.linearActive = false;
  step.linearActive = true;
}
