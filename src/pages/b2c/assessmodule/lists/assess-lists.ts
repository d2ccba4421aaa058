/*
 * Fits assessments into the shared topic pages, which `TopicArea` serves. The fields give it
 * paths, texts, log entries and rules; `ask` fetches topics and rows together, `cardOf` turns a
 * row into a card, and `leadOf` picks the one to put first. What counts as open, passed or due
 * comes from the shared rules, so cards and the details page judge a row by the same functions.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PageKeys } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { isOpen, standingOfTest } from '@/core/learning/test-standing';
import { pageNames } from '@/core/navigation/page-names';
import { activityLog } from '@/logging/activity-log';
import {
  AreaTrail,
  type Lead,
  type LearningCard,
  readTopics,
  StoredChoices,
  TopicArea,
  type TopicData,
} from '@/pages/shared/lists/lists.module';
import { rowsOf } from '@/wire/answers';
import { assessmentDue, dueDay, isPassed, mustEnrol } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';
import { AssessmentSharedDataService } from '../assessment-shared-data-service';
import { assessFilters } from './assess-filters';

/** Brings the topics and assessments that the pages show. */
@Injectable()
export class AssessLists extends TopicArea<AssessmentRow> {
  /**
   * These three segments also stand as plain text in the links of the details page, the card and
   * `NextDueComponent`, so a change here has to be made there too.
   */
  readonly path = 'assess';
  readonly listPath = 'assesslist';
  readonly pagePath = 'assessdetails';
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
  /**
   * The field of a row that holds the id of its topic.
   */
  protected readonly topicKey = 'Topic_ID';
  readonly choices = new StoredChoices('assessment_save_filter_obj', [
    'Not Started',
    'Failed',
    'Passed',
  ]);
  readonly trail = new AreaTrail(pageNames.assessments);
  readonly log = activityLog({ type: 'ASSESS' });
  /**
   * Done means passed: a test that was taken and failed is not done.
   */
  readonly isDone = isPassed;
  readonly canEnrol = mustEnrol;
  readonly onPhone = null;

  private readonly enrolment = inject(EnrollCourseService);
  private readonly server = inject(AssessmentSharedDataService);

  /**
   * Resolves to a text when something stood in the way, as the details page also reads it.
   */
  enrol(domainId: Id, assessmentId: Id) {
    return this.enrolment.enrollassess(domainId, assessmentId);
  }

  cardOf(row: AssessmentRow): LearningCard {
    // Nobody has to hurry with what is done, or over.
    const day = isOpen(row) && !isPassed(row) ? dueDay(row) : null;
    // A test without a last day, already passed or no longer open gets no facts at all.
    const facts = day ? [{ text: 'UNTIL_DAY', day }] : [];
    return { of: 'assess', facts, standing: standingOfTest(row) };
  }

  /** The next test that ends. */
  protected leadOf(rows: readonly AssessmentRow[]): Lead<AssessmentRow> | null {
    // With no test due this is null, and `row &&` passes the null on, so there is no lead.
    const row = assessmentDue(rows);
    return row && { row, why: { text: 'DUE_NEXT', day: dueDay(row) }, facts: [], action: 'OPEN' };
  }

  protected async ask(domainId: Id, isCatalogue: boolean): Promise<TopicData<AssessmentRow>> {
    // Takes the first value only. An error, or an end without a value, rejects the promise.
    const answer = await firstValueFrom(this.server.getAssessmentData(domainId, isCatalogue));
    // An empty answer goes to both readers as undefined.
    return { topics: readTopics(answer?.topics), rows: rowsOf(answer?.assessmentList) };
  }
}
