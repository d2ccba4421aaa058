// Learning paths, their steps and the learner's standing in them, as the calls of learning-paths.ts
// send them.
import type { Call } from '../call.ts';
import { dayText } from '../dates.ts';
import { domainData, siteOf, type Domain, type User } from '../domain.ts';
import { assessmentStep, findAssessment } from './assessment-records.ts';
import { attendanceInSessions } from './classes.ts';
import { bestScore, coursesOf, enrolledPathsOf, fileOf, runsOf, type Course } from './courses.ts';
import { isAnswered, ownRating, ratings, type Counts } from './feedback-records.ts';

/** A step as a data file or a test gives it; a course or a nested path lends it the rest. */
export interface Step {
  /** "ELEARNING", "ASSESSMENT", "TMS", "LIBRARY", "SURVEY", "ASSIGNMENT", "LEARNINGPATH", "MILESTONE" ... */
  Step: string;
  /** The course, assessment, batch, document or nested path. */
  ModuleID: number;
  Condition?: string;
  /** The learner's standing in a step that is neither a course nor a path. */
  ModuleStatus?: string;
  /** Further fields of the server's record, as they go out. */
  [field: string]: unknown;
}

export interface LearningPath {
  REF_LP_ID: number;
  LearningPath_Name: string;
  /** A day as "yyyy-mm-dd"; left out: it never expires. */
  ExpiryDate?: string;
  /** False: only for those who enrol, or for the paths that lead through it. */
  assigned?: boolean;
  steps: Step[];
  /** Reference documents; `StepNo` 0 for the path's own. */
  documents?: { StepNo: number; DocumentID: number; DocumentUrl: string }[];
  /** Further fields of the list's rows, as they go out. */
  [field: string]: unknown;
}

/** How far a learner is, as the client has told it. */
interface PathProgress {
  user: string;
  path: number;
  percentage: number;
  completed: string;
}

export const pathsOf = domainData<LearningPath[]>('learningPaths', () => []);
export const pathProgressOf = domainData<PathProgress[]>('pathProgress', () => []);
/** What learners have marked, as "7|LEARNINGPATH". */
export const bookmarksOf = domainData<{ user: string; object: string }[]>('bookmarks', () => []);

/** Documents of the library that learners have opened, and since when. */
export const viewedOf = domainData<{ user: string; document: number; on?: string }[]>(
  'viewed',
  () => [],
);
/** Tests that an assignment was told of: a pass from elsewhere counts there, too. */
export const toldTestsOf = domainData<{ assignment: number; test: number }[]>(
  'toldTests',
  () => [],
);

const noExpiry = '1900-01-01';

export const findPath = (domain: Domain, id: number) =>
  pathsOf(domain).find(({ REF_LP_ID }) => REF_LP_ID === id);

export const progressOf = (domain: Domain, user: User, path: number) =>
  pathProgressOf(domain).find((one) => one.user === user.UserCode && one.path === path);

/**
 * Takes the highest percentage that the client has told of. A path that has ended takes what was done up to its last
 * day, and nothing more.
 */
export function raiseProgress(call: Call, id: number, told: number) {
  const { domain, user, now } = call;
  const path = findPath(domain, id);
  if (!path) return;
  const today = now.toISOString().slice(0, 10);
  const hasEnded = !!path.ExpiryDate && path.ExpiryDate < today;
  const percentage = hasEnded ? Math.min(told, countedShare(call, path)) : told;
  if (hasEnded && percentage <= 0) return;
  let known = progressOf(domain, user, id);
  if (!known) {
    known = { user: user.UserCode, path: id, percentage: -1, completed: '' };
    pathProgressOf(domain).push(known);
  }
  known.percentage = Math.max(known.percentage, percentage);
  if (known.percentage >= 100) known.completed ||= lastDone(call, path) ?? today;
}

/** The day on which the learner did the last of a path's steps, whenever the path was told of it. */
const lastDone = (call: Call, path: LearningPath): string | undefined =>
  path.steps
    .map((step) => standing(call, path, step).CompletionDate)
    .filter((day): day is string => isDay(day))
    .sort()
    .at(-1);

const isDay = (date: unknown) => /^\d{4}-\d\d-\d\d/.test(String(date));

/** The learner's own paths, assigned or chosen. */
export const ownPaths = ({ domain, user }: Call) =>
  pathsOf(domain).filter(
    ({ assigned, REF_LP_ID }) =>
      assigned !== false ||
      enrolledPathsOf(domain).some((one) => one.user === user.UserCode && one.path === REF_LP_ID),
  );

/** The learner's own paths and those that lie in them. */
export function reachedPaths(call: Call): LearningPath[] {
  const reached = new Set<LearningPath>();
  const reach = (path?: LearningPath) => {
    if (!path || reached.has(path)) return;
    reached.add(path);
    for (const { Step, ModuleID } of path.steps) {
      if (Step === 'LEARNINGPATH') reach(findPath(call.domain, ModuleID));
    }
  };
  ownPaths(call).forEach(reach);
  return [...reached];
}

/** The learner's assignment of a path, also of one that lies in a path of theirs; else 0. */
export const assignmentOf = (call: Call, path: number): number =>
  reachedPaths(call).some(({ REF_LP_ID }) => REF_LP_ID === path) ? call.user.id * 1000 + path : 0;

const isBookmarked = ({ domain, user }: Call, path: number) =>
  bookmarksOf(domain).some(
    (one) => one.user === user.UserCode && one.object === `${path}|LEARNINGPATH`,
  )
    ? 'Yes'
    : 'No';

/** The whole address of a path's picture. */
export const pictureOf = ({ domain, headers }: Call, path: LearningPath) => {
  const picture = String(path['topicThumbnail'] ?? '');
  return picture.startsWith('/') ? siteOf(domain, headers.host) + picture : picture;
};

/** A row of the lists. Nobody's in particular in the catalogue. */
export function listRow(call: Call, path: LearningPath, inCatalogue = false) {
  const id = path.REF_LP_ID;
  const rated = ratings(call.domain, 'LEARNINGPATH', id, path['allRatings'] as Counts);
  return {
    Description: '',
    topicThumbnail: '-',
    TopicName: '-',
    LevelName: 'Beginner',
    objectType: 'Learning Path',
    viewCount: 0,
    RatingOption: [],
    ...path,
    avgRating: rated.average,
    usersRated: rated.users,
    allRatings: undefined,
    steps: undefined,
    documents: undefined,
    assigned: undefined,
    ExpiryDate: `${path.ExpiryDate ?? noExpiry}T00:00:00`,
    assignmentId: inCatalogue ? 0 : assignmentOf(call, id),
    percentage: inCatalogue ? -1 : (progressOf(call.domain, call.user, id)?.percentage ?? -1),
    isBookmarked: inCatalogue ? 'No' : isBookmarked(call, id),
  };
}

const notBegun: Record<string, string> = { TMS: 'Not Attended', LIBRARY: 'Not Viewed' };
const usualCondition: Record<string, string> = {
  ASSESSMENT: 'Passed',
  ASSIGNMENT: 'Passed',
  TMS: 'Present',
  LIBRARY: 'Viewed',
  LEARNINGPATH: '100',
};

/** What the learner has done in a path's step. */
function standing(call: Call, path: LearningPath, step: Step) {
  const { domain, user } = call;
  if (step.Step === 'ASSESSMENT') {
    const assignment = assignmentOf(call, path.REF_LP_ID);
    const isTold = toldTestsOf(domain).some(
      (one) => one.assignment === assignment && one.test === step.ModuleID,
    );
    const test = assessmentStep(call, step.ModuleID, assignment, isTold);
    if (test) return test;
  }
  if (step.Step === 'ELEARNING') {
    const run = runsOf(domain).find(
      (one) => one.user === user.UserCode && one.course === step.ModuleID,
    );
    const status = run?.courseStatus ?? 'NOTSTARTED';
    return {
      ModuleStatus: status === 'NOTSTARTED' ? 'Not Started' : status,
      ModuleScore: (run && Number(bestScore(run))) || 0,
      CompletionDate: run?.completed?.slice(0, 10) || 'NA',
    };
  }
  if (step.Step === 'LEARNINGPATH') {
    const own = progressOf(domain, user, step.ModuleID);
    const score = Math.max(0, own?.percentage ?? 0);
    const isDone = score >= Number(step.Condition ?? 100);
    const inside = findPath(domain, step.ModuleID);
    const steps = inside?.steps ?? [];
    return {
      ModuleStatus: isDone ? 'Completed' : own ? 'In Progress' : 'Not Started',
      ModuleScore: score,
      StageCompleted: `${steps.filter((one) => isDoneStep(call, inside!, one)).length}/${steps.length}`,
      CompletionDate: own?.completed || 'NA',
    };
  }
  const sessions = step.Step === 'TMS' ? attendanceInSessions(domain, user, step.ModuleID) : [];
  if (sessions.length > 0) {
    const isPresent = sessions.every(({ Attended }) => Attended === '1');
    return {
      ModuleStatus: isPresent ? 'Present' : 'Not Attended',
      ModuleScore: 0,
      CompletionDate: (isPresent && sessions.at(-1)?.TrainingClosureDate.slice(0, 10)) || 'NA',
    };
  }
  const viewed =
    step.Step === 'LIBRARY' &&
    viewedOf(domain).find((one) => one.user === user.UserCode && one.document === step.ModuleID);
  return {
    ModuleStatus: viewed ? 'Viewed' : (step.ModuleStatus ?? notBegun[step.Step] ?? 'Not Started'),
    ModuleScore: Number(step['ModuleScore']) || 0,
    CompletionDate: (viewed && viewed.on) || (step['CompletionDate'] ?? 'NA'),
  };
}

/** Done up to the path's last day. A step without a status is nobody's to do. */
function isDoneStep(call: Call, path: LearningPath, step: Step): boolean {
  const { ModuleStatus, CompletionDate } = standing(call, path, step);
  const isLate =
    !!path.ExpiryDate && isDay(CompletionDate) && String(CompletionDate) > path.ExpiryDate;
  return (
    !isLate &&
    /^(|completed|passed|present|viewed)$/i.test(ModuleStatus) &&
    !(/feedback/i.test(step.Condition ?? '') && feedbackOn(call, step) === 'Pending')
  );
}

/** The fields of a step that tell of its course. */
function courseFields(course: Course | undefined, host = '') {
  if (!course) return {};
  const file = fileOf(course);
  return {
    ModuleName: course.name,
    ModuleType: course.type,
    ModuleDescription: course['description'] || '-',
    ModuleLaunchUrl: course['launchURL'] ?? file,
    ModuleStartFile: course['courseStartFile'] ?? 'index.html',
    ModuleDownloadUrl: file.startsWith('/') ? host + file : file,
    ModuleLaunchWidth: course['Course_Width'] ?? '',
    ModuleLaunchHeight: course['Course_Height'] ?? '',
    ModuleDuration: course['Course_Time'] ?? 15,
    ModuleOrientations: course['CourseOrientations'] ?? '',
    ModuleUpdatedDate: course['courseUpdatedDate'] ?? course.courseCreateDate ?? '',
  };
}

const usualStep = {
  ModuleName: '',
  ModuleType: '',
  ModuleExpiry: 'NA',
  FeedBackID: 0,
  ModuleDescription: '-',
  ModuleLaunchUrl: '',
  ModuleStartFile: '',
  ModuleDownloadUrl: '',
  ModuleLaunchWidth: '',
  ModuleLaunchHeight: '',
  ModuleDuration: 0,
  ModuleOrientations: '',
  SessionTimeSendByCourse: '',
  ModuleUpdatedDate: '',
  TrainingName: '',
  SessionName: '',
  SessionStartDateTime: '',
  SessionEndDateTime: '',
  IsLinear: false,
  IsTimedStep: false,
  IsTemporaryLock: false,
  AboveAllCompleted: false,
  skip_If_Expire: false,
  skip_If_Locked: false,
  IsCertificate: false,
  IsMobileCompatible: true,
};

function feedbackOn({ domain, user }: Call, step: Step): string {
  const form = Number(step['FeedBackID'] ?? 0);
  if (!form) return '';
  const isGiven = isAnswered(domain, user.UserCode, {
    module_ID: step.ModuleID,
    feedback_FromID: form,
  });
  return isGiven ? 'Submitted' : 'Pending';
}

function stepRecord(call: Call, path: LearningPath, step: Step, index: number, isOwn: boolean) {
  const { domain, headers } = call;
  const course = coursesOf(domain).find(({ id }) => id === step.ModuleID);
  const test = step.Step === 'ASSESSMENT' && findAssessment(domain, step.ModuleID);
  const nested = step.Step === 'LEARNINGPATH' ? findPath(domain, step.ModuleID) : undefined;
  const own = {
    AssignmentID: assignmentOf(call, nested ? step.ModuleID : path.REF_LP_ID),
    StageCompleted: '-',
    Availability: step['Availability'] ?? 'Launch',
    FeedBack: step['FeedBack'] ?? feedbackOn(call, step),
    ...standing(call, path, step),
  };
  return {
    StepNo: index + 1,
    Condition: usualCondition[step.Step] ?? 'Completed',
    learningPathId: path.REF_LP_ID,
    ...usualStep,
    ...(step.Step === 'ELEARNING' && courseFields(course, headers.host)),
    ...(test && { ModuleName: test.name, ModuleType: test.type ?? 'Blended' }),
    ...(nested && {
      ModuleName: nested.LearningPath_Name,
      ModuleDescription: nested['Description'] || '-',
    }),
    ...step,
    ...(isOwn ? own : Object.fromEntries(Object.keys(own).map((name) => [name, null]))),
  };
}

/** A path with its steps: the definition, or with what the learner has done. */
export function pathRecord(call: Call, path: LearningPath, isOwn: boolean) {
  const id = path.REF_LP_ID;
  const assignment = assignmentOf(call, id);
  const progress = progressOf(call.domain, call.user, id);
  const enrolled = assignment ? 'YES' : 'NO';
  return {
    AssignmentID: isOwn ? assignment : null,
    Ref_LearningPath_ID: id,
    LearningPathID: id,
    LearningPathName: path.LearningPath_Name,
    Description: path['Description'] ?? '',
    Percentage: isOwn ? (progress?.percentage ?? -1) : 0,
    ExpiryDate: path.ExpiryDate ?? noExpiry,
    CompletionDate: isOwn ? (progress?.completed ?? '') : null,
    IsEnrolled: isOwn ? enrolled : null,
    IsManagerApprove: isOwn ? enrolled : null,
    IsCertificate: path['IsCertificate'] ?? 0,
    IsBookmarked: isOwn ? isBookmarked(call, id) : null,
    RatingOption: path['RatingOption'] ?? [],
    Rating: isOwn ? ownRating(call.domain, call.user, 'LEARNINGPATH', id) : null,
    Ref_FF_ID: path['Ref_FF_ID'] ?? 0,
    DocumentUrl: path.documents ?? [],
    StepDetails: path.steps.map((step, index) => stepRecord(call, path, step, index, isOwn)),
  };
}

/** One record, or one for each session of a class. */
function flatDetails(call: Call, path: LearningPath, step: Step): Record<string, unknown>[] {
  const sessions = attendanceInSessions(call.domain, call.user, step.ModuleID);
  if (step.Step === 'TMS' && sessions.length > 0) {
    const [first, ...others] = sessions;
    return [{ ...first, Availability: step['Availability'] ?? 'Launch' }, ...others];
  }
  return [flatRecord(call, path, step)];
}

function flatRecord(call: Call, path: LearningPath, step: Step): Record<string, unknown> {
  const { ModuleStatus, CompletionDate, ...own } = standing(call, path, step);
  const day = dayText(String(CompletionDate).replace('NA', ''));
  const Availability =
    'Availability' in own ? own.Availability : (step['Availability'] ?? 'Launch');
  switch (step.Step) {
    case 'ASSESSMENT':
      return {
        Ref_Assestment_ID: step.ModuleID,
        Assessment_Status: ModuleStatus,
        Assesment_Date: day,
        Availability,
      };
    case 'TMS':
      return {
        Attended: ModuleStatus === 'Present' ? '1' : '0',
        TrainingClosureDate: day,
        Availability,
      };
  }
  const course = coursesOf(call.domain).find(({ id }) => id === step.ModuleID);
  return {
    CourseID: step.ModuleID,
    Course_Name: course?.name ?? step['ModuleName'] ?? '',
    Course_Status: ModuleStatus === 'Not Started' ? 'NOTSTARTED' : ModuleStatus,
    FeedBack: '',
    CourseCompletion_Date: day,
    Description: course?.['description'] ?? '',
    Course_Keyword: '',
    Availability,
  };
}

/** The learner's paths that lead through a module, the innermost first, each id with "," behind it. */
export function pathsThrough(call: Call, type: string, id: number): string {
  const found: number[] = [];
  const leadsTo = ({ Step, ModuleID }: Step) =>
    (Step === type && ModuleID === id) || (Step === 'LEARNINGPATH' && found.includes(ModuleID));
  const all = reachedPaths(call);
  const next = () =>
    all.find(({ REF_LP_ID, steps }) => !found.includes(REF_LP_ID) && steps.some(leadsTo));
  for (let path = next(); path; path = next()) found.push(path.REF_LP_ID);
  return found.map((path) => `${path},`).join('');
}

/** The same steps in one line, with the path's own fields in the first. */
export function flatRows(call: Call, path: LearningPath) {
  const { Percentage, ...record } = pathRecord(call, path, true);
  return path.steps.map((step, index) => {
    const module =
      step.Step === 'ASSESSMENT'
        ? findAssessment(call.domain, step.ModuleID)
        : coursesOf(call.domain).find(({ id }) => id === step.ModuleID);
    return {
      LP_STEP: step.Step,
      LP_STEP_NO: String(index + 1),
      LP_COURSEID: step.ModuleID,
      LP_CATEGORYID: [module?.topicId ?? 0].flat()[0],
      LP_BATCHID: step.Step === 'TMS' ? step.ModuleID : 0,
      CONDITION: (step.Condition ?? usualCondition[step.Step] ?? 'Completed').toUpperCase(),
      CompletionDate: record.CompletionDate,
      ISCERTIFICATE: record.IsCertificate,
      StepDetails: JSON.stringify(flatDetails(call, path, step)),
      ...(index === 0 && {
        LearningPath_Name: path.LearningPath_Name,
        Description: record.Description,
        Rating: record.Rating,
        RatingOption: record.RatingOption,
        ExpiryDate: record.ExpiryDate,
        IsEnrolled: record.IsEnrolled,
        IsManagerApprove: record.IsManagerApprove,
        Percentage,
        Ref_FF_ID: record.Ref_FF_ID,
      }),
    };
  });
}

const uncounted = ['MILESTONE', 'ATTENDANCE', 'INFO', 'SCORECARD', 'FEEDBACK', 'TOLLGATE'];

/** How far the learner is, as the server counts it when it hears of a step. */
export function countedShare(call: Call, path: LearningPath) {
  const counted = path.steps.filter(({ Step }) => !uncounted.includes(Step));
  const done = counted.filter((step) => isDoneStep(call, path, step)).length;
  return counted.length === 0 ? 0 : Math.round((done / counted.length) * 100);
}
