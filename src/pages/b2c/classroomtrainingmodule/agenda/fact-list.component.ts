/*
 * Renders each fact as a heading and a value, with an optional third part as the end of a range. A
 * fact without a value goes together with its heading, even if it has an end. Values are made text
 * before the date pipe, so the number 0 shows as "0".
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ServerDatePipe } from '@/core/language/server-date';
import { isGiven, type Fact } from './agenda-rules';

/** Names and what the server says of them; what it doesn't say is left out. */
@Component({
  selector: 'app-fact-list',
  imports: [ServerDatePipe, TranslatePipe],
  template: `
    <dl>
      @for (fact of facts(); track fact[0]) {
        @if (isGiven(fact[1])) {
          <div>
            <dt>{{ fact[0] | translate }}</dt>
            <dd>
              <bdi>{{ fact[1] + '' | serverDate }}</bdi>
              @if (isGiven(fact[2])) {
                – <bdi>{{ fact[2] | serverDate }}</bdi>
              }
            </dd>
          </div>
        }
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(180px, 100%), 1fr));
      gap: 12px var(--gap-l);
      margin: 0;
    }
    dt {
      font-size: var(--text-s);
      color: var(--ink-2);
    }
    dd {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class FactListComponent {
  /**
   * The template tracks facts by their first part, so headings should differ within one list.
   */
  readonly facts = input.required<readonly Fact[]>();
  protected readonly isGiven = isGiven;
}
