import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { LearningClient } from '@/core/learning/learning-client';
import { withQuery } from '@/core/server/query';
import type { CategoryRow } from './header/categories';

/** What the organisation shows to everybody. */
@Injectable({ providedIn: 'root' })
export class InvestorHomeService extends LearningClient {
  /** What was last typed into a search field, on whichever public page. */
  searchkey = '';

  getCategory(Ref_Domain_ID: string, Flag = 'USER'): Observable<CategoryRow[] | null> {
    return this.getWithKey(withQuery('v2/Shared/GetCourseCategory', { Ref_Domain_ID, Flag }));
  }
}
