/*
 * Records a course run in local storage tables, with cmi_data as the working copy of its values.
 * getRequiredValues must come first, since it stores the ids by which every later step finds its
 * rows. After that setvaluefromScorm writes the values as they change, and CallLMSFinish adds up
 * the time and closes the run in the course, status and history tables. Without a tracking row
 * none of them records a run.
 */
import { isCompletedOrPassed, nextNumber, numberRun } from '@/wire/course-runs';
import { CalculateTotalTime } from '@/wire/session-time';
import { localDateTime, utcDateTime } from '@/wire/times';
import { change, fill, has, read, type Row } from './tables';

const noTime = '00:00:00.00';

/**
 * Local storage keeps only text, so false is stored as "false".
 */
const tell = (key: string, value: unknown) => localStorage.setItem(key, String(value));

/** One course that plays on the device. Each value that it sets is in local storage at once. */
export class OfflineScormRun {
  readonly cmi_data = new Map<string, unknown>();

  private ExitType = '';
  private isFinished = false;

  /**
   * The ids are kept before anything else because isTracking reads them. When no row matches, the
   * method stops with only the ids stored.
   */
  getRequiredValues(courseId: unknown, userId: unknown, domainId: unknown): void {
    this.isFinished = false;
    this.keep({ course_id: courseId, domain_id: domainId, student_id: userId });
    tell('userId', userId);
    tell('course_id', courseId);
    const first = read('scormTable').find(this.isTracking);
    if (!first) return;
    // The row is numbered before it is read, so the values kept below carry the new numbers.
    const numbered = change('scormTable', (rows) => numberRun(rows, this.isTracking));
    const row = numbered.find(this.isTracking)!;
    // An empty status or total time falls back to its default as well, while an empty location is
    // kept as it is.
    this.keep({
      communicationID: row['communicationID'],
      cmiID: row['cmiID'],
      lesson_status: row['LessonStatus'] || 'incomplete',
      lesson_location: row['LessonLocation'] ?? '',
      session_time: noTime,
      total_time: row['TotalTime'] || noTime,
    });
    this.cmi_data.set('cmi.suspend_data', row['SuspendData'] ?? '');
    tell('CommunicationId', row['communicationID']);
    // Has to come last, as it reads the status and total time that were just kept.
    this.beginHistory();
  }

  /**
   * Only the score and the exit type are taken from the arguments. Status, location, session time
   * and suspend data come from cmi_data, so the caller must have put a new value there first.
   */
  setvaluefromScorm(element: string, value: unknown): void {
    tell('getScore', false);
    if (!read('scormTable').some(this.isTracking)) return;
    const hasScore = element === 'cmi.core.score.raw';
    // True only while a score is being written; it is false again at the end.
    if (hasScore) tell('getScore', true);
    if (element === 'cmi.core.exit') this.ExitType = String(value ?? '');
    const status = this.value('lesson_status');
    const told: Row = {
      SuspendData: this.cmi_data.get('cmi.suspend_data'),
      LessonLocation: this.value('lesson_location'),
      SessionTime: this.value('session_time'),
      RawScore: hasScore ? value : null,
      LessonStatus: status === '' ? null : status,
      ExitType: this.ExitType || null,
      IsSyn: '0',
    };
    // What is null or undefined is left out, so the row keeps its former value. Setting a
    // location, for example, does not wipe the score.
    const values = Object.entries(told).filter(([, one]) => one !== null && one !== undefined);
    change('scormTable', (rows) => fill(rows, this.isTracking, Object.fromEntries(values)));
    this.setStatus({ ...(hasScore && { Score: value }), ...this.accessed() });
    tell('getScore', false);
  }

  /** The time of a run counts once, however often its content says that it has finished. */
  CallLMSFinish(): void {
    // A copy from before the writes below. Its status, score and suspend data are those that
    // setvaluefromScorm last stored.
    const first = read('scormTable').find(this.isTracking);
    if (!first || this.isFinished) return;
    this.isFinished = true;
    // A total of 00:00:00 and a session of 01:75:30.5 give 02:15:30.
    const total = CalculateTotalTime(first['TotalTime'], this.value('session_time'));
    const now = utcDateTime();
    change('scormTable', (rows) =>
      fill(rows, this.isTracking, {
        TotalTime: total,
        LastAccessed_Date: now,
        IsSyn: '0',
        LessonStatus: this.value('lesson_status'),
      }),
    );

    const status = first['LessonStatus'];
    const course = read('coursedata').courses.find(this.isCourse);
    // Read before setStatus overwrites the course: one that was passed earlier stays completed
    // even if this run failed.
    const isDone = [course?.['courseStatus'], status].some(isCompletedOrPassed);
    this.setStatus({
      courseStatus: isDone ? 'Completed' : 'Inprogress',
      ...this.accessed(),
      TotalAccessTime: total,
      Total_AccessTime: total,
    });

    const result: Row = {
      Course_Status: status,
      Assessment_Status: status,
      TotalTime: total,
      RawScore: first['RawScore'],
      Suspend_Data: first['SuspendData'],
      CourseCompletion_Date: now,
      LastAccessed_Date: now,
      LastUpdatedDatetime: now,
      AssessmentAttempts: course?.['assessmentAttempts'],
      IsSyn: '0',
    };
    // The highest number in use, which beginHistory gave to this run: with entries 9, 1 and 10 the
    // next is 11, so this is 10. The ids must match too, so another course's entry is not
    // overwritten.
    const newest = nextNumber(historyNumbers()) - 1;
    const isRun = has({ ...this.statusIds(), Ref_UserCSDetails_ID: newest });
    // Without its history entry the run leaves the status table untouched and does not ask to
    // close.
    if (!read('UserCourseStatusDetailsHistory').some(isRun)) return;
    change('UserCourseStatusDetailsHistory', (rows) => fill(rows, isRun, result));
    const isStatus = has(this.statusIds());
    const statuses = change('UserCourseStatusDetails', (rows) => fill(rows, isStatus, result));
    if (statuses.some(isStatus)) tell('shouldClose', 'yes');
  }

  /** The run stands in the course's status and history from its start. */
  private beginHistory(): void {
    const now = utcDateTime();
    const ids = { ...this.statusIds(), DomainID: this.value('domain_id') };
    const begun = {
      Course_Status: this.value('lesson_status'),
      CourseCompletion_Date: now,
      TotalTime: this.value('total_time'),
      IsSyn: '0',
    };
    const added = {
      ...ids,
      ...begun,
      Assessment_Status: begun.Course_Status,
      AssessmentAttempts: '',
      RawScore: this.value('score.raw'),
      LastAccessed_Date: now,
    };
    // A known course keeps its row and loses the old score and suspend data; its assessment fields
    // stay. A new one gets the whole row.
    change('UserCourseStatusDetails', (rows) =>
      rows.some(has(ids))
        ? fill(rows, has(ids), { ...begun, RawScore: '', Suspend_Data: '' })
        : [...rows, added],
    );
    // Each start adds a history entry of its own, even when the status row already existed.
    const Ref_UserCSDetails_ID = nextNumber(historyNumbers());
    change('UserCourseStatusDetailsHistory', (rows) => [
      ...rows,
      { Ref_UserCSDetails_ID, ...added, LastUpdatedDatetime: now },
    ]);
  }

  /**
   * Other parts of the data, such as the topics, are carried over unchanged.
   */
  private setStatus(values: Row): void {
    change('coursedata', (data) => ({
      ...data,
      courses: fill(data.courses, this.isCourse, values),
    }));
  }

  private accessed(): Row {
    const now = localDateTime();
    return { LastAccessedOn: now, lastAccessedDate: now };
  }

  /**
   * Only null and undefined become an empty text; a score of 0 stays 0.
   */
  private value(name: string): unknown {
    return this.cmi_data.get(`cmi.core.${name}`) ?? '';
  }

  private keep(values: Row): void {
    for (const [name, value] of Object.entries(values)) {
      this.cmi_data.set(`cmi.core.${name}`, value);
    }
  }

  /**
   * An arrow function, so it can be handed to find and some without losing this. It reads the ids
   * at each call and so follows the current run.
   */
  private readonly isTracking = (row: Row): boolean =>
    has({ courseID: this.value('course_id'), userID: this.value('student_id') })(row);

  private readonly isCourse = (row: Row): boolean =>
    has({ id: this.value('course_id'), Ref_UserId: this.value('student_id') })(row);

  private statusIds(): Row {
    return { CourseID: this.value('course_id'), UserID: this.value('student_id') };
  }
}

const historyNumbers = () =>
  read('UserCourseStatusDetailsHistory').map((row) => row['Ref_UserCSDetails_ID']);
