/*
 * Gathers, from one learner's rows in three files, where each course's download lies and how far
 * unsent work has got, and lays both over any row of the same course. The constructor fills two
 * maps keyed by course number, and nothing changes them afterwards, so an instance knows the files
 * only as they were handed in. `course` and `step` add download and standing for showing, while
 * `courseDone` and `stepDone` add the standing alone. `standingEdits` wraps those last two as
 * edits for the store, so that download fields are never written from here.
 */
import type { Id } from '@/core/learning/courses/course-record';
import { standingOf } from '@/core/learning/standing';
import { eachCourse, eachStep, type Edits, type LocalStore } from './local-store';
import { isOf, isUnsent, type Owner } from './owner';
import type {
  CourseStatusDetailsRow,
  Downloadable,
  Downloaded,
  LocalCourse,
  LocalPath,
  LocalStep,
} from './records';

/** The files that tell of a course. */
export interface CourseFiles {
  courses: readonly LocalCourse[];
  paths: readonly LocalPath[];
  statuses: readonly CourseStatusDetailsRow[];
}

/**
 * The furthest that unsent rows tell of a course. The score stays undefined as long as none of
 * them has a number.
 */
interface Standing {
  status: 'Completed' | 'InProgress';
  score: unknown;
  attempts: number;
}

/**
 * Turns a status into a number that can be compared: 0 when neither flag holds, 1 for one of them,
 * 2 for both.
 */
const stepOf = (status: unknown): number => {
  const { isBegun, isDone } = standingOf(status);
  return Number(isBegun) + Number(isDone);
};
/**
 * A number beats a missing score: for '80' against '-', the right side is NaN, `<=` gives false
 * and the negation true. With `>` instead, the first score would never replace '-'. A score
 * without a number never wins, nor does an equal one.
 */
const isHigher = (score: unknown, other: unknown): boolean =>
  !Number.isNaN(parseFloat(String(score))) && !(Number(score) <= parseFloat(String(other)));

/**
 * A course has a row in the learner's list and one in each path that leads through it, and is one course all the
 * same: what one of them has downloaded or done, the others show, too.
 */
export class KnownCourses {
  /**
   * Keys are strings, because the same course may come as 5 in one file and as '5' in another. A
   * Map would hold those as two courses.
   */
  private readonly downloads = new Map<string, { place: Downloadable; downloaded: '0' | '1' }>();
  private readonly standings = new Map<string, Standing>();

  private readonly isOwn: ReturnType<typeof isOf>;

  constructor(owner: Owner, { courses, paths, statuses }: CourseFiles) {
    const isOwn = (this.isOwn = isOf(owner));
    const steps = paths.filter(isOwn).flatMap(({ StepDetails }) => StepDetails);
    for (const row of courses.filter(isOwn)) {
      this.lies(row.id, row, row.IsDownloaded);
      // Films and files, which have no score.
      if (isUnsent(row)) this.did(row.id, row.courseStatus);
    }
    // Only these steps carry course numbers. An ASSESSMENT with ModuleID 5 would otherwise mark
    // course 5 as done.
    for (const row of steps.filter(({ Step }) => Step === 'ELEARNING')) {
      this.lies(row.ModuleID, row, row.IsDownloadedOffline);
      if (isUnsent(row)) this.did(row.ModuleID, row.ModuleStatus);
    }
    for (const row of statuses.filter(isUnsent)) {
      // Status rows name their learner in other fields, so these are put into the shape that
      // `isOf` compares.
      if (isOwn({ Ref_UserId: row.UserID, Ref_Domain_ID: row.DomainID })) {
        this.did(row.CourseID, row.Course_Status, row.RawScore, row.AssessmentAttempts);
      }
    }
  }

  /**
   * Also true when there is only an older version, since `lies` keeps a row without a finished
   * download if it has a path.
   */
  isOnPhone(courseId: Id): boolean {
    return this.downloads.has(String(courseId));
  }

  /** The row with its download and its standing, wherever they come from. */
  readonly course = (row: LocalCourse): LocalCourse => {
    // A row with a download of its own, finished or under way, keeps its fields. Another row's
    // path must not replace them.
    const isMissing = row.IsDownloaded !== '1' && row.IsDownloaded !== 'pending';
    const found = isMissing && this.downloads.get(String(row.id));
    return {
      ...this.courseDone(row),
      ...(found && { ...found.place, IsDownloaded: found.downloaded }),
    };
  };

  readonly step = (row: LocalStep): LocalStep => {
    const isMissing = row.IsDownloadedOffline !== '1' && row.IsDownloadedOffline !== 'pending';
    const isCourse = row['Step'] === 'ELEARNING';
    const found = isCourse && isMissing && this.downloads.get(String(row.ModuleID));
    return {
      ...this.stepDone(row),
      ...(found && { ...found.place, IsDownloadedOffline: found.downloaded }),
    };
  };

  /** The row with what was done in the course and the server lacks. */
  readonly courseDone = (row: LocalCourse): LocalCourse => {
    const known = this.further(row.id, row.courseStatus, row.Score, row.assessmentAttempts);
    if (!known) return row;
    const { status: courseStatus, attempts: assessmentAttempts } = known;
    return { ...row, courseStatus, assessmentAttempts, Score: known.score as LocalCourse['Score'] };
  };

  readonly stepDone = (row: LocalStep): LocalStep => {
    const { ModuleID, ModuleStatus, ModuleScore, assessmentAttempts } = row;
    const known =
      row['Step'] === 'ELEARNING' &&
      this.further(ModuleID, ModuleStatus, ModuleScore, assessmentAttempts);
    if (!known) return row;
    const { status, score, attempts } = known;
    return {
      ...row,
      ModuleStatus: status,
      ModuleScore: score as LocalStep['ModuleScore'],
      assessmentAttempts: attempts,
    };
  };

  /** Writes what was done in a course into all of its rows. */
  readonly standingEdits = (): Edits => ({
    'courseList.json': eachCourse((row) => (this.isOwn(row) ? this.courseDone(row) : row)),
    'LPWithCourseDetails.json': eachStep((row) => (this.isOwn(row) ? this.stepDone(row) : row)),
  });

  /**
   * Status, score and attempts are each raised on their own and may come from different rows: a
   * film marked Completed and a run with 80 give Completed with 80. Nothing is lowered, so the
   * order of the rows doesn't matter.
   */
  private did(courseId: Id, status: unknown, score?: unknown, attempts?: unknown): void {
    const known = this.standings.get(String(courseId));
    const step = Math.max(stepOf(status), stepOf(known?.status));
    // What hasn't been begun leaves no entry, so `further` has nothing to offer for it.
    if (step === 0) return;
    this.standings.set(String(courseId), {
      status: step === 2 ? 'Completed' : 'InProgress',
      score: isHigher(score, known?.score) ? score : known?.score,
      attempts: Math.max(Number(attempts) || 0, known?.attempts ?? 0),
    });
  }

  /** Undefined when the row itself is as far. */
  private further(courseId: Id, status: string | null, score: unknown, attempts: unknown) {
    const known = this.standings.get(String(courseId));
    if (!known) return undefined;
    // Each part is compared by itself, and only those that are ahead replace the row's. A row that
    // is Completed with 70 against a known InProgress with 80 stays Completed and gets 80.
    const isFurther = stepOf(known.status) > stepOf(status);
    const isBetter = isHigher(known.score, score);
    const isMore = known.attempts > (Number(attempts) || 0);
    if (!isFurther && !isBetter && !isMore) return undefined;
    return {
      status: isFurther ? known.status : (status ?? ''),
      score: isBetter ? known.score : score,
      attempts: isMore ? known.attempts : (attempts as number | string),
    };
  }

  /** An older version counts only where there is no newer one. */
  private lies(
    courseId: Id,
    { newUpdatedPath, fileName, localPath, dUrl }: Downloadable,
    flag: Downloaded,
  ): void {
    // A pending download counts as '0' here: what its path leads to isn't the finished new
    // version.
    const downloaded = flag === '1' ? '1' : '0';
    // A '0' row needs a path and a course without an entry, whereas a '1' row always overwrites.
    // With '/old' at '0' and '/5' at '1', '/5' wins in either order.
    if (downloaded === '0' && (!newUpdatedPath || this.isOnPhone(courseId))) return;
    const place = { newUpdatedPath, fileName, localPath, dUrl };
    this.downloads.set(String(courseId), { place, downloaded });
  }
}

/** The learner's, as the phone's files stand. */
export async function knownCourses(store: LocalStore, owner: Owner): Promise<KnownCourses> {
  const [{ courses }, paths, statuses] = await Promise.all([
    store.read('courseList.json'),
    store.read('LPWithCourseDetails.json'),
    store.read('UserCourseStatusDetails.json'),
  ]);
  return new KnownCourses(owner, { courses, paths, statuses });
}
