import { Injectable } from '@angular/core';
import { map, tap, type Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { rowsOf } from '@/wire/answers';
import { widgetData } from '../widget-data';
import type { TrainingRow } from './batch-entries';

/** The classes to come. The page asks for them; the widget shows what the common service holds. */
@Injectable()
export class UpcomingTrainingService extends BaseService {
  /** The rows asked for; each further question asks for more. */
  private count = 0;

  readonly list = widgetData(() => {
    const { _appSessionObject, _commonService } = this._baseServiceHelper;
    this.count += 15;
    return this.getUpcomingTraining(_appSessionObject.domainId, this.count).pipe(
      tap((rows) => _commonService.setUpcomingTraining(rows)),
    );
  }, ['Home', 'home.component', 'getUpcomingtraining()']);

  getUpcomingTraining(DomainID: string, count: number): Observable<TrainingRow[]> {
    const query = { DomainID, startIndex: 0, count };
    return this.api
      .get('v1/TrainingManagement/UpcomingTraining', query)
      .pipe(map((answer) => rowsOf(answer ?? [])));
  }
}
