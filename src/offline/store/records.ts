import type {
  CourseData,
  CourseRecord,
  Id,
  TopicRecord,
} from '@/core/learning/courses/course-record';
import type { PathRecord } from '@/core/learning/paths/merge-learning-path';
import type { TransferProgress } from '@/device/device';
import type { QrAttendanceQueueRow } from '../qr-attendance';

/** "0" until the server has the row, then "1". */
export type Flag = '0' | '1';
export type Downloaded = '0' | 'pending' | '1';

/** Whose a row is: a phone keeps what several learners and organisations have. */
export interface Owned {
  Ref_UserId: Id;
  Ref_Domain_ID: Id;
}

/** Where a download lies. */
export interface Downloadable {
  /**
   * The folder of the unpacked package, or the downloaded file; empty without a download. While the row says "0"
   * it is an older version, which plays until the newer one has come.
   */
  newUpdatedPath: string;
  fileName?: string;
  dUrl?: string;
  /** The package's folder below the device's file folder. */
  localPath?: string;
}

export interface LocalTopic extends TopicRecord, Owned {
  Active: '1';
}

/** What a phone adds to a course; there is one row for each topic of it. */
interface CourseOnPhone extends Owned, Downloadable {
  /** "0" once the learner no longer has the course. */
  Active: Flag;
  IsDownloaded: Downloaded;
  student_name: string;
  ScormItemId: '';
  /** "0": a media or file course was done, and the server lacks that. */
  IsSyn: Flag;
  /** True: its learning paths have still to hear of a run. */
  updatedPersentage?: boolean;
  /** "hh:mm:ss". */
  TotalAccessTime?: string;
  LastAccessedOn?: string;
  /** "InProgress" until the opening is reported, then "completed". */
  Status?: string;
  AccessedTime?: string;
  pdfLessonLocation?: string;
}

export interface LocalCourse extends CourseRecord, CourseOnPhone {
  /** The date of the package: a newer one makes a download an older version. */
  courseUpdatedDate?: string | null;
  /** 1: the same, in the server's words. */
  IsPackageUpdate?: number | string | null;
  AssignmentID?: Id | null;
  assessmentAttempts?: number | string | null;
  assessmentStatus?: string | null;
}

export interface CourseList extends CourseData {
  topics: LocalTopic[];
  courses: LocalCourse[];
}

/** Where a learner stands in the content of a course; one row for each assignment of it. */
export interface ScormTrackingRow {
  courseID: Id;
  userID: Id;
  /** Added here; missing in rows of older versions of the app. */
  Ref_Domain_ID?: Id;
  AssignmentID: Id;
  /** 0 before the first run. */
  cmiID: Id;
  communicationID: Id;
  scormItemID?: Id | null;
  courseName?: string | null;
  LessonStatus: string | null;
  LessonLocation: string | null;
  SuspendData: string | null;
  SessionTime: string | null;
  TotalTime: string | null;
  RawScore: string | number | null;
  ExitType: string | null;
  Entry?: string | null;
  MinScore?: string | number | null;
  MaxScore?: string | number | null;
  LessonMode?: string | null;
  /** As `utcDateTime` writes it. */
  LastAccessed_Date: string | null;
  IsSyn?: Flag;
}

/** How a course stands after its runs on this phone. */
export interface CourseStatusDetailsRow {
  CourseID: Id;
  UserID: Id;
  DomainID: Id;
  /** Written by learning paths. */
  AssignmentID?: Id;
  Course_Status: string;
  Assessment_Status: string;
  AssessmentAttempts: number | string;
  RawScore: string | number | null | undefined;
  Suspend_Data?: string | null;
  TotalTime: string;
  CourseCompletion_Date: string;
  LastAccessed_Date: string;
  LastUpdatedDatetime?: string;
  IsSyn: Flag;
}

/** The same after one run. */
export interface CourseStatusHistoryRow extends CourseStatusDetailsRow {
  /** Counts through the whole file. */
  Ref_UserCSDetails_ID: number;
  ScreenTime?: string;
}

export interface CourseTimeSpentRow {
  DomainID: Id;
  UserID: Id;
  CourseID: Id;
  AssignmentID: Id;
  SessionTime: string;
  IsSyn: Flag;
}

/** How far a learning path was, told without a network. */
export interface LPStatusQueueRow {
  DomainID: Id;
  AssignmentID: Id;
  LearningPathID: Id;
  Percentage: number;
  Status: 'InProgress' | 'Completed';
  /** Whose it is; missing in rows of older versions of the app. */
  Ref_UserId?: Id;
}

export interface DownloadManagerEntry extends Owned {
  /** What the Downloads page calls it. */
  FileName: string;
  FilePath: '';
  /** Its folder below "downloadedpackeged". */
  FolderName: string;
  /** The id of the course or document. */
  courseid: Id;
  downloadProgress: '' | TransferProgress;
  size: '' | number;
  DownloadStatus: 'pending' | 'Done' | '';
  IsDownloaded: 0 | 1;
  IsDeleted: 0 | 1;
  Module: 'Elearn' | 'Library' | 'assess';
  fileType: string;
}

/** A step of a learning path: the server's fields and what a phone adds. */
export interface LocalStep extends PathRecord, Owned, Downloadable {
  ModuleID: Id;
  StepNo: number;
  AssignmentID: Id | null;
  ModuleName: string;
  ModuleType: string | null;
  ModuleStatus: string | null;
  ModuleScore: number | string | null;
  Ref_LearningPath_ID: Id;
  /** The path that the server says the step stands in. */
  parentLPID?: Id;
  IsEnrolled?: string | null;
  /** "0" once an editor has taken it out of the path. */
  Active: Flag;
  /** "0": a media or document step was opened or done, and the server lacks that. */
  IsSyn: Flag;
  IsDownloadedOffline: Downloaded;
  IsDownloaded: '0';
  ScormItemId: '';
  student_name: string;
  lastAccessedDate?: string;
  /** "InProgress" until the opening is reported, then "Completed". */
  Status?: string;
  AccessedTime?: string;
  pdfLessonLocation?: string;
  /** The call that tells that a document of the library was opened. */
  viewedCall?: string;
}

export interface LocalPath extends PathRecord, Owned {
  Ref_LearningPath_ID: Id;
  Active: '1';
  /** "0" while one of its steps is. */
  IsSyn: Flag;
  StepDetails: LocalStep[];
}

export interface LibraryTopicRow extends Owned {
  Active: '1';
  Topic_ID: Id;
  [field: string]: unknown;
}

export interface LibraryDocumentRow extends Owned, Downloadable {
  id: Id;
  type: string;
  name: string;
  downloadurl: string | null;
  LastVersionDate: string;
  /** The version that the last merge saw. */
  courseUpdatedDate?: string;
  AvgRating?: Record<string, unknown> | null;
  RatingOption?: object[] | null;
  Active: Flag;
  IsSyn: '1';
  IsDownloadedOffline: Downloaded;
  /** What a zip document held. */
  unzipContent?: unknown[] | '';
  /** The text of its download button. */
  showingDocuemntText: string;
  [field: string]: unknown;
}

export interface LibraryList {
  topicList: LibraryTopicRow[];
  documentList: LibraryDocumentRow[];
}

/** Points that a learner has earned, for the server. */
export interface PointsRow {
  Ref_User_ID: number;
  Ref_Module_ID: number;
  Ref_Domain_ID: number;
  ModuleType: string;
  ModuleStatus: string;
  CREATED_DATETIME: string;
  IsSyn: Flag;
}

/** A game's result; whatever plays games without a network writes it. */
export interface SavedGameRow {
  DomainID: Id;
  GameID: Id;
  GameStatus: unknown;
  GameScore: unknown;
  QuizData: unknown;
  TotalAccessTime: string;
  LastAccessedDate: string;
  Ref_UserId: Id;
  IsSyn: Flag;
}

/** Where the server says that a game stands. */
export interface GameDataRow extends Owned {
  courseID: Id;
  [field: string]: unknown;
}

/** A row of a list as the server sent it, and whose it is. Rows that don't say so count as missing. */
export type KeptRow = Owned & Record<string, unknown>;

/** The files of the phone's local database, and what each holds. */
export interface LocalFiles {
  'courseList.json': CourseList;
  'scormTable.json': ScormTrackingRow[];
  'UserCourseStatusDetails.json': CourseStatusDetailsRow[];
  'UserCourseStatusDetailsHistory.json': CourseStatusHistoryRow[];
  'UserCourseTimeSpendHistory.json': CourseTimeSpentRow[];
  'OffileStoreLearningpathIDStatus.json': LPStatusQueueRow[];
  'downloadManager.json': DownloadManagerEntry[];
  'LPWithCourseDetails.json': LocalPath[];
  'learningpathList.json': KeptRow[];
  /** Rows of the flat timeline, each with its path's `Ref_LearningPath_ID`. */
  'learningpathDetails.json': (KeptRow & { Ref_LearningPath_ID: Id })[];
  'libraryList.json': LibraryList;
  'PointsTableList.json': PointsRow[];
  'savedGameData.json': SavedGameRow[];
  'GameData.json': GameDataRow[];
  'qrcodeData.json': QrAttendanceQueueRow[];
}

export type FileName = keyof LocalFiles;
