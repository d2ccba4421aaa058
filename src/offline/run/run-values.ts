import { isCompletedOrPassed, isPassed } from '@/wire/course-runs';
import { normaliseSessionTime } from '@/wire/session-time';
import type { ScormTrackingRow } from '../store/records';

const noTime = '00:00:00.00';

/** What a tracking row keeps of a run. */
type Told = Pick<ScormTrackingRow, 'LessonStatus' | 'LessonLocation' | 'SuspendData'> & {
  SessionTime: string;
  RawScore?: string;
  ExitType?: string;
};

const fields = new Map<string, keyof Told>([
  ['cmi.core.lesson_status', 'LessonStatus'],
  ['cmi.core.lesson_location', 'LessonLocation'],
  ['cmi.suspend_data', 'SuspendData'],
  ['cmi.core.session_time', 'SessionTime'],
  ['cmi.core.score.raw', 'RawScore'],
  ['cmi.core.exit', 'ExitType'],
]);
/** An empty text says nothing here. */
const neverEmpty: (keyof Told)[] = ['LessonStatus', 'RawScore', 'ExitType'];

/** The values that the content of one run reads and sets. */
export class RunValues {
  /** What the learner has done, as far as the content told. */
  readonly told: Told;
  private isDone = false;

  constructor(
    row: ScormTrackingRow,
    learner: { id: string; name: string },
    /** Times may come as "PT1H2M3S". */
    private readonly readsDurations = false,
    readonly cmi_data = new Map<string, string>(),
  ) {
    this.told = {
      LessonStatus: row.LessonStatus || 'InProgress',
      LessonLocation: row.LessonLocation ?? '',
      SuspendData: row.SuspendData ?? '',
      SessionTime: noTime,
    };
    for (const [element, field] of fields) {
      const value = this.told[field];
      if (value !== undefined && value !== null) cmi_data.set(element, value);
    }
    const { RawScore } = row;
    if (RawScore !== null && RawScore !== undefined && RawScore !== 'null') {
      cmi_data.set('cmi.core.score.raw', String(RawScore));
    }
    cmi_data.set('cmi.core.student_id', learner.id);
    cmi_data.set('cmi.core.student_name', learner.name);
  }

  get(element: unknown): string {
    return this.cmi_data.get(String(element)) ?? '';
  }

  /** Most content tells its time only when it closes. */
  get hasToldTime(): boolean {
    return this.told.SessionTime !== noTime;
  }

  /** Gives true when it told a new status or score. */
  set(name: unknown, given: unknown): boolean {
    const [element, value] = [String(name), String(given ?? '')];
    this.cmi_data.set(element, value);
    const field = fields.get(element);
    if (!field || (value === '' && neverEmpty.includes(field))) return false;
    const text = field === 'SessionTime' ? this.timeOf(value) : value;
    if (text === null || (field === 'LessonStatus' && !this.isProgress(text))) return false;
    const isNew = text !== this.told[field];
    this.told[field] = text;
    return isNew && (field === 'LessonStatus' || field === 'RawScore');
  }

  /** As online, a course that is left after its end doesn't take that end back. */
  private isProgress(status: string): boolean {
    if (this.isDone && !isPassed(status)) return false;
    this.isDone = isCompletedOrPassed(status);
    return true;
  }

  private timeOf(value: string): string | null {
    return this.readsDurations || value.includes(':') ? normaliseSessionTime(value) : null;
  }
}
