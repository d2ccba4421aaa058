import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession } from '@/appservices';
import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import { pathTo } from '@/pages/shared/lists/lists.module';
import type { AssessmentData } from '../assessment-record';
import { AssessmentSharedDataService } from '../assessment-shared-data-service';

/** Brings the topics and assessments that the pages show. */
@Injectable()
export class AssessLists {
  private readonly common = inject(CommonService);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly session = inject(AppSessionObject);
  private learner = this.session.text(enAppSession.UserCode);

  /** What another page has just loaded, to show until the answer comes. */
  get held(): AssessmentData | null {
    // Somebody else can have signed in since, without a new page.
    const learner = this.session.text(enAppSession.UserCode);
    if (learner !== this.learner) this.server.data = null;
    this.learner = learner;
    return this.server.data;
  }

  async load(): Promise<AssessmentData> {
    const domainId = await this.common.isAppInitialized();
    const answer = await firstValueFrom(this.server.getAssessmentData(domainId));
    const data = { topics: answer?.topics ?? [], assessmentList: answer?.assessmentList ?? [] };
    this.server.data = data;
    return data;
  }

  /** The way to a topic, which an assessment's own record doesn't name. */
  async pathTo(topicId: Id): Promise<TopicRecord[]> {
    const { topics } = this.held ?? (await this.load());
    return pathTo(topics, topicId);
  }
}
