import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { catchError, firstValueFrom, map, of, Subject, takeUntil, timeout } from 'rxjs';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import type { Quiz, QuizResumeRecord } from '../quiz';
import { LastSave } from './last-save';
import { QuizClock } from './quiz-clock';
import { encipherAttempt } from './quiz-source';
import { QuizRun } from './quiz-run';
import { durationRemain } from './timing';

const interval = 60_000;
const afterAnswer = 3000;
const retryAfter = 15_000;
/** A save without an answer must not hold back the next ones. */
const silence = 20_000;
/** How long a submission waits for the save before it. */
const patience = 3000;

/** Keeps a resumable attempt on the server, so that it can go on later and on another device. */
@Injectable()
export class QuizSaver implements OnDestroy {
  private readonly clock = inject(QuizClock);
  private readonly lastSave = inject(LastSave);
  private readonly run = inject(QuizRun);
  private readonly server = inject(AssessmentSharedDataService);

  private readonly saved = signal<Quiz | null>(null);
  private readonly hasFailed = signal(false);
  /** How the learner's answers stand; "off" for a quiz that is not saved on the way. */
  readonly state = computed(() => {
    if (!this.run.config()?.IsResume) return 'off';
    if (this.saved() === this.run.quiz()) return 'saved';
    return this.hasFailed() ? 'failed' : 'saving';
  });

  /** The server has a save of this attempt. */
  isKnown = false;
  private isDue = false;
  private isSoon = false;
  private sending?: Promise<void>;
  private readonly giveUp = new Subject<void>();
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    addEventListener('pagehide', this.saveLast);
    document.addEventListener('visibilitychange', this.saveHidden);
  }

  /** The learner has answered: a save follows soon, with whatever else they do until then. */
  saveSoon(): void {
    if (this.isSoon) return;
    this.isSoon = true;
    this.saveIn(afterAnswer);
  }

  /** One save at a time, the newest last. */
  save(): void {
    if (!this.isWanted()) return;
    this.isDue = true;
    this.isSoon = false;
    this.saveIn(interval);
    this.sending ??= this.sendNewest().finally(() => (this.sending = undefined));
  }

  /** For a page that closes: nobody will hear the answer. */
  readonly saveLast = (): void => {
    if (!this.isWanted()) return;
    const text = encipherAttempt(this.record());
    this.lastSave.keep(text, this.isKnown);
    if (this.run.isOwnerSignedIn) this.post(text, true).subscribe({ error: () => undefined });
  };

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
    removeEventListener('pagehide', this.saveLast);
    document.removeEventListener('visibilitychange', this.saveHidden);
  }

  /** A hidden page may never be shown again, and nobody tells it so. */
  private readonly saveHidden = (): void => {
    if (document.hidden) this.save();
  };

  private isWanted(): boolean {
    const { config, stage, submitStatus } = this.run;
    return !!config()?.IsResume && stage() === 'quiz' && !submitStatus;
  }

  private saveIn(time: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.save(), time);
  }

  private async sendNewest(): Promise<void> {
    while (this.isDue) {
      // The page comes first: a long quiz takes a moment to encipher.
      await new Promise((resolve) => setTimeout(resolve));
      if (!this.isDue) return;
      this.isDue = false;
      const quiz = this.run.quiz();
      const isSaved = await firstValueFrom(
        this.post(encipherAttempt(this.record())).pipe(
          map(() => true),
          timeout(silence),
          takeUntil(this.giveUp),
          catchError(() => of(false)),
        ),
        { defaultValue: false },
      );
      if (isSaved) {
        this.saved.set(quiz);
        this.isKnown = true;
      }
      this.hasFailed.set(!isSaved);
      if (!isSaved) this.saveIn(retryAfter);
    }
  }

  private post(activity: string, outlivesPage = false) {
    const { assessmentID, assignmentID } = this.run.request();
    return this.server.setUserActivity(
      this.run.domainID,
      assessmentID,
      activity,
      assignmentID,
      outlivesPage,
    );
  }

  private record(): QuizResumeRecord {
    const { clock, run } = this;
    const quiz = run.quiz()!;
    return {
      pager: run.pager(),
      quiz,
      durationRemain: durationRemain(quiz, run.pager().index, clock.secondsLeft()),
      timeElapsed: clock.used,
    };
  }
}
