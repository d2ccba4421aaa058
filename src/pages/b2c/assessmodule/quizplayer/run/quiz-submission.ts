import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { _ } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { CommonService, ModalService } from '@/appservices';
import { Arrivals } from '@/core/learning/arrivals';
import { Outbox } from '@/core/learning/outbox';
import { type HandedIn, PendingAttempts } from '@/core/learning/pending-attempts';
import { handedIn } from './answers';
import { CourseCopy } from '@/offline/course-copy';
import { LastSave } from './last-save';
import { QuizClock } from './quiz-clock';
import { QuizDiagnostics } from './quiz-diagnostics';
import { QuizRun } from './quiz-run';
import { QuizSaver } from './quiz-saver';
import { QuizSteps } from './quiz-steps';

/** What the host hears: "finalclose" comes last. */
export type QuizEnd = 'close' | 'finalclose';

/** The end of a run: handing in, once, and leaving. */
@Injectable()
export class QuizSubmission {
  private readonly clock = inject(QuizClock);
  private readonly common = inject(CommonService);
  private readonly courseCopy = inject(CourseCopy);
  private readonly diagnostics = inject(QuizDiagnostics);
  private readonly lastSave = inject(LastSave);
  private readonly modal = inject(ModalService);
  private readonly outbox = inject(Outbox);
  private readonly pending = inject(PendingAttempts);
  private readonly run = inject(QuizRun);
  private readonly saver = inject(QuizSaver);
  private readonly steps = inject(QuizSteps);

  readonly ended = new Subject<QuizEnd>();
  private attempt?: HandedIn;
  /** What comes once the server has it. */
  private goOn = (): void => undefined;

  constructor() {
    this.clock.timeUp.pipe(takeUntilDestroyed()).subscribe((end) => this.followTime(end));
    inject(Arrivals)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.followArrival());
  }

  /** Hands the test in, as the learner wants it. Without a network they keep their time. */
  async onSubmit(): Promise<void> {
    if (this.run.mustListen()) return;
    if (!this.common.isOnline) {
      this.modal.error('NOINTERNETCONNETION');
      return;
    }
    await this.handIn();
  }

  /**
   * The learner closes the player. In the middle of the quiz this hands it in, and the player stays
   * until the server has it; they have been asked before.
   */
  async submitOnClose(): Promise<void> {
    switch (this.run.stage()) {
      case 'quiz':
        return this.handIn(() => this.ended.next('finalclose'));
      case 'submitting':
        return;
      case 'unsent':
        // It waits in the browser and goes at the next visit.
        return this.ended.next('finalclose');
      default:
        this.ended.next('close');
        this.ended.next('finalclose');
    }
  }

  /** What was handed in goes as it is. */
  async sendAgain(): Promise<void> {
    if (this.run.stage() === 'unsent') await this.send();
  }

  /** The server still lacks an attempt of an earlier visit, which comes before a new one. */
  sendFirst(attempt: HandedIn, goOn: () => void): void {
    this.attempt = attempt;
    this.goOn = goOn;
    this.run.goTo('unsent', _('RETRYSUBMIT_MSG'));
  }

  private async handIn(goOn = () => this.run.goTo('result')): Promise<void> {
    const { run } = this;
    if (run.stage() !== 'quiz') return;
    this.goOn = goOn;
    this.clock.stop();
    run.goTo('submitting');
    this.steps.onNextSubmit();
    run.changeAll(handedIn);
    this.attempt = run.handedIn(this.clock.used);
    // The window may close at any moment. Both together may be more than the browser has room for.
    this.lastSave.drop();
    this.pending.keep(this.attempt);
    this.pending.endRun(run.lock);
    await this.saver.finish();
    const ask = () => this.saver.isTakenOver();
    const isTakenOver = await ask()
      .catch(ask)
      .catch(() => false);
    // It waits no more when another tab of this browser has brought it to the server.
    if (isTakenOver && this.pending.has(this.attempt)) {
      this.pending.forget(this.attempt);
      return this.saver.giveUpRun();
    }
    await this.send();
  }

  private async send(): Promise<void> {
    const { diagnostics, run } = this;
    run.goTo('submitting');
    diagnostics.saveLog('Assessment_Submit', 'InProgress');
    diagnostics.saveLog('Assessment_Submit_Date', new Date());
    diagnostics.saveLog('Assessment_Quiz_Data', JSON.stringify(this.attempt));
    try {
      await this.pending.handIn(this.attempt!);
    } catch (error) {
      run.goTo('unsent', _('RETRYSUBMIT_MSG'));
      diagnostics.saveLog('Assessment_Submit_FailedDate', new Date());
      void diagnostics.sendEmail('Error_Assessment_Quiz_Submit_Failed', error);
      void this.outbox.send();
      return;
    }
    this.arrived();
  }

  /** What waits also goes out by itself. */
  private followArrival(): void {
    if (this.run.stage() === 'unsent' && !this.pending.has(this.attempt!)) this.arrived();
  }

  private arrived(): void {
    this.diagnostics.saveLog('Assessment_Submit_Status', 'Success');
    void this.courseCopy.renew(this.run.request().courseID);
    this.goOn();
  }

  private followTime(end: number): void {
    const { run } = this;
    const next = run.pager().index + 1;
    if (run.rapidFireQuestion() && next < run.questions().length) return this.steps.goTo(next, end);
    if (!run.rapidFireQuestion()) run.submitStatus = 'Timed Out';
    void this.handIn();
  }
}
