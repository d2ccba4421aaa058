import { Component, effect, inject, input, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Latest } from '@/core/latest';
import { onArrivals } from '@/core/learning/arrivals';
import { Outbox } from '@/core/learning/outbox';
import { Sender } from '@/offline/sync/sender';

/** One quiet line while results wait on the phone: they need nothing from the learner. */
@Component({
  selector: 'app-unsent-results',
  imports: [TranslatePipe],
  template: `
    @if (waiting.value()) {
      <p class="small quiet" role="status">{{ 'RESULTS_ON_PHONE' | translate }}</p>
    }
  `,
  styles: `
    :host:not(:has(p)) {
      display: none;
    }
  `,
})
export class UnsentResultsComponent {
  /** What the page shows: with other rows, more may wait. */
  readonly rows = input<unknown>();

  private readonly outbox = inject(Outbox);
  private readonly sender = inject(Sender);
  protected readonly waiting = new Latest(async () => (await this.outbox.waiting()).length > 0);

  constructor() {
    onArrivals(() => this.waiting.load());
    effect(() => {
      this.rows();
      this.sender.rounds();
      untracked(() => void this.waiting.load());
    });
  }
}
