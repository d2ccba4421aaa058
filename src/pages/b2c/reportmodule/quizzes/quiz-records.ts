/*
 * Describes the rows that the server sends about quizzes and learning paths; these are types only,
 * so nothing is checked or converted at run time.
 */
import type { Row } from '../report-records';

/** A learning path whose steps are quizzes. */
export interface AssessDrivenLPRow {
  /**
   * May be a number or text, so compare it with `isSame`.
   */
  Ref_ADLP_ID: number | string;
  Name: string;
  /**
   * Null stands for a path without quizzes; `QuizReports` reads it as an empty list.
   */
  adlpQuiz: { ID: number | string; Name: string }[] | null;
}

export interface QuizRankingRow {
  UserName: string;
  QuizMarks: number | string | null;
  Rank: number | string;
  Region: string | null;
  Cluster: string | null;
  QuizAnswered: number | string;
  Percentage: number | string;
}

export interface UserMaster {
  MasterName: string;
  UserMaster: string;
}

/** Whatever the server knows of a learner; each field is a column. */
export interface LPIndividualRow extends Row {
  UserMasters?: UserMaster[] | null;
}

export interface QuizReportRow extends LPIndividualRow {
  AssessmentQuestions: number | string;
  PQuestionAnswered: number | string;
  PQuestionAnsweredCorrectly: number | string;
  /**
   * This list and the next may be missing or null, so check before going through them.
   */
  CategoryData?: { Category_Name: string; NoOfQuests: number; CategoryMarks: number }[] | null;
  ComplexityData?: { ComplexityName: string; NoOfQuests: number; ComplexityMarks: number }[] | null;
}
