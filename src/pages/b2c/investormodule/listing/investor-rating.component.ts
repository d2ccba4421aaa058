/*
 * Shows how a learning path is rated and sends the visitor's own stars through the same server
 * call. postRating runs with 0 on start and with a star count later, and its answer rows go into
 * ratingData, from which summary is computed. Stars above 0 first pass through take, which
 * compares the new count with the former one and then either emits rated or sets isRefused. That
 * comparison needs the former rows to be still in place, so the order of steps in postRating
 * matters.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, type OnInit, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponent } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { RatingService } from '@/core/learning/feedback/rating-service';
import { fiveStars, type RatingRow } from '@/core/learning/feedback/ratings';
import { activityLog } from '@/logging/activity-log';
import { GiveRatingComponent } from '@/pages/shared/rating/rating.exports';
import { NoticeComponent } from '@/ui/notice.component';
import { RatingIconComponent } from '@/ui/rating-icon.component';
import { starSummary } from './star-summary';

/** What a card says of a learning path's ratings. */
export interface PathStanding {
  avgRating: number;
  usersRated: number;
}

/** What others think of a learning path, and the visitor's own stars for it. */
@Component({
  selector: 'app-rating-component',
  imports: [DecimalPipe, GiveRatingComponent, NoticeComponent, RatingIconComponent, TranslatePipe],
  templateUrl: './investor-rating.component.html',
  styleUrl: './investor-rating.component.css',
})
export class InvestorRatingComponent extends BaseComponent implements OnInit {
  private readonly log = activityLog({ type: 'RATING', section: 'RATING' });
  private readonly server = inject(RatingService);

  readonly documentId = input.required<Id>();
  readonly moduleType = input('LEARNINGPATH');
  readonly rated = output<PathStanding>();
  /** The visitor wants an account. */
  readonly joins = output();

  /**
   * Null until the first answer has come; an empty list means that the server answered without
   * rows. summary keeps the difference: null in the first case, zero counts in the second.
   */
  private readonly ratingData = signal<readonly RatingRow[] | null>(null);
  protected readonly summary = computed(() => {
    const rows = this.ratingData();
    return rows && starSummary(rows);
  });
  protected readonly busy = signal(false);
  protected readonly failed = signal(false);
  protected readonly myRating = signal(0);
  /** Organisations may count only the ratings of people who have an account. */
  protected readonly isRefused = signal(false);
  protected readonly options = fiveStars;

  ngOnInit(): void {
    void this.postRating(0);
  }

  /** 0 only reads what others gave. */
  protected async postRating(rating: number): Promise<void> {
    // A call made while another is under way is dropped, not queued.
    if (this.busy()) return;
    this.busy.set(true);
    this.failed.set(false);
    try {
      const domainId = this._base._appSessionObject.domainId;
      const answer = await firstValueFrom(
        this.server.getRating(domainId, this.documentId(), rating, this.moduleType()),
      );
      // Must run before ratingData is set: take reads the former counts through summary. With the
      // new rows already in place both counts would be equal, and a counted rating would look
      // refused.
      if (rating > 0) this.take(rating, starSummary(answer ?? []));
      this.ratingData.set(answer ?? []);
    } catch (error) {
      // ratingData is left alone here, so counts from an earlier answer stay.
      this.failed.set(true);
      this._base._globalErrorHandler.logError(error, 'Rating', 'GetRarting', 'giveRating');
    }
    this.busy.set(false);
  }

  private take(rating: number, now: ReturnType<typeof starSummary>): void {
    // The answer itself tells whether the stars were counted. With 4 ratings of five stars before,
    // 5 in the answer means accepted and 4 means refused. Without former rows the comparison is
    // with 0.
    if (now.countOf(rating) <= (this.summary()?.countOf(rating) ?? 0)) {
      this.isRefused.set(true);
      return;
    }
    this.myRating.set(rating);
    // Average and count come from the new answer, not from summary, which still holds the former
    // rows at this moment.
    this.rated.emit({ avgRating: now.avgRating, usersRated: now.totalCount });
    this.log({ action: 'POSTRATING', alert: 'SUCCESSFULLYRATED' });
  }
}
