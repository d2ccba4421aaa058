import { isCompletedOrPassed, isFailed, isPassed } from '@/wire/course-runs';

/** How a course or a step stands for the learner. */
export interface Standing {
  status: unknown;
  /** "-", empty or missing without one. */
  score: unknown;
  attempts: unknown;
  completedOn: unknown;
}

/** What a run has brought. */
export interface RunResult {
  status: string | null;
  /** Undefined when the content has set none. */
  score: string | undefined;
}

/** What a run makes of it. */
export interface RolledUp extends Standing {
  status: string;
  completedOn: string;
  /** "Passed", "Failed", or "-" without a score. */
  assessment: string;
  /** The status as rows for the server have it. */
  word: string;
}

const isMissing = (value: unknown) => ['', '-', 'null', 'undefined'].includes(String(value ?? ''));

/** Whoever has completed a course keeps that, and the best score; each run with a score is an attempt. */
export function rollUp(
  stood: Standing,
  { status, score }: RunResult,
  unfinished: string,
  now: string,
): RolledUp {
  const wasDone = isCompletedOrPassed(stood.status);
  const isDone = wasDone || isCompletedOrPassed(status);
  const hasPassed = isPassed(status) || (wasDone && isFailed(status));
  const standing = {
    status: isDone ? 'Completed' : unfinished,
    word: isDone ? (hasPassed ? 'Passed' : 'Completed') : isFailed(status) ? 'Failed' : unfinished,
    completedOn: wasDone ? String(stood.completedOn ?? '') : isDone ? now : '',
  };
  if (score === undefined) {
    return { ...standing, score: stood.score, attempts: stood.attempts, assessment: '-' };
  }
  const isBest = isMissing(stood.score) || Number(stood.score) < Number(score);
  return {
    ...standing,
    score: isBest ? score : stood.score,
    attempts: (Number(stood.attempts) || 0) + 1,
    assessment: isPassed(status) ? 'Passed' : 'Failed',
  };
}
