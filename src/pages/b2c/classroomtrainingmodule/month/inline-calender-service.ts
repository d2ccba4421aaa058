/*
 * Asks the server for the classes of a domain between two days, which are passed on exactly as the
 * caller writes them, such as "3/1/2024".
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { HomeCalendarDay } from './month-grid';

@Injectable()
export class InlineCalenderService extends BaseService {
  gettrainingCalender(
    domainID: string,
    fromDate: string,
    toDate: string,
  ): Observable<HomeCalendarDay[] | null> {
    return this.api.get('v1/TrainingManagement/HomeCalendar', {
      DomainID: domainID,
      FromDate: fromDate,
      ToDate: toDate,
    });
  }
}
