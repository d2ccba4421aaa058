import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadAgainComponent } from '@/ui/load-again.component';
import type { WidgetData } from './widget-data';

/**
 * The box of a widget. It keeps its room while the data is on its way, and says when there is nothing
 * or when the data did not come. Beside the heading stand the controls marked `widgetAction`; what is
 * marked `widgetEmpty` leads on from an empty one.
 */
@Component({
  selector: 'app-widget',
  imports: [LoadAgainComponent, TranslatePipe],
  template: `
    <header>
      <h2>{{ heading() | translate }}</h2>
      <ng-content select="[widgetAction]" />
    </header>
    <div class="body" [attr.aria-busy]="data().waiting()">
      @if (data().value() !== undefined) {
        @if (isEmpty()) {
          <div class="none">
            <p class="quiet">{{ empty() | translate }}</p>
            <ng-content select="[widgetEmpty]" />
          </div>
        } @else {
          <ng-content />
        }
      } @else if (data().failed()) {
        <div class="none" role="alert">
          <p>{{ 'NOT_LOADED' | translate }}</p>
          <button type="button" class="btn" (click)="data().again()">
            {{ 'TRY_AGAIN' | translate }}
          </button>
        </div>
      } @else {
        <div class="place" role="status" [attr.aria-label]="'Please wait' | translate"></div>
        <app-load-again />
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--gap-s);
      padding: var(--gap-s) var(--gap) var(--gap);
    }
    header {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      min-height: var(--touch);
    }
    h2 {
      margin-inline-end: auto;
      padding-block: 8px;
    }
    .body {
      flex: 1;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      min-height: var(--widget-height, 14rem);
    }
    .none,
    .place {
      align-self: stretch;
      align-content: center;
    }
    .place {
      min-height: var(--widget-height, 14rem);
      border-radius: var(--radius-s);
      background: var(--page);
      animation: breathe 1.2s ease-in-out infinite alternate;
    }
  `,
  host: { class: 'card' },
})
export class WidgetComponent {
  /** These two are translation keys. */
  readonly heading = input.required<string>();
  readonly empty = input('NORECORDFOUND');
  readonly data = input.required<WidgetData>();
  /** There is an answer, and nothing in it. */
  readonly isEmpty = input(false);
}
