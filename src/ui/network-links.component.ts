import { Component, input } from '@angular/core';

/** What each sign is drawn with, on 24 by 24. */
const shapes: Readonly<Record<string, string>> = {
  'App Store':
    'M12 8c1-2 3-3 5-2 1 0 2 1 3 2-3 2-2 6 1 7-1 3-3 6-5 6-1 0-2-1-4-1s-2 1-4 1c-3 0-6-6-6-10 0-3 2-5 5-5 2 0 3 2 5 2zM12 6c0-2 1-4 3-4',
  'Google Play': 'M6 3l13 9-13 9zM6 3l9 12M6 21l9-12',
  Facebook: 'M14 21v-8h3l1-4h-4V7c0-1 1-2 2-2h2V2h-3c-3 0-5 2-5 5v2H7v4h3v8z',
  Twitter: 'M4 4l16 16M20 4L4 20',
  YouTube: 'M3 6h18v12H3zM10 9l5 3-5 3z',
  LinkedIn: 'M5 9v11M5 5h0M10 20V9M10 13c0-3 8-6 8 1v6',
};

/** Where the analytics tag knows a sign by another name. */
const labels: Readonly<Record<string, string>> = { YouTube: 'Youtube' };

/** Signs that lead to an organisation's pages in app stores and on social networks; see `shapes` for their names. */
@Component({
  selector: 'app-network-links',
  template: `
    @for (link of links(); track link.name) {
      @if (link.address) {
        <a
          class="icon analytics-link"
          [href]="link.address"
          target="_blank"
          rel="noopener"
          [title]="link.name"
          [attr.aria-label]="link.name"
          [attr.data-label]="labels[link.name] ?? link.name"
        >
          <svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="shapes[link.name]" /></svg>
        </a>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 2px;
    }
    a {
      width: 36px;
      height: 36px;
      color: inherit;
    }
    svg {
      width: 18px;
    }
  `,
})
export class NetworkLinksComponent {
  /** Finished web addresses; what has none isn't shown. */
  readonly links = input.required<readonly { name: string; address: string }[]>();
  protected readonly shapes = shapes;
  protected readonly labels = labels;
}
