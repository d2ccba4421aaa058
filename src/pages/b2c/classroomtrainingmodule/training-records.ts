import type { Id } from '@/core/learning/courses/course-record';

/** What the server says of classes, under the names that it gives. */

/** As whom somebody looks at a class. The server shows each role other classes. */
export type TrainingRole = 'USER' | 'MANAGER' | 'TRAINER';

export type AgendaType = 'CLASSTRAINING' | 'ELEARN' | 'ALL';

/** Somebody's answer to a class. */
export type TrainingStatus = 'No Response' | 'Accepted' | 'Rejected' | 'Cancelled';

/** An event of month, week and day; `description` is HTML. */
export interface TrainingEvent {
  title: string;
  start: string;
  end?: string;
  description?: string;
}

export type TrainingCalendarAnswer = Partial<
  Record<'Training' | 'Elearn' | 'Assess' | 'Library', TrainingEvent[] | null>
> | null;

/** One session of a batch, as the list shows it. */
export interface TrainingBatchRow {
  TrainingBatch_ID: Id;
  /** The batch's code, for people. */
  BatchID: string;
  TrainingName: string;
  SessionName: string;
  Timing_ID: Id;
  /** Local time without a zone, "2027-01-31T09:00:00". */
  start: string;
  SessionStartDate: string;
  StartTime: string;
  SessionEndDate: string;
  EndTime: string;
  UserStatus: TrainingStatus;
  ManagerStatus: TrainingStatus;
  Trainer_Satus: TrainingStatus;
  IsSelfNominate: 0 | 1;
  IsSendNominate: 0 | 1;
  IsFeedBackOn: 0 | 1;
  /** "YES" while people may enrol, answer or be nominated. */
  SelfNominationRange: string;
  AcceptanceRange: string;
  SendNominationRange: string;
  /** Free ones. */
  AvailableSeats: number;
  WaitingSeats: number;
  /** Requests that wait for the manager. */
  UserCounts: number;
}

export interface UserElearnRow {
  Course_ID: Id;
  Ref_Topic_ID: Id;
  Course_Name: string;
  CourseStartDate: string;
  CourseExpireDate: string;
  start: string;
}

export type TrainingListViewAnswer =
  | {
      UserTraining?: TrainingBatchRow[] | null;
      ManagerTraining?: TrainingBatchRow[] | null;
      TrainerTraining?: TrainingBatchRow[] | null;
      UserElearn?: UserElearnRow[] | null;
    }
  | ''
  | null;

export interface TrainingUserRow {
  userID: Id;
  userName: string;
  userStatus: TrainingStatus;
  managerStatus: TrainingStatus;
}

export interface TrainingSessionRow {
  timingID: Id;
  trainingName: string;
  sessionName: string;
  Unique_ID: string;
  batchID: Id;
}

export interface AttendanceSessionRow {
  timing_ID: Id;
  Name: string;
  StartDate: string;
  StartTime: string;
  attendances: AttendeeRow[] | null;
}

export interface AttendeeRow {
  userID: Id;
  userName: string;
  userCode: string;
  /** "PRESENT", "ABSENT", or anything else for somebody not marked yet. */
  userAttendance: string;
  /** "DONE" once they gave feedback. */
  userFeedback: string;
  trainerFeedback: string;
  userStatus: string;
  managerStatus: string;
}

/** The body of the actions and of the attendance, its fields in this order. */
export interface TrainingActionBody {
  trainingBatch_ID: Id | null;
  domainID: Id | null;
  actionBy: TrainingRole | null;
  action: 'ACCEPT' | 'REJECT' | 'CANCEL' | null;
  nominationType: 'SELFNOMINATE' | 'SENDNOMINATION' | 'ACCEPTREJECTBYMANAGER' | '' | null;
  nominatedUsers_ID: string | null;
  reservation: string | null;
  reason: string | null;
  timing_ID: Id | null;
  participants: string | null;
}

export type TrainingActionAnswer =
  | {
      message?: string;
      /** Of the attendance: the first user code that nobody has. */
      Operation?: string | null;
    }[]
  | null;

export interface BatchDetailRecord {
  TrainingBatch_ID: Id;
  BatchID: string;
  TrainingName: string;
  /** The level and the kind of training, joined by "|". */
  Level: string;
  CategoryName: string;
  Language: string;
  BatchStatus: string;
  NominationType: string;
  TrainingClosureDate: string;
  /** Holds "Waiting" for a place on the waiting list. */
  Confirmed: string;
  UserStatus: TrainingStatus;
  ManagerStatus: TrainingStatus;
  TrainerStatus: TrainingStatus;
  AcceptanceRange: string;
  AcceptanceRangeStartDate: string;
  AcceptanceRangeEndDate: string;
  SelfNomination: boolean;
  SelfNominationRange: string;
  SelfNominationStartDate: string;
  SelfNominationEndDate: string;
  SendNomination: boolean;
  SendNominationRange: string;
  SendNominationStartDate: string;
  SendNominationEndDate: string;
  Capacity: number;
  AvailableSeat: number;
  NoOfWaitingSeats: number;
  WaitingListRejectionDate: string;
  UserCounts: number;
  ManDay: number | string;
  ManHours: number | string;
  Venue: string;
  VenueDetails: string;
  Address: string;
  OrganiserName: string;
  OrganiserPhone: string;
  OrganiserEmail: string;
  /** HTML, or "-". */
  Agenda: string;
  Objective: string;
  Prerquisites: string;
  Travel: string;
  TrainingEquipment: string;
}

export interface BatchSessionRow {
  TimingID: Id;
  Name: string;
  /** "yyyy-MM-dd". */
  StartDate: string;
  EndDate: string;
  StartTime: string;
  EndTime: string;
  UserAttendance: string;
}

export interface BatchTrainerRow {
  Name: string;
  Type: 'Primary' | 'Secondary';
  TimingID: Id;
}

export interface LinkedAssessmentRow {
  ID: Id;
  Name: string;
  TopicID: Id;
  /** 0 for the whole batch. */
  TimingID: Id;
  /** "Launch", or a text that says why not. */
  Availibility: string;
}

export interface AgendaDetails {
  TrainingBatchDetail?: BatchDetailRecord[] | null;
  Session?: BatchSessionRow[] | null;
  Trainer?: BatchTrainerRow[] | null;
  PreAssess?: LinkedAssessmentRow[] | null;
  PostAssess?: LinkedAssessmentRow[] | null;
}
