/*
 * Builds the three requests behind the achievements page, each naming the learner and the
 * organisation in the parameters that its endpoint expects. Nothing is converted or cached here:
 * callers get the answer as it comes and have to cope with null.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { ShowCertificateList } from '@/core/server/tables/api-constant';
import type { CertificateRow } from '@/pages/shared/achievements/achievements.exports';
import type { MyJourneyRecord } from './journey';

/** A badge that the learner has earned. */
export interface BadgeRow {
  /** The path or the address of its picture. */
  Image: string;
  Name?: string;
}

/** What learners have achieved. Certificates themselves open through `Certificates`. */
@Injectable()
export class BadgesService extends BaseService {
  /**
   * Takes the user before the domain, the reverse of the two methods below. Both are of type Id,
   * so the compiler won't notice a swap.
   */
  getBadgeData(userId: Id, domainId: Id): Observable<BadgeRow[] | null> {
    return this.api.get(ShowCertificateList.getBadgeData, {
      userID: userId,
      domainID: domainId,
    });
  }

  getShowCertificate(
    domainId: Id,
    userId: Id,
    flag: 'ALL',
    courseId: Id,
  ): Observable<CertificateRow[] | null> {
    return this.api.get(ShowCertificateList.showAllCertificateListData, {
      DomainID: domainId,
      RefUserId: userId,
      Flag: flag,
      Ref_CourseID: courseId,
    });
  }

  getMyJourney(domainId: Id, userId: Id, flag: 'ALL'): Observable<MyJourneyRecord | null> {
    return this.api.get(ShowCertificateList.getMyJourey, {
      DomainID: domainId,
      RefUserId: userId,
      Flag: flag,
    });
  }
}
