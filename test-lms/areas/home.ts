// What the home page asks for: the classes to come, the yearly calendar, and how people stand.
import { randomUUID } from 'node:crypto';
import { answer, refuse, type Call, type Calls, type Pages } from '../call.ts';
import { domainData, usersOf, type User } from '../domain.ts';
import { ownAttempts } from './assessment-records.ts';
import { assessmentList } from './assessments.ts';
import {
  classesOf,
  findParticipant,
  hasAttended,
  isOff,
  rowsOf,
  teamOf,
  type Class,
} from './classes.ts';
import { assigned } from './courses.ts';

/**
 * Texts of exported calendars by file name. calendarFile adds them, calendarPages serves them, and
 * the POST call on EXCEL_AND_PDF removes them.
 */
const calendarsOf = domainData<Record<string, string>>('calendars', () => ({}));

/**
 * A class belongs to the user when they are among its participants and isOff doesn't rule them
 * out. upcoming() goes without that second condition.
 */
export const ownClasses = ({ domain, user }: Call) =>
  classesOf(domain).filter((one) => {
    const person = findParticipant(one, user);
    return person && !isOff(person);
  });

/**
 * Turns classes into one list of session rows, earliest first, each with the venue of its class.
 * Start times are compared as texts, which works as long as they are written with the year first.
 */
const sessionsOf = (call: Call, classes = ownClasses(call)) =>
  classes
    .flatMap((one) => rowsOf(call, one).map((row) => ({ ...row, venue: one.details?.['Venue'] })))
    .sort((one, other) => one.start.localeCompare(other.start));

function upcoming(call: Call) {
  const today = call.now.toISOString().slice(0, 10);
  // Those that somebody has declined, too: their status says so.
  const answered = classesOf(call.domain).filter((one) => findParticipant(one, call.user));
  // Just the day is compared, so a session that began earlier today is still listed. The cut to
  // "count" comes after sorting and filtering, which keeps the nearest sessions.
  return sessionsOf(call, answered)
    .filter(({ start }) => start.slice(0, 10) >= today)
    .slice(0, call.number('count'))
    .map((row) => ({
      BatchID: row.TrainingBatch_ID,
      UserStatus: row.UserStatus,
      ManagerStatus: row.ManagerStatus,
      TrainingName: row.TrainingName,
      SessionName: row.SessionName,
      SessionStartDate: row.SessionStartDate,
      StartTime: row.StartTime,
      VenueName: row.venue ?? '',
    }));
}

/** Spreadsheets open lines of texts with tabs between them. */
function calendarFile(call: Call) {
  const rows = sessionsOf(call).filter(({ start }) => start.startsWith(call.text('Year')));
  // Without sessions in that year no file is stored, and the client gets an empty text in place of
  // an address.
  if (rows.length === 0) return '';
  // The random part gives each export its own name, so two people who export the same year don't
  // overwrite each other's file.
  const name = `Calendar_${call.text('Year')}_${randomUUID()}.xls`;
  calendarsOf(call.domain)[name] = rows
    .map((row) => [row.SessionStartDate, row.StartTime, row.TrainingName, row.SessionName])
    .map((cells) => cells.join('\t'))
    .join('\n');
  return `${call.headers.host}/calendars/${name}`;
}

/**
 * Without a whole the share is 0, which avoids dividing by zero. One of three gives 33.
 */
const percent = (part: number, whole: number) => (whole ? Math.round((part / whole) * 100) : 0);
/**
 * A class without sessions has an empty end. That sorts before any time, so such a class counts as
 * over.
 */
const endOf = ({ sessions }: Class) => sessions.at(-1)?.end ?? '';

/** How these people do in classes; nothing for nobody. */
function figures({ domain, now }: Call, users: User[]) {
  if (users.length === 0) return [];
  const time = now.toISOString();
  // One entry for each pair of user and class, without those who are off. A class that three of
  // these people take therefore counts three times in the figures.
  const all = users.flatMap((user) =>
    classesOf(domain).flatMap((one) => {
      const person = findParticipant(one, user);
      if (!person || isOff(person)) return [];
      return { one, user, person, present: Object.values(person.attendance ?? {}) };
    }),
  );
  const attended = all.filter(({ one, person }) => hasAttended(one, person));
  // A class that is still to come is neither attended nor missed, so the two numbers needn't add
  // up to Assigned. The includes() test works because "attended" holds the very same objects as
  // "all".
  const missed = all.filter((each) => endOf(each.one) < time && !attended.includes(each));
  const sessions = all.flatMap(({ present }) => present);
  // Takes in each attempt at a class's post assessments, not just the best or the last, so
  // repeated attempts weigh on the average.
  const scores = all.flatMap(({ one, user }) =>
    (one.postAssessments ?? []).flatMap(({ assessment }) =>
      ownAttempts(domain, user, assessment).map(({ percentage }) => percentage),
    ),
  );
  // With four classes assigned, two attended and one missed, the percentages are 50 and 25.
  // Attendance is measured over marked sessions instead of classes. No scores give an average of
  // 0, since the sum is then divided by 1, and an attended class without ManDay adds one day.
  return [
    {
      Assigned: all.length,
      Attended: attended.length,
      AttendedPercent: percent(attended.length, all.length),
      NotAttended: missed.length,
      NotAttendedPercent: percent(missed.length, all.length),
      Attendance: percent(sessions.filter((one) => one === 'PRESENT').length, sessions.length),
      AverageScore: Math.round(scores.reduce((sum, one) => sum + one, 0) / (scores.length || 1)),
      ManDays: attended.reduce((sum, { one }) => sum + Number(one.details?.['ManDay'] ?? 1), 0),
    },
  ];
}

/**
 * Gives an empty text when the user has no entry named Department. The rankings by department drop
 * that empty name.
 */
export function departmentOf(user: User): string {
  const masters = (user['UserMasters'] ?? []) as Record<string, string>[];
  const own = masters.find(({ UserMaster_Name }) => UserMaster_Name === 'Department');
  return own?.['UserMasterData_Name'] ?? '';
}

function achievements(call: Call) {
  const { domain, user } = call;
  // The caller is part of this group. Somebody without a department is grouped with the others who
  // have none, as their empty names are equal.
  const department = usersOf(domain).filter((one) => departmentOf(one) === departmentOf(user));
  return [
    {
      UserAchievement: JSON.stringify(figures(call, [user])),
      TeamAchievement: JSON.stringify(figures(call, teamOf(domain, user))),
      OrganisationAchievement: JSON.stringify(figures(call, department)),
    },
  ];
}

/**
 * Each name gets a row, with 0 when it wasn't found, and found values outside the names are
 * ignored. Passed and Failed against two Passed give 2 and 0.
 */
const counted = (names: string[], found: string[]) =>
  names.map((name) => ({ name, value: found.filter((one) => one === name).length }));

/** Rows of several topics count once. */
const once = <T extends { id: number }>(rows: T[]) =>
  rows.filter(({ id }, at) => rows.findIndex((row) => row.id === id) === at);
/**
 * The first row of an id is the one that stays, in its old place. The result is a new array, which
 * the home lists sort in place.
 */
export const ownCourses = (call: Call) => once(assigned(call).courses);
export const ownTests = (call: Call) => once(assessmentList(call, true).assessmentList);

function performance(call: Call) {
  const { domain, user, now } = call;
  // For a team, the lists below are made once per member by handing on the call with its user
  // replaced, and their results are counted together. Any other ReportType covers just the caller.
  const users = call.text('ReportType') === 'TEAM' ? teamOf(domain, user) : [user];
  const time = now.toISOString();
  return {
    Elearn: counted(
      ['Completed', 'In Progress', 'Not Started'],
      users.flatMap((one) =>
        ownCourses({ ...call, user: one }).map(({ courseStatus }) =>
          courseStatus === 'NOTSTARTED' ? 'Not Started' : courseStatus,
        ),
      ),
    ),
    Assess: counted(
      ['Passed', 'Failed', 'Not Started'],
      users.flatMap((one) => ownTests({ ...call, user: one }).map(({ status }) => status)),
    ),
    Training: counted(
      ['Attended', 'Not Attended', 'To come'],
      users.flatMap((one) =>
        classesOf(domain).flatMap((each) => {
          const person = findParticipant(each, one);
          if (!person || isOff(person)) return [];
          // Asked before the end time, so a class that already counts as attended isn't shown as
          // still to come. The end time then decides between missed and to come.
          if (hasAttended(each, person)) return 'Attended';
          return endOf(each) < time ? 'Not Attended' : 'To come';
        }),
      ),
    ),
  };
}

const area = 'v1/TrainingManagement';

export const home: Calls = {
  [`GET ${area}/UpcomingTraining?DomainID=&startIndex=&count=`]: upcoming,
  [`GET ${area}/calender/years?DomainID=`]: (call) => {
    // Looks at the classes of the whole domain, while the export takes the caller's own. A year
    // offered here can therefore still give an empty export.
    const years = classesOf(call.domain).flatMap(({ sessions }) =>
      sessions.map(({ start }) => start.slice(0, 4)),
    );
    return [...new Set(years)].sort().map((year) => ({ year }));
  },
  [`GET ${area}/EXCEL_AND_PDF?DomainID=&Year=&FileType=`]: calendarFile,
  // deleteProperty answers true for a name that isn't there as well, so deleting a file twice
  // gives the same answer.
  [`POST ${area}/EXCEL_AND_PDF?DomainID=&FileName=`]: ({ domain, text }) =>
    Reflect.deleteProperty(calendarsOf(domain), text('FileName')),
  'GET v1/leaderboard/Achievement?DomainID=&AchievementType=': achievements,
  'GET v1/Report/Performance?DomainID=&ReportType=': performance,
};

export const calendarPages: Pages = {
  '/calendars/:name': ({ domain, params }) => {
    // An unknown name leads to 404. An empty text would too, but calendarFile stores a text only
    // when it has rows.
    const file = calendarsOf(domain)[params['name'] ?? ''];
    return file ? answer(200, file, 'application/vnd.ms-excel') : refuse(404, 'There is no file.');
  },
};
