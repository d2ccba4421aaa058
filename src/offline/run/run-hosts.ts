import { enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import { type Edits, isCourse } from '../store/local-store';
import { isOf } from '../store/owner';
import type { LocalCourse, LocalStep } from '../store/records';
import type { RolledUp, Standing } from './roll-up';

/** What a run belongs to. */
export interface RunSubject {
  /** The course, or the `ModuleID` of a step. */
  id: Id;
  userId: string;
  domainId: string;
  /** The assignment and the path of a step. */
  assignmentId?: Id | null;
  learningPathId?: Id;
}

/** The times of a course or step after a run, known once its tracking rows are written. */
export interface RunTimes {
  /** "hh:mm:ss" of all runs. */
  total: string;
  /** As `localDateTime` writes it. */
  local: string;
}

type RollUp = (stood: Standing) => RolledUp;

/** What differs for the pages that can play a downloaded course. */
export interface RunHost {
  /** Whether only the rows of the step's own assignment belong to a run. */
  isByAssignment: boolean;
  readsDurations: boolean;
  /** Whether content finds again what it set in an earlier run on the same page. */
  keepsElements: boolean;
  /** Under which name the content knows the learner. */
  learnerId: enAppSession;
  clearsCookies: boolean;
  /** Sounds and films: on the app's own media page, or in the phone's player. */
  playsOnPage: boolean;
  backButtonPriority: number;
  /** The status of what is begun. */
  unfinished: string;
  /** Brings a run into the course or step that the page shows. */
  record: (subject: RunSubject, times: RunTimes, roll: RollUp) => Edits;
}

/** Changes all of the rows alike, from where the first one stands. */
function changeAlike<Row>(rows: Row[], isOwn: (row: Row) => boolean, edit: (first: Row) => object) {
  const first = rows.find(isOwn);
  if (!first) return rows;
  const changes = edit(first);
  return rows.map((row) => (isOwn(row) ? { ...row, ...changes } : row));
}

/** What a course and a step call by the same names. */
const shared = ({ attempts, assessment }: RolledUp, { local, total }: RunTimes) => ({
  assessmentAttempts: attempts,
  assessmentStatus: assessment,
  LastAccessedOn: local,
  lastAccessedDate: local,
  TotalAccessTime: total,
  Total_AccessTime: total,
});

const inCourseList: RunHost['record'] = (subject, times, roll) => {
  const isOwner = isOf(subject);
  const isOwn = (course: LocalCourse) => isSame(course.id, subject.id) && isOwner(course);
  const edit = (course: LocalCourse) => {
    const rolled = roll({
      status: course.courseStatus,
      score: course.Score,
      attempts: course.assessmentAttempts,
      completedOn: course.CourseCompletionDate,
    });
    return {
      ...shared(rolled, times),
      courseStatus: rolled.status,
      Score: rolled.score,
      updatedPersentage: true,
    };
  };
  return {
    'courseList.json': (list) => ({ ...list, courses: changeAlike(list.courses, isOwn, edit) }),
  };
};

const inPath: RunHost['record'] = (subject, times, roll) => {
  const isOwner = isOf(subject);
  const isOwn = (step: LocalStep) => isCourse(step, subject.id) && isOwner(step);
  const edit = (step: LocalStep) => {
    const rolled = roll({
      status: step.ModuleStatus,
      score: step.ModuleScore,
      attempts: step['assessmentAttempts'],
      completedOn: step['CompletionDate'],
    });
    return {
      ...shared(rolled, times),
      ModuleStatus: rolled.status,
      ModuleScore: rolled.score,
      LastAccessedDate: times.local,
    };
  };
  return {
    'LPWithCourseDetails.json': (paths) =>
      paths.map((path) =>
        isSame(path.Ref_LearningPath_ID, subject.learningPathId) && isOwner(path)
          ? { ...path, StepDetails: changeAlike(path.StepDetails, isOwn, edit) }
          : path,
      ),
  };
};

export const runHosts = {
  'course page': {
    isByAssignment: false,
    readsDurations: false,
    keepsElements: true,
    learnerId: enAppSession.UserAccountID,
    clearsCookies: false,
    playsOnPage: true,
    backButtonPriority: 99999,
    unfinished: 'InProgress',
    record: inCourseList,
  },
  'path player': {
    isByAssignment: true,
    readsDurations: true,
    keepsElements: false,
    learnerId: enAppSession.UserCode,
    clearsCookies: true,
    playsOnPage: false,
    backButtonPriority: 9999,
    unfinished: 'Inprogress',
    record: inPath,
  },
  'older path player': {
    isByAssignment: false,
    readsDurations: false,
    keepsElements: false,
    learnerId: enAppSession.UserAccountID,
    clearsCookies: false,
    playsOnPage: true,
    backButtonPriority: 9999,
    unfinished: 'InProgress',
    record: inPath,
  },
} satisfies Record<string, RunHost>;
