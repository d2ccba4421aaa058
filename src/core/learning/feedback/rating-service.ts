import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { rating } from '@/core/server/tables/api-constant';
import { feedbackModuleKeys } from '@/core/server/tables/learning-api';
import { withQuery } from '@/core/server/query';
import type { Id } from '../courses/course-record';
import type { AverageRating, RatingRow } from './ratings';

/** Stores what a learner gives a course or a learning path, and tells what others gave. */
@Injectable({ providedIn: 'root' })
export class RatingService extends BaseService {
  /** A rating of 0 only reads how many gave which. */
  getRating(
    DomainID: Id,
    ModuleID: Id,
    Rating: Id,
    ModuleType: string,
  ): Observable<RatingRow[] | null> {
    return this.api.post(withQuery(rating.post, { DomainID, ModuleID, Rating, ModuleType }), '');
  }

  lpRating(
    DomainID: Id,
    ModuleID: Id,
    OptionID: Id,
    ModuleType: string,
  ): Observable<RatingRow[] | null> {
    return this.api.post('v1/FeedBack/Rating', { DomainID, ModuleID, OptionID, ModuleType });
  }

  getAvgRating(
    DomainID: Id,
    UserID: Id,
    ObjectType: string,
    ObjectID: Id,
  ): Observable<AverageRating[] | null> {
    return this.api.get(feedbackModuleKeys.avgRating, { DomainID, UserID, ObjectType, ObjectID });
  }
}
