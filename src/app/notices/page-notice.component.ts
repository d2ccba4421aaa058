import { Component, input } from '@angular/core';

/** Fills the place of a page that has nothing to show: what is the matter, and what to do next. */
@Component({
  selector: 'app-page-notice',
  template: `
    <svg viewBox="0 0 96 72" width="96" height="72" aria-hidden="true">
      <rect x="6" y="6" width="84" height="60" rx="8" />
      <path d="M6 20h84M16 13h0M23 13h0M30 13h0M34 38h28M40 48h16" />
    </svg>
    <h1>{{ heading() }}</h1>
    <div class="text quiet"><ng-content /></div>
    <ng-content select="[noticeAction]" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--gap-s);
      justify-items: center;
      max-inline-size: 34rem;
      margin-inline: auto;
      padding: 12vh var(--gap) var(--gap-xl);
      text-align: center;
    }

    svg {
      fill: var(--card);
      stroke: var(--brand);
      stroke-width: 2.5;
      stroke-linecap: round;
      margin-block-end: var(--gap-s);
    }

    .text {
      white-space: pre-line;
      text-wrap: pretty;
      margin-block-end: var(--gap);
    }
  `,
})
export class PageNoticeComponent {
  /** Finished text. */
  readonly heading = input.required<string>();
}
