import type { Id } from '@/core/learning/courses/course-record';
import type { GivenOption } from '@/core/learning/feedback/ratings';
import {
  hasPage,
  isRowDone,
  readStepDetails,
  type StepRecord,
  type StepRow,
} from '@/pages/shared/path-steps/path-steps.exports';
import { isExpired } from '@/core/learning/paths/path-end';
import { counts } from '@/core/learning/paths/step-completion';
import { standingOf } from '@/core/learning/standing';
import { readDay, readText, readWord } from '@/wire/answers';
import type { StepDetails } from '../rules/path-records';
import { givesCertificate, percentOf } from '../rules/read-path';
import { countedStep } from '../rules/roll-up';

/** A step as the flat record of a path has it. The first one also carries the path's own fields. */
export interface FlatRow extends StepRow {
  CompletionDate?: string | null;
  /** The learner's own rating of the path, and what can be given. */
  Rating?: Id | null;
  RatingOption?: GivenOption[] | null;
  /** Not 0: the path gives certificates. */
  ISCERTIFICATE?: number | string | null;
  LearningPath_Name?: string;
  Description?: string | null;
  ExpiryDate?: string | null;
  IsEnrolled?: string | null;
  IsManagerApprove?: string | null;
  Percentage?: number | string | null;
  Ref_FF_ID?: Id | null;
}

export interface TimelineStep extends StepDetails {
  /** The topic that the step's page lies in. */
  topicId: Id;
}

export interface Timeline {
  steps: TimelineStep[];
  percent: number;
  isExpired: boolean;
  endsOn: Date | null;
  completedOn: Date | null;
  /** Of the path itself, once it is done. */
  hasCertificate: boolean;
}

const isPresent = (sessions: StepRecord[]): boolean =>
  sessions.length > 0 && sessions.every(({ Attended }) => Number(Attended) === 1);

function standing(kind: string, records: StepRecord[]): [status: string, date: string] {
  const [first] = records;
  switch (kind) {
    case 'ASSESSMENT':
      return [first?.Assessment_Status ?? '', first?.Assesment_Date ?? ''];
    case 'TMS': {
      const isThere = isPresent(records);
      return [isThere ? 'Present' : 'Not Attended', records.at(-1)?.TrainingClosureDate ?? ''];
    }
    default:
      return [first?.Course_Status ?? '', first?.CourseCompletion_Date ?? ''];
  }
}

/**
 * The classes by which organisations' style sheets know a step: its side, and how far the learner is. `at` counts
 * the steps with a page; the others look like the one before them.
 */
function stepClass(at: number, number: number, next: number, hasEnded: boolean): string {
  if (at < 0) return '';
  const item = 'm-timeline-1__item';
  const side = `${item} ${item}--${at % 2 === 0 ? 'right' : 'left'}`;
  if (at === 0 && hasEnded && number === next) return `${side} grey_box`;
  const place = !next || number < next ? 'blue_box' : number === next ? 'purple_box' : 'grey_box';
  return `${side} ${place}${at === 0 && !hasEnded ? ` ${item}--first` : ''}`;
}

/** Steps lie open up to the one to do next, which the path's percentage tells. It is one that has a page. */
export function timelineOf(rows: readonly FlatRow[], today?: Date): Timeline {
  const [head] = rows;
  const hasEnded = isExpired(head?.ExpiryDate, today);
  const percent = Math.max(0, percentOf(head ?? {}));
  // Nobody may have to wait behind what they have done, however little the path counts for it.
  const isReached = (row: FlatRow) =>
    Math.floor((Number(row.LP_STEP_NO) / rows.length) * 100) <= percent ||
    isRowDone(row, readStepDetails(row.StepDetails));
  /** The number of the step to do next; 0 when the path is done. */
  const bubblePosition = Number(
    rows.find((row) => hasPage(row) && !isReached(row))?.LP_STEP_NO ?? 0,
  );

  const undone = rows.findIndex(
    (row) => hasPage(row) && !isRowDone(row, readStepDetails(row.StepDetails)),
  );

  const steps = rows.map((row, index): TimelineStep => {
    const kind = readText(row.LP_STEP).toUpperCase();
    const records = readStepDetails(row.StepDetails);
    const [ModuleStatus, CompletionDate] = standing(kind, records);
    const number = Number(row.LP_STEP_NO);
    const opening = rows.slice(0, index + 1).filter(hasPage);
    const step: TimelineStep = {
      StepNo: number,
      Step: kind,
      Condition: row.CONDITION,
      ModuleID: kind === 'TMS' ? row.LP_BATCHID : row.LP_COURSEID,
      topicId: row.LP_CATEGORYID,
      AssignmentID: 0,
      ModuleName: readText(records[0]?.Course_Name),
      ModuleType: null,
      ModuleStatus,
      ModuleScore: null,
      StageCompleted: null,
      Availability: readText(records[0]?.Availability),
      CompletionDate,
      SessionEndDateTime: kind === 'TMS' ? CompletionDate : null,
      // Only of courses is the name known that it bears.
      IsCertificate: !!records[0]?.Course_Name && givesCertificate(row.ISCERTIFICATE),
      Ref_LearningPath_ID: 0,
      IsEnrolled: 'YES',
      expiryFlag: hasEnded,
      stepCSS: stepClass(
        opening.length - 1,
        Number(opening.at(-1)?.LP_STEP_NO),
        bubblePosition,
        hasEnded,
      ),
      linearActive: number === bubblePosition,
      stepActive: bubblePosition === 0 || number <= bubblePosition,
    };
    const counted = countedStep(step, head ?? {});
    return {
      ...counted,
      // A milestone says that all before it is done.
      isStepCompleted:
        kind === 'TMS'
          ? counted.ModuleStatus === 'Present'
          : !counts(step) && (undone < 0 || index < undone),
    };
  });
  const gives = rows.some(({ ISCERTIFICATE }) => givesCertificate(ISCERTIFICATE));
  const completedOn = readDay(rows.at(-1)?.CompletionDate);
  return {
    steps,
    percent,
    isExpired: hasEnded,
    endsOn: readDay(head?.ExpiryDate),
    completedOn,
    hasCertificate: gives && percent >= 100 && !!completedOn,
  };
}

/** A step of the timeline opens on the page of its kind. */
export const opensPage = ({ Step, Availability, expiryFlag, stepActive }: TimelineStep): boolean =>
  ['ELEARNING', 'ASSESSMENT', 'TMS'].includes(Step) &&
  Availability?.toUpperCase() === 'LAUNCH' &&
  !!stepActive &&
  !expiryFlag;

/** What isn't a status of its own. */
const conditions: Record<string, string> = {
  failed: 'FAILED',
  'failed/passed': 'FAILED/PASSED',
  'absent/present': 'ABSENT/PRESENT',
  incompletefeedback: 'INCOMPLETEFEEDBACK',
  completefeedback: 'COMPLETEFEEDBACK',
  feedbacksubmitted: 'FEEDBACKSUBMITTED',
  feedbackpending: 'FEEDBACKPENDING',
};

/** What completes a step: translation keys, or the server's own words. */
export const getColsureString = (condition: string | null): string[] =>
  (condition ?? '')
    .split(',')
    .filter((word) => word.trim())
    .map((word) => conditions[readWord(word)] ?? standingOf(word).text);
