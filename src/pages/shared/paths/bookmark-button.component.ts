/*
 * Draws a toggle button that keeps no state of its own: the mark and the name come in, and a click
 * only goes out as an event. The styles hang on aria-pressed, so the filled sign and what a screen
 * reader tells follow the same value.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Sets the learner's bookmark of a path, or takes it away. */
@Component({
  selector: 'app-bookmark-button',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="icon"
      [attr.aria-pressed]="isMarked()"
      [attr.aria-label]="'BOOKMARK_NAMED' | translate: { name: name() }"
      [title]="(isMarked() ? 'BOOKMARK_REMOVE' : 'BOOKMARK_ADD') | translate"
      (click)="pressed.emit()"
    >
      <svg class="line" viewBox="0 0 24 24" aria-hidden="true">
        <path d="M7 4h10v16l-5-4-5 4z" />
      </svg>
    </button>
  `,
  styles: `
    /* Its sign stands in line with the edge beside it. */
    :host {
      flex: none;
      margin: -8px;
    }
    [aria-pressed='true'] {
      color: var(--brand-strong);
    }
    [aria-pressed='true'] svg {
      fill: currentColor;
    }
  `,
})
export class BookmarkButtonComponent {
  readonly isMarked = input.required<boolean>();
  /** Of the path. */
  readonly name = input.required<string>();
  /**
   * Carries no value: the listener works out the new state from the mark it has passed in.
   */
  readonly pressed = output();
}
