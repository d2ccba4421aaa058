import { Directive, inject, signal } from '@angular/core';
import { Latest } from '@/core/latest';
import { TrainingActions, type Result } from '../training-actions';

/**
 * A pop-up of one action. It lives as long as it is open, and what was typed or ticked goes with it:
 * nothing that was meant for one class can reach another.
 */
@Directive()
export abstract class ActionDialog {
  protected readonly actions = inject(TrainingActions);
  protected readonly action = this.actions.opened()!;
  protected readonly training = this.action.training;
  /** The server has not answered yet. */
  protected readonly isBusy = signal(false);

  /** What the pop-up shows, on its way as it opens. */
  protected asked<T>(ask: () => Promise<T>): Latest<T> {
    const answer = new Latest(ask);
    void answer.load();
    return answer;
  }

  /** Closes once the server has taken it; after a failure everything stands as it was. */
  protected async send(work: () => Promise<Result>): Promise<Result | 'busy'> {
    if (this.isBusy()) return 'busy';
    this.isBusy.set(true);
    const result = await work();
    this.isBusy.set(false);
    if (result === 'taken') this.close();
    return result;
  }

  protected close(): void {
    // Somebody may have closed it while it was busy, and opened the next one.
    if (this.actions.opened() === this.action) this.actions.opened.set(null);
  }
}
