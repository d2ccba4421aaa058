import { Component, input, type Signal, type WritableSignal } from '@angular/core';
import { PasswordFieldComponent } from './password-field.component';

/** What a page keeps of a new password. */
export interface NewPassword {
  first: WritableSignal<string>;
  second: WritableSignal<string>;
  mistakes: Signal<{ first: string; second: string }>;
  /** Mistakes show once somebody has tried to go on. */
  tried: WritableSignal<boolean>;
}

/** A new password or M-PIN, typed twice. */
@Component({
  selector: 'app-new-password',
  imports: [PasswordFieldComponent],
  template: `
    @let entries = this.entries();
    <app-password-field
      [fieldId]="fieldId()"
      [label]="pin() === 'first' ? 'MPIN' : pin() ? 'NEWMPIN' : 'NEWPASSWORD'"
      [hint]="hint()"
      [digits]="!!pin()"
      [mistake]="entries.tried() ? entries.mistakes().first : ''"
      [(value)]="entries.first"
    />
    <app-password-field
      [fieldId]="fieldId() + '-again'"
      [label]="pin() === 'first' ? 'RETYPEMPIN' : pin() ? 'REPEATMPIN' : 'REPEATPASSWORD'"
      [digits]="!!pin()"
      [mistake]="entries.tried() ? entries.mistakes().second : ''"
      [(value)]="entries.second"
    />
  `,
  styles: `
    /* They stand among the other fields of the form. */
    :host {
      display: contents;
    }
  `,
})
export class NewPasswordComponent {
  readonly entries = input.required<NewPassword>();
  readonly fieldId = input('newPassword');
  /** An M-PIN; "first": it takes no other's place. */
  readonly pin = input<boolean | 'first'>(false);
  /** What it must be like: a translation key, or the organisation's words. */
  readonly hint = input('');
}
