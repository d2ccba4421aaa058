import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Questions } from './questions';

/** Stands in a form that asks the server, and comes when the answer takes too long. */
@Component({
  selector: 'app-ask-again',
  imports: [TranslatePipe],
  template: `
    @if (of().busy()) {
      <div class="late" role="status">
        <p class="quiet">{{ 'PROCESSREQUEST' | translate }}</p>
        <button type="button" class="btn" (click)="of().again()">
          {{ 'LOAD_AGAIN' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .late {
      display: grid;
      gap: var(--gap-s);
    }
  `,
})
export class AskAgainComponent {
  readonly of = input.required<Questions>();
}
