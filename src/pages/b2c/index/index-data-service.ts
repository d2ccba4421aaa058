/*
 * Fetches the home's lists of learning paths and posts changes of bookmarks. The list methods
 * differ in address and count and share one private method for the query, and both kinds of call
 * take their headers from key(). HomeState picks the list methods by the names in the `panels`
 * table, so a method renamed here must be renamed there. HomePanels does the posting.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseService } from '@/core/base';
import type { UserObjectAction } from '@/core/learning/paths/bookmark';
import { withQuery } from '@/core/server/query';
import { b2cIndex } from '@/core/server/tables/api-constant';
import { headerText } from '@/wire/base64';
import { plainAuthorization } from '@/wire/signing';
import type { HomePanelRow } from './panels';

/**
 * The answer may be null instead of an empty list, so callers have to allow for both.
 */
type Rows = Observable<HomePanelRow[] | null>;

/** The learning paths of the consumers' home, and their bookmarks. */
@Injectable()
export class IndexDataService extends BaseService {
  getRecommendedCourseListData(domainId: string, startIndex = 0): Rows {
    // Five rows here, where the other lists ask for six.
    return this.list(b2cIndex.recommended, domainId, startIndex, 5);
  }

  getMostViewedCourseListData(domainId: string, startIndex = 0): Rows {
    return this.list(b2cIndex.mostViewed, domainId, startIndex);
  }

  getMostRatedCourseListData(domainId: string, startIndex = 0): Rows {
    return this.list(b2cIndex.mostRated, domainId, startIndex);
  }

  getRecentAddedCourseListData(domainId: string, startIndex = 0): Rows {
    return this.list(b2cIndex.recentAdded, domainId, startIndex);
  }

  getRecentAccessedModuleListData(domainId: string, startIndex = 0): Rows {
    return this.list(b2cIndex.recentAccessed, domainId, startIndex);
  }

  getRecentAssignedModuleListData(domainId: string, startIndex = 0): Rows {
    return this.list(b2cIndex.recentAssigned, domainId, startIndex);
  }

  getMyBookmarkedList(domainId: string, startIndex = 0): Rows {
    // The default count of 6 has to match `mostBookmarks` in HomePanels. There, a list of 6
    // without the path leaves open whether it is marked; if fewer were asked for here, a cut list
    // would pass for a complete one.
    return this.list(b2cIndex.bookmarked, domainId, startIndex);
  }

  postBookmarkData(action: UserObjectAction): Observable<unknown> {
    const address = `${this.api.url}/${b2cIndex.trackUserObjectAction}`;
    return this.api.postExternal(address, action, this.key());
  }

  private list(path: string, DomainID: string, StartIndex: number, Count = 6): Rows {
    // The shorthand makes the parameter names those of the query, so renaming DomainID, StartIndex
    // or Count changes the request.
    const query = withQuery(path, { DomainID, Module: 'LEARNINGPATH', StartIndex, Count });
    return this.api.getExternal(`${this.api.url}/${query}`, this.key());
  }

  /** These calls carry no signature, but who asks, and for which partner. */
  private key() {
    // Read anew for every call, so the headers follow the session as it stands then.
    const { _appSessionObject: session } = this._baseServiceHelper;
    const { apiId, apiSecretKey } = this.api;
    return {
      headers: {
        couponcode: headerText(session.text(enAppSession.couponCode)),
        Authorization: plainAuthorization(apiId, apiSecretKey, session.text(enAppSession.UserCode)),
      },
    };
  }
}
