import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands above what a page shows, and says when that may be old: `<app-not-renewed [of]="data" />` */
@Component({
  selector: 'app-not-renewed',
  imports: [TranslatePipe],
  template: `
    @if (of().failed()) {
      <div class="card row spread" role="alert">
        <p>{{ 'PAGE_NOT_RENEWED' | translate }}</p>
        <button type="button" class="btn" (click)="of().again()">
          {{ 'TRY_AGAIN' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    div {
      padding: 12px var(--gap);
    }
  `,
})
export class NotRenewedComponent {
  readonly of = input.required<{ failed(): boolean; again(): unknown }>();
}
