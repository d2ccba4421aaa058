import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from './icon.component';

/**
 * A section that folds: `<app-fold heading="Agenda"><span foldNote class="tag">3</span> content</app-fold>`.
 * What is costly or must be loaded waits for `[(open)]`.
 */
@Component({
  selector: 'app-fold',
  imports: [IconComponent, TranslatePipe],
  template: `
    <details
      [open]="open()"
      [attr.name]="group() || null"
      (toggle)="open.set(details.open)"
      #details
    >
      <summary>
        <h2>{{ heading() | translate }}</h2>
        <ng-content select="[foldNote]" />
        <app-icon name="down" />
      </summary>
      <div class="content"><ng-content /></div>
    </details>
  `,
  styles: `
    :host {
      display: block;
    }
    details {
      border: 1px solid var(--line);
      border-radius: var(--radius);
      background: var(--card);
    }
    summary {
      display: flex;
      align-items: center;
      gap: 10px;
      min-height: 52px;
      padding: 10px var(--gap);
      border-radius: inherit;
      list-style: none;
      cursor: pointer;
    }
    summary::-webkit-details-marker {
      display: none;
    }
    h2 {
      font-size: var(--text);
      min-width: 0;
      overflow-wrap: anywhere;
    }
    app-icon {
      margin-inline-start: auto;
      color: var(--ink-2);
      transition: rotate var(--ease);
    }
    [open] app-icon {
      rotate: 180deg;
    }
    .content {
      padding: 4px var(--gap) var(--gap);
    }
  `,
})
export class FoldComponent {
  /** A translation key or a finished text. */
  readonly heading = input.required<string>();
  readonly open = model(false);
  /** Of the sections that share this name only one is open. */
  readonly group = input('');
}
