// What learners have achieved: their certificates, badges and all that they have finished.
import { randomUUID } from 'node:crypto';
import { refuse, type Call, type Calls } from '../call.ts';
import { dayText } from '../dates.ts';
import { domainByAddress, domainData, type Domain, type User } from '../domain.ts';
import { certificatePage } from '../pdf.ts';
import { assessmentsOf, hasPassedTests, standingIn } from './assessment-records.ts';
import { attendanceInSessions, classesOf } from './classes.ts';
import { bestScore, coursesOf, runsOf } from './courses.ts';
import { findPath, pathProgressOf, type LearningPath } from './path-records.ts';

/**
 * The file path serves as the key: it goes out in answers, and the download and removal routes
 * find the certificate by it. No PDF is stored; certificatePage makes one from the lines on
 * request.
 */
interface Certificate {
  file: string;
  lines: string[];
}

/** Something that a learner has finished, as the lists of certificates have it. */
interface Achievement {
  ObjectName: string;
  /**
   * Needs the year first, as in "2027-01-31": the list is sorted by this text, and the journey
   * reads the year from its first four characters.
   */
  CertificateDate: string;
  /**
   * Courses are 'LMS', assessments 'AMS', learning paths 'LP' and classes 'TMS'.
   */
  ModuleType: 'LMS' | 'AMS' | 'LP' | 'TMS';
  ModuleID: number;
  /**
   * A number, or '-' where there is no score to show.
   */
  Score: number | string;
  CertificateUrl: string;
}

interface Badge {
  /**
   * The user code, not the numeric id.
   */
  user: string;
  Image: string;
  Name: string;
}

export const certificatesOf = domainData<Certificate[]>('certificates', () => []);
const badgesOf = domainData<Badge[]>('badges', () => []);
/** What was finished before the organisation's records begin. */
const earlierOf = domainData<(Achievement & { user: string })[]>('earlierAchievements', () => []);

/** The certificate of a path lies ready once the path is done. */
export function pathCertificate(domain: Domain, user: User, path: LearningPath, day: string) {
  // Built from both ids, so the same learner and path give the same name each time: path 4 and
  // user 12 give "path-4-12.pdf".
  const file = `/Certificates/path-${path.REF_LP_ID}-${user.id}.pdf`;
  const lines = [
    'Certificate of completion',
    `${user.FirstName} ${user.LastName}`,
    path.LearningPath_Name,
    dayText(day),
  ];
  // Each listing of achievements comes through here, and without this check each would add another
  // copy. An existing certificate keeps its lines, even if the learner's name has changed since; a
  // removed one is made again by the next listing.
  if (!certificatesOf(domain).some((one) => one.file === file)) {
    certificatesOf(domain).push({ file, lines });
  }
  return file;
}

/** All that the learner has finished, the oldest first. */
function achievements(call: Call): Achievement[] {
  const { domain, user } = call;
  const isOwn = (one: { user: string }) => one.user === user.UserCode;
  const usual = { Score: '-', CertificateUrl: '' };
  // A completed run counts once its course is found and the course's tests are passed. The course
  // must be looked up before the tests are checked, and a run whose course is gone drops out. A
  // best score of 0 shows as '-'.
  const courses = runsOf(domain)
    .filter((run) => isOwn(run) && run.courseStatus === 'Completed')
    .map((run) => ({ ...run, course: coursesOf(domain).find(({ id }) => id === run.course) }))
    .filter(({ course }) => course && hasPassedTests(call, course))
    .map((run) => ({
      ...usual,
      ObjectName: run.course!.name,
      CertificateDate: run.completed,
      ModuleType: 'LMS' as const,
      ModuleID: run.course!.id,
      Score: bestScore(run) || '-',
    }));
  const tests = assessmentsOf(domain).flatMap(({ id, name }) => {
    const { status, date, percentage } = standingIn(call, id);
    const row = { ObjectName: name, CertificateDate: date, ModuleType: 'AMS' as const };
    // Here the score is the percentage, not the marks.
    return status === 'Passed' ? [{ ...usual, ...row, ModuleID: id, Score: percentage }] : [];
  });
  // Listing has an effect here: for a finished path with IsCertificate it stores the certificate,
  // so that the address in the row can be fetched.
  const paths = pathProgressOf(domain)
    .filter((one) => isOwn(one) && one.completed)
    .flatMap(({ path: id, completed }) => {
      const path = findPath(domain, id);
      // Progress on a path that no longer exists is passed over.
      if (!path) return [];
      const CertificateUrl = path['IsCertificate']
        ? pathCertificate(domain, user, path, completed)
        : '';
      const row = { ObjectName: path.LearningPath_Name, CertificateDate: completed };
      return [{ ...usual, ...row, ModuleType: 'LP' as const, ModuleID: id, CertificateUrl }];
    });
  const classes = classesOf(domain).flatMap(({ id, name, code }) => {
    const sessions = attendanceInSessions(domain, user, id);
    // every holds for an empty list, so without the length check a class with no sessions would
    // count as attended.
    const isDone = sessions.length > 0 && sessions.every(({ Attended }) => Attended === '1');
    // The date is the end of the last session in the order of the data, so sessions should be
    // listed by time.
    const row = {
      ObjectName: `${name}~${code}`,
      CertificateDate: sessions.at(-1)?.TrainingClosureDate ?? '',
      ModuleType: 'TMS' as const,
    };
    return isDone ? [{ ...usual, ...row, ModuleID: id }] : [];
  });
  const earlier = earlierOf(domain)
    .filter(isOwn)
    .map((row) => ({ ...row, user: undefined }));
  // Compares dates as text. Rows without a date come first, and rows of the same date keep the
  // order of the groups given here.
  return [...earlier, ...courses, ...tests, ...paths, ...classes].sort((one, other) =>
    one.CertificateDate.localeCompare(other.CertificateDate),
  );
}

/** The id by which a query names the user must be the signer's own. */
function own(call: Call, key: string) {
  // The id chooses nobody, because achievements reads the signer's records whatever the query
  // says. The call is returned so that the check can be wrapped around an argument.
  if (call.text(key) !== String(call.user.id)) refuse(400, `${key} is not the signer's.`);
  return call;
}

function journey(call: Call) {
  // Worked out once, so that the rows and the four totals describe the same list.
  const all = achievements(call);
  const count = (type: string) => all.filter(({ ModuleType }) => ModuleType === type).length;
  return [
    {
      JourneyData: all.map((one) => ({
        Name: one.ObjectName,
        RawScore: one.Score,
        courseCompletionDate: one.CertificateDate,
        moduleType: one.ModuleType,
        year: Number(one.CertificateDate.slice(0, 4)),
      })),
      OverallData: [
        { Title: 'Courses', Value: count('LMS') },
        { Title: 'Assessments', Value: count('AMS') },
        { Title: 'Learning paths', Value: count('LP') },
        { Title: 'Classes', Value: count('TMS') },
      ],
    },
  ];
}

export const certificates: Calls = {
  'GET Admin/V2/CertificateFile/UserCertificateList?DomainID=&RefUserId?=&Flag?=&Ref_CourseID?=&CertificateType?=&ObjectType?=':
    (call) =>
      call.text('ObjectType') === 'learningpath'
        ? achievements(call).filter(({ ModuleType }) => ModuleType === 'LP')
        : achievements(own(call, 'RefUserId')),
  'GET v1/Accomplishment/Badges?userID=&domainID=': (call) =>
    badgesOf(call.domain)
      .filter(({ user }) => user === own(call, 'userID').user.UserCode)
      .map(({ Image, Name }) => ({ Image, Name })),
  'GET v1/leaderboard/Journey?DomainID=&RefUserId=&Flag=': (call) =>
    journey(own(call, 'RefUserId')),

  'POST Admin/V2/CertificateFile/View {DomainID, ModuleID, ModuleType, ModuleName, ModuleDate, UserName, ThirdParty, CouponCode, UserCertificateCode, ModuleScore?}':
    ({ domain, text }) => {
      // The name is random, so each request stores a new certificate, unlike those of paths.
      const file = `/Certificates/${randomUUID()}.pdf`;
      // An empty score gives 0 and "-" gives NaN; both are falsy and leave the day alone on the
      // line. "80" adds ", score 80".
      const score = Number(text('ModuleScore'));
      const day = dayText(text('ModuleDate'));
      certificatesOf(domain).push({
        file,
        lines: [
          'Certificate of completion',
          text('UserName'),
          text('ModuleName'),
          score ? `${day}, score ${score}` : day,
        ],
      });
      return file;
    },
  /** A picture to share, as host and path. */
  'GET Admin/Certificate/UserCertificateUrl?DomainID=&ModuleType=&ModuleName=&ModuleDate=&ModuleScore=&UserName=&ThirdParty=':
    ({ headers }) => `${headers.host}/Courses/badges/first-steps.svg`,
  'POST Admin/V2/PdfFile/ConvertIntoByte {CertificateUrl}': ({ domain, text }) => {
    // Expects a full address, as new URL throws on a bare path. Any query after the path is
    // ignored in the comparison.
    const { host, pathname } = new URL(text('CertificateUrl'));
    const found = certificatesOf(domain).find(({ file }) => file === pathname);
    // The host must lead to the very organisation that asks, compared as an object. The lines
    // below rely on refuse not returning.
    if (!found || domainByAddress(host) !== domain) refuse(400, 'This is no certificate of ours.');
    return certificatePage(found.lines).toString('base64');
  },
  'GET v1/Certificate/Remove?DomainID=&CertificateName=': ({ domain, text }) => {
    const all = certificatesOf(domain);
    // Matching the end lets the caller give the bare path or the whole address.
    const place = all.findIndex(({ file }) => text('CertificateName').endsWith(file));
    // The check for -1 has to come first: splice with -1 would remove the last certificate. The
    // answer is true when one was removed, otherwise false.
    return place >= 0 && all.splice(place, 1).length === 1;
  },
};
