/*
 * Asks the server for performance figures, of one learner or of a team. Both public methods end in
 * the same request and differ in the report type they fall back to.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';

export interface ChartSlice {
  name?: string | null;
  value: number;
}

export type LearningKind = 'Elearn' | 'Assess' | 'Training';
/**
 * A kind may be missing or null. chartsOf reads both as a kind without slices.
 */
export type PerformanceGraphRecord = Partial<Record<LearningKind, ChartSlice[] | null>>;

@Injectable()
export class PerformanceGraphService extends BaseService {
  getIndividualPerformanceGraph(domain: string, type = ''): Observable<PerformanceGraphRecord> {
    return this.performance(domain, type || 'USER');
  }

  getTeamPerformanceGraph(domain: string, type = ''): Observable<PerformanceGraphRecord> {
    return this.performance(domain, type || 'TEAM');
  }

  private performance(DomainID: string, ReportType: string): Observable<PerformanceGraphRecord> {
    const query = { DomainID, ReportType };
    return this.api.get('v1/Report/Performance', query);
  }
}
