import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Category } from './categories';

/** Below a category at the top: a column for each of its own, with what lies in that. */
@Component({
  selector: 'app-category-links',
  imports: [TranslatePipe],
  template: `
    @for (column of category().children; track column.CategoryID) {
      <ul>
        @for (entry of [column].concat(column.children); track entry.CategoryID) {
          <li [class.head]="$first">
            @if (entry.CourseURL) {
              <a [href]="entry.CourseURL" target="_blank" rel="noopener">
                {{ entry.Name }}<span class="sr-only"> ({{ 'IN_NEW_TAB' | translate }})</span>
              </a>
            } @else {
              <span class="noPointer">{{ entry.Name }}</span>
            }
          </li>
        }
      </ul>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(180px, 100%), 1fr));
      gap: var(--gap-s) var(--gap-l);
    }
    :is(a, .noPointer) {
      display: block;
      padding-block: 7px;
      color: inherit;
      text-decoration: none;
    }
    a:hover {
      color: var(--brand-strong);
      text-decoration: underline;
    }
    .noPointer {
      color: var(--ink-2);
    }
    .head {
      font-weight: 650;
    }
  `,
})
export class CategoryLinksComponent {
  readonly category = input.required<Category>();
}
