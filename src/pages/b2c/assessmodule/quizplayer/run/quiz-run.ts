import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import type { HandedIn } from '@/core/learning/pending-attempts';
import { secTOhhmmss } from '@/wire/times';
import { isAssigned } from '../../assessment-shared-data-service';
import type { AssessmentAttemptStatus, Pager, Quiz, QuizQuestion } from '../quiz';
import { handedIn } from './answers';
import { attemptOf, resultOf, scoreOf } from './score';
import { clockOf, pageSizeOf } from './timing';

/** What a host asks for. */
export interface QuizRequest {
  assessmentID: Id;
  /** None, or 0, without an assignment. */
  assignmentID?: Id;
  /** The course that the test belongs to; a learning path puts its step's module here. */
  courseID?: Id;
  /** "adlp" for an assessment that drives a learning path, else "blended"; "" when nobody knows yet. */
  type: string;
}

/**
 * - `loading`: checking, or fetching the questions
 * - `failed`: the server can't be reached, or has no questions; to be tried again
 * - `refused`: it can't be taken; `alert` says why
 * - `resumable`: a saved attempt waits for the learner's word
 * - `instructions`: the questions are there, the attempt has not begun
 * - `quiz`: the learner answers, time runs
 * - `submitting`: handed in, on its way
 * - `unsent`: handed in, and the server does not have it yet
 * - `result`
 */
export type QuizStage =
  | 'loading'
  | 'failed'
  | 'refused'
  | 'resumable'
  | 'instructions'
  | 'quiz'
  | 'submitting'
  | 'unsent'
  | 'result';

/**
 * All that one run of a quiz shows and remembers. Each topic of the run has a service of its own that
 * works on this state; the screens only bind them.
 */
@Injectable()
export class QuizRun implements OnDestroy {
  private readonly session = inject(AppSessionObject);

  readonly request = signal<QuizRequest>({ assessmentID: 0, type: 'blended' });
  /** As other windows know it. The server has one attempt at a test, whatever has led there. */
  readonly name = computed(() => String(this.request().assessmentID));
  readonly stage = signal<QuizStage>('loading');
  /** What went wrong: a translation key or a finished text. */
  readonly alert = signal('');

  readonly quiz = signal<Quiz | null>(null);
  readonly config = computed(() => this.quiz()?.config ?? null);
  /** The server keeps the attempt on the way, and it can go on later. */
  readonly canResume = computed(() => !!this.config()?.IsResume);
  readonly questions = computed(() => this.quiz()?.questions ?? []);
  private readonly index = signal(0);
  readonly pager = computed((): Pager => ({
    index: this.index(),
    size: pageSizeOf(this.config()!),
    count: this.questions().length,
  }));
  /** The questions on the page that is shown. */
  readonly filteredQuestions = computed(() => {
    const { index, size } = this.pager();
    return this.questions().slice(index, index + size);
  });
  /** The selected category, where the questions are grouped. */
  readonly categoryId = computed(
    () => (this.config()?.categoryGrouping && this.filteredQuestions()[0]?.categoryId) || null,
  );

  /** Each question has a time of its own. */
  readonly rapidFireQuestion = computed(
    () => !!this.config() && clockOf(this.config()!) === 'question',
  );
  /** A question that was left would get its time anew. */
  readonly allowBack = computed(
    () => !!this.config()?.allowBack && !this.config()?.autoMove && !this.rapidFireQuestion(),
  );
  /** The learner may go to any question. */
  readonly canJump = computed(() => !this.config()?.LinearMode && !this.rapidFireQuestion());
  /** Where the pages beside the one shown begin. */
  readonly nextIndex = computed(() => this.pager().index + this.pager().size);
  readonly previousIndex = computed(() => Math.max(0, this.pager().index - this.pager().size));
  /** A sound on the page has to be heard to its end before the learner goes on or hands in. */
  readonly mustListen = computed(() =>
    this.filteredQuestions().some(({ IsQAudioMandatory }) => IsQAudioMandatory),
  );
  readonly notAnswered = computed(() => this.questions().filter(({ answered }) => !answered));

  /** HTML. */
  readonly instructions = signal('');
  readonly score = computed(() => scoreOf(this.questions()));
  readonly result = computed(() => this.quiz() && resultOf(this.quiz()!));

  submitStatus: '' | 'Timed Out' = '';
  /** The player is gone: whatever the server still answers changes nothing. */
  isOver = false;
  /** Whose answers these are. */
  readonly owner = this.signedIn();

  /** The name that a page holds while an attempt runs there that can't go on elsewhere. */
  get lock(): string {
    return `test ${this.owner} ${this.name()}`;
  }

  /** Another tab may have signed the learner out, or somebody else in: this page then starts anew. */
  get isOwnerSignedIn(): boolean {
    return this.signedIn() === this.owner;
  }

  ngOnDestroy(): void {
    this.isOver = true;
  }

  get domainID(): string {
    return this.session.domainId;
  }

  get userCode(): string {
    return this.session.text(enAppSession.UserCode);
  }

  private signedIn(): string {
    return `${this.domainID} ${this.userCode}`;
  }

  /** `alert` says what went wrong. */
  goTo(stage: QuizStage, alert = ''): void {
    this.stage.set(stage);
    this.alert.set(alert);
  }

  /** Shows the page that begins with that question. */
  show(index: number): void {
    this.index.set(index);
    const unseen = this.filteredQuestions().filter(({ isQuestionSeen }) => !isQuestionSeen);
    if (unseen.length === 0) return;
    this.changeAll((one) => (unseen.includes(one) ? { ...one, isQuestionSeen: true } : one));
  }

  /** How the attempt stands, for the server. */
  attempt(secondsUsed: number, quiz = this.quiz()!): AssessmentAttemptStatus {
    const { domainID, submitStatus } = this;
    const totalDuration = secTOhhmmss(secondsUsed);
    return attemptOf(quiz, { domainID, totalDuration, submitStatus });
  }

  /** The attempt as it is handed in. */
  handedIn(secondsUsed: number): HandedIn {
    const questions = this.questions().map(handedIn);
    const attempt = this.attempt(secondsUsed, { ...this.quiz()!, questions });
    const { assignmentID } = this.request();
    return isAssigned(assignmentID) ? { ...attempt, assignmentId: assignmentID } : attempt;
  }

  change(questionId: Id, change: (question: QuizQuestion) => QuizQuestion): void {
    this.changeAll((one) => (one.id === questionId ? change(one) : one));
  }

  changeAll(change: (question: QuizQuestion) => QuizQuestion): void {
    this.quiz.update((quiz) => quiz && { ...quiz, questions: quiz.questions.map(change) });
  }
}
