import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CommonService, enAppSession, EncryptedStorage } from '@/appservices';
import type { CourseData, Id, TopicRecord } from '@/core/learning/courses/course-record';
import type { CourseReply } from '@/core/learning/courses/elearn-requests';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { pathTo } from '@/pages/shared/lists/lists.module';
import { readyRows } from './server-rows';

/** Brings the topics and courses that the list pages show. */
@Injectable()
export class CourseLists {
  private readonly common = inject(CommonService);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly storage = inject(EncryptedStorage);
  private learner = this.storage.read(enAppSession.UserCode);
  /** As last listed. */
  private topics: TopicRecord[] = [];

  /** What another page has just loaded, to show until the answer comes. */
  get held(): CourseData | null {
    this.forgetLastLearner();
    return this.elearn.data.topics.length > 0 ? this.elearn.data : null;
  }

  /** The way to a topic. A course's own record doesn't tell what its topics are called. */
  async pathTo(topicId: Id): Promise<TopicRecord[]> {
    this.forgetLastLearner();
    if (this.topics.length === 0) {
      const domainId = await this.common.isAppInitialized();
      const reply = await firstValueFrom(this.elearn.getElearnData(domainId));
      this.topics = reply?.topics ?? [];
    }
    return pathTo(this.topics, topicId);
  }

  /** Search leads to one course that is not in the learner's list: the pages then show it alone. */
  async load(page: 'topics' | 'courses'): Promise<CourseData> {
    const domainId = await this.common.isAppInitialized();
    const isSingle = localStorage.getItem('AssingedCourse') === 'false';
    const single = localStorage.getItem('unassingedCourse');
    let reply: CourseReply;
    if (isSingle && page === 'topics' && this.held) {
      reply = this.held;
    } else if (isSingle && page === 'courses' && single) {
      reply = await firstValueFrom(this.elearn.getCourseData(domainId, single));
    } else {
      reply = await firstValueFrom(this.elearn.getElearnData(domainId));
    }
    const protocol = this.storage.read(enAppSession.domainProtoCol) ?? '';
    this.elearn.data = readyRows(reply, protocol);
    if (this.elearn.data.topics.length > 0) this.topics = this.elearn.data.topics;
    return this.elearn.data;
  }

  /** Somebody else can have signed in since, without a new page. */
  private forgetLastLearner(): void {
    const learner = this.storage.read(enAppSession.UserCode);
    if (learner === this.learner) return;
    this.learner = learner;
    this.topics = [];
    this.elearn.data = { topics: [], courses: [] };
  }
}
