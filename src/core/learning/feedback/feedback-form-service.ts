import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { FeedbackQuestion, RatingOption } from '@/ui/feedback-question.component';
import { ApiService } from '../../server/api-service';
import { feedbackModuleKeys } from '../../server/tables/learning-api';

/** A feedback form that the learner has not answered yet. */
export interface RemainingFeedback {
  moduleType: string;
  FeedbackType: string;
  feedback_FromID: number | string;
  ManagerFeedBackID: number | string;
  module_ID: number | string;
  /** Whom a manager is asked about. */
  reporteeCode?: string | null;
  /** Minutes, for the form that the app shows by itself. */
  appearAfter?: number | string | null;
  disappearAfter?: number | string | null;
}

export interface FeedbackFormRecord {
  FeedbackForm?: FeedbackQuestion[];
  FeedbackRating?: RatingOption[];
}

export interface FeedbackSubmission {
  feedBackID: number | string;
  managerFeedBackID: number | string;
  domainID: number | string;
  moduleID: number | string;
  moduleType: string;
  ratingValue: string;
  answerText: string;
  feedbackType: string;
  feedbackComment: string;
  reporteeCode?: string;
  feedbackForID?: number | string | null;
}

/** Feedback forms and the answers to them. Each call is signed, for visitors and learners alike. */
@Injectable({ providedIn: 'root' })
export class FeedbackFormService {
  private readonly _apiService = inject(ApiService);

  getFormDetails(DomainID: string, FeedbackID: number | string): Observable<FeedbackFormRecord[]> {
    return this._apiService.get(feedbackModuleKeys.feedbackFormGet, { DomainID, FeedbackID });
  }

  postFormDetails(submission: FeedbackSubmission): Observable<unknown> {
    return this._apiService.post(feedbackModuleKeys.feedbackFormPost, submission);
  }

  getFeedbackData(
    DomainID: string,
    ModuleType: string,
    FeedbackStatus: string,
  ): Observable<RemainingFeedback[]> {
    const query = { DomainID, ModuleType, FeedbackStatus };
    return this._apiService.get(feedbackModuleKeys.remainingFeedback, query);
  }
}
