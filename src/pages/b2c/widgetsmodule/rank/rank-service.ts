/*
 * Reads the leaderboard, over everybody or by department. Both public methods only choose the list
 * and its query; the shared one adds the count and turns the answer into rows.
 */
import { Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { rowsOf } from '@/wire/answers';

export interface RankerRecord {
  RankNo: number;
  full_name: string;
  Total_Point: number;
  /** The department, where the ranks are each department's own. */
  Master_Name?: string | null;
}

type Rankers = Observable<RankerRecord[]>;

/** Who has the most points. Without a count all come. */
@Injectable()
export class RankService extends BaseService {
  getTop10rank(count: number, DomainID: string): Rankers {
    return this.rankers('OverallRanker', { DomainID, board_Name: 'overall' }, count);
  }

  GetDepartmentWiseRankers(count: number, DomainID: string): Rankers {
    return this.rankers('MasterWiseRankers', { DomainID, MasterName: 'Department' }, count);
  }

  private rankers(list: string, query: Record<string, string>, Count: number): Rankers {
    // A count of 10 adds Count: 10 to a copy of the query. A count of 0 leaves the parameter out
    // altogether.
    const asked = Count ? { ...query, Count } : query;
    return this.api
      .get(`v1/leaderboard/${list}`, asked)
      .pipe(map((answer) => rowsOf(answer ?? [])));
  }
}
