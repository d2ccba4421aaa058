import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession, PageKeys } from '@/appservices';
import {
  type CourseData,
  type CourseRecord,
  type Id,
  isSame,
  type TopicRecord,
} from '@/core/learning/courses/course-record';
import { isCourseDone, isCourseExpired } from '@/core/learning/courses/course-rules';
import { type CourseReply, inCatalogue } from '@/core/learning/courses/elearn-requests';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { pageNames } from '@/core/navigation/page-names';
import { LateAnswer } from '@/core/server/late-answer';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';
import { CourseCopy } from '@/offline/course-copy';
import type { CourseStore } from '@/offline/store/course-store';
import {
  AreaTrail,
  pathTo,
  StoredChoices,
  TopicArea,
  type TopicData,
  type TopicPageName,
  withOwn,
} from '@/pages/shared/lists/lists.module';
import { courseFilters } from './course-filters';
import { isOnPhone } from './on-phone';
import { readyRows } from './server-rows';

/** Brings the topics and courses that the pages show, from the server or the phone. */
@Injectable()
export class CourseLists extends TopicArea<CourseRecord> {
  readonly path = 'elearn';
  readonly listPath = 'courses';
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
  readonly choices = new StoredChoices('elearn_save_filter_obj');
  readonly trail = new AreaTrail(pageNames.courses);
  readonly log = activityLog({ type: 'ELEARN' });
  readonly topicOf = ({ topicId }: CourseRecord) => topicId;
  readonly isDone = isCourseDone;
  override readonly isOnPhone = isOnPhone;

  private readonly common = inject(CommonService);
  private readonly copy = inject(CourseCopy);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly enrolment = inject(EnrollCourseService);
  private readonly session = inject(AppSessionObject);
  private learner = this.session.owner;
  /** As last listed. */
  private topics: TopicRecord[] = [];
  /** The learner's own courses, for the catalogue. */
  private own: CourseRecord[] = [];
  /** What the phone holds, and whose it is. */
  private readonly stored = signal<{ learner: string | null; data: CourseData } | null>(null);
  /** The learner has asked for the newest list. */
  private wantsNews = false;

  get held(): TopicData<CourseRecord> | null {
    this.forgetLastLearner();
    return this.elearn.data.topics.length > 0 ? this.shown(this.elearn.data) : null;
  }

  get onPhone(): TopicData<CourseRecord> | null {
    const stored = this.stored();
    const isOwn = stored?.learner === this.session.owner;
    return isOwn ? this.shown(stored.data) : null;
  }

  override refresh(): void {
    this.wantsNews = true;
  }

  canEnrol(course: CourseRecord): boolean {
    return !isCourseExpired(course);
  }

  enrol(domainId: Id, courseId: Id) {
    return this.enrolment.enrollcourse(domainId, courseId);
  }

  override entered(topicId: Id): void {
    // Whichever course opens next, no learning path has led to it.
    localStorage.removeItem(StoredKeys.path);
    localStorage.setItem(StoredKeys.topic, String(topicId));
  }

  /** The way to a topic. A course's own record doesn't tell what its topics are called. */
  async pathTo(topicId: Id): Promise<TopicRecord[]> {
    this.forgetLastLearner();
    if (this.topics.length === 0) {
      const domainId = await this.common.isAppInitialized();
      const store = await this.store();
      const reply = store
        ? await store.list()
        : await firstValueFrom(this.elearn.getElearnData(domainId));
      this.topics = reply?.topics ?? [];
    }
    return pathTo(this.topics, topicId);
  }

  async load(page: TopicPageName): Promise<TopicData<CourseRecord>> {
    const domainId = await this.common.isAppInitialized();
    const store = await this.store();
    if (store) return this.shown(await this.loadStored(store, page));
    const [reply, own] = await Promise.all([
      this.ask(domainId, page),
      inCatalogue() ? this.loadOwn(domainId) : [],
    ]);
    this.own = own;
    return this.shown(this.keep(readyRows(reply, this.protocol)));
  }

  /** What the catalogue says of the learner is good to have, and no more. */
  private async loadOwn(domainId: string): Promise<CourseRecord[]> {
    try {
      const reply = await firstValueFrom(this.elearn.getElearnData(domainId, false));
      return readyRows(reply, this.protocol).courses;
    } catch {
      return [];
    }
  }

  private shown({ topics, courses: rows }: CourseData): TopicData<CourseRecord> {
    return inCatalogue() ? withOwn({ topics, rows }, this.own, 'topicId') : { topics, rows };
  }

  /** Search leads to one course that is not in the learner's list: the pages then show it alone. */
  private async ask(domainId: string, page: TopicPageName): Promise<CourseReply> {
    if (localStorage.getItem(StoredKeys.isOwnCourse) === 'false') {
      const single = localStorage.getItem(StoredKeys.foreignCourse);
      if (page === 'topics' && this.held) return this.elearn.data;
      if (page === 'list' && single) {
        return firstValueFrom(this.elearn.getCourseData(domainId, single));
      }
    }
    return firstValueFrom(this.elearn.getElearnData(domainId));
  }

  /**
   * The learner's courses on a phone, which shows them with or without a network. Undefined on the web, in
   * the catalogue, and for the page of a course that is not the learner's own.
   */
  async store(courseId?: Id): Promise<CourseStore | undefined> {
    const isForeign =
      localStorage.getItem(StoredKeys.isOwnCourse) === 'false' &&
      isSame(localStorage.getItem(StoredKeys.foreignCourse), courseId);
    return inCatalogue() || isForeign ? undefined : this.copy.store();
  }

  /** Takes over what the phone holds. */
  async readStored(store: CourseStore): Promise<CourseData> {
    const learner = this.session.owner;
    const list = await store.list();
    // Files are read in turn, and somebody else can have signed in meanwhile.
    if (learner !== this.session.owner) throw new LateAnswer();
    const data = this.keep(readyRows(list, this.protocol));
    this.stored.set({ learner, data });
    return data;
  }

  /** The phone's list shows at once. The server's news come with the topics, and when they are asked for. */
  private async loadStored(store: CourseStore, page: TopicPageName): Promise<CourseData> {
    const wantsNews = this.wantsNews || page === 'topics';
    this.wantsNews = false;
    const { courses } = await this.readStored(store);
    if (wantsNews || courses.length === 0) await store.renewList();
    return this.readStored(store);
  }

  private keep(data: CourseData): CourseData {
    this.elearn.data = data;
    if (data.topics.length > 0) this.topics = data.topics;
    return data;
  }

  private get protocol(): string {
    return this.session.text(enAppSession.domainProtoCol);
  }

  /** Somebody else can have signed in since, without a new page. */
  private forgetLastLearner(): void {
    const learner = this.session.owner;
    if (learner === this.learner) return;
    this.learner = learner;
    this.topics = [];
    this.own = [];
    this.elearn.data = { topics: [], courses: [] };
  }
}
