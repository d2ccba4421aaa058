/*
 * Supplies the shared topic area with all that is particular to courses: names, log entries,
 * filters, cards and the loading of data. load() waits for the app and then takes one of two ways:
 * the phone's store where there is one, otherwise the base class. Replies from both sources pass
 * through readyOnPhone(), but only those of the server lose courses without a start date. `stored`
 * keeps the phone's last list together with its learner, and `wantsNews` carries a refresh over to
 * the next load.
 */
import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, PageKeys } from '@/appservices';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import {
  courseToCarryOn,
  isCourseDone,
  isCourseExpired,
  isPostAssessmentDone,
  isPreAssessmentDone,
  standingOfCourse,
} from '@/core/learning/courses/course-rules';
import type { CourseReply } from '@/core/learning/courses/elearn-requests';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { pageNames } from '@/core/navigation/page-names';
import { withProtocol } from '@/core/navigation/web-address';
import { LateAnswer } from '@/core/server/late-answer';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';
import { CourseCopy } from '@/offline/course-copy';
import type { CourseStore } from '@/offline/store/course-store';
import {
  AreaTrail,
  type Lead,
  type LearningCard,
  readTopics,
  StoredChoices,
  TopicArea,
  type TopicData,
  type TopicPageName,
} from '@/pages/shared/lists/lists.module';
import { readable } from '@/ui/markup/found-text';
import { readDay, rowsOf } from '@/wire/answers';
import { courseFacts } from '../course-facts';
import { courseFilters } from './course-filters';
import { isOnPhone } from './on-phone';

type Courses = TopicData<CourseRecord>;

/** Brings the topics and courses that the pages show, from the server or the phone. */
@Injectable()
export class CourseLists extends TopicArea<CourseRecord> {
  readonly path = 'elearn';
  /**
   * This and `pagePath` are the segments that the routes of the elearn module use.
   */
  readonly listPath = 'courses';
  readonly pagePath = 'details';
  readonly title = 'ELEARN';
  readonly notices = {
    failed: { heading: 'COURSES_FAILED', text: 'COURSES_FAILED_TEXT' },
    empty: { heading: 'NO_COURSES', text: 'NO_COURSES_TEXT' },
  };
  readonly pages = {
    topics: {
      key: PageKeys.PG_B2C_USER_ELEARN_ELEARNTOPIC,
      view: 'evt_vpv_tracking_coursetopic',
      failure: ['Elearn', 'elearntopic', 'getTopicData'],
      opened: {
        section: 'ELEARNTOPIC',
        action: 'ELEARNTOPICCLICKED',
        message: 'USERCLICKEDONELEARNTOPIC',
      },
    },
    list: {
      key: PageKeys.PG_B2C_USER_ELEARN_ELEARNCOURSES,
      view: 'evt_vpv_tracking_courselist',
      failure: ['Elearn', 'elearncourses', 'getCourseList'],
      opened: {
        section: 'ELEARNCOURSE',
        action: 'ELEARNCOURSECLICKED',
        message: 'USERCLICKEDONELEARNCOURSE',
      },
    },
  } as const;
  readonly rules = courseFilters;
  /**
   * The field of a course record that holds the id of its topic.
   */
  protected readonly topicKey = 'topicId';
  readonly choices = new StoredChoices('elearn_save_filter_obj', [
    'NOTSTARTED',
    'In Progress',
    'Completed',
  ]);
  readonly trail = new AreaTrail(pageNames.courses);
  readonly log = activityLog({ type: 'ELEARN' });
  override readonly tour = {
    stage: 'ElernHomeTutorialUser',
    heading: 'TOUR_TITLE',
    steps: ['TOUR_TOPIC', 'TOUR_FILTER', 'TOUR_CONTINUE'],
    page: ['Elearn', 'elearntopic'] as [string, string],
  };
  readonly isDone = isCourseDone;
  override readonly isOnPhone = isOnPhone;

  private readonly copy = inject(CourseCopy);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly enrolment = inject(EnrollCourseService);
  /** What the phone holds, and whose it is. */
  private readonly stored = signal<{ learner: string; data: Courses } | null>(null);
  /** The learner has asked for the newest list. */
  private wantsNews = false;

  get onPhone(): Courses | null {
    const stored = this.stored();
    // The list is given only to the learner it was read for; after somebody else signs in, this is
    // null until their own has been read.
    return stored?.learner === this.session.owner ? stored.data : null;
  }

  override refresh(): void {
    // Nothing is fetched yet. The next load from the phone's store reads the flag and lowers it.
    this.wantsNews = true;
  }

  canEnrol(course: CourseRecord): boolean {
    return !isCourseExpired(course);
  }

  enrol(domainId: Id, courseId: Id) {
    return this.enrolment.enrollcourse(domainId, courseId);
  }

  cardOf(course: CourseRecord): LearningCard {
    // A missing test name becomes an empty string, and the filter at the end drops that entry. A
    // course with only a first test thus gets one entry, and one without tests an empty list.
    const { PreAssessmentName: before, PostAssessmentName: after } = course;
    return {
      of: course.type,
      facts: courseFacts(course),
      about: readable(course.description),
      standing: standingOfCourse(course),
      tests: [
        { text: 'PREASSESSMENT', name: before ?? '', isDone: isPreAssessmentDone(course) },
        { text: 'POSTASSESSMENT', name: after ?? '', isDone: isPostAssessmentDone(course) },
      ].filter(({ name }) => name),
    };
  }

  /** The course that the learner was last at. */
  protected leadOf(courses: readonly CourseRecord[]): Lead<CourseRecord> | null {
    const row = courseToCarryOn(courses);
    const day = readDay(row?.lastAccessedDate);
    // A course without a readable date can still lead; it just has no fact to show.
    const facts = day ? [{ text: 'LAST_OPENED', day }] : [];
    // Without a course to carry on with, the null itself is returned.
    return row && { row, why: { text: 'CARRY_ON' }, facts, action: 'CONTINUE' };
  }

  override entered(topicId: Id): void {
    localStorage.setItem(StoredKeys.topic, String(topicId));
  }

  override async load(page: TopicPageName): Promise<Courses> {
    await this.common.isAppInitialized();
    const store = await this.store();
    // On the web and in the catalogue there is no store, so the base class loads.
    return store ? this.loadStored(store, page) : super.load(page);
  }

  protected async ask(domainId: Id, isCatalogue: boolean): Promise<Courses> {
    // The request rejects if the stream ends without a value, and the caller of ask() gets that
    // failure.
    return this.ready(await firstValueFrom(this.elearn.getElearnData(domainId, isCatalogue)));
  }

  /** What the server lists, ready for the pages. Courses without a start date are no learner's yet. */
  ready(reply: CourseReply): Courses {
    const { topics, rows } = this.readyOnPhone(reply);
    // Of three courses with one start date null, two remain. The loose comparison drops undefined
    // as well, but an empty string stays.
    return { topics, rows: rows.filter(({ courseStartDate }) => courseStartDate != null) };
  }

  /** The same of what the phone holds, which keeps them. */
  private readyOnPhone(reply: CourseReply): Courses {
    const rows = rowsOf<CourseRecord>(reply?.courses);
    const protocol = this.session.text(enAppSession.domainProtoCol);
    // Only rows that have a download address are touched, and the row objects are changed in
    // place.
    for (const row of rows) row.downloadURL &&= withProtocol(row.downloadURL, protocol);
    return { topics: readTopics(reply?.topics ?? []), rows };
  }

  /**
   * The learner's courses on a phone, which shows them with or without a network. Undefined on the web and in
   * the catalogue.
   */
  async store(): Promise<CourseStore | undefined> {
    // A catalogue shows what the server offers, so it gets no store even on a phone.
    return this.isCatalogue ? undefined : this.copy.store();
  }

  /** The same, where it holds the course. */
  async storeWith(courseId: Id): Promise<CourseStore | undefined> {
    const store = await this.store();
    // Without a store the question itself gives undefined, so both cases end in undefined.
    return (await store?.has(courseId)) ? store : undefined;
  }

  /** Takes over what the phone holds. */
  async readStored(store: CourseStore): Promise<Courses> {
    // Noted before the files are read, to be compared with the owner afterwards.
    const learner = this.session.owner;
    const list = await store.list();
    // Files are read in turn, and somebody else can have signed in meanwhile.
    if (learner !== this.session.owner) throw new LateAnswer();
    // Not ready(), which would hide the stored courses that have no start date.
    const data = this.readyOnPhone(list);
    // The learner is kept with the data because `onPhone` compares the two on each read.
    this.stored.set({ learner, data });
    return data;
  }

  /** The phone's list shows at once. The server's news come with the topics, and when they are asked for. */
  private async loadStored(store: CourseStore, page: TopicPageName): Promise<Courses> {
    // The topics page renews each time, the course list only after refresh().
    const wantsNews = this.wantsNews || page === 'topics';
    // Lowered before the first wait, so a refresh() that arrives during this load counts for the
    // next one.
    this.wantsNews = false;
    // This first read already fills `stored`, so `onPhone` has the list while the server is still
    // being asked.
    const { rows } = await this.readStored(store);
    // An empty phone asks the server even if nobody wanted news. If the renewal fails, load()
    // fails too, but the list read before stays in `stored`.
    if (wantsNews || rows.length === 0) await store.renewList();
    // Read again to pick up what the renewal has written; without a renewal it reads the same
    // store a second time.
    return this.readStored(store);
  }
}
