import { readDay, readFlag, readWord } from '@/wire/answers';
import type {
  BatchDetailRecord,
  BatchSessionRow,
  TrainingBatchRow,
  TrainingRole,
  TrainingStatus,
} from '../training-records';

/** What somebody can do with a class. Each is the translation key of its button, too. */
export type Control =
  | 'CANCEL'
  | 'ENROLL'
  | 'REJECT'
  | 'ACCEPT'
  | 'REQUEST'
  | 'NOMINATE'
  | 'QRCODE'
  | 'VIEWPARTICIPANTS'
  | 'MARKATTENDANCE'
  | 'INITIATE_FEEDBACK';

/** How a class stands, wherever it is shown. */
export interface Standing {
  /** The session's day as "yyyy-MM-dd", on the agenda the first session's; empty without sessions. */
  day: string;
  /** That session has ended. */
  isOver?: boolean;
  /** The learner's place is one on the waiting list; undefined where nobody can tell. */
  isWaiting?: boolean;
  /** The learner was marked present, with a place or without; undefined where nobody can tell. */
  wasThere?: boolean;
  userStatus: TrainingStatus;
  managerStatus: TrainingStatus;
  trainerStatus: TrainingStatus;
  /** People may enrol by themselves, and managers may send them: in general, and at present. */
  selfNomination: boolean;
  selfNominationOpen: boolean;
  sendNomination: boolean;
  sendNominationOpen: boolean;
  /** Whoever was asked may answer at present. */
  acceptanceOpen: boolean;
  freeSeats: number;
  freeWaitingSeats: number;
  /** People who wait for the manager. */
  requests: number;
  feedbackStarted: boolean;
}

export interface Place {
  page: 'list' | 'agenda';
  /** Trainers can show codes that mark learners present. */
  hasQrCodes: boolean;
}

export interface Controls {
  /** In the order in which they stand; a disabled one says that it exists, but not now. */
  buttons: { control: Control; disabled: boolean }[];
  /** A translation key: why there is nothing to press, or only a disabled button. */
  note:
    | 'NOSEATSAVAILABLEFORENROLLMENT'
    | 'NOSEATSAVAILABLEFORNOMINATION'
    | 'NOT_OPEN_NOW'
    | 'FEEDBACKALREADYACTIVATED'
    | null;
}

const statuses: readonly TrainingStatus[] = ['Accepted', 'Rejected', 'Cancelled'];

/** Whatever is no answer that we know stands for none. */
const answerOf = (status: unknown): TrainingStatus =>
  statuses.find((one) => readWord(one) === readWord(status)) ?? 'No Response';

/** A day without a time lasts until its evening. */
export function isPast(day: string, time: string, now = new Date()): boolean {
  const end = readDay(`${day} ${time}`);
  if (end && !/\d/.test(time)) end.setHours(24);
  return !!end && end <= now;
}

export const standingOfRow = (row: TrainingBatchRow): Standing => ({
  day: row.start.split('T', 1)[0] ?? '',
  isOver: isPast(row.SessionEndDate, row.EndTime),
  // Nobody waits while seats are free. Of a full class, the list doesn't tell who has one.
  isWaiting: row.AvailableSeats > 0 ? false : undefined,
  userStatus: answerOf(row.UserStatus),
  managerStatus: answerOf(row.ManagerStatus),
  trainerStatus: answerOf(row.Trainer_Satus),
  selfNomination: row.IsSelfNominate === 1,
  selfNominationOpen: readFlag(row.SelfNominationRange),
  sendNomination: row.IsSendNominate === 1,
  sendNominationOpen: readFlag(row.SendNominationRange),
  acceptanceOpen: readFlag(row.AcceptanceRange),
  freeSeats: row.AvailableSeats,
  freeWaitingSeats: row.WaitingSeats,
  requests: row.UserCounts,
  feedbackStarted: row.IsFeedBackOn === 1,
});

export const standingOfBatch = (
  batch: BatchDetailRecord,
  sessions: readonly BatchSessionRow[],
  first = sessions[0],
): Standing => ({
  day: first?.StartDate ?? '',
  isOver: !!first && isPast(first.EndDate, first.EndTime),
  isWaiting: readWord(batch.Confirmed).includes('waiting'),
  wasThere: sessions.some(({ UserAttendance }) => readWord(UserAttendance) === 'present'),
  userStatus: answerOf(batch.UserStatus),
  managerStatus: answerOf(batch.ManagerStatus),
  trainerStatus: answerOf(batch.TrainerStatus),
  selfNomination: batch.SelfNomination,
  selfNominationOpen: readFlag(batch.SelfNominationRange),
  sendNomination: batch.SendNomination,
  sendNominationOpen: readFlag(batch.SendNominationRange),
  acceptanceOpen: readFlag(batch.AcceptanceRange),
  freeSeats: batch.AvailableSeat,
  freeWaitingSeats: batch.NoOfWaitingSeats,
  requests: batch.UserCounts,
  feedbackStarted: false,
});

/** What the rules below ask of a class. */
const caseOf = (standing: Standing, today: string, { page, hasQrCodes }: Place) => ({
  ...standing,
  hasQrCodes,
  onList: page === 'list',
  isAhead: standing.day > today,
  isTodayOrAhead: standing.day >= today && !standing.isOver,
  hasPlaces: standing.freeSeats + standing.freeWaitingSeats > 0,
  isUntouched: standing.userStatus === 'No Response' && standing.managerStatus === 'No Response',
});
type Case = ReturnType<typeof caseOf>;

interface Rules {
  /** When a control can be used, and when it stands there disabled. */
  buttons: [Control, (of: Case) => boolean, ((of: Case) => boolean)?][];
  note: (of: Case) => Controls['note'];
}

const learnerMayAnswer = (of: Case) =>
  of.isTodayOrAhead &&
  of.acceptanceOpen &&
  of.userStatus === 'No Response' &&
  of.managerStatus === 'Accepted';

const managerMayNominate = (of: Case) =>
  of.sendNomination &&
  of.sendNominationOpen &&
  of.freeSeats > 0 &&
  (of.onList || of.isTodayOrAhead);

const teaches = (of: Case) => of.trainerStatus === 'Accepted';

const trainerMayAnswer = (of: Case) =>
  of.isTodayOrAhead && of.acceptanceOpen && of.trainerStatus === 'No Response';

const rules: Record<TrainingRole, Rules> = {
  USER: {
    buttons: [
      ['CANCEL', (of) => of.isAhead && of.userStatus === 'Accepted'],
      [
        'ENROLL',
        (of) =>
          of.isTodayOrAhead &&
          of.selfNomination &&
          of.selfNominationOpen &&
          of.isUntouched &&
          of.hasPlaces,
        (of) =>
          of.isTodayOrAhead &&
          of.selfNomination &&
          of.isUntouched &&
          (of.selfNominationOpen ? of.acceptanceOpen && !of.hasPlaces : !of.acceptanceOpen),
      ],
      ['REJECT', learnerMayAnswer],
      ['ACCEPT', learnerMayAnswer],
    ],
    note: (of) =>
      of.isTodayOrAhead &&
      of.selfNominationOpen &&
      of.isUntouched &&
      !of.hasPlaces &&
      (of.onList || of.selfNomination)
        ? 'NOSEATSAVAILABLEFORENROLLMENT'
        : null,
  },
  MANAGER: {
    buttons: [
      ['REQUEST', (of) => of.isTodayOrAhead && of.requests > 0],
      [
        'NOMINATE',
        managerMayNominate,
        (of) => of.sendNomination && (!of.sendNominationOpen || of.freeSeats <= 0),
      ],
    ],
    note: (of) =>
      of.sendNominationOpen && of.freeSeats <= 0 && (!of.onList || of.isTodayOrAhead)
        ? 'NOSEATSAVAILABLEFORNOMINATION'
        : null,
  },
  TRAINER: {
    buttons: [
      ['QRCODE', (of) => teaches(of) && of.hasQrCodes],
      ['CANCEL', (of) => teaches(of) && of.isAhead],
      ['REJECT', trainerMayAnswer],
      [
        'ACCEPT',
        // On the agenda, who has declined may still change their mind.
        (of) =>
          trainerMayAnswer({
            ...of,
            ...(!of.onList && of.trainerStatus === 'Rejected' && { trainerStatus: 'No Response' }),
          }),
      ],
      ['VIEWPARTICIPANTS', teaches],
      ['MARKATTENDANCE', (of) => teaches(of) && of.day !== ''],
      [
        'INITIATE_FEEDBACK',
        (of) => of.onList && teaches(of) && !of.feedbackStarted,
        (of) => of.onList && teaches(of),
      ],
    ],
    note: (of) =>
      of.onList && teaches(of) && of.feedbackStarted ? 'FEEDBACKALREADYACTIVATED' : null,
  },
};

/** What a trainer does on the days of a class, and before and after them. */
const trainersFirst: Record<'before' | 'during' | 'after', readonly Control[]> = {
  before: ['QRCODE', 'VIEWPARTICIPANTS'],
  during: ['MARKATTENDANCE'],
  after: ['INITIATE_FEEDBACK', 'VIEWPARTICIPANTS'],
};

/** The one control that fits the day, where a class has too many to stand side by side. */
export function firstOf(
  { buttons }: Controls,
  sessions: readonly { day: string; lastDay: string }[],
  today: string,
): Control | undefined {
  const isOn = sessions.some(({ day, lastDay }) => day <= today && today <= lastDay);
  const isAhead = sessions.some(({ day }) => day > today);
  const fitting = trainersFirst[isOn ? 'during' : isAhead ? 'before' : 'after'];
  const usable = (one: Control) =>
    buttons.some(({ control, disabled }) => control === one && !disabled);
  return fitting.find(usable);
}

/** The controls of a class for one role. `today` is "yyyy-MM-dd". */
export function controlsOf(
  role: TrainingRole,
  standing: Standing,
  today: string,
  place: Place,
): Controls {
  const of = caseOf(standing, today, place);
  const { note } = rules[role];
  const buttons = rules[role].buttons.flatMap(([control, isUsable, isShown]) => {
    const enabled = isUsable(of);
    return enabled || isShown?.(of) ? [{ control, disabled: !enabled }] : [];
  });
  const isClosed = buttons.some(({ disabled }) => disabled);
  return { buttons, note: note(of) ?? (isClosed ? 'NOT_OPEN_NOW' : null) };
}
