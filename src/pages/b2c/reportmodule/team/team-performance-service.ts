/*
 * Asks the server for the reports about a manager's team, one method for each path. The callers'
 * arguments are typed tuples that pass unchanged to get(), which pairs them with a list of query
 * names by position. The order in a tuple and in its list of names must therefore agree.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { reportTeamPerformance as paths } from '@/core/server/tables/api-constant';
import type { ReportListRow } from '../report-records';
import type { OrgReportRow, ReportMasterField, TeamPerformanceAnswer } from './team-records';

/** Who asks, and about which part of the team. */
type Team = [userId: Id, domainId: Id, accessIds: Id, masterIds: string];
/** "D/M/YYYY" or "". */
type Days = [fromDate: string, toDate: string];

/**
 * In the order of the first three members of Team; the list below adds the fourth.
 */
const asker = ['Ref_UserId', 'Ref_DomainId', 'UserDomainAccessIDs'];
const team = [...asker, 'MasterDataIDs'];

/** How the signed-in manager's team does. */
@Injectable()
export class TeamPerformanceService extends BaseService {
  /**
   * The tuple spells out nothing but the order: four values about the team, then the course, then
   * the two days.
   */
  getTeamCourseOrgReport(...about: [...Team, courseId: Id, ...Days]): Observable<OrgReportRow[]> {
    return this.get(
      paths.getCourseOrgReport,
      [...team, 'Ref_CourseId', 'FromDate', 'ToDate'],
      about,
    );
  }

  getTeamAssessmentOrgReport(
    ...about: [...Team, assessmentId: Id, ...Days]
  ): Observable<OrgReportRow[]> {
    return this.get(
      paths.getAssessmentOrgReport,
      [...team, 'Ref_AssessmentId', 'FromDate', 'ToDate'],
      about,
    );
  }

  /**
   * Here the first day is called "Fromdate", in the organisation reports "FromDate". The names go
   * into the query exactly as written.
   */
  getTeamPerformanceCourse(...about: [...Team, ...Days]): Observable<TeamPerformanceAnswer> {
    return this.get(paths.getCourse, [...team, 'Fromdate', 'ToDate'], about);
  }

  getTeamPerformanceAssessment(...about: [...Team, ...Days]): Observable<TeamPerformanceAnswer> {
    return this.get(paths.getAssessment, [...team, 'Fromdate', 'ToDate'], about);
  }

  /** What the team's reports can be narrowed to. */
  getTeamPerformanceDropdown(
    ...about: [userId: Id, domainId: Id, accessIds: Id]
  ): Observable<ReportListRow[]> {
    // Takes the three names without MasterDataIDs, matching its shorter tuple.
    return this.get(paths.getDropdown, asker, about);
  }

  /**
   * The domain comes first here, unlike in the other methods, and both names differ from theirs.
   */
  getMasterData(domainId: Id, userId: Id): Observable<ReportMasterField[]> {
    return this.get(paths.getMaster, ['DomainID', 'RA_UserId'], [domainId, userId]);
  }

  /** The names of the query, and the value of each. */
  private get<T>(path: string, names: string[], values: Id[]): Observable<T> {
    // Names ['DomainID', 'RA_UserId'] with values [3, 7] become { DomainID: 3, RA_UserId: 7 }. The
    // compiler doesn't compare the two lengths: a name without a value would get undefined, and a
    // surplus value would be dropped silently.
    const query = Object.fromEntries(names.map((name, at) => [name, values[at]!]));
    return this.api.get(path, query);
  }
}
