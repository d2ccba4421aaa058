/*
 * Hands one `PasswordRecovery` to both the steps and this component; `useExisting` keeps the two
 * from getting separate pages.
 */
import { Component, inject } from '@angular/core';
import { PasswordFrameComponent } from './password-frame.component';
import { PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';
import { PasswordRecovery } from './recovery/password-recovery';

/** A forgotten, a changed and a first password, or M-PIN. */
@Component({
  selector: 'app-auth-forgot-pass-component',
  imports: [PasswordFrameComponent],
  providers: [
    PasswordRecovery,
    { provide: PasswordPage, useExisting: PasswordRecovery },
    PasswordSteps,
  ],
  template: `<app-password-frame [inside]="inside" />`,
})
export class PasswordRecoveryComponent {
  /**
   * Read once, as the road is settled when the page object is created.
   */
  protected readonly inside = inject(PasswordRecovery).road.inside;
}
