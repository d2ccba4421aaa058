import { Injectable } from '@angular/core';
import { EMPTY, type Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { type QueryValue, withQuery } from '@/core/server/query';
import { publicApi } from '@/core/server/tables/public-api';
import { plainAuthorization } from '@/wire/signing';
import type { Id } from './courses/course-record';
import { type PathAction, pathStatus } from './paths/path-pings';

/** How the clients of courses, learning paths and the like reach the LMS. */
@Injectable()
export abstract class LearningClient extends BaseService {
  protected get<T>(path: string, query?: Record<string, QueryValue>): Observable<T> {
    return this.api.get<T>(path, query);
  }

  protected post<T>(path: string, body: unknown): Observable<T> {
    return this.api.post<T>(path, body);
  }

  /** Catalogues are open to visitors, so these calls carry the organisation's key alone. */
  protected getWithKey<T>(path: string, user = ''): Observable<T> {
    return this.api.getExternal<T>(`${this.api.url}/${path}`, this.key(user));
  }

  protected postWithKey<T>(path: string, body: unknown, user: string): Observable<T> {
    return this.api.postExternal<T>(`${this.api.url}/${path}`, body, this.key(user));
  }

  protected getCatalogue<T>(
    domainId: Id,
    type: 'elearn' | 'LearningPath' | 'ASSESS',
    user?: string,
  ): Observable<T> {
    const query = { domainID: domainId, CatalogueType: type };
    return this.getWithKey(withQuery(publicApi.catalogueListWithTopic, query), user);
  }

  /** Tells that the learner was at a step, or did it. Without a learning path nothing is sent. */
  updateStatus(
    domainId: Id,
    learningPathId: Id | null | undefined,
    action: PathAction,
    moduleName: string,
    moduleId: Id,
  ): Observable<unknown> {
    if (!learningPathId) return EMPTY;
    return this.post(pathStatus(domainId, learningPathId, action, moduleName, moduleId), '');
  }

  private key(user: string) {
    const { apiId, apiSecretKey } = this.api;
    return { headers: { Authorization: plainAuthorization(apiId, apiSecretKey, user) } };
  }
}
