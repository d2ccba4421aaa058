import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { elearn } from '@/core/server/tables/api-constant';
import type { Id } from './course-record';
import {
  ElearnRequests,
  inCatalogue,
  type CertificateRequest,
  type CommunicationBody,
  type CommunicationReply,
  type CourseReply,
} from './elearn-requests';

/** The courses of the LMS, for a feature's pages: each feature provides an instance of its own. */
@Injectable()
export class ElearnSharedDataService extends ElearnRequests {
  /** Partners whose learners get certificates without the partner's coupon code. */
  txtIgnoreThirdPartyCertificate = '';

  constructor() {
    super();
    void this._baseServiceHelper._appSessionObject
      .getDomainSetting('txtIgnoreThirdPartyCertificate')
      .then(([{ SwitchValue }]) => (this.txtIgnoreThirdPartyCertificate = SwitchValue ?? ''));
  }

  getElearnData(domainId: Id): Observable<CourseReply> {
    return inCatalogue()
      ? this.getCatalogue(domainId, 'elearn')
      : this.get(`v1/courses/CourseListWithTopic?domainID=${domainId}`);
  }

  getCourseData(domainId: Id, courseId: Id): Observable<CourseReply> {
    return this.get(`${elearn.courseDetailsUAT}?DomainID=${domainId}&CourseID=${courseId}`);
  }

  getCommunicationId(body: CommunicationBody): Observable<CommunicationReply[]> {
    return this.post(elearn.getCommunicationID, body);
  }

  /** Gives the address of the certificate's file, which may lack the domain's. */
  loadCertificate(
    domainId: number,
    moduleType: string,
    moduleName: string,
    moduleDate: string,
    moduleScore: string,
    userName: string,
    partner: string | null | undefined,
    moduleId = 0,
  ): Observable<string> {
    const request: CertificateRequest = {
      DomainID: domainId,
      ModuleID: moduleId,
      ModuleType: moduleType,
      ModuleName: moduleName,
      ModuleDate: moduleDate,
      ModuleScore: moduleScore,
      UserName: userName,
      ThirdParty: '',
      CouponCode: couponOf(partner ?? '', this.txtIgnoreThirdPartyCertificate),
      UserCertificateCode: '',
    };
    return this.post(elearn.viewCertificate, request);
  }

  ConvertIntoBase64String(certificateAddress: string): Observable<string> {
    return this.post(elearn.ConvertIntoBase64String, { CertificateUrl: certificateAddress });
  }
}

const couponOf = (partner: string, ignored: string): string =>
  ignored.toUpperCase().includes(partner.toUpperCase()) ? '' : partner;
