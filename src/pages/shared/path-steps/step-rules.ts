import { isSame, readText, readWord, rowsOf } from '@/wire/answers';
import { standingOf } from '@/wire/statuses';
import type { Id } from '@/core/learning/courses/course-record';

/** The kinds of step that have a page of their own; a "TMS" step is a class. */
const stepKinds = ['ELEARNING', 'ASSESSMENT', 'TMS'] as const;
export type StepKind = (typeof stepKinds)[number];

/** The others have nothing to open, and hold nobody up. */
export const hasPage = ({ LP_STEP }: Pick<StepRow, 'LP_STEP'>): boolean =>
  stepKinds.some((kind) => kind === readText(LP_STEP).toUpperCase());

/** A step of a learning path as the server sends it. */
export interface StepRow {
  /** A `StepKind`. */
  LP_STEP: string;
  LP_STEP_NO: number | string;
  /** What completes the step, such as "COMPLETED". */
  CONDITION: string | null;
  /** The course or assessment of the step, and its topic. */
  LP_COURSEID: Id;
  LP_CATEGORYID: Id;
  LP_BATCHID: Id;
  /** JSON text of a list of `StepRecord`. */
  StepDetails: string | null;
}

/** What the learner has done in a step; a class has a record for each session. */
export interface StepRecord {
  Course_Name?: string;
  Course_Status?: string | null;
  CourseCompletion_Date?: string | null;
  Assessment_Status?: string | null;
  Assesment_Date?: string | null;
  Attended?: string | null;
  TrainingClosureDate?: string | null;
  Availability?: string | null;
}

type Step = Omit<StepRow, 'StepDetails'>;

export type StageClass = 'completed_stages' | 'LPactive_stage' | '';

export interface PathStep extends Step {
  stepCSS: StageClass;
}

export interface PathSteps {
  steps: PathStep[];
  /** Where the page's own step stands among them; -1 when it doesn't. */
  currentStepNo: number;
  isCurrentDone: boolean;
  /** The number of the step to do next; after the last one when all are done. */
  bubblePosition: number;
  learningPathCompleteDate: string;
}

/** Where a step opens, of those that have a page. A class is named by its batch; ids stand `sealed` in addresses. */
export function pageOfStep(
  kind: string,
  topicId: Id,
  id: Id,
  sealed: (id: string) => string,
): string[] | undefined {
  const [topic, step] = [sealed(String(topicId)), sealed(String(id))];
  const pages: Record<string, string[] | undefined> = {
    ELEARNING: ['/elearn', 'courses', topic, 'details', step],
    ASSESSMENT: ['/assess', 'assesslist', topic, 'assessdetails', step],
    TMS: ['/classroomtraining', 'agenda', step, sealed('USER')],
  };
  return pages[kind];
}

/** The condition can name several statuses. Whoever has none has done nothing. */
export function checkIfStepAlreadyCompleted(condition: unknown, status: unknown): boolean {
  const is = readWord(status);
  return standingOf(is).isEnough || (!!is && readWord(condition).includes(is));
}

/** A description can hold signs that break the JSON around it, and nobody reads it here. */
export function readStepDetails(text: string | null): StepRecord[] {
  const safe = (text ?? '[]').replace(
    /("Description"\s*:\s*").*?("\s*,\s*"Course_Keyword")/gs,
    '$1$2',
  );
  try {
    return rowsOf(JSON.parse(safe));
  } catch {
    return [];
  }
}

export function isRowDone({ LP_STEP, CONDITION }: Step, [first]: StepRecord[]): boolean {
  switch (readText(LP_STEP).toUpperCase()) {
    case 'ASSESSMENT':
      return checkIfStepAlreadyCompleted(CONDITION, first?.Assessment_Status);
    case 'TMS': {
      const eitherWay = readWord(CONDITION).includes('absent/present');
      return checkIfStepAlreadyCompleted(eitherWay ? '0,1' : '1', first?.Attended);
    }
    default:
      return checkIfStepAlreadyCompleted(CONDITION, first?.Course_Status);
  }
}

/** A course and an assessment can have the same id. */
function isOwn(row: Step, kind: StepKind, id: Id): boolean {
  const isOfKind = readText(row.LP_STEP).toUpperCase() === kind;
  return isOfKind && isSame(kind === 'TMS' ? row.LP_BATCHID : row.LP_COURSEID, id);
}

const completionDate = (records: StepRecord[]): string | null | undefined =>
  records[0]?.CourseCompletion_Date ??
  records[0]?.Assesment_Date ??
  records.at(-1)?.TrainingClosureDate;

/** The stages of the bar: done, the one to do next, and those after it. `kind` and `id` name the page's. */
export function pathSteps(rows: StepRow[], kind: StepKind, id: Id): PathSteps {
  const result: PathSteps = {
    steps: [],
    currentStepNo: -1,
    isCurrentDone: false,
    bubblePosition: rows.length + 1,
    learningPathCompleteDate: '',
  };
  let hasActive = false;
  let stepCSS: StageClass = '';
  rows.forEach(({ StepDetails, ...row }, index) => {
    const records = readStepDetails(StepDetails);
    const isStepDone = isRowDone(row, records);
    // A step without a page stands as the one before it, and is nobody's next one.
    if (hasPage(row)) {
      stepCSS = isStepDone ? 'completed_stages' : hasActive ? '' : 'LPactive_stage';
      if (stepCSS === 'LPactive_stage') {
        hasActive = true;
        result.bubblePosition = Number(row.LP_STEP_NO);
      }
      result.learningPathCompleteDate = completionDate(records) ?? result.learningPathCompleteDate;
    }
    if (isOwn(row, kind, id)) {
      result.currentStepNo = index;
      result.isCurrentDone = isStepDone && records.length > 0;
    }
    result.steps.push({ ...row, stepCSS });
  });
  return result;
}
