/*
 * Draws one dialog for two separate clocks that TimeoutWatch keeps. While watch.dialog() holds
 * something, the texts come from page code; while it is null, they are the translated ones with
 * the seconds left. Signing out goes to the watch directly, whereas closing and the main button
 * both end in stay().
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { TimeoutWatch } from './timeout-watch';

/** Asks whether somebody is still there, in the words of the page's own code where that asks. */
@Component({
  selector: 'app-timeout-dialog',
  imports: [DialogComponent, TranslatePipe],
  template: `
    @let asked = watch.dialog();
    <app-dialog
      [heading]="asked?.title ?? ('STILL_THERE' | translate)"
      [open]="true"
      [stays]="true"
      (closed)="stay()"
    >
      <p id="timeout-text" [attr.role]="asked ? null : 'timer'">
        {{ asked?.message ?? ('STILL_THERE_TEXT' | translate: { seconds: watch.secondsLeft() }) }}
      </p>
      <button
        dialogAction
        type="button"
        class="btn"
        id="session-timeout-dialog-logout"
        (click)="watch.logout()"
      >
        {{ asked?.logoutButton ?? ('SIGN_OUT_NOW' | translate) }}
      </button>
      <button
        dialogAction
        cdkFocusInitial
        type="button"
        class="btn main"
        aria-describedby="timeout-text"
        (click)="stay()"
      >
        {{ asked?.keepAliveButton ?? ('STAY_SIGNED_IN' | translate) }}
      </button>
    </app-dialog>
  `,
})
export class TimeoutDialogComponent {
  readonly watch = inject(TimeoutWatch);

  /**
   * Each clock needs its own answer: resetidle() doesn't touch the timers of page code, whose
   * redirect would still come, so there keepAlive() has to start them again.
   */
  protected stay(): void {
    const asked = this.watch.dialog();
    if (asked) asked.keepAlive();
    else this.watch.resetidle();
  }
}
