import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { elearn, generic } from '@/core/server/tables/api-constant';
import type { CourseData, Id } from './course-record';
import { LearningClient } from '../learning-client';

/** What the server sends; a list that it leaves out is empty. */
export type CourseReply = Partial<CourseData> | null;

export interface CourseStatusBody {
  DomainID: number;
  CourseID: number;
  Course_Status: 'Completed' | 'InProgress';
  /** Local date and time without commas. */
  LastAccessedDate: string;
  /** "hh:mm:ss". */
  TotalAccessTime: string;
}

/** One value that a course has set. */
export interface ScormValueBody {
  domainid: number;
  communicationid: number;
  parameter: string;
  value: unknown;
  interactionid: '';
}

export interface CommunicationBody {
  studentId: Id;
  domainID: Id;
  courseId: Id;
}

export interface CommunicationReply {
  communicationid: Id;
}

export interface AssignedStatusBody {
  AssignmentID: Id;
  DomainID: Id;
  CourseID: Id;
  Status: 'InProgress' | 'Completed';
  AccessedTime: string;
  LessonLocation: string;
}

export interface ErrorMailBody {
  domainID: number;
  subject: string;
  /** HTML. */
  messageDescription: string;
  domainAbbrevation: string;
  moduleName: string;
  logType: string;
  errorSeverity: string;
}

export const inCatalogue = (): boolean => location.href.includes('catalogue/elearn');

/** The calls that every edition of the course client has. */
@Injectable()
export abstract class ElearnRequests extends LearningClient {
  /** The list in use. The pages of one area share it. */
  data: CourseData = { topics: [], courses: [] };

  getAllCourseData(domainId: Id): Observable<CourseReply> {
    return this.get(elearn.getCourseList, { DomainID: domainId });
  }

  setStatus(body: CourseStatusBody): Observable<unknown> {
    return this.post(elearn.postStatus, body);
  }

  LMSSetPendingValue(body: ScormValueBody): Observable<unknown> {
    return this.post(elearn.setSCORMParam, body);
  }

  /** Answers "true" once the record is stored. */
  sendUserKeyValues(body: unknown): Observable<unknown> {
    return this.post(elearn.UserKeyValues, body);
  }

  deleteCertificate(domainId: Id, address: string): Observable<unknown> {
    return this.get(elearn.removeCertificate, { DomainID: domainId, CertificateName: address });
  }

  sendErrorLogAsEmail(body: ErrorMailBody): Observable<unknown> {
    return this.post(generic.sendExceptionAsEmail, body);
  }

  getDeviceDetails(): string {
    return this.api.getDeviceDetails();
  }

  nonSCORMLaunchStatusV2(body: AssignedStatusBody): Observable<unknown> {
    return this.post(elearn.LaunchV2, body);
  }

  setStatusV2(body: AssignedStatusBody): Observable<unknown> {
    return this.post(elearn.postStatusV2, body);
  }
}
