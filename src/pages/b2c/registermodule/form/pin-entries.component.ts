/*
 * Shows two digit fields that write each change straight into the parent's form, under `Password`
 * and `repeated`. Nothing is compared here: the form's rules decide, and their texts come back
 * through `mistakes`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import type { FormEntries } from './form-entries';

/** The M-PIN of a new account, typed twice. */
@Component({
  selector: 'app-pin-entries',
  imports: [PasswordFieldComponent, TranslatePipe],
  template: `
    <h2>{{ 'SETYOURMPIN' | translate }}</h2>
    <app-password-field
      fieldId="newMPIN"
      label="MPIN"
      [digits]="true"
      [mistake]="form().mistakes().Password ?? ''"
      [value]="form().values().Password"
      (valueChange)="form().type('Password', $event)"
    />
    <app-password-field
      fieldId="repeatedMPIN"
      label="RETYPEMPIN"
      [digits]="true"
      [mistake]="form().mistakes().repeated ?? ''"
      [value]="form().values().repeated"
      (valueChange)="form().type('repeated', $event)"
    />
  `,
  styles: `
    /* They stand among the other fields of the form. */
    :host {
      display: contents;
    }
    h2 {
      grid-column: 1 / -1;
    }
    @media (max-width: 480px) {
      app-password-field {
        grid-column: 1 / -1;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PinEntriesComponent<Name extends string> {
  /**
   * The form may have other fields besides these two. They are typed into but not marked as left
   * from here, so what the rules find shows only once the form's `check` has run, or the parent
   * calls `leave`.
   */
  readonly form = input.required<FormEntries<Name | 'Password' | 'repeated'>>();
}
