import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { type Observable, Subject, takeUntil } from 'rxjs';
import { PendingAttempts } from '@/core/learning/pending-attempts';
import { answerOf } from '@/core/server/answer-of';
import { hasPageLocks } from '@/wire/page-locks';
import type { Quiz, QuizResumeRecord } from '../quiz';
import { LastSave } from './last-save';
import { QuizClock } from './quiz-clock';
import { encipherAttempt, markOf } from './quiz-source';
import { QuizRun } from './quiz-run';
import { durationRemain } from './timing';

const interval = 60_000;
const afterAnswer = 3000;
/** The browser keeps an answer sooner, but not with every letter: a long quiz takes a moment to encipher. */
const keepAfter = 300;
const retryAfter = 15_000;
/** A save without an answer must not hold back the next ones. */
const silence = 20_000;
/** After so long a pause the learner may have gone on, or handed in, on another device. */
const pause = 15_000;
/** Pictures travel along with each save: a large one leaves the line free for as long as it takes. */
const pauseAfter = ({ length }: string): number =>
  Math.min(30_000, Math.max(0, length - 100_000) / 50);
/** How long a submission waits for the save before it. */
const patience = 3000;

/**
 * Keeps a resumable attempt on the server, so that it can go on later and on another device. Any other one
 * stays in the browser, which hands it in when the window closes too early.
 */
@Injectable()
export class QuizSaver implements OnDestroy {
  private readonly clock = inject(QuizClock);
  private readonly lastSave = inject(LastSave);
  private readonly pending = inject(PendingAttempts);
  private readonly run = inject(QuizRun);

  private readonly saved = signal<Quiz | null>(null);
  private readonly hasFailed = signal(false);
  /** How the learner's answers stand; "off" for a quiz that is not saved on the way. */
  readonly state = computed(() => {
    if (!this.run.canResume()) return 'off';
    if (this.saved() === this.run.quiz()) return 'saved';
    return this.hasFailed() ? 'failed' : 'saving';
  });

  /** The saves of this attempt that the server may have. */
  private readonly own: string[] = [];
  /** When the server had the last one; 0 for never. */
  private savedAt = 0;
  /** When the line is free for the next one. */
  private freeAt = 0;
  private isDue = false;
  private isSoon = false;
  private sending?: Promise<void>;
  private readonly giveUp = new Subject<void>();
  private timer?: ReturnType<typeof setTimeout>;
  private keeping?: ReturnType<typeof setTimeout>;

  constructor() {
    addEventListener('pagehide', this.saveLast);
    document.addEventListener('visibilitychange', this.saveHidden);
  }

  /**
   * The learner has answered: the browser keeps that at once, should the window crash, and a save follows
   * soon, with whatever else they do until then.
   */
  saveSoon(): void {
    this.keeping ??= setTimeout(() => this.keepAnswer(), keepAfter);
    if (this.isSoon || !this.run.canResume()) return;
    this.isSoon = true;
    this.saveIn(afterAnswer);
  }

  /** One save at a time, the newest last. */
  save(): void {
    if (!this.isWanted()) return;
    if (!this.run.canResume()) return this.keepHere();
    const wait = this.freeAt - Date.now();
    if (wait > 0 && !document.hidden) return this.saveIn(wait);
    this.isDue = true;
    this.isSoon = false;
    this.saveIn(interval);
    this.sending ??= this.sendNewest().finally(() => (this.sending = undefined));
  }

  /** For a page that closes: nobody will hear the answer. */
  readonly saveLast = (): void => {
    if (!this.isWanted()) return;
    if (!this.run.canResume()) return this.keepHere(true);
    const text = this.keepLast();
    // After a pause only the next run can tell whether this is still the newest.
    const isNewest = !this.savedAt || Date.now() - this.savedAt < interval + silence;
    if (isNewest && this.run.isOwnerSignedIn) {
      this.lastSave.send(text, true).subscribe({ error: () => undefined });
    }
  };

  /** A saved attempt goes on here. */
  takeUp(activity: string): void {
    this.own.push(markOf(activity));
    this.savedAt = Date.now();
  }

  /** Whether the attempt has ended or gone on elsewhere meanwhile. Fails when the server can't say. */
  async isTakenOver(): Promise<boolean> {
    if (!this.savedAt || Date.now() - this.savedAt < pause) return false;
    return !this.own.includes(markOf(await this.answerTo(this.lastSave.load())));
  }

  /** What the learner does here would undo what they did elsewhere. */
  giveUpRun(): void {
    this.clock.stop();
    this.lastSave.drop();
    this.run.goTo('refused', _('QUIZ_TAKEN_OVER'));
  }

  /** After this nothing is saved any more: a save behind the submission would undo it. */
  async finish(): Promise<void> {
    this.isDue = false;
    clearTimeout(this.timer);
    const timer = setTimeout(() => this.giveUp.next(), patience);
    await this.sending;
    clearTimeout(timer);
  }

  /** However the learner leaves: to another page, to the sign-out, with the whole window. */
  ngOnDestroy(): void {
    this.saveLast();
    clearTimeout(this.timer);
    clearTimeout(this.keeping);
    removeEventListener('pagehide', this.saveLast);
    document.removeEventListener('visibilitychange', this.saveHidden);
  }

  /** A hidden page may never be shown again, and nobody tells it so. */
  private readonly saveHidden = (): void => {
    if (document.hidden) this.save();
  };

  private isWanted(): boolean {
    return this.run.stage() === 'quiz' && !this.run.submitStatus;
  }

  private keepAnswer(): void {
    this.keeping = undefined;
    if (!this.isWanted() || this.state() === 'saved') return;
    if (this.run.canResume()) this.keepLast();
    else this.keepHere();
  }

  private keepHere(isLast = false): void {
    if (!this.run.isOwnerSignedIn) return;
    const attempt = this.run.handedIn(this.clock.used);
    if (hasPageLocks()) this.pending.keepRunning(attempt, this.run.lock);
    // Nobody could tell that the run goes on.
    else if (isLast) this.pending.keep(attempt);
  }

  private saveIn(time: number): void {
    clearTimeout(this.timer);
    if (!this.run.isOver) this.timer = setTimeout(() => this.save(), time);
  }

  private async sendNewest(): Promise<void> {
    while (this.isDue) {
      // The page comes first: a long quiz takes a moment to encipher.
      await new Promise((resolve) => setTimeout(resolve));
      if (!this.isDue) return;
      this.isDue = false;
      try {
        const isTakenOver = await this.isTakenOver();
        if (!this.isWanted()) return;
        if (isTakenOver) return this.giveUpRun();
        const quiz = this.run.quiz();
        const text = this.nextSave();
        this.freeAt = Date.now() + pauseAfter(text);
        await this.answerTo(this.lastSave.send(text));
        this.saved.set(quiz);
        this.savedAt = Date.now();
        this.hasFailed.set(false);
        // What was answered meanwhile is newer.
        if (this.state() === 'saved') this.lastSave.drop();
      } catch {
        this.hasFailed.set(true);
        // Until the next try the window may go without a word: a battery that is empty, an app that is closed.
        if (this.isWanted()) this.keepLast();
        this.saveIn(retryAfter);
      }
    }
  }

  /** Whoever hands in doesn't wait for long. */
  private answerTo<T>(call: Observable<T>): Promise<T> {
    return answerOf(call.pipe(takeUntil(this.giveUp)), silence);
  }

  private keepLast(): string {
    const text = this.nextSave();
    this.lastSave.keep(text, this.savedAt > 0, this.own);
    return text;
  }

  private nextSave(): string {
    const { clock, run } = this;
    const quiz = run.quiz()!;
    const record: QuizResumeRecord = {
      pager: run.pager(),
      quiz,
      durationRemain: durationRemain(quiz, run.pager().index, clock.secondsLeft()),
      timeElapsed: clock.used,
    };
    const text = encipherAttempt(record);
    this.own.push(markOf(text));
    return text;
  }
}
