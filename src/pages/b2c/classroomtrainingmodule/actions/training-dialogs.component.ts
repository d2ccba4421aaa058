/*
 * Draws the pop-up that fits the control in `opened`, which the buttons beside the classes set.
 * Nominations and requests share one component, and a control without a case of its own gets the
 * confirmation. The empty case for `undefined` is needed because a deferred block, once loaded,
 * stays when its condition turns false: without it, closing a pop-up would lead to the
 * confirmation. If the code cannot be loaded, a plain dialog offers to load the page again.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { AttendanceDialogComponent } from './dialogs/attendance-dialog.component';
import { ConfirmDialogComponent } from './dialogs/confirm-dialog.component';
import { ParticipantsDialogComponent } from './dialogs/participants-dialog.component';
import { PeopleDialogComponent } from './dialogs/people-dialog.component';
import { SessionCodesDialogComponent } from './dialogs/session-codes-dialog.component';
import { TrainingActions } from './training-actions';

/** The pop-ups of all classes on a page; one is open at a time. They load when the page has
 * nothing else to do. */
@Component({
  selector: 'app-training-dialogs',
  imports: [
    AttendanceDialogComponent,
    ConfirmDialogComponent,
    DialogComponent,
    ParticipantsDialogComponent,
    PeopleDialogComponent,
    SessionCodesDialogComponent,
    TranslatePipe,
  ],
  template: `
    @defer (when opened(); prefetch on idle) {
      @switch (opened()?.control) {
        @case (undefined) {}
        @case ('NOMINATE')
        @case ('REQUEST') {
          <app-training-people />
        }
        @case ('VIEWPARTICIPANTS') {
          <app-training-participants />
        }
        @case ('MARKATTENDANCE') {
          <app-training-attendance />
        }
        @case ('QRCODE') {
          <app-training-session-codes />
        }
        @default {
          <app-training-confirm />
        }
      }
    } @error {
      <app-dialog
        [heading]="'NOT_LOADED' | translate"
        [open]="!!opened()"
        (openChange)="opened.set(null)"
      >
        <p>{{ 'NOT_LOADED_TEXT' | translate }}</p>
        <button dialogAction type="button" class="btn main" (click)="reload()">
          {{ 'TRY_AGAIN' | translate }}
        </button>
      </app-dialog>
    }
  `,
})
export class TrainingDialogsComponent {
  /**
   * The signal itself and not a copy, so setting it to null in the error dialog closes the pop-up
   * for everything that reads `opened`.
   */
  protected readonly opened = inject(TrainingActions).opened;

  /** Code that once failed to load comes with the page alone. */
  protected reload(): void {
    location.reload();
  }
}
