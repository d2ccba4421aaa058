import { DestroyRef, inject, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { AlertService } from '@/appservices';
import { failureOf } from '../session/refusals';
import { ForeignReplyError } from '../session/sign-in-reply';

/**
 * What a form asks the server on somebody's way in: one question at a time. Make it where the form's
 * state is made.
 */
export class Questions {
  private readonly _alertService = inject(AlertService);
  readonly busy = signal(false);
  /** Counts on when somebody goes back: what they asked before has no effect any more. */
  private attempt = 0;
  private repeat?: () => void;

  /** `outlivesPage`: an answer still counts when the page that asked is gone. */
  constructor({ outlivesPage = false } = {}) {
    if (!outlivesPage) inject(DestroyRef).onDestroy(() => this.attempt++);
  }

  /**
   * Undefined when nothing may come of the answer: there is none, and people know why, or they have
   * gone back meanwhile.
   */
  async ask<T>(question: () => Promise<T>): Promise<T | undefined> {
    if (this.busy()) return undefined;
    const { attempt } = this;
    this.busy.set(true);
    this._alertService.hide();
    try {
      const answer = await new Promise<T>((resolve, reject) => {
        this.repeat = () => void question().then(resolve, reject);
        this.repeat();
      });
      return attempt === this.attempt ? answer : undefined;
    } catch (error) {
      if (attempt === this.attempt) {
        this._alertService.error(
          error instanceof ForeignReplyError ? _('INVALID_RESPONSE_DATA') : failureOf(error),
        );
      }
      return undefined;
    } finally {
      if (attempt === this.attempt) this.busy.set(false);
    }
  }

  /** For whoever has waited long enough: the same question once more. The first answer counts. */
  again(): void {
    if (this.busy()) this.repeat?.();
  }

  /** Back, whatever is on its way. */
  leave(): void {
    this.attempt++;
    this.busy.set(false);
    this._alertService.hide();
  }
}
