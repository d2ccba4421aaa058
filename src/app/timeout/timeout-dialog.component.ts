import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { TimeoutWatch } from './timeout-watch';

@Component({
  selector: 'app-timeout-dialog',
  imports: [DialogComponent, TranslatePipe],
  template: `
    @if (watch.dialog(); as dialog) {
      <app-dialog
        [heading]="dialog.title"
        [open]="true"
        [stays]="true"
        (closed)="dialog.keepAlive()"
      >
        <p id="timeout-text">{{ dialog.message }}</p>
        <button
          dialogAction
          type="button"
          class="btn"
          id="session-timeout-dialog-logout"
          (click)="watch.logout()"
        >
          {{ dialog.logoutButton }}
        </button>
        <button
          dialogAction
          cdkFocusInitial
          type="button"
          class="btn main"
          aria-describedby="timeout-text"
          (click)="dialog.keepAlive()"
        >
          {{ dialog.keepAliveButton }}
        </button>
      </app-dialog>
    } @else {
      <app-dialog
        [heading]="'STILL_THERE' | translate"
        [open]="true"
        [stays]="true"
        (closed)="watch.resetidle()"
      >
        <p role="timer" id="timeout-text">
          {{ 'STILL_THERE_TEXT' | translate: { seconds: watch.secondsLeft() } }}
        </p>
        <button dialogAction type="button" class="btn" (click)="watch.logout()">
          {{ 'SIGN_OUT_NOW' | translate }}
        </button>
        <button
          dialogAction
          cdkFocusInitial
          type="button"
          class="btn main"
          aria-describedby="timeout-text"
          (click)="watch.resetidle()"
        >
          {{ 'STAY_SIGNED_IN' | translate }}
        </button>
      </app-dialog>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimeoutDialogComponent {
  readonly watch = inject(TimeoutWatch);
}
