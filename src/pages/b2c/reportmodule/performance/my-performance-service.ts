/*
 * Puts each question about a learner's results into one request, with the parameter names that the
 * server is sent. It keeps no state and returns the answers as they come: the row types are
 * declarations, not checks, and errors are left to the caller. Where a type allows null, the
 * caller has to supply the empty list.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { withQuery } from '@/core/server/query';
import {
  AdminReport,
  reportMyPerformance as paths,
  ShowCertificateList,
} from '@/core/server/tables/api-constant';
import type { CertificateRow } from '@/pages/shared/achievements/achievements.exports';
import type { ReportListRow } from '../report-records';
import type { AssessDrivenLPRow, QuizRankingRow, QuizReportRow } from '../quizzes/quiz-records';
import type {
  AssessmentCompletionRow,
  LearningPathReportRow,
  PerformanceReportRow,
} from './performance-records';

/** How the signed-in learner does. */
@Injectable()
export class MyPerformanceService extends BaseService {
  getPerformanceReport(
    userId: Id,
    domainId: Id,
    accessIds: Id,
  ): Observable<PerformanceReportRow[]> {
    // `PerformanceReports` passes the domain's id for both the domain and the access ids. The
    // answer mixes the rows of several reports, told apart by `TableFlag`.
    return this.api.get(paths.getPerformanceReport, {
      Ref_UserId: userId,
      Ref_DomainId: domainId,
      UserDomainAccessIDs: accessIds,
    });
  }

  /** The courses, assessments and classes that the rows of the report are about. */
  getPerformanceDropdown(userId: Id, domainId: Id, accessIds: Id): Observable<ReportListRow[]> {
    return this.api.get(paths.getDropdown, {
      Ref_UserId: userId,
      Ref_DomainId: domainId,
      UserDomainAccessIDs: accessIds,
    });
  }

  /**
   * The literal type admits a single value, so another kind of report needs a change here first.
   */
  getUserLearningPath(domainId: Id, reportType: 'USER'): Observable<LearningPathReportRow[]> {
    return this.api.get(paths.getB2CuserLPData, { DomainID: domainId, ReportType: reportType });
  }

  getShowCertificate(
    domainId: Id,
    certificateType: 'Internal',
    objectType: 'learningpath',
  ): Observable<CertificateRow[] | null> {
    return this.api.get(ShowCertificateList.showAllCertificateListData, {
      DomainID: domainId,
      CertificateType: certificateType,
      ObjectType: objectType,
    });
  }

  getAssessDrivenLPList(domainId: Id): Observable<AssessDrivenLPRow[] | null> {
    // `QuizReports` reads a null answer as a list without paths.
    return this.api.get(ShowCertificateList.getADLPNameList, { DomainID: domainId });
  }

  getQuizRankingList(domainId: Id, pathId: Id, quizId: Id): Observable<QuizRankingRow[] | null> {
    // The dates and `MasterData` are fixed at 0, so a caller chooses only domain, path and quiz.
    // `QuizReports` sends 0 for a path or quiz that is not a number.
    return this.api.get(ShowCertificateList.quizRankingList, {
      DomainID: domainId,
      Ref_LP_ID: pathId,
      Ref_Quiz_ID: quizId,
      FromDate: 0,
      ToDate: 0,
      MasterData: 0,
    });
  }

  getMasterQuizReport(
    domainId: Id,
    pathId: Id,
    quizId: Id,
    level: 'NORMAL',
  ): Observable<QuizReportRow[] | null> {
    return this.api.get(ShowCertificateList.masterQuizRanking, {
      DomainID: domainId,
      Ref_LP_ID: pathId,
      Ref_Quiz_ID: quizId,
      MasterData: 0,
      ReportLevel: level,
    });
  }

  /** The rows as JSON text. */
  getUserLearningPathIndividualDetail(domainId: Id): Observable<string> {
    // The domain travels in the address, since the body of this post is empty.
    const path = withQuery(AdminReport.userLearningPathIndividualDetail, {
      Ref_Domain_ID: domainId,
    });
    // The text is passed on unparsed; `QuizReports.learningPaths` parses it and meets the error if
    // it is no JSON.
    return this.api.post(path, '');
  }

  getAssessmentCompletionReport(domainId: Id): Observable<AssessmentCompletionRow[]> {
    return this.api.get(paths.GetB2CUserAssessmentCompletionReport, { DomainID: domainId });
  }
}
