import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { feedbackModuleKeys } from '@/core/server/tables/learning-api';
import type { Id } from '../courses/course-record';
import type { RemainingFeedback } from './feedback-form-service';
import type { GivenOption } from './ratings';

/** A form that the learner still owes: of their own, or as a manager about somebody of their team. */
export interface PendingFeedbackItem extends RemainingFeedback {
  /** What the form is about. */
  ModuleName?: string | null;
  /** "1" when it must be answered. */
  isMandatory?: Id | null;
  /** A training has a row for each of its trainers and venues. */
  trainerID?: Id | null;
  UserName?: string | null;
  venueID?: Id | null;
  VenueName?: string | null;
  ReporteeName?: string | null;
}

/** Something that the learner has finished and not rated. */
export interface PendingRatingItem {
  ModuleID: Id;
  ModuleType: string;
  ModuleName: string;
  isMandatory?: Id | null;
  avgRating?: Id | null;
  /** One record, whose values count who gave which rating, the best one first. */
  AveRating?: Record<string, Id>[] | null;
  /** From the lowest up. */
  RatingOption?: GivenOption[] | null;
}

/** What learners have still to answer and to rate. Ask for "ALL" and "REMAINING". */
@Injectable({ providedIn: 'root' })
export class FeedbackListService extends BaseService {
  getFeedbackData(
    DomainID: Id,
    ModuleType: string,
    FeedbackStatus: string,
  ): Observable<PendingFeedbackItem[] | null> {
    const { remainingFeedback } = feedbackModuleKeys;
    return this.api.get(remainingFeedback, { DomainID, ModuleType, FeedbackStatus });
  }

  getRemainingRatings(
    DomainID: Id,
    ModuleType: string,
    RatingStatus: string,
  ): Observable<PendingRatingItem[] | null> {
    const { remainingRatings } = feedbackModuleKeys;
    return this.api.get(remainingRatings, { DomainID, ModuleType, RatingStatus });
  }
}
