// Classes with their sessions: who is sent to them, who answers what, and who was there.
import type { Call, Calls } from '../call.ts';
import { dayText, momentText } from '../dates.ts';
import { domainData, usersOf, type Domain, type User } from '../domain.ts';
import { availabilityOf, findAssessment } from './assessment-records.ts';
import { coursesOf } from './courses.ts';
import { submissionsOf } from './feedback-records.ts';

/**
 * These words are also searched for in a user's UserRole, so they must match it letter for letter.
 */
type Role = 'USER' | 'MANAGER' | 'TRAINER';
type Status = 'No Response' | 'Accepted' | 'Rejected' | 'Cancelled';
/** The first and the last day, "yyyy-mm-dd". */
type Range = [from: string, to: string];

interface Session {
  id: number;
  name: string;
  /** Local time without a zone. */
  start: string;
  end: string;
}

interface Trainer {
  user: string;
  /**
   * Left out, it reads as 'No Response'.
   */
  status?: Status;
  /** The sessions that they teach; all of them when left out. */
  sessions?: number[];
  isSecondary?: boolean;
}

/** Somebody who has enrolled, was sent, or was marked without either. */
interface Participant {
  /**
   * The user code, as in Trainer; nameOf shows the code itself when no such user exists.
   */
  user: string;
  /**
   * A place needs 'Accepted' from both sides. The learner's answer stands here and the manager's
   * in the next field, and they may come in either order.
   */
  userStatus: Status;
  managerStatus: Status;
  nominatedBy?: string;
  reason?: string;
  /** By the session's id. */
  attendance?: Record<string, 'PRESENT' | 'ABSENT'>;
  /**
   * Lets the data say that feedback was given; otherwise the submissions are searched.
   */
  hasGivenFeedback?: boolean;
  equivalent?: boolean;
}

interface Linked {
  assessment: number;
  /** The session's id; left out, it belongs to the whole class. */
  session?: number;
}

/** A class as a data file or a test gives it. */
export interface Class {
  id: number;
  /** What people call it. */
  code: string;
  name: string;
  /**
   * The first so many participants with a place have a seat; those after them wait, up to
   * waitingPlaces.
   */
  capacity: number;
  waitingPlaces?: number;
  sessions: Session[];
  trainers: Trainer[];
  /** When people may enrol, may be sent, and may answer. Without a range nobody can. */
  selfNomination?: Range;
  sendNomination?: Range;
  acceptance?: Range;
  /** The user codes to whom it is open; everybody when left out. */
  openTo?: string[];
  /** Those with a place stand in the order in which they got it. */
  participants?: Participant[];
  isFeedbackOn?: boolean;
  /** What those who were there are asked. */
  feedbackForm?: number;
  venue?: { id: number; name: string };
  preAssessments?: Linked[];
  postAssessments?: Linked[];
  /** Further fields of the agenda, as they go out. */
  details?: Record<string, unknown>;
}

/**
 * The records are live: enrolments, answers, attendance and the feedback switch are written
 * straight into them.
 */
export const classesOf = domainData<Class[]>('classes', () => []);
export const trainingRequestsOf = domainData<Record<string, unknown>[]>(
  'trainingRequests',
  () => [],
);

/**
 * A user without a role text counts as a plain learner.
 */
const rolesOf = (user: User): string =>
  typeof user['UserRole'] === 'string' ? user['UserRole'] : '[{"USER":"USER"}]';
/**
 * Searches the text and parses nothing, so the pair must be written without spaces. The quotes
 * keep one role from matching inside a longer name.
 */
const hasRole = (user: User, role: string) => rolesOf(user).includes(`"${role}":"${role}"`);

/** A manager's fellow users; nobody else has a team. */
export const teamOf = (domain: Domain, user: User) =>
  hasRole(user, 'MANAGER') ? usersOf(domain).filter((one) => one !== user) : [];

/**
 * Without a list the class is open to everybody; an empty list closes it to all.
 */
const isOpenTo = ({ openTo }: Class, { UserCode }: User) => openTo?.includes(UserCode) ?? true;

/**
 * Holding the role comes first, then the tie to the class: a learner to whom it is open, a manager
 * with at least one such team member, or a trainer named in it. Any role other than the first two
 * is checked against the trainers.
 */
function isOwn(domain: Domain, user: User, role: string, one: Class) {
  if (!hasRole(user, role)) return false;
  if (role === 'USER') return isOpenTo(one, user);
  if (role === 'MANAGER') return teamOf(domain, user).some((member) => isOpenTo(one, member));
  return one.trainers.some((trainer) => trainer.user === user.UserCode);
}

const classesFor = ({ domain, user }: Call, role: string) =>
  classesOf(domain).filter((one) => isOwn(domain, user, role, one));

/** The class that the call names, if the signer has to do with it in one of the roles. */
function classOf(call: Call, ...roles: Role[]) {
  // Gives undefined for a class that doesn't exist and for one that is not the signer's, so
  // callers treat both alike.
  const id = call.number('TrainingBatch_ID');
  return roles.flatMap((role) => classesFor(call, role)).find((one) => one.id === id);
}

/**
 * Stores the empty list on the class when there is none, so that a push through the result is
 * kept.
 */
const participantsOf = (one: Class) => (one.participants ??= []);
export const findParticipant = (one: Class, user: User) =>
  participantsOf(one).find((participant) => participant.user === user.UserCode);
/**
 * Gives the stored record if there is one, otherwise a new one that is not in the list. Whoever
 * changes the new one must add it, as mark does.
 */
const standingOf = (one: Class, user: User): Participant =>
  findParticipant(one, user) ?? {
    user: user.UserCode,
    userStatus: 'No Response',
    managerStatus: 'No Response',
  };

/**
 * Holds for people on the waiting list too; their position among those with a place tells the two
 * apart.
 */
const hasPlace = ({ userStatus, managerStatus }: Participant) =>
  userStatus === 'Accepted' && managerStatus === 'Accepted';

/** Declined or cancelled, by whomever: no class of theirs any more. */
export const isOff = ({ userStatus, managerStatus }: Participant) =>
  [userStatus, managerStatus].some((one) => one === 'Rejected' || one === 'Cancelled');

/** Who attended a class was there in every session. */
export const hasAttended = ({ sessions }: Class, { attendance = {} }: Participant) =>
  sessions.length > 0 && sessions.every(({ id }) => attendance[id] === 'PRESENT');

/**
 * With 10 seats, 3 waiting places and 12 people accepted, 2 are waiting, so no seat and 1 waiting
 * place are free. Math.max keeps an overfull class from showing negative numbers.
 */
function placesOf(one: Class) {
  const taken = participantsOf(one).filter(hasPlace).length;
  const waiting = Math.max(0, taken - one.capacity);
  return {
    free: Math.max(0, one.capacity - taken),
    freeWaiting: Math.max(0, (one.waitingPlaces ?? 0) - waiting),
  };
}

/**
 * A text keeps the day written in it, whereas a Date gives its UTC day.
 */
const dayOf = (time: string | Date) =>
  (typeof time === 'string' ? time : time.toISOString()).slice(0, 10);
/**
 * Both ends count as inside. Comparing as text works because the days are written year first with
 * leading zeros.
 */
const isWithin = (range: Range | undefined, now: Date) =>
  range && dayOf(now) >= range[0] && dayOf(now) <= range[1] ? 'YES' : 'NO';
/**
 * Cuts off the first eleven characters, the day and what parts it from the time.
 */
const clock = (time: string) => momentText(time).slice(11);

/**
 * Those who enrolled and still wait for the manager. For anybody who is no manager the team is
 * empty, and so is this.
 */
const requestsFor = (domain: Domain, manager: User, one: Class) =>
  teamOf(domain, manager).filter((member) => {
    const { userStatus, managerStatus } = standingOf(one, member);
    return userStatus === 'Accepted' && managerStatus === 'No Response';
  });

const trainerStatusOf = (one: Class, { UserCode }: User) =>
  one.trainers.find(({ user }) => user === UserCode)?.status ?? 'No Response';

/**
 * Gives one row for each session. Standing and free places belong to the class and repeat in each
 * row, so a class without sessions doesn't show at all.
 */
export function rowsOf({ domain, user, now }: Call, one: Class) {
  const { userStatus, managerStatus } = standingOf(one, user);
  const { free, freeWaiting } = placesOf(one);
  return one.sessions.map((session) => ({
    TrainingBatch_ID: one.id,
    BatchID: one.code,
    TrainingName: one.name,
    SessionName: session.name,
    Timing_ID: session.id,
    start: session.start,
    SessionStartDate: dayText(session.start),
    StartTime: clock(session.start),
    SessionEndDate: dayText(session.end),
    EndTime: clock(session.end),
    UserStatus: userStatus,
    ManagerStatus: managerStatus,
    Trainer_Satus: trainerStatusOf(one, user),
    IsSelfNominate: one.selfNomination ? 1 : 0,
    IsSendNominate: one.sendNomination ? 1 : 0,
    IsFeedBackOn: one.isFeedbackOn ? 1 : 0,
    SelfNominationRange: isWithin(one.selfNomination, now),
    AcceptanceRange: isWithin(one.acceptance, now),
    SendNominationRange: isWithin(one.sendNomination, now),
    AvailableSeats: free,
    WaitingSeats: freeWaiting,
    UserCounts: requestsFor(domain, user, one).length,
  }));
}

/**
 * Courses get a start at midnight, in the same form as a session's, so that both kinds can be
 * sorted and filtered together.
 */
const courseRowsOf = ({ domain }: Call) =>
  coursesOf(domain)
    .filter(({ assigned }) => assigned !== false)
    .map((course) => {
      const start = course.courseStartDate ?? '2026-01-15';
      return {
        Course_ID: course.id,
        Ref_Topic_ID: [course.topicId].flat()[0],
        Course_Name: course.name,
        CourseStartDate: dayText(start),
        CourseExpireDate: dayText(course.expires ?? ''),
        start: `${dayOf(start)}T00:00:00`,
      };
    });

/** "31-01-2027" as "2027-01-31"; empty for anything else. */
const askedDay = (text: string) =>
  /^\d\d-\d\d-\d{4}$/.test(text) ? text.split('-').reverse().join('-') : '';

const wants = (call: Call, kind: 'CLASSTRAINING' | 'ELEARN') =>
  [kind, 'ALL'].includes(call.text('AgendaType'));
/**
 * Courses appear in the learner's view alone, whatever agenda a manager or trainer asks for.
 */
const wantsCourses = (call: Call) => call.text('UserType') === 'USER' && wants(call, 'ELEARN');

/** The day on which a row ends. */
const lastDayOf = (row: { start: string; SessionEndDate?: string }) =>
  row.SessionEndDate?.split('/').reverse().join('-') ?? dayOf(row.start);

/**
 * An unknown role finds no name here, and the list view then leaves the list out.
 */
const listNames: Record<string, string> = {
  USER: 'UserTraining',
  MANAGER: 'ManagerTraining',
  TRAINER: 'TrainerTraining',
};

function listView(call: Call) {
  const { text, number, now } = call;
  const role = text('UserType');
  const sessions = wants(call, 'CLASSTRAINING')
    ? classesFor(call, role).flatMap((one) => rowsOf(call, one))
    : [];
  const courses = wantsCourses(call) ? courseRowsOf(call) : [];
  const isForward = number('ForwardBackward') === 1;
  // Looking forward can begin on the asked day, or today if that can't be read. Looking back
  // begins today whatever was asked.
  const from = isForward ? askedDay(text('FromDate')) || dayOf(now) : dayOf(now);
  // The comparison of days runs before ===, so forward keeps rows that end on the day or later and
  // backward those that ended before it. From 2027-03-10, a session that ended on the 9th shows
  // when looking back. Either way the nearest come first. Paging covers sessions and courses
  // together, so each list may hold fewer than Count.
  const page = [...sessions, ...courses]
    .filter((row) => lastDayOf(row) >= from === isForward)
    .sort((one, other) => one.start.localeCompare(other.start) * (isForward ? 1 : -1))
    .slice(number('StartIndex'), number('StartIndex') + number('Count'));
  return {
    ...(listNames[role] && {
      [listNames[role]]: page.filter((row) => 'TrainingBatch_ID' in row),
    }),
    ...(role === 'USER' && { UserElearn: page.filter((row) => 'Course_ID' in row) }),
  };
}

function calendar(call: Call) {
  // A day that can't be read becomes empty: without a start there is no lower limit, and without
  // an end nothing is in range.
  const [from, to] = [askedDay(call.text('FromDate')), askedDay(call.text('ToDate'))];
  const inRange = ({ start }: { start: string }) => dayOf(start) >= from && dayOf(start) <= to;
  const sessions = classesFor(call, call.text('UserType')).flatMap((one) =>
    one.sessions.map(({ name, start, end }) => ({
      title: one.name,
      start,
      end,
      description: `<b>${name}</b><br>${clock(start)} to ${clock(end)}`,
    })),
  );
  const courses = courseRowsOf(call).map(({ Course_Name, start }) => ({
    title: Course_Name,
    start,
    end: start,
    description: '',
  }));
  return {
    ...(wants(call, 'CLASSTRAINING') && { Training: sessions.filter(inRange) }),
    ...(wantsCourses(call) && { Elearn: courses.filter(inRange) }),
  };
}

/**
 * Spread first in batchOf, so a class's details can replace any of these.
 */
const noTexts = {
  Level: 'Basic|Classroom',
  CategoryName: '',
  Language: 'English',
  WaitingListRejectionDate: '',
  ManDay: 1,
  ManHours: 8,
  Venue: '-',
  VenueDetails: '',
  Address: '',
  OrganiserName: '',
  OrganiserPhone: '',
  OrganiserEmail: '',
  Agenda: '-',
  Objective: '-',
  Prerquisites: '-',
  Travel: '-',
  TrainingEquipment: '-',
};

/**
 * The name becomes the start of the keys: 'SendNomination' gives SendNominationStartDate and
 * SendNominationEndDate. Both are made without a range too.
 */
const datesOf = (name: string, range: Range | undefined) => ({
  [`${name}StartDate`]: dayText(range?.[0] ?? ''),
  [`${name}EndDate`]: dayText(range?.[1] ?? ''),
});

function batchOf({ domain, user, now }: Call, one: Class) {
  const standing = standingOf(one, user);
  const { free, freeWaiting } = placesOf(one);
  // Finds the record by identity, which works because standingOf hands back the object from the
  // list. Someone without a place gives -1 and shows '-'. With 2 seats, positions 0 and 1 are
  // confirmed and position 2 waits.
  const place = participantsOf(one).filter(hasPlace).indexOf(standing);
  const end = one.sessions.at(-1)?.end ?? '';
  // The class's details come last and win over the fields worked out here.
  return {
    ...noTexts,
    TrainingBatch_ID: one.id,
    BatchID: one.code,
    TrainingName: one.name,
    BatchStatus: end && end < now.toISOString() ? 'Completed' : 'Open',
    NominationType: standing.nominatedBy ?? '-',
    TrainingClosureDate: end,
    Confirmed: place < 0 ? '-' : place < one.capacity ? 'Confirmed' : 'Waiting',
    UserStatus: standing.userStatus,
    ManagerStatus: standing.managerStatus,
    TrainerStatus: trainerStatusOf(one, user),
    AcceptanceRange: isWithin(one.acceptance, now),
    ...datesOf('AcceptanceRange', one.acceptance),
    SelfNomination: !!one.selfNomination,
    SelfNominationRange: isWithin(one.selfNomination, now),
    ...datesOf('SelfNomination', one.selfNomination),
    SendNomination: !!one.sendNomination,
    SendNominationRange: isWithin(one.sendNomination, now),
    ...datesOf('SendNomination', one.sendNomination),
    Capacity: one.capacity,
    AvailableSeat: free,
    NoOfWaitingSeats: freeWaiting,
    UserCounts: requestsFor(domain, user, one).length,
    ...one.details,
  };
}

const attendanceWords = { PRESENT: 'Present', ABSENT: 'Absent' };

function agenda(call: Call) {
  const { domain, user, text } = call;
  // The cast checks nothing. A made-up role ends in the empty answer below, because classOf looks
  // for it among the signer's roles.
  const one = classOf(call, text('UserType') as Role);
  if (!one) {
    // All five lists are there even when empty, so the client finds the same shape.
    return { TrainingBatchDetail: [], Session: [], Trainer: [], PreAssess: [], PostAssess: [] };
  }
  const { attendance = {} } = standingOf(one, user);
  // Session 0 marks an assessment of the whole class. One that is not found is dropped.
  const linked = (rows: Linked[] = []) =>
    rows.flatMap(({ assessment: id, session = 0 }) => {
      const found = findAssessment(domain, id);
      if (!found) return [];
      return {
        ID: id,
        Name: found.name,
        TopicID: [found.topicId].flat()[0],
        TimingID: session,
        Availibility: availabilityOf(call, found),
      };
    });
  // Trainers are listed anew for each session, so one who teaches two appears twice with different
  // TimingIDs. Those who cancelled or declined are left out.
  return {
    TrainingBatchDetail: [batchOf(call, one)],
    Session: one.sessions.map(({ id, name, start, end }) => ({
      TimingID: id,
      Name: name,
      StartDate: dayOf(start),
      EndDate: dayOf(end),
      StartTime: clock(start),
      EndTime: clock(end),
      UserAttendance: attendance[id] ? attendanceWords[attendance[id]] : 'NA',
    })),
    Trainer: one.sessions.flatMap(({ id }) =>
      one.trainers
        .filter(({ sessions }) => sessions?.includes(id) ?? true)
        .filter(({ status }) => status !== 'Cancelled' && status !== 'Rejected')
        .map((trainer) => ({
          Name: nameOf(domain, trainer.user),
          Type: trainer.isSecondary ? 'Secondary' : 'Primary',
          TimingID: id,
        })),
    ),
    PreAssess: linked(one.preAssessments),
    PostAssess: linked(one.postAssessments),
  };
}

const userByCode = (domain: Domain, code: string) =>
  usersOf(domain).find(({ UserCode }) => UserCode === code);
function nameOf(domain: Domain, code: string) {
  const user = userByCode(domain, code);
  // trim removes the space that an empty last name would leave.
  return user ? `${user.FirstName} ${user.LastName}`.trim() : code;
}

const userRow = (one: Class, user: User) => {
  const { userStatus, managerStatus } = standingOf(one, user);
  const userName = `${user.FirstName} ${user.LastName}`.trim();
  return { userID: user.id, userName, userStatus, managerStatus };
};

const say = (message: string) => [{ message }];
/**
 * One shared object for all refusals; markAll copies its fields and leaves it unchanged.
 */
const notYours = say('You have no right to do this.');

/** Changes people's standing, unless the class lacks a place for somebody who has none yet. */
function change(one: Class, users: User[], changes: Partial<Participant>, message: string) {
  const { free, freeWaiting } = placesOf(one);
  // Either side's yes needs room, so an enrolment is turned down in a full class before the
  // manager sees it. Rejecting and cancelling need none.
  const isTaken = changes.userStatus === 'Accepted' || changes.managerStatus === 'Accepted';
  // People who already have a place use up no further one.
  const without = users.filter((user) => !hasPlace(standingOf(one, user)));
  // Checked for the whole group before anybody is changed, so the group goes in together or not at
  // all. With 1 seat and 1 waiting place free, two people fit and three don't.
  if (isTaken && without.length > free + freeWaiting) return say('CAPACITY EXCEED');
  for (const user of users) {
    // Looked up again on each round, because the line below puts a new list and a new record in
    // place of the old.
    const before = standingOf(one, user);
    // Someone not yet in the list has a fresh record that equals none of those stored, so nothing
    // is removed for them.
    const all = participantsOf(one).filter((other) => other !== before);
    // Whoever has a place keeps their turn; all others get in line.
    const turn = hasPlace(before) ? participantsOf(one).indexOf(before) : all.length;
    one.participants = all.toSpliced(turn, 0, { ...before, ...changes });
  }
  return say(message);
}

/**
 * Any other action finds undefined, and the callers refuse it.
 */
const statusAfter: Record<string, Status> = {
  ACCEPT: 'Accepted',
  REJECT: 'Rejected',
  CANCEL: 'Cancelled',
};

function answerAsLearner({ user, text }: Call, one: Class) {
  // Learners answer for themselves alone, so the field must hold exactly the signer's id.
  if (text('nominatedUsers_ID') !== String(user.id)) return notYours;
  const reason = text('reason');
  if (text('nominationType') === 'SELFNOMINATE') {
    // Enrolling again also resets the manager's answer, so a learner who had a place must be
    // accepted anew.
    const changes = { userStatus: 'Accepted', managerStatus: 'No Response' } as const;
    return change(one, [user], { ...changes, nominatedBy: 'Self' }, 'SELFNOMINATE');
  }
  const userStatus = statusAfter[text('action')];
  if (!userStatus) return notYours;
  // Keeps the manager's answer as it was. For someone the manager has sent, ACCEPT is therefore
  // what completes the place.
  return change(one, [user], { userStatus, reason }, `${text('action')} BY USER`);
}

function answerAsManager({ domain, user, text }: Call, one: Class) {
  const team = teamOf(domain, user).filter((member) => isOpenTo(one, member));
  const marks = text('nominatedUsers_ID').split(',').filter(Boolean);
  // A mark is "2|1", the id and the answer. When people are sent, a bare "2" works too.
  const memberOf = (mark: string) => team.find(({ id }) => String(id) === mark.split('|')[0]);
  const members = marks.flatMap((mark) => memberOf(mark) ?? []);
  // One mark that names nobody in the team refuses the whole answer. It also makes sure that
  // members and marks line up by position, on which the split into accepted and rejected depends.
  if (members.length === 0 || members.length < marks.length) return notYours;
  if (text('nominationType') === 'SENDNOMINATION') {
    // The mirror image of enrolling: the manager's yes is given and the learner's is still to
    // come.
    const changes = { userStatus: 'No Response', managerStatus: 'Accepted' } as const;
    return change(one, members, { ...changes, nominatedBy: 'Manager' }, 'SENDNOMINATION');
  }
  if (text('nominationType') !== 'ACCEPTREJECTBYMANAGER') return notYours;
  const message = 'ACCEPT REJECT BY MANAGER';
  // "2|1" accepts and "2|0" rejects; a mark with any other ending changes nothing.
  const [accepted, rejected] = ['1', '0'].map((mark) =>
    members.filter((_, at) => marks[at]?.endsWith(`|${mark}`)),
  ) as [User[], User[]];
  // Accepting comes first because it can fail. If there is no room, the return below leaves the
  // rejections undone as well. Places that those would have freed are not counted.
  const answer = change(one, accepted, { managerStatus: 'Accepted' }, message);
  if (answer[0]?.message !== message) return answer;
  return change(one, rejected, { managerStatus: 'Rejected' }, message);
}

function answerAsTrainer({ user, text }: Call, one: Class) {
  const trainer = one.trainers.find((each) => each.user === user.UserCode);
  const status = statusAfter[text('action')];
  if (!trainer || !status) return notYours;
  // Written straight into the class's trainer record; no places are involved.
  trainer.status = status;
  return say(`${text('action')} BY TRAINER`);
}

function act(call: Call) {
  const role = call.text('actionBy');
  // Checks that the signer has the role and a tie to the class, so the three functions below need
  // not ask again.
  const one = classOf(call, role as Role);
  if (!one) return notYours;
  if (role === 'USER') return answerAsLearner(call, one);
  return role === 'MANAGER' ? answerAsManager(call, one) : answerAsTrainer(call, one);
}

/**
 * Takes the flag in the data or a submission that names both this class and its form. Number is
 * needed because the ids in a body may be text. A class without a form matches no submission.
 */
const hasGivenFeedback = (domain: Domain, { id, feedbackForm }: Class, person: Participant) =>
  person.hasGivenFeedback ||
  submissionsOf(domain).some(
    ({ user, body }) =>
      user === person.user &&
      Number(body['moduleID']) === id &&
      Number(body['feedBackID']) === feedbackForm,
  );

/**
 * Besides those with a place it lists people already marked for the session, so someone who came
 * without enrolling shows too. Without a class there are no sessions, so the code behind one! is
 * not reached.
 */
function attendanceOf(call: Call) {
  const one = classOf(call, 'TRAINER');
  return (one?.sessions ?? []).map(({ id, name, start }) => ({
    timing_ID: id,
    Name: name,
    StartDate: dayText(start),
    StartTime: clock(start),
    attendances: participantsOf(one!)
      .filter((person) => hasPlace(person) || person.attendance?.[id])
      .map((person) => ({
        timing_ID: id,
        userID: userByCode(call.domain, person.user)?.id ?? 0,
        userName: nameOf(call.domain, person.user),
        userCode: person.user,
        userAttendance: person.attendance?.[id] ?? '-',
        userFeedback: hasGivenFeedback(call.domain, one!, person) ? 'DONE' : '-',
        trainerFeedback: '-',
        userStatus: person.userStatus,
        managerStatus: person.managerStatus,
      }))
      .sort((a, b) => a.userName.localeCompare(b.userName)),
  }));
}

function mark(one: Class, user: User, session: number, value: 'PRESENT' | 'ABSENT') {
  const known = findParticipant(one, user);
  const person = known ?? standingOf(one, user);
  // Someone who came without enrolling is added here with 'No Response' on both sides, which gives
  // them no place. The next line changes the same object, so the mark reaches the list.
  if (!known) participantsOf(one).push(person);
  // Marks for other sessions are kept; a new one for the same session replaces the old.
  person.attendance = { ...person.attendance, [session]: value };
}

function markAll(call: Call) {
  const { domain, text, number } = call;
  const one = classOf(call, 'TRAINER');
  const session = one?.sessions.find(({ id }) => id === number('timing_ID'));
  if (!one || !session) return [{ ...notYours[0], Operation: '' }];
  // Holds the first code that belongs to no user; later ones are passed over.
  let unknown = '';
  for (const entry of text('participants').split(',').filter(Boolean)) {
    // Splits at the last bar alone, so a code may hold bars itself: "a|b|1" gives "a|b" and "1".
    const [code = '', present] = entry.split(/\|(?=[^|]*$)/);
    const user = userByCode(domain, code);
    // Whatever isn't "1" counts as absent, a missing mark included.
    if (user) mark(one, user, session.id, present === '1' ? 'PRESENT' : 'ABSENT');
    else unknown ||= code;
  }
  return [{ message: 'Attendance is marked.', Operation: unknown }];
}

/** What a session's code holds, so that nobody can guess it from another. */
export const uniqueId = (one: Class, { id }: Session) =>
  `${one.code}-${one.id * 7919 + id * 104729}`;

function scan({ domain, user, text }: Call) {
  if (text('RefUserId') !== String(user.id)) return 'This scan belongs to somebody else.';
  // Searches all classes, not just those open to the signer: here the session's code is the proof.
  const one = classesOf(domain).find(({ id }) => String(id) === text('Batch_ID'));
  // Codes are worked out afresh and not stored. Class 7 with code "A-7" and session 71 gives
  // "A-7-7491192". Changing a class's code or id therefore makes codes already handed out invalid.
  const session = one?.sessions.find((each) => uniqueId(one, each) === text('Unique_ID'));
  if (!one || !session) return 'This code belongs to no session that we know.';
  mark(one, user, session.id, 'PRESENT');
  return `You are marked present: ${one.name}, ${session.name}.`;
}

/** "3/1/2027", month first. */
const monthFirst = (text: string) => {
  const [month = '', day = '', year] = text.split('/');
  // The zeros matter, because the days are compared as text: "3/1/2027" must become "2027-03-01".
  return `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
};

function homeCalendar({ domain, user, text }: Call) {
  const [from, to] = [monthFirst(text('FromDate')), monthFirst(text('ToDate'))];
  const days = new Map<string, object[]>();
  for (const one of classesOf(domain)) {
    const person = findParticipant(one, user);
    if (!person) continue;
    const { userStatus, managerStatus, equivalent } = person;
    // Leaves out people who were marked present without having enrolled or been sent.
    if (userStatus === 'No Response' && managerStatus === 'No Response') continue;
    const training = {
      TrainingName: one.name,
      TrainingStatus: userStatus,
      EquivalentStatus: equivalent ? 'EquivalentAttended' : '',
    };
    // The set gives a class one entry a day, however many of its sessions start on it.
    for (const day of new Set(one.sessions.map(({ start }) => dayOf(start)))) {
      if (day >= from && day <= to) days.set(day, [...(days.get(day) ?? []), training]);
    }
  }
  // A Map keeps the order in which days were added, class by class, so they have to be sorted
  // here.
  return [...days]
    .sort(([one], [other]) => one.localeCompare(other))
    .map(([day, Training]) => ({ DateOfTraining: dayText(day), Training }));
}

/** For a class that is a step of a learning path: it is done once the learner was in every session. */
export function attendanceInSessions(domain: Domain, user: User, batch: number) {
  const one = classesOf(domain).find(({ id }) => id === batch);
  // An unknown class gives an empty list. Callers must check for that before they ask whether
  // every session was attended.
  const { attendance = {} } = one ? standingOf(one, user) : {};
  return (one?.sessions ?? []).map(({ id, end }) => ({
    Attended: attendance[id] === 'PRESENT' ? '1' : '0',
    TrainingClosureDate: end,
  }));
}

const area = 'v1/TrainingManagement';

export const classes: Calls = {
  [`GET ${area}/Calendar?DomainID=&UserType=&AgendaType=&FromDate=&ToDate=`]: calendar,
  [`GET ${area}/ListView?DomainID=&UserType=&AgendaType=&ForwardBackward=&StartIndex=&Count=&FromDate?=`]:
    listView,
  [`GET ${area}/AgendaDetails?DomainID=&TrainingBatch_ID=&UserType=`]: agenda,
  [`GET ${area}/Participants?DomainID=&TrainingBatch_ID=`]: (call) => {
    const one = classOf(call, 'TRAINER', 'MANAGER');
    // A trainer or a manager may ask; for others the list of codes stays empty, so the filter lets
    // nobody through and one! is not read.
    const codes = one ? participantsOf(one).map(({ user }) => user) : [];
    // Follows the order of the users, not of the places, and drops codes without a user.
    return usersOf(call.domain)
      .filter(({ UserCode }) => codes.includes(UserCode))
      .map((user) => userRow(one!, user));
  },
  [`GET ${area}/User?DomainID=&TrainingBatch_ID=&NominationType=`]: (call) => {
    const { domain, user, text } = call;
    const one = classOf(call, 'MANAGER');
    if (!one) return [];
    // Without USERREQUESTS the manager gets all team members to whom the class is open, with their
    // standing, as candidates to be sent.
    const all = teamOf(domain, user).filter((member) => isOpenTo(one, member));
    const waiting = requestsFor(domain, user, one);
    return (text('NominationType') === 'USERREQUESTS' ? waiting : all).map((member) =>
      userRow(one, member),
    );
  },
  [`POST ${area}/AcceptRejectCancel {trainingBatch_ID, domainID, actionBy, action, nominationType,
    nominatedUsers_ID, reservation, reason, timing_ID: null, participants: null}`]: act,
  [`GET ${area}/Session?DomainID=&TrainingBatch_ID=`]: (call) => {
    const one = classOf(call, 'TRAINER');
    // The trainer shows batchID and Unique_ID to the class; scan expects both back unchanged.
    return (one?.sessions ?? []).map((session) => ({
      timingID: session.id,
      trainingName: one!.name,
      sessionName: session.name,
      Unique_ID: uniqueId(one!, session),
      batchID: String(one!.id),
    }));
  },
  [`GET ${area}/Attendance?DomainID=&TrainingBatch_ID=&Timing_ID=`]: attendanceOf,
  [`POST ${area}/Attendance {trainingBatch_ID, domainID, actionBy: null, action: null,
    nominationType: null, nominatedUsers_ID: null, reservation: null, reason: null, timing_ID,
    participants}`]: markAll,
  [`POST ${area}/ActiveFeedBack?TrainingBatch_ID=&DomainID=`]: (call) => {
    const one = classOf(call, 'TRAINER');
    if (!one) return notYours;
    // Stays on, as no route here switches it off; rowsOf passes it on as IsFeedBackOn.
    one.isFeedbackOn = true;
    return say('Feedback is open to everybody who was there.');
  },
  [`POST v2/TrainingManagement/MarkAttendanceUsingQRCode {isSync?, QRID?, RefUserId, RefDomainID,
    Batch_ID, IMEI_NO, Latitude, Longitude, Unique_ID}`]: scan,
  [`POST ${area}/RequestNewTraining {RequestFilePath, RequestMessage, DescriptionMessage, DomainID,
    Ref_User_ID}`]: ({ domain, user, body }) => {
    // The user comes after the body, so a request is filed under the signer even if the body holds
    // a user field.
    trainingRequestsOf(domain).push({ ...(body as object), user: user.UserCode });
    return 'Success';
  },
  [`GET ${area}/HomeCalendar?DomainID=&FromDate=&ToDate=`]: homeCalendar,
};
