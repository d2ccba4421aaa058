/*
 * Holds the state of a password page and moves it from step to step, while the `PasswordPage`
 * makes the calls and decides where they lead. `begin` sets the first step, `request` leads to the
 * code, the password or the mail, `check` opens the password, and `save` ends in 'changed' or goes
 * back for another code. Calls to the page for a code or a change go through `questions`, which
 * the code step shares.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AlertService } from '@/appservices';
import { CodeStep, Questions } from '../codes/codes.exports';
import { tooLate } from '../password/password.exports';
import { type Entries, entryMistakes } from './entries';
import { type Beginning, PasswordPage } from './password-page';

export type Step = 'loading' | 'failed' | Beginning['step'] | 'mailed' | 'changed';

/** Long enough to read that all is well. */
const farewell = 2500;

/** The three steps to a new password: who, a code, the password. */
@Injectable()
export class PasswordSteps {
  private readonly alerts = inject(AlertService);
  private readonly destroyed = inject(DestroyRef);
  private readonly page = inject(PasswordPage);

  readonly questions = new Questions();
  readonly code = new CodeStep(this.questions);
  readonly step = signal<Step>('loading');
  readonly user = signal('');
  readonly current = signal('');
  readonly first = signal('');
  readonly second = signal('');
  readonly tried = signal(false);
  readonly obstacle = signal({ text: '', action: '', address: '' });

  private readonly entries = computed<Entries>(() => ({
    // Signing in leaves blanks around a password out.
    current: this.current().trim(),
    first: this.first().trim(),
    second: this.second().trim(),
  }));
  /**
   * Worked out anew when an entry or the look changes, so `save` can read the present state at
   * once.
   */
  readonly mistakes = computed(() =>
    entryMistakes(this.entries(), this.page.look(), this.page.known()),
  );

  async begin(): Promise<void> {
    this.step.set('loading');
    try {
      const beginning = await this.page.begin();
      // The page may have been left during the wait; then no step is set and no code is sent.
      if (this.destroyed.destroyed) return;
      if (beginning.step === 'stuck') this.obstacle.set(beginning);
      else this.user.set(beginning.user);
      this.step.set(beginning.step);
      // The step is set first, so a code that can't be sent leaves its message at the code step.
      // `again` is true here, which keeps a page from answering with anything it reserves for a
      // first request.
      if (beginning.step === 'code') await this.request(true);
    } catch (error) {
      console.error(error);
      this.step.set('failed');
    }
  }

  /** Asks for the first code or, `again`, for another one. */
  async request(again = false): Promise<void> {
    const user = this.user().trim();
    if (again) this.page.record?.('resend');
    const answer = await this.questions.ask(() => this.page.request(user, again));
    // Without an answer the step stays as it was.
    if (!answer) return;
    if ('mistake' in answer) this.alerts.error(answer.mistake);
    else if ('step' in answer) this.step.set(answer.step);
    else if ((await this.code.ask(answer.code)) === 'sent') this.step.set('code');
    else if (this.step() === 'who') this.alerts.error(this.code.mistake());
  }

  async check(): Promise<void> {
    this.page.record?.('check');
    const verdict = await this.code.check();
    // No verdict means that nothing was decided: neither a log entry nor another step follows.
    if (!verdict) return;
    this.page.record?.(verdict === 'valid' ? 'valid code' : 'wrong code');
    if (verdict === 'valid') this.step.set('password');
  }

  /** False when an entry has to be mended first. */
  async save(): Promise<boolean> {
    // Not taken back after a success or a refusal.
    this.tried.set(true);
    const { current, first, second } = this.mistakes();
    // A mistake in the second entry is recorded as 'differ', followed by 'save' like any other
    // attempt.
    if (second) this.page.record?.('differ');
    if (current || first || second) {
      this.page.record?.('save');
      return false;
    }
    const entries = this.entries();
    const mistake = await this.questions.ask(() => this.page.save(entries.first, entries.current));
    // Not before: it would be signed with the old password, and may arrive after the change.
    this.page.record?.('save');
    // Compared before other refusals, because this one can be mended with another code. An
    // undefined `mistake`, from a question without an answer, matches none of the branches and
    // changes nothing.
    if (mistake === tooLate) {
      this.code.lapse();
      this.step.set('code');
    } else if (mistake) {
      this.alerts.error(mistake);
    } else if (mistake === '') {
      this.step.set('changed');
      // Whoever leaves within these 2.5 seconds must not be pulled to another page, so the timer
      // ends with the component.
      const timer = setTimeout(() => this.page.finish(), farewell);
      this.destroyed.onDestroy(() => clearTimeout(timer));
    }
    return true;
  }

  leave(): void {
    this.alerts.hide();
    // The page learns the step, as leaving may be recorded differently at the code.
    this.page.leave(this.step());
  }
}
