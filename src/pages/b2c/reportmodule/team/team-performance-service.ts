import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { reportTeamPerformance as paths } from '@/core/server/tables/api-constant';
import type { ReportListRow } from '../report-records';
import type { OrgReportRow, ReportMasterField, TeamPerformanceAnswer } from './team-records';

type Id = string | number;

/** How the signed-in manager's team does. Dates are "D/M/YYYY" or "". */
@Injectable()
export class TeamPerformanceService extends BaseService {
  getTeamCourseOrgReport(
    userId: Id,
    domainId: Id,
    accessIds: Id,
    masterIds: string,
    courseId: Id,
    fromDate: string,
    toDate: string,
  ): Observable<OrgReportRow[]> {
    return this.get(paths.getCourseOrgReport, {
      ...asked(userId, domainId, accessIds, masterIds),
      Ref_CourseId: courseId,
      FromDate: fromDate,
      ToDate: toDate,
    });
  }

  getTeamAssessmentOrgReport(
    userId: Id,
    domainId: Id,
    accessIds: Id,
    masterIds: string,
    assessmentId: Id,
    fromDate: string,
    toDate: string,
  ): Observable<OrgReportRow[]> {
    return this.get(paths.getAssessmentOrgReport, {
      ...asked(userId, domainId, accessIds, masterIds),
      Ref_AssessmentId: assessmentId,
      FromDate: fromDate,
      ToDate: toDate,
    });
  }

  getTeamPerformanceCourse(
    userId: Id,
    domainId: Id,
    accessIds: Id,
    masterIds: string,
    fromDate: string,
    toDate: string,
  ): Observable<TeamPerformanceAnswer> {
    return this.get(paths.getCourse, {
      ...asked(userId, domainId, accessIds, masterIds),
      Fromdate: fromDate,
      ToDate: toDate,
    });
  }

  getTeamPerformanceAssessment(
    userId: Id,
    domainId: Id,
    accessIds: Id,
    masterIds: string,
    fromDate: string,
    toDate: string,
  ): Observable<TeamPerformanceAnswer> {
    return this.get(paths.getAssessment, {
      ...asked(userId, domainId, accessIds, masterIds),
      Fromdate: fromDate,
      ToDate: toDate,
    });
  }

  /** What the team's reports can be narrowed to. */
  getTeamPerformanceDropdown(userId: Id, domainId: Id, accessIds: Id): Observable<ReportListRow[]> {
    return this.get(paths.getDropdown, {
      Ref_UserId: userId,
      Ref_DomainId: domainId,
      UserDomainAccessIDs: accessIds,
    });
  }

  getMasterData(domainId: Id, userId: Id): Observable<ReportMasterField[]> {
    return this.get(paths.getMaster, { DomainID: domainId, RA_UserId: userId });
  }

  private get<T>(path: string, query: Record<string, Id>): Observable<T> {
    return this._baseServiceHelper._apiService.get(path, query);
  }
}

const asked = (userId: Id, domainId: Id, accessIds: Id, masterIds: string) => ({
  Ref_UserId: userId,
  Ref_DomainId: domainId,
  UserDomainAccessIDs: accessIds,
  MasterDataIDs: masterIds,
});
