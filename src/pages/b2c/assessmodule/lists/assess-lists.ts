import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, PageKeys } from '@/appservices';
import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { pageNames } from '@/core/navigation/page-names';
import { activityLog } from '@/logging/activity-log';
import {
  AreaTrail,
  pathTo,
  readTopics,
  StoredChoices,
  TopicArea,
  type TopicData,
  withOwn,
} from '@/pages/shared/lists/lists.module';
import { rowsOf } from '@/wire/answers';
import { isPassed, mustEnrol } from '../assess-rules';
import type { AssessmentData, AssessmentRow } from '../assessment-record';
import { AssessmentSharedDataService, inCatalogue } from '../assessment-shared-data-service';
import { assessFilters } from './assess-filters';

/** Brings the topics and assessments that the pages show. */
@Injectable()
export class AssessLists extends TopicArea<AssessmentRow> {
  readonly path = 'assess';
  readonly listPath = 'assesslist';
  readonly title = 'ASSESS';
  readonly notices = {
    failed: { heading: 'ASSESSMENTS_FAILED', text: 'COURSES_FAILED_TEXT' },
    empty: { heading: 'NO_ASSESSMENTS', text: 'NO_ASSESSMENTS_TEXT' },
  };
  readonly pages = {
    topics: {
      key: PageKeys.PG_B2C_USER_ASSESS_ASSESSTOPIC,
      view: 'evt_vpv_tracking_assessmenttopic',
      failure: ['Assessment', 'assesstopic', 'getTopicData'],
      opened: {
        section: 'ASSESSTOPIC',
        action: 'ASSESSTOPICCLICKED',
        message: 'USERCLICKEDONASSESSTOPIC',
      },
    },
    list: {
      key: PageKeys.PG_B2C_USER_ASSESS_ASSESSLIST,
      view: 'evt_vpv_tracking_assessmentlist',
      failure: ['Assessment', 'assesslist', 'getAssessmentList'],
      opened: {
        section: 'ASSESSLIST',
        action: 'ASSESSLISTCLICKED',
        message: 'USERCLICKEDONASSESSLIST',
      },
    },
  } as const;
  readonly rules = assessFilters;
  readonly choices = new StoredChoices('assessment_save_filter_obj');
  readonly trail = new AreaTrail(pageNames.assessments);
  readonly log = activityLog({ type: 'ASSESS' });
  readonly topicOf = ({ Topic_ID }: AssessmentRow) => Topic_ID;
  readonly isDone = isPassed;
  readonly canEnrol = mustEnrol;
  readonly onPhone = null;

  private readonly common = inject(CommonService);
  private readonly enrolment = inject(EnrollCourseService);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly session = inject(AppSessionObject);
  private learner = this.session.owner;
  /** The learner's own assessments, for the catalogue. */
  private own: AssessmentRow[] = [];

  get held(): TopicData<AssessmentRow> | null {
    // Somebody else can have signed in since, without a new page.
    const learner = this.session.owner;
    if (learner !== this.learner) this.server.data = null;
    this.learner = learner;
    return this.server.data && this.shown(this.server.data);
  }

  async load(): Promise<TopicData<AssessmentRow>> {
    const domainId = await this.common.isAppInitialized();
    const [data, own] = await Promise.all([
      this.ask(domainId),
      // What the catalogue says of the learner is good to have, and no more.
      inCatalogue() ? this.ask(domainId, false).catch(() => null) : null,
    ]);
    this.own = own?.assessmentList ?? [];
    this.server.data = data;
    return this.shown(data);
  }

  enrol(domainId: Id, assessmentId: Id) {
    return this.enrolment.enrollassess(domainId, assessmentId);
  }

  /** The way to a topic, which an assessment's own record doesn't name. */
  async pathTo(topicId: Id): Promise<TopicRecord[]> {
    const { topics } = this.held ?? (await this.load());
    return pathTo(topics, topicId);
  }

  private async ask(domainId: Id, isCatalogue?: boolean): Promise<AssessmentData> {
    const answer = await firstValueFrom(this.server.getAssessmentData(domainId, isCatalogue));
    return {
      topics: readTopics(answer?.topics),
      assessmentList: rowsOf(answer?.assessmentList),
    };
  }

  private shown({ topics, assessmentList: rows }: AssessmentData): TopicData<AssessmentRow> {
    return inCatalogue() ? withOwn({ topics, rows }, this.own, 'Topic_ID') : { topics, rows };
  }
}
