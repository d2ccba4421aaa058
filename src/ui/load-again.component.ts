import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Stands where something is on its way, and comes when that takes too long. */
@Component({
  selector: 'app-load-again',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="btn late" (click)="reload()">
      {{ 'LOAD_AGAIN' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class LoadAgainComponent {
  /** Browsers hold back a question that they have asked already, but not on a new page. */
  protected reload(): void {
    location.reload();
  }
}
