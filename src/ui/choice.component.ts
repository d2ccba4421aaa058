/*
 * Draws one button for each option and marks as pressed the one whose value equals `chosen`. A
 * click writes that option's value into the two-way `chosen` model, which moves the mark and
 * reaches the parent's binding in one step.
 */
import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** One of a few, side by side: `<app-choice label="VIEW" [options]="views" [(chosen)]="view" />`. */
@Component({
  selector: 'app-choice',
  imports: [TranslatePipe],
  template: `
    <div role="group" [attr.aria-label]="label() | translate">
      @for (option of options(); track option.value) {
        <button
          type="button"
          [attr.aria-pressed]="option.value === chosen()"
          (click)="chosen.set(option.value)"
        >
          {{ option.text | translate }}
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    div {
      display: flex;
      gap: 4px;
      width: fit-content;
      max-width: 100%;
      overflow-x: auto;
      padding: 4px;
      border: 1px solid var(--line);
      border-radius: var(--radius);
      background: var(--card);
    }
    button {
      flex: none;
      min-height: 36px;
      padding: 0 14px;
      border: 0;
      border-radius: var(--radius-s);
      background: none;
      color: var(--ink-2);
      font-weight: 600;
    }
    button:hover {
      color: var(--ink);
    }
    [aria-pressed='true'] {
      background: var(--brand-soft);
      color: var(--brand-strong);
    }
  `,
})
export class ChoiceComponent<T> {
  readonly label = input.required<string>();
  /**
   * Values are compared with === and also key the loop, so they should be unique. Objects must be
   * the very instances that `chosen` holds.
   */
  readonly options = input.required<readonly { value: T; text: string }[]>();
  /**
   * A value that no option has leaves all buttons unpressed.
   */
  readonly chosen = model.required<T>();
}
