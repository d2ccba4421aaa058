import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { elearn } from '@/core/server/tables/api-constant';
import type { Id } from './course-record';
import {
  ElearnRequests,
  inCatalogue,
  type CommunicationBody,
  type CommunicationReply,
  type CourseReply,
} from './elearn-requests';

/** The courses of the LMS. A feature that keeps a list in `data` provides an instance of its own. */
@Injectable({ providedIn: 'root' })
export class ElearnSharedDataService extends ElearnRequests {
  /** What the organisation publishes, or what the learner has. */
  getElearnData(domainId: Id, isCatalogue = inCatalogue()): Observable<CourseReply> {
    return isCatalogue
      ? this.getCatalogue(domainId, 'elearn')
      : this.get('v1/courses/CourseListWithTopic', { domainID: domainId });
  }

  getCourseData(DomainID: Id, CourseID: Id): Observable<CourseReply> {
    return this.get(elearn.courseDetailsUAT, { DomainID, CourseID });
  }

  getCommunicationId(body: CommunicationBody): Observable<CommunicationReply[]> {
    return this.post(elearn.getCommunicationID, body);
  }

  ConvertIntoBase64String(certificateAddress: string): Observable<string> {
    return this.post(elearn.ConvertIntoBase64String, { CertificateUrl: certificateAddress });
  }
}
