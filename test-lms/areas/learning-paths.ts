// Learning paths: lists, one path with its steps, and what the client tells of the learner's progress.
import { accept, type Call, type Calls } from '../call.ts';
import { dayText } from '../dates.ts';
import { findAssessment, lastAction } from './assessment-records.ts';
import { pathCertificate } from './certificates.ts';
import { findRun, runOf } from './courses.ts';
import {
  assignmentOf,
  bookmarksOf,
  countedShare,
  findPath,
  flatRows,
  listRow,
  ownPaths,
  pathRecord,
  pathsOf,
  progressOf,
  raiseProgress,
  toldTestsOf,
  viewedOf,
} from './path-records.ts';
import { takeStatus } from './runs.ts';

/**
 * Answers with a list of one path, or an empty list for an unknown id. The two routes that use it
 * differ just in isOwn, which pathRecord receives.
 */
const recordOf = (call: Call, isOwn: boolean) => {
  const path = findPath(call.domain, call.number('LearningPathID'));
  return path ? [pathRecord(call, path, isOwn)] : [];
};

/** Answers where the learner left a film or a document. */
function launched({ domain, user, text, number, now }: Call) {
  // Read before takeStatus works on the run, so the answer is the point known before this launch.
  // There may be no run yet, in which case the answer is an empty list.
  const known = findRun(domain, user, number('CourseID'))?.resumePoint;
  takeStatus(runOf(domain, user, number('CourseID')), text('Status'), now);
  return known ? [known] : [];
}

export const learningPaths: Calls = {
  'GET v1/B2CLearningPath/LearningPathList?Ref_Domain_ID=': (call) =>
    ownPaths(call).map((path) => listRow(call, path)),
  'GET v2/LearningPath/:assignment(\\d+)?DomainID=&LearningPathID=': (call) => recordOf(call, true),
  'GET v2/LearningPath/LearningPathInfo?DomainID=&LearningPathID=': (call) => recordOf(call, false),
  'POST v2/LearningPath/Status {DomainID, AssignmentID, LearningPathID, Percentage, Status}': (
    call,
  ) => {
    // This route passes on the percentage that the client names. The v1 Status route further down
    // works it out with countedShare instead. Both end in raiseProgress, so rules on what a path
    // may still take belong there.
    raiseProgress(call, call.number('LearningPathID'), call.number('Percentage'));
    return 'Success';
  },
  'POST v1/LearningPath/DocumentViewCount?Ref_Domain_ID=&Ref_LP_ID=&Ref_Step_ID=&Ref_Document_ID=&ReferenceUrl=':
    ({ domain, user, number, now }) => {
      // The step's id is what gets stored as the document, so readers of viewedOf have to compare
      // with step ids, not with Ref_Document_ID. Each view adds a row, even on the same day.
      const document = number('Ref_Step_ID');
      viewedOf(domain).push({ user: user.UserCode, document, on: now.toISOString().slice(0, 10) });
      return 'Success';
    },

  'POST v2/Elearning/Launch {AssignmentID?, DomainID, CourseID, Status, AccessedTime, LessonLocation}':
    launched,
  'POST v1/courses/Launch {AssignmentID?, DomainID, CourseID, Status, AccessedTime, LessonLocation}':
    launched,

  /** What a step stands at right now. */
  'GET v2/Shared/ObjectLastActionDetails?DomianID=&LIObjectID=&LIObjectType=&ObjectParameterName=null':
    (call) => {
      // False for other types and empty for an unknown test; both go on to the search through the
      // steps.
      const assessment =
        call.text('LIObjectType') === 'ASSESSMENT' &&
        findAssessment(call.domain, call.text('LIObjectID'));
      if (assessment) return [lastAction(call, assessment)];
      // Searches the steps of the domain's paths, whether or not the learner has them. When a
      // module stands in several paths, the first match gives the availability.
      const steps = pathsOf(call.domain).flatMap((path) => path.steps);
      const step = steps.find(
        (one) =>
          one.Step === call.text('LIObjectType') && one.ModuleID === call.number('LIObjectID'),
      );
      // A step without its own Availability can be launched. A module that is in no path gives an
      // empty list.
      return step
        ? [{ ObjectAvailibility: step['Availability'] ?? 'Launch', ObjectExtraDetails: '' }]
        : [];
    },

  'POST v1/Home/TrackUserObjectAction {DomainID, ActionName, ObjectTypeAndID, SearchText, SharedUsersID}':
    accept(['plain'], ({ domain, user, text }) => {
      const all = bookmarksOf(domain);
      const object = text('ObjectTypeAndID');
      // The call works as a switch: the first one sets the bookmark, the next one for the same
      // user and object removes it. That also keeps a pair from being stored twice.
      const place = all.findIndex((one) => one.user === user.UserCode && one.object === object);
      if (place >= 0) all.splice(place, 1);
      else all.push({ user: user.UserCode, object });
      return 'Success';
    }),
  'POST Admin/AdminReport/ObjectList {DomainID, FilterValues, SearchText, ObjectCode}': ({
    domain,
  }) =>
    [...new Set(pathsOf(domain).map((path) => path['objectType'] ?? 'Learning Path'))].map(
      (ObjectName) => ({ ObjectName }),
    ),
  'GET v1/CertificatesDetails/ShowCertificateList?DomainID=&RefUserId=&Flag=': ({ domain, user }) =>
    pathsOf(domain).flatMap((path) => {
      // The day on which the learner completed the path. Without it, or when the path gives no
      // certificate, the empty list makes flatMap leave the path out.
      const day = progressOf(domain, user, path.REF_LP_ID)?.completed;
      if (!path['IsCertificate'] || !day) return [];
      const CertificateUrl = pathCertificate(domain, user, path, day);
      return [{ ref_Course_id: path.REF_LP_ID, CertificateUrl }];
    }),

  'GET v1/LearningPath/Assigned?Ref_Domain_ID=': (call) =>
    ownPaths(call).map((path) => ({
      REF_LP_ID: path.REF_LP_ID,
      LearningPath_Name: path.LearningPath_Name,
      ExpiryDate: dayText(path.ExpiryDate ?? ''),
      percentage: countedShare(call, path),
    })),
  'GET v1/LearningPath/:id(\\d+)?Domain_ID=&LearningPath_ID=': (call) => {
    // The id is read from LearningPath_ID, not from the optional number in the path. An unknown
    // one gives an empty list.
    const path = findPath(call.domain, call.number('LearningPath_ID'));
    return path ? flatRows(call, path) : [];
  },
  /** The server counts by itself how far the learner is, when it hears that a step is done. */
  'POST v1/LearningPath/Status?Ref_Domain_ID=&Ref_LP_ID=&Action=&ModuleName=&Module_ID=': (
    call,
  ) => {
    const path = findPath(call.domain, call.number('Ref_LP_ID'));
    // An unknown path or another action changes nothing and is still answered with Success, so the
    // client can't tell the difference.
    if (!path || call.text('Action') !== 'Percentage') return 'Success';
    const assignment = assignmentOf(call, path.REF_LP_ID);
    const test = call.number('Module_ID');
    // The pattern ignores case but must match the whole name. Without an assignment there is
    // nothing to tie the test to, so it isn't noted, though the share is still counted below.
    if (assignment && /^assessment$/i.test(call.text('ModuleName'))) {
      // Has to happen before countedShare runs. A test passed elsewhere counts once it is noted
      // here, so a path with that single step goes from 0 to 100 within this same call.
      toldTestsOf(call.domain).push({ assignment, test });
    }
    raiseProgress(call, path.REF_LP_ID, countedShare(call, path));
    return 'Success';
  },
};
