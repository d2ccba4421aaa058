import { Injectable } from '@angular/core';
import { type CodeFor, CodeStep } from '../../../codes/code-step';
import { failureOf } from '../../../session/refusals';
import type { LoginView } from '../login-state';
import { LoginTopic } from '../login-topic';

export type CodeView = Extract<LoginView, 'second factor' | `${string} code`>;

/** The one-time code that the screen asks for, and what a right one opens. */
@Injectable()
export class OneTimeCodes extends LoginTopic {
  readonly step = new CodeStep();
  private open = (): Promise<void> => Promise.resolve();

  /** Has a code sent and asks for it. */
  async send(view: CodeView, whose: CodeFor, open: () => Promise<void>): Promise<void> {
    const outcome = await this.step.ask(whose);
    // Dropped when another one was asked for first: each code opens what it was sent for.
    if (!outcome) return;
    this.open = open;
    this.idle();
    // Whoever has typed a right password has nothing to mend there: the next code comes from here.
    if (outcome === 'sent' || view === 'second factor') this.state.view = view;
    else this._base._alertService.error(this.step.mistake());
  }

  /** The same for one that the server has sent already. */
  expect(view: CodeView, whose: CodeFor, open: () => Promise<void>): void {
    this.open = open;
    this.step.expect(whose);
    this.state.view = view;
  }

  async check(): Promise<void> {
    if (this.state.loading || (await this.step.check()) !== 'valid') return;
    try {
      await this.open();
    } catch (error) {
      this.refuse(failureOf(error));
    }
  }

  /** Back, whatever is on its way. */
  leave(): void {
    this.step.leave();
    if (this.state.view === 'sign-in code') this.state.view = 'by code';
    else if (this.state.view === 'sign-up code') this.state.view = 'sign-up';
    else this.cancelAuthantication();
  }

  /** Gives up an attempt that a password has begun. */
  cancelAuthantication(): void {
    this._base._navigation.navigate(['/logout']);
  }
}
