/*
 * Checks which buttons and note each role gets for a class, which control comes first for a
 * trainer, and when a session counts as over. Each table row changes a few fields of one open
 * class; `shown` runs `controlsOf` on the result and flattens it into a string, once for the list
 * and once for the agenda. The day is passed in throughout, so the real date has no influence.
 */
import { controlsOf, firstOf, isPast, type Standing } from './controls';
import type { TrainingRole } from '../training-records';

/**
 * Days are compared as text, which works because "yyyy-MM-dd" sorts by date.
 */
const today = '2027-03-10';
const [yesterday, tomorrow] = ['2027-03-09', '2027-03-11'];

/**
 * A class of tomorrow where everything is open and nobody has answered. Rows name only what
 * differs from it, so changing a field here shifts the meaning of all three tables.
 */
const open: Standing = {
  day: tomorrow,
  userStatus: 'No Response',
  managerStatus: 'No Response',
  trainerStatus: 'No Response',
  selfNomination: true,
  selfNominationOpen: true,
  sendNomination: true,
  sendNominationOpen: true,
  acceptanceOpen: true,
  freeSeats: 3,
  freeWaitingSeats: 2,
  requests: 0,
  feedbackStarted: false,
};
/**
 * Both kinds of place must be zero: a learner may still enrol for a waiting place, so `freeSeats:
 * 0` alone leaves two. A manager's NOMINATE looks at the free seats only.
 */
const full = { freeSeats: 0, freeWaitingSeats: 0 };
const accepted = { userStatus: 'Accepted', managerStatus: 'Accepted' } as const;
const requested = { userStatus: 'Accepted' } as const;
const invited = { managerStatus: 'Accepted' } as const;
const teaches = { trainerStatus: 'Accepted' } as const;
/**
 * What `shown` leaves of NOSEATSAVAILABLEFORENROLLMENT once the common beginning is cut off and
 * the rest is in lower case.
 */
const noSeats = '* enrollment';

/** Buttons in their order, "(...)" when disabled, and "* note". */
function shown(role: TrainingRole, changes: Partial<Standing>, page: 'list' | 'agenda') {
  const place = { page, hasQrCodes: true };
  const { buttons, note } = controlsOf(role, { ...open, ...changes }, today, place);
  return [
    ...buttons.map(({ control, disabled }) => (disabled ? `(${control})` : control)),
    ...(note ? [`* ${note.replace('NOSEATSAVAILABLEFOR', '').toLowerCase()}`] : []),
  ].join(' ');
}

/**
 * Without a fourth entry the agenda must show the same as the list; an empty string there means
 * that it shows nothing.
 */
type Row = [what: string, changes: Partial<Standing>, list: string, agenda?: string];

/**
 * A disabled ENROLL needs a reason that still matters: no places while answers are open, or both
 * periods over. When only enrolling is over, the button is gone altogether. CANCEL needs a day
 * after today, whereas answering an invitation still works today.
 */
const learner: Row[] = [
  ['a class that is open to all', {}, 'ENROLL'],
  ['one of today', { day: today }, 'ENROLL'],
  ['one of today that is over', { day: today, isOver: true }, ''],
  ['one of yesterday', { day: yesterday }, ''],
  ['only waiting places are left', { freeSeats: 0 }, 'ENROLL'],
  ['no place is left', full, `(ENROLL) ${noSeats}`],
  ['a full one of yesterday', { ...full, day: yesterday }, ''],
  ['it was full and answers are over', { ...full, acceptanceOpen: false }, noSeats],
  ['enrolling is over, answering not', { selfNominationOpen: false }, ''],
  ['all is over', { selfNominationOpen: false, acceptanceOpen: false }, '(ENROLL) * not_open_now'],
  [
    'all is over, and so is the class',
    { selfNominationOpen: false, acceptanceOpen: false, day: yesterday },
    '',
  ],
  ['only managers send people', { selfNomination: false }, ''],
  ['a full one to which only managers send', { ...full, selfNomination: false }, noSeats, ''],
  ['the manager has not answered yet', requested, 'CANCEL'],
  ['nor for one of yesterday', { ...requested, day: yesterday }, ''],
  ['nor until the answers were over', { ...requested, acceptanceOpen: false }, 'CANCEL'],
  ['the manager has sent the learner', invited, 'REJECT ACCEPT'],
  ['to one of today', { ...invited, day: today }, 'REJECT ACCEPT'],
  ['to one of yesterday', { ...invited, day: yesterday }, ''],
  ['and the answers are over', { ...invited, acceptanceOpen: false }, ''],
  ['taking part', accepted, 'CANCEL'],
  ['taking part today', { ...accepted, day: today }, ''],
  ['cancelled before', { ...accepted, userStatus: 'Cancelled' }, ''],
  ['rejected before', { ...accepted, userStatus: 'Rejected' }, ''],
  ['a class without sessions', { day: '' }, ''],
];

/**
 * On the list NOMINATE ignores the day, on the agenda it doesn't. The full class of yesterday is
 * disabled on both, but the list's seat note needs a day not yet over, so there the general
 * NOT_OPEN_NOW steps in.
 */
const manager: Row[] = [
  ['seats are free', {}, 'NOMINATE'],
  ['somebody has asked', { requests: 2 }, 'REQUEST NOMINATE'],
  ['for yesterday', { requests: 2, day: yesterday }, 'NOMINATE', ''],
  ['no seat is free', { freeSeats: 0 }, '(NOMINATE) * nomination'],
  [
    'nor was yesterday',
    { freeSeats: 0, day: yesterday },
    '(NOMINATE) * not_open_now',
    '(NOMINATE) * nomination',
  ],
  ['sending is over', { sendNominationOpen: false }, '(NOMINATE) * not_open_now'],
  ['managers send nobody', { sendNomination: false }, ''],
];

/**
 * Only the agenda lets a trainer accept after rejecting, and only the list offers feedback.
 * Without sessions there is no day to cancel or to mark attendance for, so the codes and the
 * participants remain.
 */
const trainer: Row[] = [
  ['a class was offered', {}, 'REJECT ACCEPT'],
  ['for yesterday', { day: yesterday }, ''],
  ['and the answers are over', { acceptanceOpen: false }, ''],
  ['rejected before', { trainerStatus: 'Rejected' }, '', 'ACCEPT'],
  ['cancelled before', { trainerStatus: 'Cancelled' }, ''],
  [
    'teaching tomorrow',
    teaches,
    'QRCODE CANCEL VIEWPARTICIPANTS MARKATTENDANCE INITIATE_FEEDBACK',
    'QRCODE CANCEL VIEWPARTICIPANTS MARKATTENDANCE',
  ],
  [
    'teaching today, and feedback has begun',
    { ...teaches, day: today, feedbackStarted: true },
    'QRCODE VIEWPARTICIPANTS MARKATTENDANCE (INITIATE_FEEDBACK) * feedbackalreadyactivated',
    'QRCODE VIEWPARTICIPANTS MARKATTENDANCE',
  ],
  ['a class without sessions', { ...teaches, day: '' }, '', 'QRCODE VIEWPARTICIPANTS'],
];

describe.each([
  ['USER', learner],
  ['MANAGER', manager],
  ['TRAINER', trainer],
] as const)('what a %s is offered', (role, rows) => {
  it.each(rows)('%s', (_, changes, list, agenda = list) => {
    // The list shows sessions alone.
    if (changes.day !== '') expect(shown(role, changes, 'list')).toBe(list);
    expect(shown(role, changes, 'agenda')).toBe(agenda);
  });
});

// One session that spans today is enough for "during", even if it began yesterday. Otherwise any
// later session means "before", and none means "after".
it.each([
  ['before it', [tomorrow, tomorrow], 'QRCODE'],
  ['on its day', [today, today], 'MARKATTENDANCE'],
  ['on the second day of one that lasts', [yesterday, tomorrow], 'MARKATTENDANCE'],
  ['after it', [yesterday, yesterday], 'INITIATE_FEEDBACK'],
] as const)('puts first what a trainer does %s', (_, [day, lastDay], control) => {
  // It has to be the list: the agenda has no INITIATE_FEEDBACK, and the last row would fall
  // through to VIEWPARTICIPANTS.
  const place = { page: 'list', hasQrCodes: true } as const;
  const controls = controlsOf('TRAINER', { ...open, ...teaches, day }, today, place);
  expect(firstOf(controls, [{ day, lastDay }], today)).toBe(control);
});

// Days with slashes are read day first. A time without digits makes the day last until midnight,
// so the 10th is not over at noon but the 9th is; without a day nothing is ever over.
it.each([
  ['09/03/2027', '05:00 PM', true],
  ['10/03/2027', '11:59 AM', true],
  ['10/03/2027', '12:01 PM', false],
  ['2027-03-10', '', false],
  ['2027-03-09', '-', true],
  ['', '05:00 PM', false],
])('takes a session that ends on %s at %s for over: %s', (day, time, isOver) => {
  // Months count from zero here: this is noon on 10 March.
  expect(isPast(day, time, new Date(2027, 2, 10, 12))).toBe(isOver);
});

it('offers the codes only where the organisation scans them', () => {
  const place = { page: 'list', hasQrCodes: false } as const;
  const { buttons } = controlsOf('TRAINER', { ...open, ...teaches }, today, place);
  expect(buttons.map(({ control }) => control)).not.toContain('QRCODE');
});
