import { SynchronizationModule } from '@/core/server/tables/api-constant';
import { type LocalRow, scormEntries } from '@/logging/scorm-entries';
import { isSame } from '@/wire/answers';
import { knownCourses } from '../store/known-courses';
import { isUnsent, type Owner } from '../store/owner';
import type { LocalStore } from '../store/local-store';
import type {
  CourseStatusDetailsRow,
  CourseStatusHistoryRow,
  ScormTrackingRow,
} from '../store/records';
import { mergeTracking } from '../store/tracking-merge';
import { tellPathsOf } from './path-pings';
import { markSent, type Outcome, Refusal, sendTogether, type Trip } from './trip';

/** Runs of courses as three of the phone's files hold them. */
export interface Runs {
  tracking: readonly ScormTrackingRow[];
  statuses: readonly CourseStatusDetailsRow[];
  history: readonly CourseStatusHistoryRow[];
}

/** Everybody's of the organisation; of an older row only the learner tells where it belongs. */
const belongs =
  ({ userId, domainId }: Owner) =>
  (row: ScormTrackingRow) =>
    row.Ref_Domain_ID === undefined
      ? isSame(row.userID, userId)
      : isSame(row.Ref_Domain_ID, domainId);

export async function unsentRuns(store: LocalStore, owner: Owner): Promise<Runs> {
  const isOfDomain = ({ DomainID }: CourseStatusDetailsRow) => isSame(DomainID, owner.domainId);
  const [tracking, statuses, history] = await Promise.all([
    store.read('scormTable.json'),
    store.read('UserCourseStatusDetails.json'),
    store.read('UserCourseStatusDetailsHistory.json'),
  ]);
  return {
    tracking: tracking.filter(isUnsent).filter(belongs(owner)),
    statuses: statuses.filter(isUnsent).filter(isOfDomain),
    history: history.filter(isUnsent).filter(isOfDomain),
  };
}

const asSent = <Row extends CourseStatusDetailsRow>(row: Row): Row => {
  const { CourseCompletion_Date: date } = row;
  const isMissing = date === null || date === undefined || date === 'null';
  return isMissing ? { ...row, CourseCompletion_Date: row.LastAccessed_Date } : row;
};

/** Sends runs in one call and gives the server's table of the learner's courses. */
export async function postRuns(
  { owner, post }: Pick<Trip, 'owner' | 'post'>,
  { tracking, statuses, history }: Runs,
): Promise<ScormTrackingRow[]> {
  const current = statuses.map(asSent).map((row) => ({
    ...row,
    Course_Status: row.Course_Status === 'In Progress' ? 'InProgress' : row.Course_Status,
  }));
  const rows = [tracking, current, history.map(asSent)] as unknown as LocalRow[][];
  const Communication = scormEntries(owner.domainId, rows[0]!, rows[1]!, rows[2]!, true);
  const answer = await post(SynchronizationModule.SynchronizationScormData, { Communication });
  // A refusal looks like any other answer, but it is a text.
  if (!Array.isArray(answer)) throw new Refusal(String(answer));
  return answer as ScormTrackingRow[];
}

/** Brings to the server what runs of courses without a network have left. */
export async function sendScorm(trip: Trip): Promise<Outcome> {
  const { owner, store } = trip;
  const waiting = await unsentRuns(store, owner);
  const left = new Set(waiting.tracking);
  const isLeft = ({ CourseID, UserID }: CourseStatusDetailsRow) =>
    [...left].some((row) => isSame(row.courseID, CourseID) && isSame(row.userID, UserID));

  return sendTogether(waiting.tracking, async (tracking) => {
    const answer = await postRuns(trip, { ...waiting, tracking });
    for (const row of tracking) left.delete(row);
    const delivered = <Row extends CourseStatusDetailsRow>(rows: readonly Row[]) =>
      rows.filter((row) => !isLeft(row));
    // Until the server tells it of each of them, all rows of a course say what was done in it.
    const known = await knownCourses(store, owner);
    await store.changeAll({
      ...known.standingEdits(),
      'scormTable.json': (rows) => mergeTracking(markSent(rows, tracking), answer, owner),
      'UserCourseStatusDetails.json': (rows) => markSent(rows, delivered(waiting.statuses)),
      'UserCourseStatusDetailsHistory.json': (rows) => markSent(rows, delivered(waiting.history)),
    });
    const { courses } = await store.read('courseList.json');
    const isSent = new Set(tracking.map(({ courseID }) => String(courseID)));
    tellPathsOf(
      trip,
      courses.filter(({ id }) => isSent.has(String(id))),
    );
  });
}
