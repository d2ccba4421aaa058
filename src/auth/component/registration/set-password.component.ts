import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { focusFirstMistake } from '@/ui/first-mistake';
import { LoginState } from '../login/login-state';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import { passwordMistakes } from '../../password/password-rules';
import { Registration } from './registration';

/** Where the owner of a new account chooses the password that it keeps. */
@Component({
  selector: 'app-set-password',
  imports: [PasswordFieldComponent, TranslatePipe],
  template: `
    <form class="stack" novalidate (submit)="submit($event)">
      <h1>{{ (pin ? 'CHOOSEMPIN' : 'CHOOSEPASSWORD') | translate }}</h1>
      <!-- Password managers store the new password under this name. -->
      <input hidden autocomplete="username" [value]="user" />
      <app-password-field
        fieldId="newPassword"
        [label]="pin ? 'NEWMPIN' : 'NEWPASSWORD'"
        [hint]="state.Message"
        [digits]="pin"
        [mistake]="submitted() ? mistakes().first : ''"
        [(value)]="state.modelRegister.OldPassword"
      />
      <app-password-field
        fieldId="repeatedPassword"
        [label]="pin ? 'REPEATMPIN' : 'REPEATPASSWORD'"
        [digits]="pin"
        [mistake]="submitted() ? mistakes().second : ''"
        [(value)]="state.modelRegister.NewPassword"
      />
      <button class="btn main" [attr.aria-disabled]="state.loading">
        {{ 'SAVEPASSWORD' | translate }}
      </button>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetPasswordComponent {
  protected readonly state = inject(LoginState);
  private readonly registration = inject(Registration);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly injector = inject(Injector);
  protected readonly submitted = signal(false);
  protected readonly pin = this.state.IsMPIN === 'Yes';
  /** An account that waited for its first code came from the sign-in form. */
  private readonly activated = !this.state.loadSignUpPage;
  protected readonly user = this.activated
    ? this.state.model.email
    : this.state.modelRegister.UserCode;

  constructor() {
    afterNextRender(() =>
      this.host.nativeElement.querySelector<HTMLElement>('#newPassword')?.focus(),
    );
  }

  protected mistakes() {
    const { OldPassword, NewPassword } = this.state.modelRegister;
    const { passpatt } = this.state;
    return passwordMistakes(OldPassword.trim(), NewPassword.trim(), passpatt, this.pin);
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.state.loading) return;
    this.submitted.set(true);
    const { first, second } = this.mistakes();
    if (first || second) focusFirstMistake(this.host.nativeElement, this.injector);
    else void this.registration.setpassword(this.activated);
  }
}
