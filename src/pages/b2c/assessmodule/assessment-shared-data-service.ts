import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { answerOf } from '@/core/server/answer-of';
import { withQuery } from '@/core/server/query';
import { assessModule } from '@/core/server/tables/api-constant';
import { rowsOf } from '@/wire/answers';
import type { AssessmentData, AssessmentRow } from './assessment-record';
import type { AssessmentAttemptStatus } from './quizplayer/quiz';

/** What may be done with an assessment now, and whether a saved attempt waits. */
export interface ObjectLastActionRow {
  /** "Launch", "Locked", "Expired" or another word. */
  ObjectAvailibility: string;
  ObjectExtraDetails: 'Resume Available' | '';
}

export interface AssessmentExceptionReport {
  domainID: Id;
  subject: string;
  /** HTML. */
  messageDescription: string;
  domainAbbrevation: string;
  moduleName: string;
  logType: string;
  errorSeverity: string;
}

/** The learner's own part of an assessment, which its definition must not replace. */
const learnersOwn = [
  'id',
  'AssignmentID',
  'LPAssignmentID',
  'AssignmentVersionNo',
  'price',
  'AddToCart',
  'status',
  'score',
  'reviewStatus',
  'percentage',
  'availability',
  'totalDuration',
  'dueDateTime',
  'Date',
  'assessementAttempts',
  'expiry_Comment',
  'IsEnrolled',
];

export const inCatalogue = (): boolean => location.href.includes('catalogue/assess');

/** Whether the learner takes the assessment under an assignment, which has calls of its own. */
export const isAssigned = (assignmentId: Id | null | undefined): assignmentId is Id =>
  Number(assignmentId) > 0;

/** The assessments of the LMS. Each feature area has an instance of its own. */
@Injectable()
export class AssessmentSharedDataService extends BaseService {
  /** What the organisation publishes, or what the learner has. */
  getAssessmentData(
    domainId: Id,
    isCatalogue: boolean,
  ): Observable<Partial<AssessmentData> | null> {
    return isCatalogue
      ? this.api.get(assessModule.catalogueListWithTopic, {
          domainID: domainId,
          CatalogueType: 'ASSESS',
        })
      : this.api.get(assessModule.assessmentlistwithtopic, { domainID: domainId });
  }

  /** One row for each topic, the first one with all that the assessment itself says. */
  async getAssessmentDetails(
    domainId: Id,
    assessmentId: Id,
    assignmentId: Id = 0,
  ): Promise<AssessmentRow[]> {
    const query = { domainID: domainId, AssignmentID: assignmentId };
    const [rows, about] = await Promise.all([
      answerOf(this.api.get(`${assessModule.assessment}${assessmentId}/`, query)),
      answerOf(this.assessmentInfo(domainId, assessmentId)),
    ]);
    const [info] = rowsOf<Partial<AssessmentRow>>(about ?? []);
    const [first, ...others] = rowsOf<AssessmentRow>(rows ?? []);
    if (!first) return [];
    const said = Object.entries(info ?? {}).filter(([key]) => !learnersOwn.includes(key));
    return [{ ...first, ...Object.fromEntries(said) }, ...others];
  }

  assessmentInfo(domainId: Id, assessmentId: Id): Observable<Partial<AssessmentRow>[] | null> {
    return this.api.get('v2/assessment/AssessmentInfo', {
      DomainID: domainId,
      AssessmentID: assessmentId,
    });
  }

  setAssessmentExpiryComments(
    domainId: Id,
    assessmentId: Id,
    expiryComment: string,
  ): Observable<{ message: string } | null> {
    return this.api.post(assessModule.expiryComment, { domainId, assessmentId, expiryComment });
  }

  /** A quiz, or its enciphered text. */
  getAssessmentQuestionList(
    assessmentId: Id,
    domainId: Id,
    type: string,
    assignmentId?: Id,
  ): Observable<unknown> {
    const query = { domainId, AssestmentID: assessmentId };
    if (type === 'adlp') return this.api.get(assessModule.learningPathAssessmentDetails, query);
    return isAssigned(assignmentId)
      ? this.api.get(assessModule.V2QuestionOption, { ...query, AssignmentID: assignmentId })
      : this.api.get(assessModule.AssessmentQuestionOption, query);
  }

  /** Begins an attempt, which counts from then on. Any answer but "Success" refuses. */
  setAssessmentAttemptCount(
    domainId: Id,
    assessmentId: Id,
    assignmentId: Id | undefined,
    questionCount: number,
  ): Observable<{ message: string } | null> {
    const query = { domainId, AssestmentID: assessmentId };
    if (!isAssigned(assignmentId)) {
      return this.api.post(withQuery(assessModule.attempts, query), {});
    }
    return this.api.get(assessModule.V2attempts, {
      ...query,
      AssignmentID: assignmentId,
      totalquestionthrown: questionCount,
    });
  }

  /** Tells how far the learner is. */
  setAssessmentStatusOnNext(
    attempt: AssessmentAttemptStatus,
    assignmentId?: Id,
  ): Observable<unknown> {
    return isAssigned(assignmentId)
      ? this.api.post(assessModule.V2statusOnNext, { ...attempt, assignmentId })
      : this.api.post(assessModule.statusOnNext, attempt);
  }

  getResumeStatus(domainId: Id, assessmentId: Id): Observable<ObjectLastActionRow[] | null> {
    return this.api.get(assessModule.objectLastActionDetails, {
      DomianID: domainId,
      LIObjectID: assessmentId,
      LIObjectType: 'ASSESSMENT',
      ObjectParameterName: 'null',
    });
  }

  /** The saved attempt, enciphered. */
  getUserActivity(
    domainId: Id,
    assessmentId: Id,
    assignmentId?: Id,
  ): Observable<{ activityjson?: string | null } | null> {
    const query = { domainId, assestmentID: assessmentId };
    return isAssigned(assignmentId)
      ? this.api.get(assessModule.V2getUserActivity, { ...query, assignmentID: assignmentId })
      : this.api.get(assessModule.getUserActivity, query);
  }

  setUserActivity(
    domainId: Id,
    assessmentId: Id,
    activityjson: string,
    assignmentId?: Id,
    outlivesPage = false,
  ): Observable<unknown> {
    const path = isAssigned(assignmentId)
      ? assessModule.V2setUserActivity
      : assessModule.setUserActivity;
    const body = { domainId, assessmentId, activityjson, assignmentId: assignmentId || 0 };
    return this.api.post(path, body, outlivesPage);
  }

  sendException(report: AssessmentExceptionReport): Observable<unknown> {
    return this.api.post(assessModule.sendException, report);
  }
}
