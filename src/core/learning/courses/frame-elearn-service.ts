import { Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { b2cIndex, common, elearn, learningpath } from '@/core/server/tables/api-constant';
import { withQuery } from '@/core/server/query';
import { isSame, type CourseRecord, type Id } from './course-record';
import {
  ElearnRequests,
  inCatalogue,
  type CommunicationBody,
  type CommunicationReply,
  type CourseReply,
} from './elearn-requests';

/** What a learner's own record of a course adds to the course's description. */
const ownFields = [
  'AddToCart',
  'AssignmentID',
  'AssignmentOrder',
  'AssignmentVersionNo',
  'Availibility',
  'CourseAssignmentDateTime',
  'CourseExpiredOn',
  'DueDateTime',
  'CourseCompletionDate',
  'IsCourseExpired',
  'IsEnrolled',
  'IsManagerApprove',
  'IsStep_Active',
  'LPAssignmentID',
  'LP_ID',
  'PostAssess_Availibility',
  'PostAssessmentName',
  'PostAssessmentDuration',
  'PostAssessmentExpiredOn',
  'PostAssessmentPassingScore',
  'PostAssessmentYourHighScore',
  'Post_Assestment_ID',
  'PostAssessmentStatus',
  'Post_ScoreDisplay_Text',
  'PreAssessmentName',
  'PreAssess_Availibility',
  'PreAssessmentduration',
  'PreAssessmentexpiredOn',
  'PreAssessmentpassingscore',
  'PreAssessmentstatus',
  'PreAssessmentyourhighscore',
  'Pre_Assestment_ID',
  'Pre_ScoreDisplay_Text',
  'Score',
  'Total_AccessTime',
  'rating',
  'allRatings',
  'assessmentAttempts',
  'assessmentID',
  'assessmentStatus',
  'lastAccessedDate',
  'courseStatus',
  'feedback_Form',
  'avgRating',
];

/** The courses of the LMS, for the page frame and the services that work without a page. */
@Injectable()
export class FrameElearnService extends ElearnRequests {
  getElearnData(domainId: Id, user: string, isLXPItemEnrolled = false): Observable<CourseReply> {
    return inCatalogue() || !isLXPItemEnrolled
      ? this.getCatalogue(domainId, 'elearn', user)
      : this.get('v1/courses/CourseListWithTopic', { domainID: domainId });
  }

  getCourseData(domainId: Id, courseId: Id, assignmentId: Id): Observable<CourseReply> {
    return this.get(elearn.courseDetailsUAT, {
      DomainID: domainId,
      CourseID: courseId,
      AssignmentID: assignmentId,
    });
  }

  getCourseInfo(domainId: Id, courseId: Id): Observable<CourseReply> {
    return this.get(elearn.CourseInfo, { DomainID: domainId, CourseID: courseId });
  }

  /** The description of a course together with the learner's own record of it. */
  async getCourseMergedData(domainId: Id, courseId: Id, assignmentId: Id): Promise<CourseReply> {
    const own = await firstValueFrom(this.getCourseData(domainId, courseId, assignmentId));
    if (!own?.courses?.length) return own;
    const described = await firstValueFrom(this.getCourseInfo(domainId, courseId));
    for (const record of own.courses) addOwnFields(record, described?.courses ?? []);
    return described;
  }

  getCommunicationId(body: CommunicationBody): Observable<CommunicationReply[]> {
    return this.post(elearn.getCommunicationIDV2, body);
  }

  getCommunicationIdV2(body: CommunicationBody): Observable<CommunicationReply[]> {
    return this.getCommunicationId(body);
  }

  relatedCourseData(
    domainId: Id,
    objectId: Id,
    module: string,
    startIndex: number,
    count: number,
    user: string | undefined,
    panelIdentifier: string,
  ): Observable<unknown> {
    return this.getWithKey(
      withQuery(b2cIndex.Related, {
        DomainID: domainId,
        PanelIdentifier: panelIdentifier,
        ObjectID: objectId,
        Module: module,
        StartIndex: startIndex,
        Count: count,
      }),
      user,
    );
  }

  objectLastActionDetails(domainId: Id, objectId: Id): Observable<unknown> {
    return this.get(common.ObjectLastActionDetails, {
      DomianID: domainId,
      LIObjectID: objectId,
      LIObjectType: 'ELEARN',
      ObjectParameterName: 'ALL',
    });
  }

  ObjectCompetency(domainId: Id, objectType: string): Observable<unknown> {
    return this.get(elearn.ObjectCompetency, { DomianID: domainId, ObjectType: objectType });
  }

  nonSCORMLaunchStatus(body: unknown): Observable<unknown> {
    return this.post(elearn.Launch, body);
  }

  catalougeTopicList(
    domainId: Id,
    type: string,
    start: number,
    count: number,
  ): Observable<unknown> {
    return this.get(common.CatalogueTopicList, {
      DomainID: domainId,
      CatalogueType: type,
      StartCount: start,
      Count: count,
    });
  }

  catalougeCourseList(domainId: Id, type: string, topicId: Id): Observable<unknown> {
    return this.get(common.CatalogueTopicObject, {
      DomainID: domainId,
      CatalogueType: type,
      TopicID: String(topicId),
    });
  }

  CourseWithTopic(domainId: Id, courseId: Id, topicId: Id | null = null): Observable<CourseReply> {
    return this.get(elearn.CourseWithTopic, {
      DomainID: domainId,
      CourseID: courseId,
      TopicID: String(topicId),
    });
  }

  sendSCORMLogCall(body: unknown): Observable<unknown> {
    return this.post(elearn.sendSCORMLogCall, body);
  }

  UserObjectAction(domainId: Id): Observable<unknown> {
    return this.get(common.UserObjectAction, { DomainID: domainId, ActionName: 'INTEREST' });
  }

  assignmentInfo(domainId: Id, objectType: string, assignmentId: Id): Observable<unknown> {
    return this.get(common.AssignmentInfo, {
      DomainID: domainId,
      ObjectType: objectType,
      AssignmentID: assignmentId,
    });
  }

  updateStatusV2(body: unknown): Observable<unknown> {
    return this.post(learningpath.lpStatusV2, body);
  }

  LMSCourseTimeSpent(body: unknown): Observable<unknown> {
    return this.post(elearn.TimeSpent, body);
  }

  sendGamePoints(body: unknown): Observable<unknown> {
    return this.post(elearn.sendGamePoints, body);
  }
}

function addOwnFields(own: CourseRecord, described: CourseRecord[]): void {
  for (const course of described.filter(({ id }) => isSame(id, own.id))) {
    for (const field of ownFields) Reflect.set(course, field, Reflect.get(own, field));
  }
}
