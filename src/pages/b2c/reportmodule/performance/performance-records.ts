import type { Row } from '../report-records';

/** The rows of all reports on courses, assessments and classes come in one list. */
export interface PerformanceReportRow extends Row {
  /** The report that the row belongs to. 6: the numbers of the first report, in `ELEARN`. */
  TableFlag: number | string;
  /** The course, assessment or class. */
  Ref_Id?: number | string;
  Name?: string;
  Date?: string;
  /** '', null and "NaN": none. */
  Score?: string | null;
  Ref_UserId?: number | string;
  Attended?: 'Present' | 'Absent' | 'No Response' | '';
  /** JSON text. */
  ELEARN?: string;
}

export interface LearningPathReportRow extends Row {
  LearningPathStatus: 'Completed' | 'In Progress' | 'Not Started';
}

export interface AssessmentCompletionRow extends Row {
  AssessmentStatus: 'Passed' | 'Failed';
}
