import type { Id } from '@/core/learning/courses/course-record';
import type { GivenOption } from '@/core/learning/feedback/ratings';

/** A document that belongs to a step, or with `StepNo` 0 to the path itself. */
export interface ReferenceDocument {
  StepNo: number;
  /** 0 for a plain link. */
  DocumentID: number;
  /** An address, or a path of the organisation's site. */
  DocumentUrl: string;
}

/** One step of a learning path. */
export interface StepDetails {
  StepNo: number;
  /** "ELEARNING", "ASSESSMENT", "TMS", "LIBRARY", "SURVEY", "ASSIGNMENT", "LEARNINGPATH" and others. */
  Step: string;
  /** What completes the step: words, several of them with commas; for a path a percentage. */
  Condition: string | null;
  ModuleID: Id;
  AssignmentID: Id | null;
  ModuleName: string;
  /** "SCORM Course", "Video Course" and so on. */
  ModuleType: string | null;
  ModuleStatus: string | null;
  /** Of a path inside the path its percentage. */
  ModuleScore: number | string | null;
  /** "2/5", later "(2 of 5)"; "-" for none. */
  StageCompleted: string | null;
  Availability: string | null;
  IsLinear?: boolean;
  IsTimedStep?: boolean;
  IsTemporaryLock?: boolean;
  AboveAllCompleted?: boolean;
  skip_If_Expire?: boolean;
  skip_If_Locked?: boolean;
  ModuleExpiry?: string | null;
  FeedBack?: string | boolean | null;
  FeedBackID?: Id | null;
  IsCertificate?: boolean;
  CompletionDate?: string | null;
  ModuleDescription?: string | null;
  ModuleLaunchUrl?: string | null;
  ModuleStartFile?: string | null;
  ModuleDownloadUrl?: string | null;
  ModuleLaunchWidth?: number | string | null;
  ModuleLaunchHeight?: number | string | null;
  /** Minutes. */
  ModuleDuration?: number | string | null;
  ModuleOrientations?: string | null;
  SessionTimeSendByCourse?: unknown;
  IsMobileCompatible?: boolean;
  TrainingName?: string | null;
  SessionName?: string | null;
  SessionStartDateTime?: string | null;
  SessionEndDateTime?: string | null;

  // What the player adds.

  /** The documents of the path that the step stands in. */
  DocumentUrl?: ReferenceDocument[];
  /** The path that the step stands in, and for a nested one the path around that, else 0. */
  Ref_LearningPath_ID?: Id;
  parentLPID?: Id;
  /** Of the page's own path. */
  IsEnrolled?: string | null;
  expiryFlag?: boolean;
  /** The steps of a path inside the path, once loaded. */
  level1StepDetails?: StepDetails[];
  level2StepDetails?: StepDetails[];
  /** Done, as far as the order of the steps goes. */
  isStepCompleted?: boolean;
  /** The next one in the order. */
  linearActive?: boolean;
  /** May be opened by its place, its time or the steps above it. */
  stepActive?: boolean;
  /** Its place as a share of its list, in percent. */
  currentPercent?: number;
  /** The classes of its card, where the player says them. */
  stepCSS?: string;
}

/** A learning path with its steps. */
export interface LPWithCourseDetails {
  AssignmentID: Id | null;
  Ref_LearningPath_ID: Id;
  LearningPathName: string;
  Description: string | null;
  /** Below 0: not started. */
  Percentage: number | string;
  ExpiryDate: string | null;
  CompletionDate: string | null;
  IsEnrolled: string | null;
  IsManagerApprove: string | null;
  IsCertificate: number | boolean | null;
  IsBookmarked: string | null;
  Rating: number | null;
  RatingOption: GivenOption[] | null;
  Ref_FF_ID?: Id | null;
  DocumentUrl: ReferenceDocument[] | null;
  StepDetails: StepDetails[];
}

/** The documents of a step in that path, or those of the path itself. */
export const documentsOf = (
  { DocumentUrl }: Pick<StepDetails | LPWithCourseDetails, 'DocumentUrl'>,
  stepNo = 0,
): ReferenceDocument[] => (DocumentUrl ?? []).filter(({ StepNo }) => Number(StepNo) === stepNo);

/** The steps below a step that is itself a path, as far as they are loaded. */
export const nestedSteps = (step: StepDetails): StepDetails[] =>
  step.level1StepDetails ?? step.level2StepDetails ?? [];
