// How a learner, and a manager's team, do.
import { refuse, type Call, type Calls } from '../call.ts';
import { dayText } from '../dates.ts';
import { domainData, usersOf, type User } from '../domain.ts';
import {
  assessmentsOf,
  attemptsOf,
  findAssessment,
  isReleased,
  standingIn,
} from './assessment-records.ts';
import { attendanceInSessions, teamOf } from './classes.ts';
import { bestScore, coursesOf, findRun, ownCourses, runsOf } from './courses.ts';
import { ownClasses } from './home.ts';
import { ownPaths, progressOf } from './path-records.ts';

/**
 * The rows that registration stores under a user's UserMasters; the reports read them and never
 * write.
 */
interface Master {
  UserMaster_Name: string;
  UserMasterData_Name: string;
}

/** Learning paths whose steps are quizzes alone, by the ids of their assessments. */
const quizPathsOf = domainData<{ id: number; name: string; quizzes: number[] }[]>(
  'quizPaths',
  () => [],
);

/**
 * Both parts are joined as they are, so a user without a last name ends in a space.
 */
const nameOf = ({ FirstName, LastName }: User) => `${FirstName} ${LastName}`;
/**
 * Unlike rowsOf in registration, this leaves the user unchanged when there are no rows.
 */
const mastersOf = (user: User) => (user['UserMasters'] ?? []) as Master[];
/**
 * Names are compared exactly, case included. A missing master gives an empty text, which
 * masterFields takes as having no place in that field.
 */
const masterOf = (user: User, name: string) =>
  mastersOf(user).find((one) => one.UserMaster_Name === name)?.UserMasterData_Name ?? '';
const masterCells = (user: User) =>
  mastersOf(user).map((one) => ({
    MasterName: one.UserMaster_Name,
    UserMaster: one.UserMasterData_Name,
  }));

/** The id by which a query names the user must be the signer's own. */
function own(call: Call) {
  // The routes spell this parameter in two ways, and Ref_UserId wins if a query has both. The call
  // is handed back so that the check can wrap an argument, as in masterFields(own(call)).
  const key = ['Ref_UserId', 'RA_UserId'].find((name) => call.query.has(name)) ?? '';
  if (call.text(key) !== String(call.user.id)) refuse(400, `${key} is not the signer's.`);
  return call;
}

/**
 * The keys are statuses as a run keeps them, the values are the words that reports show. Any
 * status without a key here, such as 'In Progress', is reported as In Progress.
 */
const completions = { Completed: 'Completed', NOTSTARTED: 'Not Started' };
const courseStatus = (status: string) =>
  completions[status as keyof typeof completions] ?? 'In Progress';

function pathRows(call: Call) {
  return ownPaths(call).map((path) => {
    const known = progressOf(call.domain, call.user, path.REF_LP_ID);
    // -1 marks a path without recorded progress and keeps it apart from one at 0 percent. No
    // record gives Not Started and 0, a recorded 0 gives In Progress and 0, and 100 gives
    // Completed.
    const share = known?.percentage ?? -1;
    const status = share >= 0 ? 'In Progress' : 'Not Started';
    return {
      LearningPathName: path.LearningPath_Name,
      LearningPathStatus: share >= 100 ? 'Completed' : status,
      Percentage: Math.max(0, share),
      ExpiryDate: dayText(path.ExpiryDate ?? ''),
      CompletionDate: dayText(known?.completed ?? ''),
    };
  });
}

/**
 * Collects several tables in one flat list, told apart by TableFlag: 1 for courses, 2 for visits,
 * 3 for the signer's attempts, 4 for everybody's attempts at the same assessments, 5 for classes
 * and 6 for the counts of course statuses.
 */
function performance(call: Call) {
  const { domain, user } = own(call);
  // Blank columns that rows start from, so that a row has them all even where it has no value;
  // what is spread or set after it replaces them.
  const row = { Score: '', Ref_UserId: user.id, Attended: '', Date: '' };
  // Filtering makes a new array, so the sort does not reorder the stored runs. Runs without an
  // access time sort first, as their text is empty.
  const runs = runsOf(domain)
    .filter((run) => run.user === user.UserCode)
    .sort((one, other) => (one.lastAccessed ?? '').localeCompare(other.lastAccessed ?? ''));
  // Keeps the order of runs, since visits finds the course of a run by the same index.
  const courses = runs.map((run) => ({
    ...row,
    Ref_Id: run.course,
    Name: coursesOf(domain).find(({ id }) => id === run.course)?.name ?? '',
    Date: dayText(run.completed ?? ''),
    Score: bestScore(run),
  }));
  // Courses with a run are already in courses; leaving them out here keeps a course from being
  // listed and counted twice.
  const notBegun = ownCourses(call)
    .filter(({ id }) => !runs.some(({ course }) => course === id))
    .map(({ id, name }) => ({ ...row, Ref_Id: id, Name: name }));
  // One row for each entry in the run's times, and one for a run without entries. All rows of a
  // run carry its last access, as times holds durations and no dates: three entries give three
  // rows with the same day.
  const visits = runs.flatMap(({ times, lastAccessed }, at) =>
    Array.from({ length: Math.max(1, Object.keys(times ?? {}).length) }, () => ({
      ...courses[at]!,
      Date: dayText(lastAccessed ?? ''),
      Score: '',
    })),
  );
  // The assessments that the signer has tried. They decide which attempts of other users come
  // along for comparison.
  const taken = new Set(
    attemptsOf(domain)
      .filter((one) => one.user === user.UserCode)
      .map(({ assessment }) => assessment),
  );
  // Takes in the attempts of all users at those assessments. Each row gets the id of whoever made
  // the attempt, or 0 if no user has that code, and table 3 later picks the signer's rows by that
  // id.
  const attempts = attemptsOf(domain)
    .filter(({ assessment, count }) => taken.has(assessment) && count > 0)
    .filter((one) => isReleased(call, one))
    .map((one) => ({
      ...row,
      Ref_Id: one.assessment,
      Name: findAssessment(domain, one.assessment)?.name ?? '',
      Date: dayText(one.date),
      Score: String(one.percentage),
      Ref_UserId: usersOf(domain).find(({ UserCode }) => UserCode === one.user)?.id ?? 0,
    }));
  const classes = ownClasses(call).map((one) => {
    const sessions = attendanceInSessions(domain, user, one.id);
    // Times are compared as text, which holds only while the closure date is written in the same
    // ISO form as now.
    const isOver = sessions.every((each) => each.TrainingClosureDate < call.now.toISOString());
    // Every session must be attended for Present. One missed session makes the class Absent once
    // all sessions have closed, and No Response before that.
    const wasThere = sessions.every(({ Attended }) => Attended === '1');
    return {
      ...row,
      TableFlag: 5,
      Ref_Id: one.id,
      Name: one.name,
      Date: dayText(sessions[0]?.TrainingClosureDate ?? ''),
      Attended: wasThere ? 'Present' : isOver ? 'Absent' : 'No Response',
    };
  });
  // Courses that were not begun have no run and enter as NOTSTARTED, so that the three counts add
  // up to the number of rows in table 1.
  const statuses = [...runs.map((run) => run.courseStatus), ...notBegun.map(() => 'NOTSTARTED')];
  // One completed run, one under way and two courses not begun give 1, 1 and 2. A status without
  // courses stays in the list with 0.
  const counted = ['Completed', 'In Progress', 'Not Started'].map((name) => ({
    name,
    value: statuses.filter((status) => courseStatus(status) === name).length,
  }));
  // The signer's own attempts appear twice, in table 3 and again among everybody's in table 4.
  return [
    ...[...courses, ...notBegun].map((one) => ({ TableFlag: 1, ...one })),
    ...visits.map((one) => ({ TableFlag: 2, ...one })),
    ...attempts
      .filter(({ Ref_UserId }) => Ref_UserId === user.id)
      .map((one) => ({ TableFlag: 3, ...one })),
    ...attempts.map((one) => ({ TableFlag: 4, ...one })),
    ...classes,
    { TableFlag: 6, ELEARN: JSON.stringify(counted) },
  ];
}

/** What rows are about, each once. */
const subjects = (rows: { TableFlag: number; Ref_Id?: number; Name?: string }[]) => [
  ...new Map(
    rows
      .filter(({ Ref_Id }) => Ref_Id)
      .map(({ TableFlag, Ref_Id, Name }) => [
        `${TableFlag} ${Ref_Id}`,
        { TableFlag, Ref_Id, Name },
      ]),
  ).values(),
];

/** The masters that a manager can narrow by; one of the next field lies in one of the field before. */
function masterFields({ domain }: Call) {
  // Masters are levels in the order in which the users first show them: if the first user has
  // Country and then City, cities lie in countries. A different order of users or rows changes
  // levels and ids.
  const keys = [
    ...new Set(
      usersOf(domain).flatMap((one) => mastersOf(one).map((each) => each.UserMaster_Name)),
    ),
  ];
  // Counts on through all fields, so an id names one entry of one field.
  let last = 0;
  let parents = new Map<string, number>();
  // With users in India/Goa, India/Pune and Nepal/Goa, Country lists India 1 and Nepal 2, and City
  // lists Goa 3 and Pune 4 under 1 and another Goa 5 under 2.
  return keys.map((KeyName, at) => {
    const ids = new Map<string, number>();
    const FilterCol: { ID: number; Name: string; ParentID: number }[] = [];
    for (const user of usersOf(domain)) {
      // The values from the first field down to this one. Their joined text is the key, so that
      // equal names in different parents stay separate entries.
      const chain = keys.slice(0, at + 1).map((key) => masterOf(user, key));
      const place = chain.join('|');
      // Users without a value in this field add nothing, and a place that is already listed is not
      // listed again.
      if (!chain.at(-1) || ids.has(place)) continue;
      ids.set(place, ++last);
      // 0 stands for no parent, as in the first field or where the user lacks a value in the field
      // before.
      const ParentID = parents.get(chain.slice(0, -1).join('|')) ?? 0;
      FilterCol.push({ ID: last, Name: chain.at(-1) ?? '', ParentID });
    }
    // Replaced only after the loop, which still looks up the ids of the field before.
    parents = ids;
    return { KeyName, HasParent: at > 0 ? 1 : 0, FilterCol };
  });
}

/** "5/3/2021" as "2021-03-05". */
const isoDay = (text: string) => {
  const [day = '', month = '', year = ''] = text.split('/');
  // An empty text stays empty and means no limit. The padding matters because days are compared as
  // text: "2021-3-5" would come after "2021-12-01".
  return text && `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
};

/** The manager's people who have the chosen masters. */
function chosenTeam(call: Call) {
  const { domain, user } = own(call);
  // The ids in the query come from an earlier answer of this same numbering. They keep their
  // meaning as long as the users and their masters have not changed in between.
  const fields = masterFields(call);
  const chosen = call.text('MasterDataIDs').split(',').map(Number);
  // An id counts only at the position of its field. In the example at masterFields "1,3" asks for
  // India and Goa, while "0,3" leaves the country open, since ids start at 1 and 0 is never found.
  const wanted = fields.flatMap(({ KeyName, FilterCol }, at) => {
    const found = FilterCol.find(({ ID }) => ID === chosen[at]);
    return found ? [[KeyName, found.Name] as const] : [];
  });
  // Without any chosen master the whole team stays.
  return teamOf(domain, user).filter((one) =>
    wanted.every(([key, value]) => masterOf(one, key) === value),
  );
}

/**
 * Brings runs and attempts into one shape first, with code, id and day, so that the limits on team
 * and dates are applied in one place for both kinds.
 */
function teamRows(call: Call, kind: 'course' | 'assessment') {
  const { domain } = call;
  const team = chosenTeam(call);
  // The team routes send Fromdate and the organisation routes FromDate.
  const from = isoDay(call.text('Fromdate') || call.text('FromDate'));
  const to = isoDay(call.text('ToDate'));
  // Also serves as the team filter below: attempts come from the whole domain, and those of people
  // outside the chosen team find no member.
  const member = (code: string) => team.find(({ UserCode }) => UserCode === code);
  const records =
    kind === 'course'
      ? team.flatMap((one) =>
          coursesOf(domain).flatMap(({ id, name, assigned }) => {
            const run = findRun(domain, one, id);
            // Who hasn't begun an assigned course belongs to the report, too.
            if (!run && assigned === false) return [];
            // The day is that of completion, else of the last access, else empty.
            return {
              code: one.UserCode,
              id,
              Name: name,
              Status: courseStatus(run?.courseStatus ?? 'NOTSTARTED'),
              Score: run ? bestScore(run) : '',
              day: run?.completed || (run?.lastAccessed ?? ''),
            };
          }),
        )
      : attemptsOf(domain)
          .filter((one) => one.count > 0 && isReleased(call, one))
          .map((one) => ({
            code: one.user,
            id: one.assessment,
            Name: findAssessment(domain, one.assessment)?.name ?? '',
            Status: one.status,
            Score: `${one.percentage}`,
            day: one.date,
          }));
  return records
    .filter(({ code, day }) => {
      // Cutting off the time makes both limits inclusive. A record without a day drops out as soon
      // as there is a start, but passes if only an end is given, because an empty text sorts
      // before any date.
      const date = day.slice(0, 10);
      return member(code) && (!from || date >= from) && (!to || date <= to);
    })
    .map(({ code, id, day, ...row }) => ({
      [kind === 'course' ? 'RefCourseId' : 'Ref_assestment_id']: id,
      USERCODEE: code,
      UserName: nameOf(member(code)!),
      ...row,
      Date: dayText(day),
    }));
}

function organisationReport(call: Call, kind: 'course' | 'assessment') {
  // The letter for the table flags, the query parameter that names one course or assessment, and
  // the column in which teamRows puts its id. The last must match the column names there.
  const [letter, key, id] =
    kind === 'course'
      ? (['C', 'Ref_CourseId', 'RefCourseId'] as const)
      : (['A', 'Ref_AssessmentId', 'Ref_assestment_id'] as const);
  // A missing or unreadable id becomes 0, which means all of them.
  const only = Number(call.text(key)) || 0;
  const rows = teamRows(call, kind).filter(
    (row: Record<string, unknown>) => !only || Number(row[id]) === only,
  );
  // Courses end as Completed and assessments as Passed, so one test serves both.
  const isDone = ({ Status }: { Status: string }) => ['Completed', 'Passed'].includes(Status);
  // Rows are grouped by name, so two courses with the same name are counted as one.
  const names = [...new Set(rows.map(({ Name }) => Name))];
  // Table 1 counts finished rows for each name. Table 2 counts people: whoever finished three
  // courses is one completed user, and the assigned users are the whole chosen team, whatever the
  // dates.
  return [
    ...names.map((Name) => ({
      TableFlag: `${letter}1`,
      Name,
      Value: rows.filter((row) => row.Name === Name && isDone(row)).length,
    })),
    {
      TableFlag: `${letter}2`,
      NoofAssignedUsers: chosenTeam(call).length,
      NoofcompletedUsers: new Set(rows.filter(isDone).map((row) => row.USERCODEE)).size,
    },
    ...masterFields(call).map(({ KeyName }) => ({
      TableFlag: `${letter}3`,
      MasterName: KeyName,
    })),
  ];
}

/** Who took the quizzes of a path, or one of them, the best first. */
function ranking({ domain, number }: Call) {
  const path = quizPathsOf(domain).find(({ id }) => id === number('Ref_LP_ID'));
  // A Ref_Quiz_ID of 0 keeps all quizzes of the path, any other keeps that quiz if it belongs to
  // the path. An unknown path has no quizzes and so gives an empty ranking.
  const quizzes = (path?.quizzes ?? []).filter((id) => [0, id].includes(number('Ref_Quiz_ID')));
  const people = usersOf(domain).flatMap((user) => {
    const taken = attemptsOf(domain).filter(
      (one) => one.user === user.UserCode && quizzes.includes(one.assessment) && one.count > 0,
    );
    // All questions of the assessments taken, from their definitions; it does not show which were
    // answered.
    const questions = taken.flatMap(
      (one) => findAssessment(domain, one.assessment)?.questions ?? [],
    );
    const marks = taken.reduce((sum, { score }) => sum + score, 0);
    // Users without an attempt are left out, so taken has at least one entry for those who divide
    // by its length.
    return taken.length ? [{ user, marks, questions, taken }] : [];
  });
  // The sort changes people itself, and the rank is then the first position with the same marks.
  // Equal marks share a rank and the next one is skipped: 9, 7, 7 and 4 get 1, 2, 2 and 4.
  return people
    .sort((one, other) => other.marks - one.marks)
    .map((one) => ({ ...one, rank: people.findIndex(({ marks }) => marks === one.marks) + 1 }));
}

type Ranked = ReturnType<typeof ranking>[number];

/** How many questions of each kind there were, and the marks that they brought. */
function kinds({ questions, marks }: Ranked, field: string, usual: string) {
  // A question that does not name its kind counts as the usual one.
  const names = questions.map((question) => String(question[field] ?? usual));
  return [...new Set(names)].map((name) => {
    const count = names.filter((one) => one === name).length;
    // The marks are shared out by the number of questions, not by which were answered well: 7
    // marks over 10 questions, 4 of them hard, give hard 2.8, rounded to 3, and the other six 4.2,
    // rounded to 4. Rounded shares need not add up to the marks. Without questions there are no
    // names, so nothing is divided by 0.
    return { name, count, marks: Math.round((marks * count) / questions.length) };
  });
}

/**
 * The start that these queries share; it is part of the route keys below.
 */
const uk = 'Ref_UserId=&Ref_DomainId=&UserDomainAccessIDs=';

export const reports: Calls = {
  'GET v1/Report/B2CLearningPath?DomainID=&ReportType=': pathRows,
  [`GET v1/Report/MyPerformance?${uk}`]: performance,
  // The row with the status counts has no Ref_Id and so falls out in subjects.
  [`GET v1/Report/MyPerformance/List?${uk}`]: (call) => subjects(performance(call)),
  [`GET v1/Report/TeamPerformance/List?${uk}`]: (call) => {
    const { domain, user } = own(call);
    // Whoever leads nobody gets an empty list instead of all courses and assessments.
    if (teamOf(domain, user).length === 0) return [];
    // The flags differ from those of MyPerformance: here 2 marks assessments, there it marks
    // visits.
    return subjects([
      ...coursesOf(domain).map(({ id, name }) => ({ TableFlag: 1, Ref_Id: id, Name: name })),
      ...assessmentsOf(domain).map(({ id, name }) => ({ TableFlag: 2, Ref_Id: id, Name: name })),
    ]);
  },
  [`GET v1/Report/CourseTeamPerformance?${uk}&MasterDataIDs=&Fromdate=&ToDate=`]: (call) => ({
    Table: teamRows(call, 'course'),
  }),
  [`GET v1/Report/TeamAssessmentReport?${uk}&MasterDataIDs=&Fromdate=&ToDate=`]: (call) => ({
    Table: teamRows(call, 'assessment'),
  }),
  [`GET v1/Report/TeamCourseOrgReport?${uk}&MasterDataIDs=&Ref_CourseId=&FromDate=&ToDate=`]: (
    call,
  ) => organisationReport(call, 'course'),
  [`GET v1/Report/TeamAssessmentOrgReport?${uk}&MasterDataIDs=&Ref_AssessmentId=&FromDate=&ToDate=`]:
    (call) => organisationReport(call, 'assessment'),
  'GET v1/Organisation/Report_GetUserMasterdata?DomainID=&RA_UserId=': (call) =>
    masterFields(own(call)),
  'GET v1/Report/ADLPNameList?DomainID=': ({ domain }) =>
    quizPathsOf(domain).map(({ id, name, quizzes }) => ({
      Ref_ADLP_ID: id,
      Name: name,
      adlpQuiz: quizzes.map((quiz) => ({ ID: quiz, Name: findAssessment(domain, quiz)?.name })),
    })),
  'GET v1/Report/B2CQuizRanking?DomainID=&Ref_LP_ID=&Ref_Quiz_ID=&FromDate=&ToDate=&MasterData=': (
    call,
  ) =>
    ranking(call).map(({ user, marks, rank, questions, taken }) => ({
      UserName: nameOf(user),
      QuizMarks: marks,
      Rank: rank,
      Region: masterOf(user, 'Location'),
      Cluster: masterOf(user, 'Department'),
      QuizAnswered: questions.length,
      Percentage: Math.round(taken.reduce((sum, one) => sum + one.percentage, 0) / taken.length),
    })),
  'GET v1/Report/QuizMasterRankingReport?DomainID=&Ref_LP_ID=&Ref_Quiz_ID=&MasterData=&ReportLevel=':
    (call) =>
      ranking(call).map((one) => ({
        User_Code: one.user.UserCode,
        Ref_User_ID: one.user.id,
        Ref_Quiz_ID: call.number('Ref_Quiz_ID'),
        UserName: nameOf(one.user),
        AssessmentQuestions: one.questions.length,
        PQuestionAnswered: one.questions.length,
        PQuestionAnsweredCorrectly: Math.min(one.marks, one.questions.length),
        CumulativeRanking: one.rank,
        QuizRanking: one.rank,
        UserMasters: masterCells(one.user),
        CategoryData: kinds(one, 'category', 'General').map(({ name, count, marks }) => ({
          Category_Name: name,
          NoOfQuests: count,
          CategoryMarks: marks,
        })),
        ComplexityData: kinds(one, 'complexity', 'Medium').map(({ name, count, marks }) => ({
          ComplexityName: name,
          NoOfQuests: count,
          ComplexityMarks: marks,
        })),
      })),
  'POST Admin/AdminReport/UserLearningPathIndividualDetails?Ref_Domain_ID=': (call) =>
    JSON.stringify(
      pathRows(call).map(({ LearningPathName, Percentage }) => ({
        User_Code: call.user.UserCode,
        Ref_User_ID: call.user.id,
        UserName: nameOf(call.user),
        LearningPathName,
        Percentage,
        UserMasters: masterCells(call.user),
      })),
    ),
  'GET v1/Report/AssessmentCompletionReport?DomainID=': (call) =>
    assessmentsOf(call.domain)
      .map((one) => ({ one, standing: standingIn(call, one.id) }))
      .filter(({ standing }) => standing.status !== 'Not Started')
      .map(({ one, standing }) => ({
        AssessmentName: one.name,
        AssessmentStatus: standing.status,
        Score: standing.percentage,
        Date: dayText(standing.date),
      })),
};
