import { Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningClient } from '@/core/learning/learning-client';
import { withQuery } from '@/core/server/query';
import { publicApi } from '@/core/server/tables/public-api';
import type {
  CategoryRow,
  FoundPath,
  ObjectParameter,
  PublicPath,
  Testimonial,
  ViewedPath,
} from './records';

type User = string | null;

const searched = signal('');

/**
 * What everybody may see. Calls with a `user` carry the stored user code, null for a stranger. They stand
 * apart from the sign-in, so that a stranger's first page does without it.
 */
@Injectable({ providedIn: 'root' })
export class PublicCalls extends LearningClient {
  /** What was last searched for, on whichever page. */
  get searchkey(): string {
    return searched();
  }

  set searchkey(text: string) {
    searched.set(text);
  }

  /** `list_to_tree` of `CommonService` makes the menu of it. */
  getCategory(domainId: Id, flag = 'USER', user: User = null): Observable<CategoryRow[]> {
    const query = { Ref_Domain_ID: domainId, Flag: flag };
    return this.getWithKey(withQuery(publicApi.getCourseCategory, query), String(user));
  }

  externalmostViewedLP(
    domainId: Id,
    module: string,
    startIndex: number,
    count: number,
    user: User,
  ): Observable<ViewedPath[]> {
    const query = { DomainID: domainId, Module: module, StartIndex: startIndex, Count: count };
    return this.getWithKey(withQuery(publicApi.mostViewed, query), String(user));
  }

  externalSearchlp(
    keyword: string,
    domainId: Id,
    user: User = '',
  ): Observable<{ LearningPathObjects: FoundPath[] }> {
    const body = { Keyword: keyword, ObjectsType: 'LEARNINGPATH', Ref_Domain_ID: domainId };
    const path = publicApi.getGlobalSearchVisibleInCatalogue;
    return this.postWithKey(path, body, String(user));
  }

  extenalgetLPListing(domainId: Id, user: User): Observable<PublicPath[]> {
    const query = { Ref_Domain_ID: domainId };
    return this.getWithKey(withQuery(publicApi.b2cinvestorlearningpath, query), String(user));
  }

  /** The kinds of content that a listing can be narrowed to. */
  ObjectList(body: { DomainID: Id }, user: User = ''): Observable<{ ContentType: string }[]> {
    return this.postWithKey(publicApi.ContentType, body, String(user));
  }

  getObjectParameterData(
    objectId: Id,
    domainId: Id,
    objectType: 'TOPIC',
    user: User = '',
  ): Observable<ObjectParameter[]> {
    const query = { DomianID: domainId, LIObjectType: objectType, LIObjectID: objectId };
    return this.getWithKey(withQuery(publicApi.objectParameterData, query), String(user));
  }

  getTestimonial(domainId: Id, flag = 'USER'): Observable<Testimonial[]> {
    const query = { Ref_Domain_ID: domainId, Flag: flag };
    return this.get(publicApi.getUserTestimonials, query);
  }
}
