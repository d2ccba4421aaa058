import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import type {
  PendingFeedbackItem,
  PendingRatingItem,
} from '@/core/learning/feedback/feedback-list-service';
import { DialogComponent } from '@/ui/dialog.component';
import { ListExit } from './list-exit';
import { type Pending, withoutPlatform } from './pending';
import { PendingFeedbackComponent } from './pending-feedback.component';

/**
 * The pending feedback as a dialog over another page. That page first hands its rows to the common
 * service (`setFeedbackData`, `setRatingData`); without any, nothing opens.
 */
@Component({
  selector: 'app-feedbacklist',
  imports: [DialogComponent, PendingFeedbackComponent, TranslatePipe],
  template: `
    <app-dialog
      dialogId="FBPendingList"
      [heading]="'FEEDBACK_OWED' | translate"
      [wide]="true"
      [dismissible]="false"
      [stays]="true"
      [(open)]="isOpen"
      (closed)="exit.hideFeedbackList()"
    >
      <app-pending-feedback [pending]="pending" />
      <button dialogAction type="button" class="btn" (click)="later()">
        {{ 'LATER' | translate }}
      </button>
    </app-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackListComponent {
  private readonly common = inject(CommonService);
  protected readonly exit = inject(ListExit);

  protected readonly pending: Pending = {
    feedback: withoutPlatform(this.common.getFeedbackData<PendingFeedbackItem>() ?? []),
    ratings: this.common.getRatingData<PendingRatingItem>() ?? [],
  };
  protected readonly isOpen = signal(
    this.pending.feedback.length > 0 || this.pending.ratings.length > 0,
  );

  protected later(): void {
    this.isOpen.set(false);
    this.exit.hideFeedbackList();
  }
}
