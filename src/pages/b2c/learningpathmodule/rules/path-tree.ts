import { isExpired } from '@/core/learning/paths/path-end';
import { isPath } from '@/core/learning/paths/step-completion';
import type { LPWithCourseDetails, StepDetails } from './path-records';
import { countedStep } from './roll-up';
import { isLaunchable } from './step-rules';

const isOpenWord = (availability: string | null | undefined): boolean =>
  availability === '' || availability === '-';

/** "2/5" as the page says it: "(2 of 5)". */
const stageText = (stage: string | null): string | null =>
  !stage || stage === '-' || stage.startsWith('(') ? stage : `(${stage.replaceAll('/', ' of ')})`;

/**
 * Puts the page's path together, from the server's records of it and of the paths inside it, by their
 * ids. Two levels of those show.
 */
export function pathTree(
  main: LPWithCourseDetails,
  inside: ReadonlyMap<string, LPWithCourseDetails>,
): LPWithCourseDetails {
  const path = { ...main, StepDetails: main.StepDetails.map((step) => ownStep(step, main)) };
  for (const step of path.StepDetails) {
    step.level1StepDetails = stepsInside(step, main, inside);
    for (const one of step.level1StepDetails ?? []) {
      one.level2StepDetails = stepsInside(one, main, inside);
    }
  }
  return path;
}

const commonFields = (list: LPWithCourseDetails, main: LPWithCourseDetails) => ({
  DocumentUrl: list.DocumentUrl ?? [],
  Ref_LearningPath_ID: list.Ref_LearningPath_ID,
  IsEnrolled: main.IsEnrolled,
  expiryFlag: isExpired(main.ExpiryDate),
});

function ownStep(step: StepDetails, main: LPWithCourseDetails): StepDetails {
  const Availability = isOpenWord(step.Availability) ? 'Launch' : step.Availability;
  return {
    ...countedStep(step, main),
    ...commonFields(main, main),
    StageCompleted: stageText(step.StageCompleted),
    Availability: step.IsTemporaryLock ? 'ISTEMPORARYLOCKTEXT' : Availability,
  };
}

/** The lock of a path inside the path and its time hold for all of its steps. */
function stepsInside(
  parent: StepDetails,
  main: LPWithCourseDetails,
  inside: ReadonlyMap<string, LPWithCourseDetails>,
): StepDetails[] | undefined {
  const list = isPath(parent) ? inside.get(String(parent.ModuleID)) : undefined;
  const waits = parent.IsTimedStep && !isLaunchable(parent);
  return list?.StepDetails.map((step) => ({
    ...countedStep(step, main),
    ...commonFields(list, main),
    StageCompleted: stageText(step.StageCompleted),
    IsTemporaryLock: parent.IsTemporaryLock,
    ...(waits && { IsTimedStep: parent.IsTimedStep, Availability: parent.Availability }),
  }));
}
