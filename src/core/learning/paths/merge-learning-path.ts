/** A learning path or one of its steps, with whatever fields the server gives it. */
export type PathRecord = Record<string, unknown> & { StepDetails?: PathRecord[] | null };

const isSet = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== false && value !== 0 && value !== '';
const isMissing = (value: unknown): boolean => value === undefined || value === null;

/**
 * Lays the learner's own record over the description of a learning path. The description tells which
 * fields and steps there are.
 */
export function mergeLearningPath(ownPath: object, describedPath: object): void {
  const [own, described] = [ownPath, describedPath] as [PathRecord, PathRecord];
  for (const key of Object.keys(described)) {
    if (!isSet(own[key])) continue;
    if (key !== 'StepDetails') described[key] = own[key];
    else mergeSteps(own.StepDetails ?? [], described.StepDetails ?? []);
  }
}

function mergeSteps(ownSteps: PathRecord[], steps: PathRecord[]): void {
  for (const step of steps) {
    const own = ownSteps.find(({ StepNo }) => String(StepNo) === String(step['StepNo']));
    if (!own) {
      // An editor may have added it since.
      step['ModuleStatus'] = '';
      continue;
    }
    for (const key of Object.keys(step)) {
      if (isSet(own[key]) || isMissing(step[key])) step[key] = own[key];
    }
    step['Availability'] ??= '';
    step['ModuleStatus'] ??= '';
  }
}
