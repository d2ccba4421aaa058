import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import type { TestRow } from '@/core/learning/test-standing';

/** An assessment as the server lists it, with the learner's standing; one row for each of its topics. */
export interface AssessmentRow extends TestRow {
  id: Id;
  Topic_ID: Id;
  name: string;
  description?: string | null;
  /** "Blended", or "adlp" for one that drives a learning path. */
  type: string;
  availability: string;
  /** Sorts as text. */
  startDate?: string | null;
  dueDateTime?: string | null;
  /** "dd/mm/yyyy" of the last result. */
  Date?: string | null;
  percentage: number | string;
  score?: number | string | null;
  /** These two come as host and path, without a scheme. */
  downloadURL?: string | null;
  thumbnailURL?: string | null;
  /** What the learner said about the missed last day; "-" for nothing. */
  expiry_Comment?: string | null;
  /** The learning paths that lead through it, each with "," behind it. */
  LearningPathIDs?: string | null;
  /** "YES" or "NO". */
  IsEnrolled?: string;
  /** What the assessment itself says, on its own page only. */
  questionCount?: number;
  /** Minutes. */
  duration?: number;
  /** Percent. */
  passingScore?: number;
}

export interface AssessmentData {
  topics: TopicRecord[];
  assessmentList: AssessmentRow[];
}
