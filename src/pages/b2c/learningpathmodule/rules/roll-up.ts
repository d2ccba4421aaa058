import type { Id } from '@/core/learning/courses/course-record';
import { isExpired } from '@/core/learning/paths/path-end';
import {
  chkStepCompleted,
  counts,
  isPath,
  reachesCondition,
} from '@/core/learning/paths/step-completion';
import { readFlag } from '@/wire/answers';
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
 * Works out which steps are done and which may be opened, and how far the path and those inside it
 * have come. The tree itself takes the results; call it whenever a part of the tree has been read.
 */
export function processLpDetails(path: LPWithCourseDetails, percent: number): RollUp {
  const steps = path.StepDetails;
  const risen = new Map<string, StatusPost>();
  const result = { percent, posts: [] as StatusPost[] };
  if (steps.length === 0) return result;
  // What is done today must not complete a path that has ended.
  const hasEnded = isExpired(path.ExpiryDate);
  const post = (one: StatusPost) => {
    if (hasEnded) return;
    if (readFlag(path.IsEnrolled)) risen.set(String(one.learningPathId), one);
    else result.percent = 0;
  };

  completeSteps(steps, 0, post);
  activateByShare(steps, result.percent);
  for (const step of steps) if (isPath(step)) recount(step, post);

  const counted = steps.filter(counts);
  const percentage = Math.round((counted.filter(chkStepCompleted).length / counted.length) * 100);
  if (result.percent < percentage && !hasEnded) {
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
    step.isStepCompleted = isPath(step)
      ? reachesCondition(step)
      : chkStepCompleted(step) && isInOrder;
    const nested = nestedSteps(step);
    if (nested.length === 0) return;
    const done = completeSteps(nested, step.Ref_LearningPath_ID ?? 0, post);
    const share = (done / nested.length) * 100;
    step.StageCompleted = stage(done, nested.length);
    if (Number(step.ModuleScore) < share) {
      step.ModuleScore = share;
      post(nestedPost(step, share));
    }
    activateByShare(nested, Math.round(share));
  });
  return steps.filter(({ isStepCompleted }) => isStepCompleted).length;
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

const allStrictlyDone = (steps: StepDetails[], before: number): boolean =>
  steps.slice(0, before).every((step) => chkLICompleted(step) || !holdsUp(step));

/** Counts a path inside the path once more, by the kinds that count and without regard to order. */
function recount(step: StepDetails, post: (one: StatusPost) => void): void {
  const nested = nestedSteps(step);
  if (reachesCondition(step)) {
    step.isStepCompleted = true;
    return;
  }
  if (nested.length === 0) return;
  for (const one of nested) if (isPath(one)) recount(one, post);
  const counted = nested.filter(counts);
  const done = counted.filter(chkStepCompleted).length;
  const share = (done / counted.length) * 100;
  step.StageCompleted = stage(done, counted.length);
  if (!(Number(step.ModuleScore) < share)) return;
  step.ModuleScore = share;
  if (!reachesCondition(step)) return;
  step.isStepCompleted = true;
  post(nestedPost(step, share));
}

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
