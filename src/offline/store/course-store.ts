import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/appservices';
import { LocalBackendService } from '@/core/files/local-backend-service';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import type { CourseReply } from '@/core/learning/courses/elearn-requests';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { plannedTime } from '@/core/learning/launch/launch-rules';
import { isInteractive } from '@/wire/launch-data';
import { localDateTime, utcDateTime } from '@/wire/times';
import { isSame } from '@/wire/answers';
import { DownloadQueue } from '../downloads/download-queue';
import { Sender } from '../sync/sender';
import { newestOf } from '../in-time';
import { type CourseNews, mergeCourses } from './course-merge';
import { knownCourses } from './known-courses';
import { eachCourse, LocalStore } from './local-store';
import { isOf, type Owner, ownerNow, unsentCourses } from './owner';
import type { CourseList, LocalCourse, ScormTrackingRow } from './records';
import { TrackingStore } from './tracking-store';

const lastSync = 'LastSyncData';

type Merge = (list: CourseList, table: ScormTrackingRow[]) => ReturnType<typeof mergeCourses>;

/** The learner's courses on this phone. */
@Injectable({ providedIn: 'root' })
export class CourseStore {
  private readonly backend = inject(LocalBackendService);
  private readonly downloads = inject(DownloadQueue);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);
  /** Puts into the list what the server has said of courses, and a full phone could not take. */
  private unsaved: Merge[] = [];
  /** Courses that even the whole list may lack. */
  private readonly askedFor = new Set<string>();

  /** Topics and courses that the learner has, as they stand here. */
  async list(): Promise<CourseList> {
    const isOwn = isOf(this.session);
    const [stored, table, known] = await Promise.all([
      this.store.read('courseList.json'),
      this.store.read('scormTable.json'),
      knownCourses(this.store, this.session),
    ]);
    const { topics, courses } = this.unsaved.reduce(
      (list, merge) => merge(list, table).list,
      stored,
    );
    return {
      topics: topics.filter(isOwn),
      courses: courses.filter((course) => isOwn(course) && course.Active === '1').map(known.course),
    };
  }

  async has(courseId: Id): Promise<boolean> {
    return (await this.list()).courses.some(({ id }) => isSame(id, courseId));
  }

  /**
   * Sends what waits, takes over the server's news and gives the learner's list. Without an answer, or while
   * that takes long, it is what stands here; rejects when there is nothing.
   */
  async renewList(): Promise<CourseList> {
    const owner = ownerNow(this.session);
    const list = await this.list();
    const hasCourses = list.topics.length > 0 && list.courses.length > 0;
    return newestOf(hasCourses ? list : undefined, async () => {
      await this.fetchNews(hasCourses, owner);
      return this.list();
    });
  }

  /** `hasCourses`: only what is new since the last time need come. */
  private async fetchNews(hasCourses: boolean, owner: Owner): Promise<void> {
    await this.sender.sendSoon(['scorm', 'courses', 'pathReport']);
    const { domainId } = owner;
    const date = localStorage.getItem(lastSync)?.split(' ')[0]?.replaceAll('/', '-');
    // What a full phone could not take is no older state to go on from.
    const since = hasCourses && this.unsaved.length === 0 && date;
    let hasNews = false;
    const isMissing = await this.sender.fetch(
      () =>
        since
          ? this.backend.getLatestElearnData<CourseNews | null>(domainId, 0, since)
          : this.elearn.getAllCourseData(domainId),
      async (answer: CourseNews | null) => {
        const courses = answer?.courses;
        // A refusal is a text.
        if (!Array.isArray(courses)) throw new Error(String(answer));
        const all = courses.map(({ id }) => ({ courseID: id }));
        const now = utcDateTime();
        const activeIds = since ? answer?.activeIds : all;
        const list = await this.merge({ ...answer, activeIds }).catch(console.warn);
        // A full phone can still show them, and asks for them again.
        if (!list) return false;
        hasNews = courses.length > 0;
        localStorage.setItem(lastSync, now);
        return this.lacks(list, activeIds, owner);
      },
      owner,
    );
    // An older course that was assigned just now is no news to every server: ask for all of them, once.
    if (isMissing) return this.fetchNews(false, owner);
    if (!this.session.isSignedIn()) return;
    if (since && hasNews)
      this.backend.postSyncedcall(domainId, 0).subscribe({ error: console.warn });
    await this.tracking.renew().catch(console.warn);
  }

  /** The learner has a course that this phone knows nothing of, and has not asked for yet. */
  private lacks(
    { courses }: CourseList,
    activeIds: CourseNews['activeIds'],
    owner: Owner,
  ): boolean {
    const known = new Set(courses.filter(isOf(owner)).map(({ id }) => String(id)));
    const missing = (activeIds ?? [])
      .map(({ courseID }) => String(courseID))
      .filter((id) => !known.has(id) && !this.askedFor.has(`${owner.userId} ${id}`));
    for (const id of missing) this.askedFor.add(`${owner.userId} ${id}`);
    return missing.length > 0;
  }

  /** Takes over what the server says of some courses, or of all with `activeIds`. */
  async merge(news: CourseNews): Promise<CourseList> {
    const owner = ownerNow(this.session);
    const fullName = this.session.text(enAppSession.full_name);
    const merge: Merge = (list, table) =>
      mergeCourses(list, news, { owner, fullName, isWaiting: unsentCourses(table, owner) });
    const merges = [...this.unsaved, merge];
    const outdated: LocalCourse[] = [];
    const write = this.store.changeBeside('courseList.json', 'scormTable.json', (stored, table) =>
      merges.reduce((list, merge) => {
        const merged = merge(list, table);
        outdated.push(...merged.outdated);
        return merged.list;
      }, stored),
    );
    const list = await write.catch((error: unknown) => {
      // News of the whole list say all that earlier ones did.
      this.unsaved = [...(news.activeIds ? [] : this.unsaved), merge];
      throw error;
    });
    this.unsaved = this.unsaved.filter((one) => !merges.includes(one));
    for (const course of outdated) await this.downloads.outdate(course).catch(console.warn);
    return list;
  }

  /**
   * Takes over how a course of the learner's stands now, after a launch, a test or a feedback form. Without an
   * answer all stays as it is.
   */
  async renew(courseId: Id | null | undefined): Promise<void> {
    const { courses } = await this.list();
    const known = courses.find(({ id }) => isSame(id, courseId));
    if (!known) return;
    try {
      await this.fetchCourse(known.id);
      if (isInteractive(known.type)) await this.tracking.renew();
    } catch (error) {
      console.warn(error);
    }
  }

  /**
   * A film or a file was opened, which makes it done. The server still has to hear of that. `AccessedTime`: when,
   * as it takes it.
   */
  async setDone(courseId: Id, AccessedTime: string): Promise<void> {
    const isOwn = isOf(this.session);
    const done = (course: LocalCourse): LocalCourse => ({
      ...course,
      AccessedTime,
      lastAccessedDate: localDateTime(),
      TotalAccessTime: plannedTime(course.Course_Time),
      courseStatus: 'Completed',
      IsSyn: '0',
      updatedPersentage: true,
    });
    await this.store.change(
      'courseList.json',
      eachCourse((row) => (isOwn(row) && isSame(row.id, courseId) ? done(row) : row)),
    );
  }

  /**
   * Takes over what the server says of one course, be it new to this phone, and gives it. The others stay
   * as they are, and so does the list when the course is not one for it.
   */
  async fetchCourse(
    courseId: Id,
    isForList: (course: CourseRecord) => boolean = () => true,
  ): Promise<CourseReply> {
    const owner = ownerNow(this.session);
    await this.sender.sendSoon(['scorm', 'courses']);
    return this.sender.fetch(
      () => this.elearn.getCourseData(owner.domainId, courseId),
      async (answer) => {
        await this.merge({ courses: answer?.courses?.filter(isForList) ?? [] });
        return answer;
      },
      owner,
    );
  }
}
