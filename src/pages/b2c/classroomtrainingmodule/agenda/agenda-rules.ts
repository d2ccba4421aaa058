/*
 * Turns the server's answer about a class into what its page shows, without requests or state of
 * its own. `agendasOf` comes first: it ties assessments and trainers to their sessions and settles
 * what is open on the given day. The other functions take its result, or the batch record in it,
 * and choose the facts, the texts and the session to show for a role. Sessions are used in the
 * order in which they arrive, so both the limits of a class and its next session depend on that
 * order being by time.
 */
import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import { isPast } from '../actions/controls';
import { trainingOfBatch, type Training } from '../training';
import type {
  AgendaDetails,
  BatchDetailRecord,
  BatchSessionRow,
  LinkedAssessmentRow,
  TrainingRole,
} from '../training-records';

export interface Assessment extends LinkedAssessmentRow {
  /** It can be taken now. */
  isActive: boolean;
}

export interface Linked {
  pre: Assessment[];
  post: Assessment[];
}

export interface AgendaSession extends BatchSessionRow, Linked {
  primary: string[];
  secondary: string[];
}

/** One class, as its page shows it. */
export interface Agenda {
  /**
   * The server's record as it came; `training` is the same class in the form that the actions work
   * with.
   */
  batch: BatchDetailRecord;
  training: Training;
  sessions: AgendaSession[];
  /** Assessments of the whole class. */
  linked: Linked;
  /**
   * Counts the assessments of single sessions as well, whether or not they can be taken yet.
   */
  hasLinkedAssess: boolean;
  /**
   * Only for a learner whom both sides have accepted, in a completed class, with at least one
   * session attended.
   */
  hasCertificate: boolean;
}

/** Every class of the answer; the server sends one. `today` is "yyyy-MM-dd". */
export function agendasOf(answer: AgendaDetails | null, role: string, today: string): Agenda[] {
  const sessions = answer?.Session ?? [];
  const { PreAssess, PostAssess, Trainer } = answer ?? {};
  // The first row's start and the last row's end stand for the whole class. Without sessions both
  // become today, so nothing is held back by a date.
  const begins = sessions[0]?.StartDate ?? today;
  const ends = sessions.at(-1)?.EndDate ?? today;
  /** An assessment waits for its day: one before a session for its start, one after it for its end. */
  const linkedTo = (timingId: Id, start: string, end: string): Linked => {
    // Dates are compared as text, which is right as long as both are "yyyy-MM-dd": "2027-03-09" <=
    // "2027-03-10" holds, and so does the same day. A missing list counts as empty.
    const of = (rows: LinkedAssessmentRow[] | null | undefined, from: string) =>
      (rows ?? [])
        .filter(({ TimingID }) => isSame(TimingID, timingId))
        .map((row) => ({ ...row, isActive: row.Availibility === 'Launch' && from <= today }));
    return { pre: of(PreAssess, start), post: of(PostAssess, end) };
  };
  // `isSame` compares the ids because one side can be text and the other a number, such as "1" and
  // 1.
  const trainers = (timingId: Id, type: string) =>
    (Trainer ?? [])
      .filter(({ TimingID, Type }) => isSame(TimingID, timingId) && Type === type)
      .map(({ Name }) => Name);
  // One attended session is enough for the whole class.
  const isPresent = sessions.some(({ UserAttendance }) => UserAttendance === 'Present');

  // No answer, or one without classes, gives an empty list and not an error. The id 0 below picks
  // the assessments that belong to no single session.
  return (answer?.TrainingBatchDetail ?? []).map((batch) => ({
    batch,
    training: trainingOfBatch(batch, sessions),
    sessions: sessions.map((session) => ({
      ...session,
      ...linkedTo(session.TimingID, session.StartDate, session.EndDate),
      primary: trainers(session.TimingID, 'Primary'),
      secondary: trainers(session.TimingID, 'Secondary'),
    })),
    linked: linkedTo(0, begins, ends),
    hasLinkedAssess: [...(PreAssess ?? []), ...(PostAssess ?? [])].length > 0,
    hasCertificate:
      role === 'USER' &&
      batch.UserStatus === 'Accepted' &&
      batch.ManagerStatus === 'Accepted' &&
      batch.BatchStatus === 'Completed' &&
      isPresent,
  }));
}

/** Whether the server says anything of the class there; "-" stands for none. */
export const isGiven = (value: string | number | null | undefined): boolean =>
  !['', '-'].includes(String(value ?? '').trim());

/** A translation key, what the server says, and the end of what has one. */
export type Fact = [
  label: string,
  value: string | number | null | undefined,
  until?: string | null,
];

/**
 * Gives a list of one fact or of none, so that spreading it into a group leaves no gap when the
 * fact is not shown.
 */
const when = (isShown: boolean, ...fact: Fact): Fact[] => (isShown ? [fact] : []);

export function factsOf(
  { batch, hasLinkedAssess }: Agenda,
  role: TrainingRole,
): Record<'training' | 'seats' | 'ranges' | 'organiser', Fact[]> {
  // "Basic|Classroom" gives the level "Basic" and the type "Classroom". Without a "|" the type is
  // undefined.
  const [level, type] = (batch.Level ?? '').split('|');
  // `Number` makes 0 and "0" alike count as no waiting seats.
  const hasWaitingSeats = Number(batch.NoOfWaitingSeats) !== 0;
  // Somebody who is already on the waiting list needs its end date even when no waiting seats are
  // given.
  const mayWait = hasWaitingSeats || (batch.Confirmed ?? '').includes('Waiting');
  // A fact without a value stays in its group; only `when` leaves facts out. `textsOf`, in
  // contrast, drops whatever `isGiven` finds empty.
  return {
    training: [
      ['TRAININGTYPE', type],
      ['TRAININGCATEGORY', batch.CategoryName],
      ['LEVEL', level],
      ['LEARNINGLANG', batch.Language],
      ['INDAYS', batch.ManDay],
      ['INHOURS', batch.ManHours],
      ['LINKASSESSMENT', hasLinkedAssess ? 'Yes' : 'No'],
      ['BATCHID', batch.BatchID],
      ['BATCHSTATUS', batch.BatchStatus],
      ...when(role === 'USER', 'NOMINATEDBY', batch.NominationType),
      ['TRAININGCLOSUREDATEANDTIME', batch.TrainingClosureDate],
    ],
    seats: [
      ['SEATSTATUS', batch.Confirmed],
      ['NOOFSEATS', batch.Capacity],
      ...when(hasWaitingSeats, 'NOOFWAITINGSEATS', batch.NoOfWaitingSeats),
      ...when(mayWait, 'WAITINGREJECTIONDATE', batch.WaitingListRejectionDate),
    ],
    ranges: [
      ['USERACCEPTANCERANGE', batch.AcceptanceRangeStartDate, batch.AcceptanceRangeEndDate],
      ...when(
        batch.SelfNomination,
        'ENROLLRANGE',
        batch.SelfNominationStartDate,
        batch.SelfNominationEndDate,
      ),
      ...when(
        role === 'MANAGER' && batch.SendNomination,
        'SENDNOMRANGE',
        batch.SendNominationStartDate,
        batch.SendNominationEndDate,
      ),
    ],
    organiser: [
      ['NAME', batch.OrganiserName],
      ['CONTACT', batch.OrganiserPhone],
      ['EMAIL', batch.OrganiserEmail],
    ],
  };
}

/** The session that comes next or goes on; of a class that is over, its last. */
export const nextSession = (
  sessions: readonly AgendaSession[],
  now = new Date(),
): AgendaSession | undefined =>
  sessions.find(({ EndDate, EndTime }) => !isPast(EndDate, EndTime, now)) ?? sessions.at(-1);

/** What the organisers wrote: a heading's key, and HTML. */
export const textsOf = (
  batch: BatchDetailRecord,
  role: TrainingRole,
): { heading: string; text: string }[] =>
  [
    { heading: 'AGENDA', text: batch.Agenda },
    { heading: 'OBJECTIVES', text: batch.Objective },
    { heading: 'PREREQUISITES', text: batch.Prerquisites },
    { heading: 'TRAVELBY', text: batch.Travel },
    { heading: 'TRAININGEQUIPMENT', text: role === 'TRAINER' ? batch.TrainingEquipment : '' },
  ].filter(({ text }) => isGiven(text));
