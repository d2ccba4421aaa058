import type { Id } from '@/core/learning/courses/course-record';

export interface QuizCategory {
  id: Id;
  name: string;
  /** The order of the categories. */
  sequence: number | string;
  categoryOrComplexity: 'Category' | 'Complexity';
  /** The percentage that the category's own questions must reach; 0 for none. */
  cutOff: number;
}

/** The settings of an assessment. Whatever else the server sends travels along. */
export interface QuizConfig {
  allowBack: boolean;
  allowReview: boolean;
  autoMove: boolean;
  /** The whole test's time: minutes as received, seconds in a running and in a saved quiz. */
  duration: number;
  pageSize: number;
  showPager?: boolean;
  shuffleQuestions: boolean;
  shuffleOptions: boolean;
  showClock: boolean;
  /** Percent. */
  passingScore: number;
  scoreDisplayType: string;
  attemptHistory?: AttemptHistoryEntry[];
  isShowReport: boolean;
  displayShowReport?: boolean;
  /** The questions come in their order: no jumps. */
  LinearMode: boolean;
  skipQuestions: boolean;
  /** The attempt is saved on the way and can go on later. */
  IsResume: boolean;
  /** "", "Immediate", "Delayed" or "NORESULT". */
  displayResultType: string;
  /** When a delayed result is released: ISO without a zone. */
  resultDateAndTime: string;
  /** "no" for one clock, "fixed" for the same time for each question, "question level" for its own. */
  TimeBaseAssessment: string;
  /** Seconds for each question. */
  assessmentQuestiontime: number;
  categoryGrouping: boolean;
  showCategory: boolean;
  showCategoryCutOff: boolean;
  showComplexity: boolean;
  categories: QuizCategory[];
  /** HTML, URI-encoded like the two feedback texts. */
  instruction: string;
  assessmentPassFeedBack: string;
  assessmentFailFeedBack: string;
  IsAudioMandatory: boolean;
}

export interface AttemptHistoryEntry {
  attemptId: number;
  score: number;
  Lock: boolean;
  attempt: number;
  status: string;
}

/** One option that lies on a matching question's target. */
export interface DroppedOption {
  selectedId: Id;
}

export interface QuizOption {
  id: Id;
  questionId: Id;
  /** HTML. */
  name: string;
  /** Matching questions leave it out on the side that is dropped. */
  isAnswer?: boolean;
  /** A matching question's target. */
  isLeft?: boolean;
  /** A picture, sound or film. */
  imgUrl?: string | null;
  attachment?: string | null;
  optionAttachName?: string | null;
  IsAllowDownload?: boolean;
  selected?: boolean;
  /** The typed text, a single choice's own id, or what lies on a target. */
  otherValue?: Id | DroppedOption[];
}

export interface QuizQuestion {
  id: Id;
  /** HTML. */
  name: string;
  questionTypeId: number;
  /** A picture, sound or film. */
  questionimage?: string | null;
  options: QuizOption[];
  /** False keeps the options in their order. */
  shuffleOptions?: boolean;
  /** Marks. */
  score: number;
  columnType?: unknown;
  attachment?: string | null;
  questionAttachName?: string | null;
  IsAllowDownload?: boolean;
  Question_minLength?: number | string | null;
  Question_maxLength?: number | string | null;
  /** Seconds. */
  Question_time?: number | string | null;
  categoryId?: Id;
  complexityId?: Id;
  isQuestionSeen: boolean;
  answered?: boolean;
  /** The learner wants to come back to it. */
  reviewRequired?: boolean;
  /** Its sound has yet to be heard to the end. */
  IsQAudioMandatory?: boolean;
}

export interface Quiz {
  id: Id;
  name: string;
  description?: string | null;
  /** Passing it gives a certificate. */
  IsCertificate: boolean | 0 | 1;
  config: QuizConfig;
  questions: QuizQuestion[];
}

export const QuestionType = { single: 1, multiple: 2, typed: 3, essay: 5, longEssay: 6 } as const;

const kinds: Partial<Record<number, 'choice' | 'typed' | 'essay'>> = {
  [QuestionType.single]: 'choice',
  [QuestionType.multiple]: 'choice',
  [QuestionType.typed]: 'typed',
  [QuestionType.essay]: 'essay',
  [QuestionType.longEssay]: 'essay',
};

/** How it is answered. Any other number is a matching question. */
export const kindOf = ({ questionTypeId }: QuizQuestion) => kinds[questionTypeId] ?? 'matching';

/** Free text, which a person has to read and mark. */
export const isSubjective = (question: QuizQuestion): boolean => kindOf(question) === 'essay';

/** The questions on the page that is shown. */
export interface Pager {
  /** The first one's place among all. */
  index: number;
  size: number;
  count: number;
}

/** A saved attempt, as the server keeps it. */
export interface QuizResumeRecord {
  pager: Pager;
  quiz: Quiz;
  /** Seconds, like `timeElapsed`. */
  durationRemain: number;
  timeElapsed: number;
}

export interface QuizAnswer {
  questionId: Id;
  answered: boolean;
  selectedOptionID: string;
  option: QuizOption[];
}

/** An attempt as the server hears of it, on the way and at the end. It reads the fields in this order. */
export interface AssessmentAttemptStatus {
  answers: QuizAnswer[];
  assessmentId: number;
  status: 'Completed' | 'Under evaluation';
  score: number;
  domainID: Id;
  /** "hh:mm:ss". */
  totalDuration: string;
  outOfMark: number;
  assessmenttype: 'objective' | 'subjective';
  categoryCutOff: string;
  submitStatus: '' | 'Timed Out';
  assignmentId?: Id;
}
