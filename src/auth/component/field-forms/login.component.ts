/*
 * Shows the sign-in form for an organisation with fields of its own. It provides FieldSignIn under
 * the PasswordSignIn token, so a child that injects PasswordSignIn gets the field-based way, along
 * with the same FieldForm. The fields are requested during construction.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Switches } from '@/appservices';
import { DialogComponent } from '@/ui/dialog.component';
import { PasswordSignIn } from '../login/password-sign-in';
import { SignInFormComponent } from '../login/sign-in-form.component';
import { FieldForm } from './field-form';
import { FieldSignIn } from './field-sign-in';

/** Signs in people who registered through the organisation's own form fields. */
@Component({
  selector: 'app-login',
  imports: [DialogComponent, SignInFormComponent, TranslatePipe],
  providers: [FieldForm, { provide: PasswordSignIn, useClass: FieldSignIn }],
  templateUrl: './login.component.html',
  styles: `
    :host {
      display: contents;
    }
    .behind {
      filter: blur(3px);
    }
    .ask {
      min-height: 0;
      font-size: var(--text-s);
    }
    .help {
      white-space: pre-line;
    }
  `,
})
export class LoginComponent {
  protected readonly form = inject(FieldForm);
  protected readonly asking = signal(false);
  /**
   * Read once, at construction; a later change of the switch does not reach this signal.
   */
  protected readonly emailTo = signal(inject(Switches).value('txtEmailTo'));

  constructor() {
    // A constructor can't wait, so the page may be drawn before the fields arrive.
    void this.form.getRegistrationFields();
  }
}
