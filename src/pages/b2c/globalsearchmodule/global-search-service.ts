/*
 * Asks the server for the learning paths that a keyword finds in one domain. The answer may be
 * null or lack any of its lists, so a caller has to allow for both.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { GlobalSearchModuleKeys } from '@/core/server/tables/api-constant';
import type { GlobalSearchResult } from './search-rules';

@Injectable({ providedIn: 'root' })
export class GlobalSearchService extends BaseService {
  getGlobalSearchResult(
    keyword: string,
    domainId: string,
  ): Observable<Partial<GlobalSearchResult> | null> {
    return this.api.post(GlobalSearchModuleKeys.getGlobalSearchResultList, {
      Ref_Domain_ID: domainId,
      ObjectsType: 'LEARNINGPATH',
      Keyword: keyword,
    });
  }
}
