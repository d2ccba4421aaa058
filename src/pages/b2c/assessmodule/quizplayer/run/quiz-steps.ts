import { inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { CommonService, ModalService } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { activityLog } from '@/logging/activity-log';
import { isSame } from '@/wire/answers';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { type QuizQuestion, QuestionType } from '../quiz';
import { answered, dropped } from './answers';
import { QuizClock } from './quiz-clock';
import { QuizDiagnostics } from './quiz-diagnostics';
import { QuizRun } from './quiz-run';
import { QuizSaver } from './quiz-saver';
import { timeFor } from './timing';

/** Every so many steps the server hears how far the learner is. */
const reportEvery = 5;

/** The way through the questions: answers, moves, and what the server hears of them. */
@Injectable()
export class QuizSteps {
  private readonly clock = inject(QuizClock);
  private readonly common = inject(CommonService);
  private readonly diagnostics = inject(QuizDiagnostics);
  private readonly log = activityLog({ type: 'ASSESS' });
  private readonly modal = inject(ModalService);
  private readonly run = inject(QuizRun);
  private readonly saver = inject(QuizSaver);
  private readonly server = inject(AssessmentSharedDataService);

  /** Questions are open that the assessment wants the learner to hear of before they hand in. */
  readonly isDisplaySkipAlert = signal(false);
  private count = 0;
  private wasOnline = true;

  /** `value`: whether the option is ticked now, or what stands in its field. */
  onSelect(question: QuizQuestion, optionId: Id, value: boolean | string = true): void {
    this.answer(question, (one) => answered(one, optionId, value));
    const { config, mustListen, pager } = this.run;
    const movesOn = config()?.autoMove && question.questionTypeId === QuestionType.single;
    if (movesOn && !mustListen()) this.goTo(pager().index + 1);
  }

  /** Lays an option of a matching question on one of its targets. */
  assignDropedValue(question: QuizQuestion, targetId: Id, optionId: Id): void {
    this.answer(question, (one) => dropped(one, targetId, optionId));
  }

  removeDropedValue(question: QuizQuestion, targetId: Id, optionId: Id): void {
    this.answer(question, (one) => dropped(one, targetId, optionId, false));
  }

  markForReview(question: QuizQuestion): void {
    this.answer(question, (one) => ({ ...one, reviewRequired: !one.reviewRequired }));
  }

  /** The question's sound has ended, or can't be played: the learner may go on. */
  audioEnded(question: QuizQuestion): void {
    this.run.change(question.id, (one) => ({ ...one, IsQAudioMandatory: false }));
  }

  /**
   * Shows the page that begins with that question. Outside the quiz the page stays, but the step
   * counts. `begin`: when a question's time began that follows another one's end.
   */
  goTo(index: number, begin?: number): void {
    const { run } = this;
    if (run.stage() !== 'quiz') return;
    const question = run.questions()[index];
    if (question) {
      run.show(index);
      if (run.rapidFireQuestion()) this.clock.start(timeFor(question, run.config()!), begin);
    }
    this.onNextSubmit();
    this.log({ section: 'QUIZ', action: 'GOTOCLICKED' });
  }

  /** From the question list. */
  returnToQuestionNo(index: number): void {
    if (this.run.canJump() && !this.run.mustListen()) this.goTo(index);
  }

  categoryClick(categoryId: Id): void {
    const first = this.run.questions().findIndex((one) => isSame(one.categoryId, categoryId));
    if (first >= 0) this.returnToQuestionNo(first);
  }

  /** The learner wants to hand in: what is still open? */
  continueTosubmit(): void {
    const { config, notAnswered } = this.run;
    this.isDisplaySkipAlert.set(!!config()?.skipQuestions && notAnswered().length > 0);
    this.onNextSubmit();
  }

  /** A step on the way: the answers are saved, and every fifth time the server hears how they stand. */
  onNextSubmit(): void {
    // What went wrong with an earlier step may be over.
    this.tell('');
    this.saver.save();
    const isOnline = this.common.isOnLine();
    if (!isOnline && this.wasOnline && this.run.stage() === 'quiz') {
      this.modal.error('NOINTERNETCONNETION');
    }
    this.wasOnline = isOnline;
    if (!isOnline) return;
    this.diagnostics.saveLog('OnNextSubmitIndex', this.run.pager().index);
    if (this.count % reportEvery === 0 || this.run.submitStatus) this.report();
    this.count++;
  }

  private answer(question: QuizQuestion, change: (question: QuizQuestion) => QuizQuestion): void {
    if (this.run.stage() !== 'quiz') return;
    this.run.change(question.id, change);
    this.saver.saveSoon();
  }

  private report(): void {
    const attempt = this.run.attempt(this.clock.used);
    this.server.setAssessmentStatusOnNext(attempt, this.run.request().assignmentID).subscribe({
      next: () => {
        this.tell('');
        this.diagnostics.recovered();
      },
      error: (error: unknown) => {
        this.tell(_('QUIZ_NOT_REPORTED'));
        const code = 'Error_Assessment_Quiz_Attempt_Track_Failed';
        this.diagnostics.saveLog(code, JSON.stringify(attempt));
        void this.diagnostics.sendEmail(code, error);
      },
    });
  }

  /** Once the test is handed in there are other things to say. */
  private tell(message: string): void {
    if (this.run.stage() === 'quiz') this.run.alert.set(message);
  }
}
