import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Questions } from './questions';

/** Stands in a form that asks the server, and comes when the answer takes too long. */
@Component({
  selector: 'app-ask-again',
  imports: [TranslatePipe],
  template: `
    @if (of().busy()) {
      <button type="button" class="btn late" (click)="of().again()">
        {{ 'LOAD_AGAIN' | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AskAgainComponent {
  readonly of = input.required<Questions>();
}
