import { Directive, inject, signal, viewChild } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { Latest } from '@/core/latest';
import { asksToLeave } from '@/core/navigation/leave-guard';
import { keepsWords } from '@/core/session/left-words';
import { DialogComponent } from '@/ui/dialog.component';
import { openPlace, TrainingActions, type Result } from '../training-actions';

/**
 * A pop-up of one action. It lives as long as it is open, and what was typed or ticked goes with it:
 * nothing that was meant for one class can reach another.
 */
@Directive()
export abstract class ActionDialog {
  protected readonly actions = inject(TrainingActions);
  protected readonly action = this.actions.opened()!;
  protected readonly training = this.action.training;
  private readonly dialog = viewChild.required(DialogComponent);
  /** The server has not answered yet. */
  protected readonly isBusy = signal(false);
  private readonly mayLose = asksToLeave(
    () => (this.isBusy() ? [] : this.unsent()),
    _('CLOSE_UNSENT'),
  );
  private readonly openedAt = openPlace();
  private readonly writing = keepsWords(
    () => this.openedAt,
    () => (this.unsent().length > 0 ? { ...this.action, unsent: this.unsent() } : undefined),
  );

  /** What was ticked or typed and the server lacks. `action.unsent` brings it back to whoever left the page over it. */
  protected unsent(): readonly unknown[] {
    return [];
  }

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
    if (result === 'taken') this.leave();
    return result;
  }

  /** Whoever would lose something is asked, and finds it as it was when they stay. */
  protected async close(): Promise<void> {
    const isOver = await this.mayLose();
    this.dialog().open.set(!isOver);
    if (isOver) this.leave();
  }

  protected leave(): void {
    this.writing.forget();
    // Somebody may have closed it while it was busy, and opened the next one.
    if (this.actions.opened() === this.action) this.actions.opened.set(null);
  }
}
