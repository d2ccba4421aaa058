/*
 * Offers the course requests under the names and parameters that other parts of the system call. A
 * method here turns its arguments into one request and hands back its Observable, except the
 * merge, which awaits two requests in turn and joins their answers. What is common to the course
 * clients, including the list in `data`, comes from the base class. The class is not registered in
 * the root injector, so whoever injects it has to provide it, and each instance holds its own
 * `data`.
 */
import { Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { b2cIndex, common, elearn, learningpath } from '@/core/server/tables/api-constant';
import { withQuery } from '@/core/server/query';
import { isSame } from '@/wire/answers';
import type { CourseRecord, Id } from './course-record';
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

/**
 * The courses of the LMS for other parts of the system, which may call it by these names. This client's own pages
 * ask `ElearnSharedDataService`.
 */
@Injectable()
export class FrameElearnService extends ElearnRequests {
  /**
   * The learner's own list comes only when the flag is set and the page lies outside the
   * catalogue; inside it the flag has no effect. `user` goes along with the catalogue request
   * alone.
   */
  getElearnData(domainId: Id, user: string, isLXPItemEnrolled = false): Observable<CourseReply> {
    return inCatalogue() || !isLXPItemEnrolled
      ? this.getCatalogue(domainId, 'elearn', user)
      : this.get('v1/courses/CourseListWithTopic', { domainID: domainId });
  }

  /**
   * Unlike the method of the same name in `ElearnSharedDataService`, this one also sends the
   * assignment.
   */
  getCourseData(DomainID: Id, CourseID: Id, AssignmentID: Id): Observable<CourseReply> {
    return this.get(elearn.courseDetailsUAT, { DomainID, CourseID, AssignmentID });
  }

  getCourseInfo(DomainID: Id, CourseID: Id): Observable<CourseReply> {
    return this.get(elearn.CourseInfo, { DomainID, CourseID });
  }

  /** The description of a course together with the learner's own record of it. */
  async getCourseMergedData(domainId: Id, courseId: Id, assignmentId: Id): Promise<CourseReply> {
    const own = await firstValueFrom(this.getCourseData(domainId, courseId, assignmentId));
    // Without a record of the learner's own there is nothing to add, so this answer, null
    // included, goes back and the description is never requested.
    if (!own?.courses?.length) return own;
    const described = await firstValueFrom(this.getCourseInfo(domainId, courseId));
    // The description is changed in place and then returned, so it decides which courses appear; a
    // record whose id it lacks is dropped. When two records share an id, the later one overwrites
    // the earlier.
    for (const record of own.courses) addOwnFields(record, described?.courses ?? []);
    return described;
  }

  /** Has the server make a certificate for somebody, and answers with its address. */
  createCertificate(
    domainId: Id,
    moduleId: Id,
    ModuleType: string,
    ModuleName: string,
    ModuleDate: string,
    ModuleScore: string,
    UserName: string,
    partner = '',
  ): Observable<string> {
    // The ids go out as numbers. A module id that is empty or not numeric becomes 0, so '12' is
    // sent as 12 and '' as 0.
    return this.post(elearn.createCertificateUrl, {
      DomainID: Number(domainId),
      ModuleID: Number(moduleId) || 0,
      ModuleType,
      ModuleName,
      ModuleDate,
      ModuleScore,
      UserName,
      ThirdParty: partner,
      CouponCode: '',
      UserCertificateCode: '',
    });
  }

  getCommunicationId(body: CommunicationBody): Observable<CommunicationReply[]> {
    return this.post(elearn.getCommunicationIDV2, body);
  }

  /**
   * A second name for the same request: both names lead to the V2 address, so a change above holds
   * for both.
   */
  getCommunicationIdV2(body: CommunicationBody): Observable<CommunicationReply[]> {
    return this.getCommunicationId(body);
  }

  relatedCourseData(
    DomainID: Id,
    ObjectID: Id,
    Module: string,
    StartIndex: number,
    Count: number,
    user: string | undefined,
    PanelIdentifier: string,
  ): Observable<unknown> {
    const query = { DomainID, PanelIdentifier, ObjectID, Module, StartIndex, Count };
    // The query is written into the path first, since `getWithKey` is given the path and the user,
    // not a separate query object as `get` is.
    return this.getWithKey(withQuery(b2cIndex.Related, query), user);
  }

  /**
   * The parameter names double as the names in the query, here and in the methods below, so
   * renaming one changes what the server receives.
   */
  objectLastActionDetails(DomianID: Id, LIObjectID: Id): Observable<unknown> {
    const query = { DomianID, LIObjectID, LIObjectType: 'ELEARN', ObjectParameterName: 'ALL' };
    return this.get(common.ObjectLastActionDetails, query);
  }

  ObjectCompetency(DomianID: Id, ObjectType: string): Observable<unknown> {
    return this.get(elearn.ObjectCompetency, { DomianID, ObjectType });
  }

  /**
   * Takes a body of any shape and posts it to `Launch`; the inherited `nonSCORMLaunchStatusV2`
   * posts a typed one to `LaunchV2`.
   */
  nonSCORMLaunchStatus(body: unknown): Observable<unknown> {
    return this.post(elearn.Launch, body);
  }

  catalougeTopicList(
    DomainID: Id,
    CatalogueType: string,
    StartCount: number,
    Count: number,
  ): Observable<unknown> {
    return this.get(common.CatalogueTopicList, { DomainID, CatalogueType, StartCount, Count });
  }

  catalougeCourseList(DomainID: Id, CatalogueType: string, TopicID: Id): Observable<unknown> {
    return this.get(common.CatalogueTopicObject, { DomainID, CatalogueType, TopicID });
  }

  CourseWithTopic(DomainID: Id, CourseID: Id, topic: Id | null = null): Observable<CourseReply> {
    // Without a topic the query carries the text "null" rather than leaving TopicID out; topic 7
    // goes as "7".
    return this.get(elearn.CourseWithTopic, { DomainID, CourseID, TopicID: String(topic) });
  }

  sendSCORMLogCall(body: unknown): Observable<unknown> {
    return this.post(elearn.sendSCORMLogCall, body);
  }

  UserObjectAction(DomainID: Id): Observable<unknown> {
    return this.get(common.UserObjectAction, { DomainID, ActionName: 'INTEREST' });
  }

  assignmentInfo(DomainID: Id, ObjectType: string, AssignmentID: Id): Observable<unknown> {
    return this.get(common.AssignmentInfo, { DomainID, ObjectType, AssignmentID });
  }

  /**
   * Posts to the address of the learning paths, whereas the inherited `setStatusV2` posts to that
   * of the courses.
   */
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
  // A description may hold several rows of one course, and all of them take the fields. `isSame`
  // lets the number 5 match the text '5'.
  for (const course of described.filter(({ id }) => isSame(id, own.id))) {
    // A field that the learner's record lacks is set to undefined, so a value from the description
    // never passes for the learner's own. Reflect reaches names that `CourseRecord` does not
    // declare, such as AddToCart.
    for (const field of ownFields) Reflect.set(course, field, Reflect.get(own, field));
  }
}
