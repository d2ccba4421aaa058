import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { LoginState } from '../login/login-state';
import { type NewPassword, NewPasswordComponent } from '@/ui/new-password.component';
import { passwordMistakes } from '../../password/password-rules';
import { Registration } from './registration';

/** Where the owner of a new account chooses the password that it keeps. */
@Component({
  selector: 'app-set-password',
  imports: [NewPasswordComponent, TranslatePipe],
  template: `
    <form class="stack" novalidate (submit)="submit($event)">
      <h1>{{ (pin ? 'CHOOSEMPIN' : 'CHOOSEPASSWORD') | translate }}</h1>
      <!-- Password managers store the new password under this name. -->
      <input hidden autocomplete="username" [value]="user" />
      <app-new-password [entries]="entries" [pin]="pin" [hint]="state.Message" />
      <button class="btn main" [attr.aria-disabled]="state.loading">
        {{ 'SAVEPASSWORD' | translate }}
      </button>
    </form>
  `,
})
export class SetPasswordComponent {
  protected readonly state = inject(LoginState);
  private readonly registration = inject(Registration);
  private readonly focus = focusNext();
  protected readonly pin = this.state.IsMPIN;
  protected readonly entries: NewPassword = {
    first: signal(''),
    second: signal(''),
    tried: signal(false),
    // Signing in leaves blanks around a password out too.
    mistakes: computed(() => {
      const { first, second } = this.entries;
      return passwordMistakes(first().trim(), second().trim(), this.state.passpatt, this.pin);
    }),
  };
  /** An account that waited for its first code came from the sign-in form. */
  private readonly activated = this.state.view === 'first password';
  protected readonly user = this.activated
    ? this.state.model.email
    : this.state.modelRegister.UserCode;

  constructor() {
    this.focus('#newPassword');
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.state.loading) return;
    this.entries.tried.set(true);
    const { first, second } = this.entries.mistakes();
    if (first || second) this.focus(firstMistake);
    else void this.registration.setpassword(this.entries.first().trim(), this.activated);
  }
}
