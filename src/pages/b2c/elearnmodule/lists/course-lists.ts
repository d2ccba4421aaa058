import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession } from '@/appservices';
import {
  type CourseData,
  type Id,
  isSame,
  type TopicRecord,
} from '@/core/learning/courses/course-record';
import { type CourseReply, inCatalogue } from '@/core/learning/courses/elearn-requests';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { LateAnswer } from '@/core/server/late-answer';
import * as StoredKeys from '@/core/session/stored-keys';
import { CourseCopy } from '@/offline/course-copy';
import type { CourseStore } from '@/offline/store/course-store';
import { pathTo } from '@/pages/shared/lists/lists.module';
import { readyRows } from './server-rows';

/** Brings the topics and courses that the list pages show. */
@Injectable()
export class CourseLists {
  private readonly common = inject(CommonService);
  private readonly copy = inject(CourseCopy);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly session = inject(AppSessionObject);
  private learner = this.session.text(enAppSession.UserCode);
  /** As last listed. */
  private topics: TopicRecord[] = [];
  /** What the phone holds, and whose it is. */
  private readonly stored = signal<{ learner: string | null; data: CourseData } | null>(null);
  /** The learner has asked for the newest list. */
  wantsNews = false;

  /** What another page has just loaded, to show until the answer comes. */
  get held(): CourseData | null {
    this.forgetLastLearner();
    return this.elearn.data.topics.length > 0 ? this.elearn.data : null;
  }

  /** What a phone holds now: no answer of the server knows more of what the learner has done. */
  get onPhone(): CourseData | null {
    const stored = this.stored();
    return stored?.learner === this.session.text(enAppSession.UserCode) ? stored.data : null;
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

  /** Search leads to one course that is not in the learner's list: the pages then show it alone. */
  async load(page: 'topics' | 'courses'): Promise<CourseData> {
    const domainId = await this.common.isAppInitialized();
    const store = await this.store();
    if (store) return this.loadStored(store, page);
    const isSingle = localStorage.getItem(StoredKeys.isOwnCourse) === 'false';
    const single = localStorage.getItem(StoredKeys.foreignCourse);
    let reply: CourseReply;
    if (isSingle && page === 'topics' && this.held) {
      reply = this.held;
    } else if (isSingle && page === 'courses' && single) {
      reply = await firstValueFrom(this.elearn.getCourseData(domainId, single));
    } else {
      reply = await firstValueFrom(this.elearn.getElearnData(domainId));
    }
    return this.keep(readyRows(reply, this.protocol));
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
    const learner = this.session.text(enAppSession.UserCode);
    const list = await store.list();
    // Files are read in turn, and somebody else can have signed in meanwhile.
    if (learner !== this.session.text(enAppSession.UserCode)) throw new LateAnswer();
    const data = this.keep(readyRows(list, this.protocol));
    this.stored.set({ learner, data });
    return data;
  }

  /** The phone's list shows at once. The server's news come with the topics, and when they are asked for. */
  private async loadStored(store: CourseStore, page: 'topics' | 'courses'): Promise<CourseData> {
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
    const learner = this.session.text(enAppSession.UserCode);
    if (learner === this.learner) return;
    this.learner = learner;
    this.topics = [];
    this.elearn.data = { topics: [], courses: [] };
  }
}
