import { readDay, readFlag, readText, readWord } from '@/wire/answers';
import { standingOf } from '@/wire/statuses';

/** What tells whether a step of a learning path is done, in the server's words or as pages have read it. */
export interface AnyStep {
  Step?: unknown;
  /** What completes the step: words, several of them with commas; for a path a percentage. */
  Condition?: unknown;
  ModuleStatus?: unknown;
  ModuleScore?: unknown;
  ModuleExpiry?: unknown;
  Availability?: unknown;
  FeedBack?: unknown;
  FeedBackID?: unknown;
  skip_If_Expire?: unknown;
  skip_If_Locked?: unknown;
}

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

export const counts = ({ Step }: AnyStep): boolean =>
  !newLIItems.some((kind) => kind === upper(Step));
export const isPath = ({ Step }: AnyStep): boolean => upper(Step) === 'LEARNINGPATH';

/** A path inside the path is done from the percentage on that the step's condition names, else when all is. */
export function reachesCondition({ Condition, ModuleScore }: AnyStep): boolean {
  const asked = parseFloat(readText(Condition));
  return (Number.isNaN(asked) ? 100 : asked) <= Number(ModuleScore);
}

/** An editor may have added one just now: until somebody begins with it, it is not done. */
export const isTask = ({ Step }: AnyStep): boolean =>
  ['ELEARNING', 'ASSESSMENT'].includes(upper(Step));

/** A step that has no status, or asks for none, is nobody's to do: it counts as done. */
export const isDoneUnasked = (step: AnyStep): boolean =>
  !isTask(step) || standingOf(step.ModuleStatus).isBegun;

function meets(asked: string, is: string): boolean {
  if (!is) return false;
  if (asked.includes(is) || asked.includes('notstarted')) return true;
  return asked.includes('feedbacksubmitted') ? is === 'submitted' : standingOf(is).isEnough;
}

/** Whether a step meets its condition. This is what counts toward the path's percentage. */
export function chkStepCompleted(step: AnyStep): boolean {
  if (readFlag(step.skip_If_Expire) && readDay(step.ModuleExpiry)) return true;
  if (readFlag(step.skip_If_Locked) && upper(step.Availability) === 'LOCKED') return true;
  if (isPath(step)) return reachesCondition(step);
  const condition = readWord(step.Condition);
  if (condition.includes('feedback')) {
    const given = step.FeedBack === true ? 'submitted' : readWord(step.FeedBack);
    if (Number(step.FeedBackID) > 0) return meets(condition, given);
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
