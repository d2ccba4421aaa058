import type { StepDetails } from '../rules/path-records';
import {
  canLaunch,
  counts,
  getCardLPParams,
  getParentClass,
  isPath,
  type StepState,
} from '../rules/step-rules';

/** What a kind of step is called, its sign, and for what opens elsewhere, who completes it and how. */
interface Kind {
  text: string;
  icon: string;
  how?: string;
}

const kinds: Record<string, Kind> = {
  ELEARNING: { text: 'COURSE', icon: 'elearn' },
  ASSESSMENT: { text: 'TEST', icon: 'assess' },
  TMS: { text: 'CLASS', icon: 'classroom_training', how: 'STEP_CLASS_TEXT' },
  LIBRARY: { text: 'DOCUMENT', icon: 'library', how: 'STEP_DOCUMENT_TEXT' },
  SURVEY: { text: 'SURVEY', icon: 'survey', how: 'STEP_SURVEY_TEXT' },
  ASSIGNMENT: { text: 'ASSIGNMENT', icon: 'assignment', how: 'STEP_ASSIGNMENT_TEXT' },
  LEARNINGPATH: { text: 'LEARNINGPATH_ONE', icon: 'lp_moduleicon' },
  MILESTONE: { text: 'MILESTONE', icon: 'lp_moduleicon' },
};

export const kindOf = ({ Step }: StepDetails): Kind =>
  kinds[Step.toUpperCase().trim()] ?? { text: 'STEP', icon: 'lp_moduleicon' };

export interface Standing {
  /** A translation key. */
  text: string;
  look: '' | 'good' | 'now' | 'wait' | 'bad';
}

const closed: Partial<Record<StepState, Standing>> = {
  lp_step_expired: { text: 'EXPIRED', look: 'bad' },
  lp_temp_locked: { text: 'ISTEMPORARYLOCKTEXT', look: 'wait' },
  lp_timed: { text: 'COMING SOON', look: 'wait' },
};

const doneWords: Record<string, string> = {
  ASSESSMENT: 'PASSED',
  TMS: 'PRESENT',
  LIBRARY: 'VIEWED',
};

export const isDone = (step: StepDetails): boolean =>
  counts(step) ? getParentClass(step) === 'blue_box' : !!step.isStepCompleted;

/** How the step stands, in a word. Null for a mark on the way that nobody works at. */
export function standingOf(step: StepDetails): Standing | null {
  if (!counts(step)) return isDone(step) ? { text: 'REACHED', look: 'good' } : null;
  const state = getCardLPParams(step);
  const availability = (step.Availability ?? '').toUpperCase();
  if (closed[state]) return closed[state];
  if (isDone(step)) return { text: doneWords[step.Step] ?? 'COMPLETED', look: 'good' };
  if (availability === 'EXPIRED') return { text: 'EXPIRED', look: 'bad' };
  if (availability === 'COMING SOON') return { text: 'COMING SOON', look: 'wait' };
  if (state === 'lp_locked') return { text: 'LOCKED', look: '' };
  const status = (step.ModuleStatus ?? '').replaceAll(' ', '').toUpperCase();
  const isPathBegun = isPath(step) && Number(step.ModuleScore) > 0;
  if (status === 'INPROGRESS' || isPathBegun) return { text: 'INPROGRESS', look: 'now' };
  if (status === 'FAILED') return { text: 'FAILED', look: 'bad' };
  return { text: 'NOTSTARTED', look: '' };
}

/** Why a step can't be opened now, and what opens it; empty for one that can, or is done. */
export function reasonOf(step: StepDetails): string {
  const availability = (step.Availability ?? '').toUpperCase();
  if (step.expiryFlag) return 'PATHEXPIREDSTATUSDEFINITION';
  if (step.IsTemporaryLock) return 'ISTEMPORARYLOCKTEXTSTATUSDEFINITION';
  if (isDone(step)) return '';
  if (['LOCKED', 'EXPIRED', 'COMING SOON'].includes(availability)) {
    return `${availability}STATUSDEFINITION`;
  }
  if (step.linearActive || step.stepActive) return '';
  return step.AboveAllCompleted ? 'STEP_AFTER_ALL' : 'STEP_AFTER_OTHERS';
}

/** What the button says that opens the step; empty for a step without one. */
export function actionOf(step: StepDetails): string {
  if (!canLaunch(step) || isPath(step)) return '';
  if (isDone(step)) return 'OPEN_AGAIN';
  return /progress/i.test(step.ModuleStatus ?? '') ? 'CONTINUE' : 'START';
}
