/*
 * Shows the code step that OneTimeCodes holds and passes its events back there; while LoginState
 * is loading, a waiting note with a reload button takes its place. No state is kept here, so the
 * step outlasts the switch between the two.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CodeStepComponent } from '../../../codes/code-step.component';
import { LoginState } from '../login-state';
import { OneTimeCodes } from './one-time-codes';

/** Asks for the code that lets somebody in, until they are. */
@Component({
  selector: 'app-sign-in-code',
  imports: [CodeStepComponent, TranslatePipe],
  template: `
    @if (state.loading) {
      <p class="quiet" role="status">{{ 'SIGNINGIN' | translate }}</p>
      <button type="button" class="btn late" (click)="reload()">
        {{ 'LOAD_AGAIN' | translate }}
      </button>
    } @else {
      <app-code-step
        [step]="codes.step"
        (check)="codes.check()"
        (resend)="codes.step.ask()"
        (leave)="codes.leave()"
      />
    }
  `,
  host: { class: 'stack' },
})
export class SignInCodeComponent {
  /**
   * Neither service is provided here: both come from an injector above.
   */
  protected readonly state = inject(LoginState);
  protected readonly codes = inject(OneTimeCodes);

  protected reload(): void {
    // Loading the page again also drops the pending step and what its code would have opened.
    location.reload();
  }
}
