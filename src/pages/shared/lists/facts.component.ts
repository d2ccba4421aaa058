import { DatePipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A translation key or a finished text, with the number or the day in it. */
export interface Fact {
  text: string;
  count?: number | string | null;
  day?: Date | null;
}

/** What there is to know of something, in one line. */
@Component({
  selector: 'app-facts',
  imports: [DatePipe, TranslatePipe],
  template: `
    @for (fact of facts(); track fact.text) {
      @let count = fact.count;
      @let text = fact.text | translate: { count, percent: count, value: fact.day | date };
      <span
        ><bdi>{{ text }}</bdi></span
      >
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      color: var(--ink-2);
      font-size: var(--text-s);
    }
    span:not(:last-child)::after {
      content: '·';
      margin-inline: 0.4em;
    }
  `,
})
export class FactsComponent {
  readonly facts = input.required<readonly Fact[]>();
}
