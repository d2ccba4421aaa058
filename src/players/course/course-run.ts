import type { LaunchData } from '@/wire/launch-data';
import type { CourseResults } from '@/wire/pending-results';
import { courseStatus, type VisitStart } from '../shared/visit';

export type Value = string | number;

/** Where the learner stands in the course. The place is two values that belong together. */
const standing = [['cmi.core.score.raw'], ['cmi.core.lesson_location', 'cmi.suspend_data']];

/** Completed or passed, in any spelling. */
export const checkIfValueCompletedOrPassed = (status: Value | null | undefined): boolean =>
  /^[cp][a-z0-9.,$;]+$/i.test(String(status ?? ''));

export const isSameScore = (one: Value | undefined, other: Value | undefined): boolean => {
  const [a, b] = [String(one ?? '').trim(), String(other ?? '').trim()];
  return a === b || (a !== '' && b !== '' && Number(a) === Number(b));
};

/** One visit to a course: the values that the course reads and sets, and what the server has of them. */
export class CourseRun {
  readonly cmi_data = new Map<string, Value>([
    ['cmi.suspend_data', ''],
    ['cmi.core.student_id', ''],
    ['cmi.student_data.extra_parameters', ''],
    ['cmi.core.student_name', ''],
    ['cmi.core.score.raw', ''],
    ['cmi.core.lesson_status', ''],
    ['cmi.core.credit', ''],
    ['cmi.core.lesson_location', ''],
    ['cmi.core.lesson_mode', 'normal'],
  ]);
  isInitialized = false;
  communicationid?: string | number;
  userCourseDetailsID?: string | number;

  /** What the server has accepted. */
  lesson_status: Value = '';
  lesson_score: Value = '';
  /** What the course set and the server has not accepted yet. */
  new_status?: Value;
  new_score?: Value;
  assessmentAttempts = 0;
  /** As the visit began. */
  oldCourseStatus = '';
  oldScore: Value = '';
  /** The elements that have changed since the visit began. */
  private readonly changed = new Set<string>();

  constructor(private readonly launch: LaunchData) {
    this.set('cmi.student_data.extra_parameters', `student_e_mail=${launch.userEmail}`);
  }

  get(element: string): string {
    return String(this.cmi_data.get(element) ?? '');
  }

  set(element: string, value: Value): void {
    if (String(value) !== this.get(element)) this.changed.add(element);
    this.cmi_data.set(element, value);
  }

  begin(start: VisitStart): void {
    const status = courseStatus(start.lesson_status);
    this.communicationid = start.communicationid;
    this.userCourseDetailsID = start.userCourseDetailsID;
    this.assessmentAttempts = Number(start.assessmentAttempts) || 0;
    this.set('cmi.core.student_id', this.launch.userCode);
    this.set('cmi.core.student_name', this.launch.student_name);
    this.set('cmi.suspend_data', start.suspend_data ?? '');
    this.set('cmi.core.score.raw', start.raw ?? '');
    this.set('cmi.core.lesson_status', status);
    this.set('cmi.core.lesson_location', start.lesson_location ?? '');
    this.set('cmi.core.credit', start.credit ?? '');
    this.lesson_status = this.oldCourseStatus = status;
    this.lesson_score = this.oldScore = start.raw ?? '';
    this.changed.clear();
    this.chooseMode();
    this.isInitialized = true;
  }

  /** Goes on from an earlier visit that the server does not know of yet. */
  resume({ obj, assessmentAttempts }: CourseResults): void {
    const left = (element: string) => {
      const value = (obj?.[element] ?? '') as Value;
      if (value !== '') this.set(element, value);
      return value;
    };
    left('cmi.suspend_data');
    left('cmi.core.lesson_location');
    if (!checkIfValueCompletedOrPassed(this.get('cmi.core.lesson_status'))) {
      const status = left('cmi.core.lesson_status');
      if (status !== '' && status !== this.lesson_status) this.new_status = status;
    }
    const score = left('cmi.core.score.raw');
    if (score !== '' && !isSameScore(score, this.lesson_score)) this.new_score = score;
    this.assessmentAttempts = Math.max(this.assessmentAttempts, assessmentAttempts || 0);
    this.chooseMode();
  }

  private chooseMode(): void {
    if (checkIfValueCompletedOrPassed(this.get('cmi.core.lesson_status'))) {
      this.set('cmi.core.lesson_mode', 'review');
    }
  }

  /**
   * What the server gets. The score and the place that the visit began with are not among it: the learner may
   * have gone on meanwhile, in another window or on another device.
   */
  results(): CourseResults {
    const { launch } = this;
    const untouched = standing.filter((part) => !part.some((one) => this.changed.has(one))).flat();
    const isOwn = ([element]: [string, Value]) => !untouched.includes(element);
    return {
      domainid: launch.domain_id,
      userCode: launch.userCode,
      courseID: launch.course_id,
      communicationid: this.communicationid,
      userCourseDetailsID: this.userCourseDetailsID,
      score: this.oldScore,
      assessmentAttempts: this.assessmentAttempts,
      oldCourseStatus: this.oldCourseStatus,
      obj: Object.fromEntries([...this.cmi_data].filter(isOwn)),
      interactionid: '',
    };
  }

  /** The server has taken these results; its answer to newer ones may have come before. */
  accept({ obj }: CourseResults): void {
    const status = obj?.['cmi.core.lesson_status'] as Value;
    const score = obj?.['cmi.core.score.raw'] as Value;
    if (this.new_status !== undefined && this.new_status === status) {
      this.lesson_status = status;
      this.new_status = undefined;
    }
    if (this.new_score !== undefined && isSameScore(this.new_score, score)) {
      this.lesson_score = score;
      this.new_score = undefined;
    }
  }
}
