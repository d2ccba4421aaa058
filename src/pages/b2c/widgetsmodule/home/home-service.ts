import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { withQuery } from '@/core/server/query';

const calendarFile = 'v1/TrainingManagement/EXCEL_AND_PDF';

/** The yearly calendar of classes as a file. */
@Injectable()
export class HomeService extends BaseService {
  getCalenderYear(DomainID: string): Observable<{ year: number | string }[] | null> {
    return this.api.get('v1/TrainingManagement/calender/years', { DomainID });
  }

  /** Host and path of the file, without a scheme; empty for a year without classes. */
  downloadTrainingCalender(Year: string, DomainID: string): Observable<string | null> {
    return this.api.get(calendarFile, { DomainID, Year, FileType: 'EXCEL' });
  }

  deleteFileFromServer(FileName: string, DomainID: string): Observable<unknown> {
    return this.api.post(withQuery(calendarFile, { DomainID, FileName }), '');
  }
}
