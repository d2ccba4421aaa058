import type { CourseStanding } from '@/wire/course-standing';
import type { LaunchData } from '@/wire/launch-data';
import type { CourseResults } from '@/wire/pending-results';
import { courseStatus, type VisitStart } from '../shared/visit';

export type Value = string | number;

/** Two values that belong together, and travel so. */
const place = ['cmi.core.lesson_location', 'cmi.suspend_data'];
const standing = [...place, 'cmi.core.score.raw'];

/** Completed or passed. Content has spellings of its own, such as "complete": its first letter tells. */
export const checkIfValueCompletedOrPassed = (status: Value | null | undefined): boolean =>
  /^[cp][a-z0-9.,$;]+$/i.test(String(status ?? ''));

export const isSameScore = (one: Value | undefined, other: Value | undefined): boolean => {
  const [a, b] = [String(one ?? '').trim(), String(other ?? '').trim()];
  return a === b || (a !== '' && b !== '' && Number(a) === Number(b));
};

/** One visit to a course: the values that the course reads and sets, and what the server has of them. */
export class CourseRun {
  readonly cmi_data = new Map<string, Value>([['cmi.core.lesson_mode', 'normal']]);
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
  /**
   * The elements that the server has as they are. They don't go out again: the learner may have gone on since, in
   * another window or on another device.
   */
  private readonly delivered = new Set<string>();

  constructor(private readonly launch: LaunchData) {
    this.set('cmi.student_data.extra_parameters', `student_e_mail=${launch.userEmail}`);
  }

  get(element: string): string {
    return String(this.cmi_data.get(element) ?? '');
  }

  set(element: string, value: Value): void {
    if (String(value) !== this.get(element)) this.delivered.delete(element);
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
    for (const one of [...standing, 'cmi.core.lesson_status']) this.delivered.add(one);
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

  /** The learner has gone on elsewhere, and wants to go on here: what stands here counts again. */
  takeOver(now: CourseStanding): void {
    for (const one of standing) this.delivered.delete(one);
    this.assessmentAttempts = Math.max(
      this.assessmentAttempts,
      Number(now.assessmentAttempts) || 0,
    );
  }

  private chooseMode(): void {
    if (checkIfValueCompletedOrPassed(this.get('cmi.core.lesson_status'))) {
      this.set('cmi.core.lesson_mode', 'review');
    }
  }

  /** What the server lacks, and whose it is. */
  results(): CourseResults {
    const { launch } = this;
    const isPlaceNew = place.some((one) => !this.delivered.has(one));
    const isNew = ([element]: [string, Value]) =>
      place.includes(element) ? isPlaceNew : !this.delivered.has(element);
    return {
      domainid: launch.domain_id,
      userCode: launch.userCode,
      courseID: launch.course_id,
      communicationid: this.communicationid,
      userCourseDetailsID: this.userCourseDetailsID,
      score: this.oldScore,
      assessmentAttempts: this.assessmentAttempts,
      oldCourseStatus: this.oldCourseStatus,
      obj: Object.fromEntries([...this.cmi_data].filter(isNew)),
      interactionid: '',
    };
  }

  /** The server has taken these results; its answer to newer ones may have come before. */
  accept({ obj }: CourseResults): void {
    for (const [element, value] of Object.entries(obj ?? {})) {
      if (this.cmi_data.get(element) === value) this.delivered.add(element);
    }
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
