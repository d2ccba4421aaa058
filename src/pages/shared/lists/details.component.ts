/*
 * Lists named facts as pairs of term and value. A row's text goes before its day, so a row that
 * has both shows only the text, with the count filled into its translation.
 */
import { DatePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Fact } from './facts.component';

/** What is known of something, each with its name. One without a text or a day is left out. */
@Component({
  selector: 'app-details',
  imports: [DatePipe, TranslatePipe],
  template: `
    <dl class="small">
      @for (row of rows(); track row.term) {
        @if (row.text || row.day) {
          <div>
            <dt>{{ row.term | translate }}</dt>
            <dd>
              {{ row.text ? (row.text | translate: { count: row.count }) : (row.day | date) }}
            </dd>
          </div>
        }
      }
    </dl>
  `,
  styles: `
    dl {
      display: flex;
      flex-wrap: wrap;
      gap: 12px var(--gap-xl);
      margin: 0;
    }
    /* Without a row there is no gap for it. */
    :host:not(:has(div)) {
      display: none;
    }
    dt {
      color: var(--ink-2);
    }
    dd {
      margin: 0;
      font-weight: 600;
    }
  `,
})
export class DetailsComponent {
  /**
   * The term is required because it is both the label's translation key and what the loop tracks
   * rows by, so it should differ between rows.
   */
  readonly rows = input.required<readonly (Partial<Fact> & { term: string })[]>();
}
