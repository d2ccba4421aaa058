import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { HomeCalendarDay } from './month-grid';

@Injectable()
export class InlineCalenderService extends BaseService {
  /** The server takes the days with their "/" as they are. */
  gettrainingCalender(
    domainID: string,
    fromDate: string,
    toDate: string,
  ): Observable<HomeCalendarDay[] | null> {
    const query = `?DomainID=${domainID}&FromDate=${fromDate}&ToDate=${toDate}`;
    return this._baseServiceHelper._apiService.get(`v1/TrainingManagement/HomeCalendar${query}`);
  }
}
