import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { AlertService } from '@/appservices';
import { ResendWait } from '../codes/codes.module';
import { type Entries, entryMistakes } from './entries';
import { type Beginning, PasswordPage } from './password-page';

export type Step = 'loading' | 'failed' | Beginning['step'] | 'mailed' | 'changed';

/** How long a request may take before the page says that it goes on. */
const patience = 20_000;
/** Long enough to read that all is well. */
const farewell = 2500;

/** The three steps to a new password: who, a code, the password. */
@Injectable()
export class PasswordSteps {
  private readonly alerts = inject(AlertService);
  private readonly page = inject(PasswordPage);
  private readonly timers = new Set<ReturnType<typeof setTimeout>>();
  private isLeft = false;

  readonly step = signal<Step>('loading');
  readonly busy = signal(false);
  /** No further code is sent for now. */
  readonly isSpent = signal(false);
  readonly user = signal('');
  readonly code = signal('');
  /** Where the code went; empty when none is on its way. */
  readonly hint = signal('');
  readonly wait = new ResendWait();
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
  readonly mistakes = computed(() =>
    entryMistakes(this.entries(), this.page.look(), this.page.known()),
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      this.timers.forEach(clearTimeout);
    });
  }

  async begin(): Promise<void> {
    this.step.set('loading');
    try {
      const beginning = await this.page.begin();
      if (this.isLeft) return;
      if (beginning.step === 'stuck') this.obstacle.set(beginning);
      else this.user.set(beginning.user);
      this.step.set(beginning.step);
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
    const answer = await this.run(() => this.page.request(user, again));
    if (!answer) return;
    if ('mistake' in answer) {
      this.isSpent.set(!!answer.isFinal);
      this.alerts.error(answer.mistake);
      return;
    }
    if (answer.step === 'code') {
      this.hint.set(answer.hint);
      this.code.set('');
      this.wait.start(this.page.look().resendWait);
    }
    this.step.set(answer.step);
  }

  async check(): Promise<void> {
    this.page.record?.('check');
    const mistake = await this.run(() => this.page.check(this.code()));
    if (mistake === undefined) return;
    this.page.record?.(mistake ? 'wrong code' : 'valid code');
    if (mistake) this.alerts.error(mistake);
    else this.step.set('password');
  }

  /** False when an entry has to be mended first. */
  async save(): Promise<boolean> {
    this.tried.set(true);
    const { current, first, second } = this.mistakes();
    if (second) this.page.record?.('differ');
    if (current || first || second) {
      this.page.record?.('save');
      return false;
    }
    const entries = this.entries();
    const mistake = await this.run(() => this.page.save(entries.first, entries.current));
    // Not before: it would be signed with the old password, and may arrive after the change.
    this.page.record?.('save');
    if (mistake) this.alerts.error(mistake);
    if (mistake !== '') return true;
    this.step.set('changed');
    this.after(farewell, () => this.page.finish());
    return true;
  }

  leave(): void {
    this.alerts.hide();
    this.page.leave(this.step());
  }

  /** One question at a time; nothing when it failed, or when the page was left meanwhile. */
  private async run<T>(ask: () => Promise<T>): Promise<T | undefined> {
    if (this.busy()) return undefined;
    this.busy.set(true);
    this.alerts.hide();
    const notice = this.after(patience, () => this.alerts.warning(_('PROCESSREQUEST')));
    try {
      const answer = await ask();
      if (this.isLeft) return undefined;
      this.alerts.hide();
      return answer;
    } catch (error) {
      console.error(error);
      if (!this.isLeft) this.alerts.error(_('SOMETHING_WENT_WRONG'));
      return undefined;
    } finally {
      clearTimeout(notice);
      this.busy.set(false);
    }
  }

  private after(milliseconds: number, act: () => void) {
    const timer = setTimeout(act, milliseconds);
    this.timers.add(timer);
    return timer;
  }
}
