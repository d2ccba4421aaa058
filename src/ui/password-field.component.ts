/*
 * Draws one labelled password input with a button that switches between dots and readable text.
 * Each keystroke goes to the parent through the two-way `value`, after digit conversion where
 * `digits` is on. Hint and mistake are shown only when they have text, and the ids built from
 * `fieldId` tie them to the input for screen readers.
 */
import { Component, computed, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { latinDigits } from '@/wire/digits';

/** A password that its owner may look at while typing. */
@Component({
  selector: 'app-password-field',
  imports: [TranslatePipe],
  template: `
    <div class="field" [class.wrong]="mistake()">
      <label [for]="fieldId()">{{ label() | translate }}</label>
      @if (hint()) {
        <span class="quiet small" [id]="fieldId() + '_hint'">{{ hint() | translate }}</span>
      }
      <span class="secret">
        <input
          #typed
          required
          [id]="fieldId()"
          [name]="autocomplete() === 'new-password' ? fieldId() : 'password'"
          [autocomplete]="autocomplete()"
          [inputMode]="digits() ? 'numeric' : 'text'"
          [type]="shown() ? 'text' : 'password'"
          [placeholder]="placeholder() && (placeholder() | translate)"
          [attr.aria-invalid]="!!mistake()"
          [attr.aria-describedby]="described()"
          [value]="value()"
          (input)="value.set(digits() ? latinDigits(typed.value) : typed.value)"
        />
        <button
          type="button"
          class="icon"
          [attr.aria-label]="(shown() ? 'HIDEPASSWORD' : 'SHOWPASSWORD') | translate"
          (click)="shown.set(!shown())"
        >
          <!-- Organisations' style sheets name the eye: by its field, where a page may have several. -->
          <svg
            viewBox="0 0 24 24"
            aria-hidden="true"
            [attr.id]="
              (shown() ? 'show' : 'hide') +
              (autocomplete() === 'new-password' ? '_icon_' + fieldId() : '_icon')
            "
          >
            <path d="M2 12s4-7 10-7 10 7 10 7-4 7-10 7S2 12 2 12z" />
            <circle cx="12" cy="12" r="3" />
            @if (shown()) {
              <path d="M4 4l16 16" />
            }
          </svg>
        </button>
      </span>
      @if (mistake()) {
        <span class="why" [id]="fieldId() + '_why'">{{ mistake() | translate }}</span>
      }
    </div>
  `,
  styles: `
    .quiet {
      font-weight: 400;
    }
    .secret {
      position: relative;
    }
    .field .secret input {
      padding-inline-end: var(--touch);
    }
    .secret .icon {
      position: absolute;
      inset-block: 0;
      inset-inline-end: 0;
    }
  `,
})
export class PasswordFieldComponent {
  /**
   * Must be unique on the page: the label's target and the ids of hint and mistake are built from
   * it.
   */
  readonly fieldId = input.required<string>();
  /** This, the placeholder and the mistake are translation keys. */
  readonly label = input.required<string>();
  readonly placeholder = input('');
  /**
   * Any text here marks the field as wrong and invalid; '' means there is no mistake.
   */
  readonly mistake = input('');
  /** What a password must be like: a translation key, or the organisation's words. */
  readonly hint = input('');
  /**
   * Decides names too: 'new-password' puts `fieldId` in the input's name and the eye's id, so that
   * two can stand in one form, while 'current-password' gives the fixed name "password".
   */
  readonly autocomplete = input<'current-password' | 'new-password'>('new-password');
  /**
   * Asks for a numeric keypad and passes what is typed through `latinDigits` before it reaches
   * `value`.
   */
  readonly digits = input(false);
  readonly value = model.required<string>();
  /**
   * Templates reach only members of the class, so the imported function needs this field.
   */
  protected readonly latinDigits = latinDigits;
  protected readonly shown = signal(false);
  protected readonly described = computed(() => {
    // An empty hint or mistake yields '', which the filter drops; the endings must match the ids
    // in the template.
    const parts = [this.hint() && '_hint', this.mistake() && '_why'].filter(Boolean);
    // With `fieldId` "pw" and both texts present this gives "pw_hint pw_why". With neither, null
    // removes the attribute instead of leaving it empty.
    return parts.map((part) => this.fieldId() + part).join(' ') || null;
  });
}
