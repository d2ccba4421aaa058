import { Component, computed, Directive, forwardRef, inject, input } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';

let count = 0;

/** What the field needs to know of a signal form's field. */
interface FormPart {
  touched(): boolean;
  errors(): readonly { kind: string; message?: string }[];
}

/**
 * A control with its label and, below it, what is wrong:
 * `<app-field label="CITY" [mistake]="mistake()"><input appControl /></app-field>`.
 * In a signal form: `<app-field label="CITY" [of]="form.city"><input appControl [formField]="form.city" />`
 * It then says the `message` of the first rule that is broken, once the learner has left the field.
 */
@Component({
  selector: 'app-field',
  imports: [TranslatePipe],
  template: `
    <div class="field" [class.wrong]="problem()">
      <label [for]="id">
        {{ label() | translate }}
        @if (optional()) {
          <span class="quiet small">{{ 'OPTIONAL' | translate }}</span>
        }
      </label>
      @if (hint(); as hint) {
        <span class="quiet small" [id]="id + '-hint'">{{ hint | translate }}</span>
      }
      <ng-content />
      @if (problem(); as problem) {
        <span class="why" [id]="id + '-why'">{{ problem | translate }}</span>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .quiet {
      font-weight: 400;
    }
  `,
})
export class FieldComponent {
  /** All texts are translation keys or finished texts. */
  readonly label = input.required<string>();
  readonly hint = input('');
  readonly mistake = input('');
  readonly optional = input(false);
  readonly of = input<() => FormPart>();

  readonly id = `field-${++count}`;
  readonly problem = computed(() => {
    const part = this.of()?.();
    const [broken] = part?.touched() ? part.errors() : [];
    return this.mistake() || (broken && (broken.message ?? _('FIELD_WRONG')));
  });
  readonly described = computed(() => {
    const parts = [this.hint() && '-hint', this.problem() && '-why'].filter(Boolean);
    return parts.map((part) => this.id + part).join(' ') || null;
  });
}

/** The input, select or textarea in an `app-field`: ties it to its label, hint and mistake. */
@Directive({
  selector: '[appControl]',
  host: {
    '[id]': 'field.id',
    '[attr.aria-invalid]': '!!field.problem()',
    '[attr.aria-describedby]': 'field.described()',
  },
})
export class ControlDirective {
  protected readonly field = inject<FieldComponent>(forwardRef(() => FieldComponent));
}
