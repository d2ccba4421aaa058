/*
 * A labelled check box with a two-way signal: `ticked` sets the box, and the box's change event
 * writes its state back.
 */
import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A check box and what ticking it says: `<app-tick text="REMEMBERME" [(ticked)]="remember" />` */
@Component({
  selector: 'app-tick',
  imports: [TranslatePipe],
  template: `
    <label class="row tick">
      <input #box type="checkbox" [checked]="ticked()" (change)="ticked.set(box.checked)" />
      <span>{{ text() | translate }}</span>
    </label>
  `,
  styles: `
    /* The box stands beside the first line, however many follow. */
    .tick {
      flex-wrap: nowrap;
      align-items: flex-start;
    }
    input {
      flex: none;
      margin-block-start: 3px;
    }
  `,
})
export class TickComponent {
  /** A translation key. */
  readonly text = input.required<string>();
  /**
   * Unticked unless the parent binds a value; a change by the user reaches the parent as
   * `tickedChange`.
   */
  readonly ticked = model(false);
}
