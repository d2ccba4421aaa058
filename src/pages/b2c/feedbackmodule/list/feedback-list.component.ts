/*
 * Opens a dialog over the current page if that page has handed over rows that are still owed. The
 * rows are read from the common service once, while the component is constructed, and their number
 * decides whether the dialog starts open. Both ways of closing end in `close`, which shuts the
 * dialog and then leaves through `ListExit`.
 */
import { Component, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import type {
  PendingFeedbackItem,
  PendingRatingItem,
} from '@/core/learning/feedback/feedback-list-service';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';
import { DialogComponent } from '@/ui/dialog.component';
import { listLog } from '../submission-log';
import { ListExit } from './list-exit';
import type { Pending } from './pending';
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
      [open]="pending.feedback.length + pending.ratings.length > 0"
      (closed)="close()"
    >
      <app-pending-feedback [pending]="pending" />
      <button dialogAction type="button" class="btn" (click)="close()">
        {{ 'LATER' | translate }}
      </button>
    </app-dialog>
  `,
})
export class FeedbackListComponent {
  /**
   * Must stand above `pending`, whose initialiser already uses it: fields are set in the order in
   * which they are written.
   */
  private readonly common = inject(CommonService);
  private readonly exit = inject(ListExit);

  /**
   * A plain object and no signal: rows handed over after construction don't get in. Lists that
   * were never set count as empty.
   */
  protected readonly pending: Pending = {
    feedback: inject(OwedFeedback).shown(this.common.getFeedbackData<PendingFeedbackItem>() ?? []),
    ratings: this.common.getRatingData<PendingRatingItem>() ?? [],
  };
  /**
   * Can be read only once the view exists, which holds for `close`, as the template's events call
   * it.
   */
  private readonly dialog = viewChild.required(DialogComponent);

  constructor() {
    // The first call gets the log function and needs the injection context of the constructor; the
    // second one writes.
    listLog()();
  }

  /** By "Later", or after the dialog has closed itself. */
  protected close(): void {
    // The dialog has to be shut directly. `pending` keeps its rows, so the bound condition stays
    // true and wouldn't close it.
    this.dialog().open.set(false);
    this.exit.hideFeedbackList();
  }
}
