import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { retry } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { CourseCopy } from '@/offline/course-copy';
import type { Id } from '@/core/learning/courses/course-record';
import { answers, type QuestionEntry } from '@/core/learning/feedback/answers';
import { FeedbackFormService } from '@/core/learning/feedback/feedback-form-service';
import { answerOf } from '@/core/server/answer-of';
import { keepsWords } from '@/core/session/left-words';
import { rowsOf } from '@/wire/answers';
import { FeedbackQuestionComponent } from '@/ui/feedback-question.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { submissionLog } from '../submission-log';
import {
  answersIn,
  categoryTitle,
  type FoldedFeedbackItem,
  type FormPart,
  gapIn,
  partsOf,
  splitOf,
} from './form-parts';

/** Where a form's answers wait for whoever was signed out over them. */
export const answersPlace = (form: Id, about: Id, reportee?: string | null): string =>
  `feedback ${form} ${about} ${reportee ?? ''}`;

/** One feedback form, from its questions to the thanks. What stands inside it leads on from there. */
@Component({
  selector: 'app-feedbackform',
  imports: [
    FeedbackQuestionComponent,
    IconComponent,
    NgTemplateOutlet,
    NoticeComponent,
    TranslatePipe,
  ],
  templateUrl: './feedback-form.component.html',
  styleUrl: './feedback-form.component.css',
})
export class FeedbackFormComponent extends BaseComponent {
  private readonly courseCopy = inject(CourseCopy);
  private readonly focus = focusNext();
  private readonly recordSubmission = submissionLog();
  private readonly server = inject(FeedbackFormService);

  /** What the form is about. */
  readonly id = input.required<Id>();
  readonly feedbackFromID = input.required<Id>();
  readonly managerFeedBackID = input<Id>(0);
  readonly moduleType = input('');
  /** "USER", "MANAGER", or nothing for a form that was opened by its address. */
  readonly FeedbackType = input('');
  /** Whom a manager's feedback is about. */
  readonly reporteeUserCode = input<string | null>();
  readonly isFeedbackMandatory = input<Id | null>();
  /** The pending row, with those of the other trainers of the same training. */
  readonly mergedIdData = input<FoldedFeedbackItem | null>(null);
  /** The server has all answers. */
  readonly FeedbackAlreadySubmited = model(false);
  /** Comes with "complete" when whoever shows the form may count it as done and move on. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- hosts know it by this name
  readonly onFormSubmit = output<'complete'>();

  protected readonly form = new Latest((formId: Id) => this.load(formId));
  protected readonly parts = computed(() => this.form.value() ?? []);
  protected readonly isSending = signal(false);
  /** Translation keys of what stands in the way. */
  protected readonly problems = signal<string[]>([]);
  /** From the first try on, gaps are marked. */
  private readonly isTried = signal(false);
  /** Answers went out, and nobody has said that they are there. */
  private isUnsure = false;
  protected readonly titleAt = categoryTitle;

  private readonly writing = keepsWords(
    () => answersPlace(this.feedbackFromID(), this.id(), this.reporteeUserCode()),
    (): Record<string, Partial<QuestionEntry>> | undefined => {
      const open = this.parts().filter(({ isFBSubmitted }) => !isFBSubmitted);
      const given = answersIn(open).map(
        ([key, { rating, textValue }]) => [key, { rating, textValue }] as const,
      );
      const isBegun = given.some(([, { rating, textValue }]) => rating || textValue);
      return isBegun ? Object.fromEntries(given) : undefined;
    },
  );

  private readonly thanks = viewChild<ElementRef<HTMLElement>>('thanks');

  constructor() {
    super();
    // The button that had the focus has gone.
    afterRenderEffect(() => this.thanks()?.nativeElement.focus());
    effect(() => {
      const formId = this.feedbackFromID();
      untracked(() => void this.form.load(formId));
    });
  }

  protected mistakeIn(question: FormPart['questions'][number]): string {
    return this.isTried() && gapIn(question) ? 'ANSWER_MISSING' : '';
  }

  protected async submitFeedback(): Promise<void> {
    if (this.isSending()) return;
    this.isTried.set(true);
    this.problems.set(this.gaps());
    if (this.problems().length > 0) {
      return this.focus(firstMistake);
    }
    this.isSending.set(true);
    this.recordSubmission();
    const open = this.parts().filter(({ isFBSubmitted }) => !isFBSubmitted);
    const results = await Promise.allSettled(open.map((part) => this.submitData(part)));
    const failed = results.find((result) => result.status === 'rejected');
    this.isUnsure = !!failed;
    if (failed) {
      this.isSending.set(false);
      this.writing.sentInVain(failed.reason);
      this.problems.set(['ANSWERS_NOT_SENT']);
      this.logError(failed.reason, 'submitFeedback');
    } else {
      this.writing.forget();
      await this.courseCopy.renew(this.id());
      this.FeedbackAlreadySubmited.set(true);
      this.recordSubmission();
    }
    this.isSending.set(false);
    if (!failed && String(this.isFeedbackMandatory()) === '1') this.onFormSubmit.emit('complete');
  }

  /** Answers may be there although their receipt got lost. Nobody owes a pending form any more by then. */
  private async hasArrived(): Promise<boolean> {
    const item = this.mergedIdData();
    if (!this.isUnsure || !item) return false;
    const { domainId } = this._base._appSessionObject;
    const owed = await answerOf(this.server.getFeedbackData(domainId, 'ALL', 'REMAINING'));
    const names = ['module_ID', 'feedback_FromID', 'FeedbackType', 'reporteeCode'] as const;
    return !owed.some((row) => names.every((name) => row[name] === item[name]));
  }

  /** The first gap decides what is said; a split form has one text for both. */
  private gaps(): string[] {
    const questions = this.parts().flatMap((part) => part.questions);
    const first = questions.map(gapIn).find(Boolean);
    if (!first) return [];
    return this.parts().length > 1 ? ['SELECTALLOPTIONS', 'FILLALLFBTEXT'] : [first];
  }

  private async load(formId: Id): Promise<FormPart[]> {
    const { _appSessionObject, _commonService } = this._base;
    const split = this.mergedIdData()
      ? splitOf(this.mergedIdData())
      : _commonService.getFeedbackSliptEnable() && _commonService.getFeedbackSliptData();
    try {
      const records = await answerOf(
        this.server
          .getFormDetails(_appSessionObject.domainId, formId)
          .pipe(retry({ count: 3, delay: 100 })),
      );
      const parts = partsOf(rowsOf(records), split || null).filter((part) => part.questions.length);
      if (parts.length === 0) this.onFormSubmit.emit('complete');
      const left = this.writing.found();
      for (const [key, entry] of answersIn(parts)) Object.assign(entry, left?.[key]);
      return parts;
    } catch (error) {
      this.logError(error, 'getFeedbackFormDetails');
      throw error;
    }
  }

  /** Sends one part; what has arrived is not sent again. */
  private async submitData({ feedbackForID, questions }: FormPart): Promise<void> {
    const { domainId } = this._base._appSessionObject;
    const isWhole = feedbackForID === undefined;
    const reporteeCode = this.reporteeUserCode();
    const submission = this.server.postFormDetails({
      feedBackID: this.feedbackFromID(),
      managerFeedBackID: this.managerFeedBackID(),
      domainID: isWhole ? Number(domainId) : domainId,
      moduleID: this.id(),
      moduleType: this.moduleType(),
      ...(reporteeCode && { reporteeCode }),
      ...answers(questions),
      feedbackType: this.FeedbackType(),
      feedbackComment: '',
      ...(!isWhole && { feedbackForID }),
    });
    const isThere = isWhole && (await this.hasArrived().catch(() => false));
    if (!isThere) await answerOf(submission);
    this.form.value.update((parts) =>
      parts?.map((part) =>
        part.questions === questions ? { ...part, isFBSubmitted: true } : part,
      ),
    );
  }

  private logError(error: unknown, operation: string): void {
    this._base._globalErrorHandler.logError(error, 'Feedback', 'feedbackform', operation);
  }
}
