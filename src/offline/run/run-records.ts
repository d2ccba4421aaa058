import type { Id } from '@/core/learning/courses/course-record';
import { nextNumber, numberRun } from '@/wire/course-runs';
import { CalculateTotalTime } from '@/wire/session-time';
import { localDateTime, utcDateTime } from '@/wire/times';
import { isSame } from '@/wire/answers';
import type { Edits } from '../store/local-store';
import type {
  CourseStatusDetailsRow,
  CourseStatusHistoryRow,
  ScormTrackingRow,
} from '../store/records';
import { type RolledUp, rollUp, type RunResult, type Standing } from './roll-up';
import type { RunHost, RunSubject } from './run-hosts';
import type { RunValues } from './run-values';

/**
 * A value that a run adds to. It is written again and again, each time from where it stands without this
 * run: what the run has written before is taken back, what somebody else has written since counts.
 */
class Sum {
  private before: unknown;
  private readonly written = new Set<string>();

  from(current: unknown): unknown {
    if (!this.written.has(String(current))) {
      this.before = current;
      this.written.clear();
    }
    return this.before;
  }

  wrote<T>(value: T): T {
    this.written.add(String(value));
    return value;
  }
}

export const isOfRun =
  ({ isByAssignment }: RunHost, { id, userId, domainId, assignmentId }: RunSubject) =>
  (row: ScormTrackingRow): boolean =>
    isSame(row.courseID, id) &&
    isSame(row.userID, userId) &&
    isSame(row.Ref_Domain_ID ?? domainId, domainId) &&
    (!isByAssignment || isSame(row.AssignmentID, assignmentId));

/**
 * The rows of one run. However often they are written, and whatever happens to the files between, its
 * time and its attempt count once.
 */
export class RunRecords {
  /** As they were last meant to be written. */
  tracking: ScormTrackingRow[] = [];
  statuses: CourseStatusDetailsRow[] = [];
  history: CourseStatusHistoryRow[] = [];

  private readonly total = new Sum();
  private readonly standing = {
    status: new Sum(),
    score: new Sum(),
    attempts: new Sum(),
  };
  private historyId = 0;

  constructor(
    private readonly host: RunHost,
    private readonly subject: RunSubject,
    private readonly values: RunValues,
    /** As they were when it began, should the table lose them. */
    private readonly begun: ScormTrackingRow[],
  ) {}

  /**
   * Writes all that has been told until then, into the rows as they stand by then. `openTime` is given while
   * the run goes on, and counts as long as the content has told no time: an app that is closed never hears it.
   */
  edits(openTime?: string): Edits {
    const { host, subject, values } = this;
    const now = new Date();
    const told = { ...values.told };
    if (openTime && !values.hasToldTime) told.SessionTime = openTime;
    const result = { status: told.LessonStatus, score: told.RawScore };
    const utc = utcDateTime(now);
    const times = {
      total: CalculateTotalTime(this.begun[0]?.TotalTime, told.SessionTime),
      local: localDateTime(now),
    };
    const recorded = host.record(subject, times, (stood) => {
      standing = this.rollUp(stood, result, utc);
      return standing;
    });
    let standing = rollUp(unknownStanding, result, host.unfinished, utc);
    const shared = () => ({
      Suspend_Data: told.SuspendData,
      LastAccessed_Date: utc,
      LastUpdatedDatetime: utc,
      CourseCompletion_Date: standing.completedOn,
      Assessment_Status: standing.assessment,
      AssessmentAttempts: (standing.attempts ?? '') as number | string,
      IsSyn: '0' as const,
    });

    return {
      'scormTable.json': (rows) => {
        const isOwn = isOfRun(host, subject);
        const table = numberRun(rows.some(isOwn) ? rows : [...rows, ...this.begun], isOwn);
        const before = this.total.from(table.find(isOwn)!.TotalTime);
        times.total = this.total.wrote(CalculateTotalTime(before, told.SessionTime));
        const changes = { ...told, TotalTime: times.total, LastAccessed_Date: utc };
        const changed = table.map((row) =>
          isOwn(row) ? { ...row, ...changes, IsSyn: '0' as const } : row,
        );
        this.tracking = changed.filter(isOwn);
        return changed;
      },

      ...(openTime === undefined ? recorded : watched(recorded)),

      'UserCourseStatusDetails.json': (rows) => {
        const own = rows.filter((row) => this.isStatusOfRun(row));
        // The list hears of the day that a course was completed only from the server.
        if (standing.status === 'Completed') {
          standing.completedOn ||= own[0]?.CourseCompletion_Date ?? '';
        }
        const change = (row?: CourseStatusDetailsRow): CourseStatusDetailsRow => ({
          ...this.ids(),
          ...row,
          ...shared(),
          Course_Status: standing.word,
          RawScore: standing.score as CourseStatusDetailsRow['RawScore'],
          TotalTime: times.total,
        });
        const changed = new Map(own.map((row) => [row, change(row)]));
        this.statuses = own.length > 0 ? [...changed.values()] : [change()];
        return own.length > 0
          ? rows.map((row) => changed.get(row) ?? row)
          : [...rows, ...this.statuses];
      },

      'UserCourseStatusDetailsHistory.json': (rows) => {
        const isOwn = (row: CourseStatusHistoryRow) =>
          isSame(row.Ref_UserCSDetails_ID, this.historyId) && this.isStatusOfRun(row);
        const known = rows.find(isOwn);
        this.historyId =
          known?.Ref_UserCSDetails_ID ??
          nextNumber(rows.map(({ Ref_UserCSDetails_ID }) => Ref_UserCSDetails_ID));
        const row: CourseStatusHistoryRow = {
          ...known,
          ...this.ids(),
          ...shared(),
          Ref_UserCSDetails_ID: this.historyId,
          Course_Status: told.LessonStatus ?? '',
          RawScore: told.RawScore ?? '-',
          TotalTime: told.SessionTime,
        };
        this.history = [row];
        return known ? rows.map((other) => (other === known ? row : other)) : [...rows, row];
      },
    };
  }

  private rollUp(stood: Standing, result: RunResult, now: string): RolledUp {
    const { standing, host } = this;
    const before = {
      status: standing.status.from(stood.status),
      score: standing.score.from(stood.score),
      attempts: standing.attempts.from(stood.attempts),
      completedOn: stood.completedOn,
    };
    const rolled = rollUp(before, result, host.unfinished, now);
    standing.status.wrote(rolled.status);
    standing.score.wrote(rolled.score);
    standing.attempts.wrote(rolled.attempts);
    return rolled;
  }

  get domainId(): string {
    return this.subject.domainId;
  }

  private ids(): { CourseID: Id; UserID: Id; DomainID: Id; AssignmentID?: Id } {
    const { id, userId, domainId, assignmentId } = this.subject;
    return {
      CourseID: id,
      UserID: userId,
      DomainID: domainId,
      ...(this.host.isByAssignment && { AssignmentID: assignmentId! }),
    };
  }

  private isStatusOfRun(row: CourseStatusDetailsRow): boolean {
    const own = Object.entries(this.ids()) as [keyof CourseStatusDetailsRow, Id][];
    return own.every(([name, id]) => isSame(row[name], id));
  }
}

/**
 * The same without a change: these files are long, and the status of the run tells meanwhile how the course stands.
 */
const watched = (edits: Edits): Edits =>
  Object.fromEntries(
    Object.entries(edits).map(([name, edit]) => [
      name,
      (value: never) => {
        edit(value);
        return value;
      },
    ]),
  );

const unknownStanding: Standing = { status: '', score: '', attempts: '', completedOn: '' };
