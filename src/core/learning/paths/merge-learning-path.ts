/** A learning path or one of its steps, with whatever fields the server gives it. */
export type PathRecord = Record<string, unknown> & { StepDetails?: PathRecord[] | null };

const isSet = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== false && value !== 0 && value !== '';
const isMissing = (value: unknown): boolean => value === undefined || value === null;

/**
 * Lays the learner's own record over the description of a learning path. The description tells which
 * fields and steps there are.
 */
export function mergeLearningPath(own: PathRecord, described: PathRecord): void {
  for (const key of Object.keys(described)) {
    if (!isSet(own[key])) continue;
    if (key === 'StepDetails') mergeSteps(own.StepDetails ?? [], described.StepDetails ?? []);
    else described[key] = own[key];
  }
}

function mergeSteps(ownSteps: PathRecord[], steps: PathRecord[]): void {
  for (const step of steps) {
    const own = ownSteps.find(({ StepNo }) => String(StepNo) === String(step['StepNo']));
    for (const key of own ? Object.keys(step) : []) {
      if (isSet(own![key]) || isMissing(step[key])) step[key] = own![key];
    }
    for (const key of ['Availability', 'ModuleStatus']) {
      if (!own || isMissing(step[key])) step[key] = '';
    }
  }
}
