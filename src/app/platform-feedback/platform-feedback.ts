/*
 * Counts the seconds spent on ordinary pages and, when the time the server has set is up, shows
 * the feedback forms that are still unanswered. A single clock drives it: tick() notices sign-ins
 * and sign-outs, closes untouched forms, asks the server when that is due and publishes an event
 * once the wait is over. show() receives the event, loads the questions and makes the forms
 * visible, and submitFeedback sends them one by one. FeedbackFormsComponent works on this same
 * object and loads when the forms first become visible.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, GlobalErrorHandler } from '@/appservices';
import { type AppTopics, Events, onEvent } from '@/core/events';
import {
  answers,
  missing,
  questionEntries,
  type QuestionEntry,
} from '@/core/learning/feedback/answers';
import {
  FeedbackFormService,
  type RemainingFeedback,
} from '@/core/learning/feedback/feedback-form-service';
import { wait } from '@/wire/wait';
import { pathHas } from '../address';
import { delays } from './delays';
import { FeedbackFormsComponent } from './feedback-forms.component';

/** Time spent here does not count: people are busy, or have seen nothing of the app. */
const platFormFbNotShowArray = [
  '/404',
  'notfound',
  '/login',
  '/logout',
  'password',
  '/admin',
  '/approot',
  '/b2b/elearn/courses/',
  '/b2b/learningpath/masterdetails',
  '/assessdetails',
];

/**
 * A form on the screen. Changes replace this object but keep the same source, which therefore
 * serves as its key.
 */
interface PlatformForm {
  source: RemainingFeedback;
  questions: QuestionEntry[];
  problem: string | null;
  isSending: boolean;
}

/** Asks visitors and learners, after a while, what they think of the app. */
@Component({
  selector: 'app-platform-feedback',
  imports: [FeedbackFormsComponent],
  template: `
    @defer (when isplatformFeedbackVisible()) {
      <app-feedback-forms [feedback]="this" />
    }
  `,
})
export class PlatformFeedback {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _events = inject(Events);
  private readonly _feedbackFormService = inject(FeedbackFormService);
  private readonly _globalErrorHandler = inject(GlobalErrorHandler);

  readonly isplatformFeedbackVisible = signal(false);
  readonly platFormFeedbackData = signal<PlatformForm[]>([]);

  /**
   * The state at the last tick; a difference means that somebody has signed in or out.
   */
  private isSignedIn = this._appSessionObject.isSignedIn();
  /** The server has still to be asked, once time counts. */
  private isDue = true;
  /** Seconds on ordinary pages until the forms show; undefined when none wait. */
  private untilShown?: number;
  /** Seconds until untouched forms close by themselves. */
  private untilClosed = Infinity;
  private isTouched = false;
  /**
   * Counts failed requests over the component's whole life; a success does not set it back.
   */
  private failedTimer = 0;
  private waiting: RemainingFeedback[] = [];

  constructor() {
    onEvent('IsPlateformFeedbackVisible', (news) => void this.show(news));
    // The listener above is in place before time starts to count. The extra tick below lets the
    // server be asked at once instead of a second later.
    const clock = setInterval(() => this.tick(), 1000);
    inject(DestroyRef).onDestroy(() => clearInterval(clock));
    this.tick();
  }

  /** Looks what this visitor or learner has still to answer, and when to ask. */
  async getPlatformRating(): Promise<void> {
    // Lowered before the first await, so ticks during a slow request or a retry do not start
    // another.
    this.isDue = false;
    try {
      const remaining = await firstValueFrom(
        this._feedbackFormService.getFeedbackData(await this.domainID(), 'ALL', 'REMAINING'),
      );
      this.waiting = (remaining ?? []).filter(({ moduleType }) => moduleType === 'Platform');
      // A delay of 0 shows the forms at the next tick that counts. With an empty list untilShown
      // stays undefined and nothing is counted.
      if (this.waiting.length > 0) this.untilShown = delays(this.waiting).appear;
    } catch (error) {
      console.log('PostLoginPlatformLogin', error);
      // The first three failures are each followed by another try; the fourth makes 4 > 3 and ends
      // it.
      if (++this.failedTimer > 3) return;
      await wait(20);
      await this.getPlatformRating();
    }
  }

  private tick(): void {
    const isSignedIn = this._appSessionObject.isSignedIn();
    // Signing in makes a new request due. Signing out does not, so whoever has just left is not
    // asked again as a visitor.
    if (isSignedIn !== this.isSignedIn) {
      // What was asked of one person is not asked of the next.
      this.isSignedIn = this.isDue = isSignedIn;
      this.untilShown = undefined;
      this.isplatformFeedbackVisible.set(false);
    }
    // Stands above the check of the page, so open forms count down on quiet pages too. Infinity
    // less one is still Infinity: without a disappearAfter they do not close by themselves.
    if (this.isplatformFeedbackVisible() && !this.isTouched && --this.untilClosed <= 0) {
      this.isplatformFeedbackVisible.set(false);
    }
    if (pathHas(...platFormFbNotShowArray)) return;
    if (this.isDue) void this.getPlatformRating();
    if (this.untilShown === undefined) return;
    this.untilShown -= 1;
    // While another dialog is open, untilShown goes on below zero and this is tested again at each
    // counted tick, so the forms follow within a second of its closing.
    if (this.untilShown > 0 || document.body.classList.contains('modal-open')) return;
    // Cleared before the event goes out, so one wait announces the forms once.
    this.untilShown = undefined;
    this._events.publish('IsPlateformFeedbackVisible', {
      showfeedback: true,
      platformfbFormData: this.waiting,
      prelogin: !this.isSignedIn,
    });
  }

  private async show(news: AppTopics['IsPlateformFeedbackVisible']): Promise<void> {
    const entries = news.platformfbFormData as RemainingFeedback[];
    // Only these entries become forms, while the time to close is taken from all entries in the
    // news.
    const asked = entries.filter(({ FeedbackType }) => FeedbackType === 'USER');
    if (!news.showfeedback || asked.length === 0) {
      this.isplatformFeedbackVisible.set(false);
      return;
    }
    const domainID = await this.domainID();
    const load = async (source: RemainingFeedback): Promise<PlatformForm> => {
      const form = this._feedbackFormService.getFormDetails(domainID, source.feedback_FromID);
      const questions = questionEntries(await firstValueFrom(form));
      return { source, questions, problem: null, isSending: false };
    };
    try {
      // If one form fails to load, none of the new ones is shown, and what was on the screen stays
      // as it was.
      const forms = await Promise.all(asked.map(load));
      // A form without questions is dropped; if none is left, the dialog stays closed.
      this.platFormFeedbackData.set(forms.filter(({ questions }) => questions.length > 0));
    } catch (error) {
      console.error(error);
      return;
    }
    // Each showing starts untouched and with its full time to close.
    this.isTouched = false;
    this.untilClosed = delays(entries).disappear;
    this.isplatformFeedbackVisible.set(this.platFormFeedbackData().length > 0);
  }

  /** Whoever begins to answer is left in peace. */
  touch(): void {
    this.isTouched = true;
  }

  async submitFeedback(form: PlatformForm): Promise<void> {
    const problem = missing(form.questions);
    // A problem is noted on the form and nothing is sent. Without one, isSending rises before the
    // first await.
    this.change(form, { problem, isSending: !problem });
    if (problem) return;
    const { source } = form;
    const submission = {
      feedBackID: source.feedback_FromID,
      managerFeedBackID: source.ManagerFeedBackID,
      domainID: await this.domainID(),
      moduleID: source.module_ID,
      moduleType: source.moduleType,
      ...answers(form.questions),
      feedbackType: source.FeedbackType,
      feedbackComment: '',
    };
    try {
      // A response that completes without a value would make firstValueFrom reject; the default
      // lets it count as sent.
      await firstValueFrom(this._feedbackFormService.postFormDetails(submission), {
        defaultValue: null,
      });
    } catch (error) {
      // The form stays in the list with its questions, so it can be sent again.
      this.change(form, { problem: 'ANSWERS_NOT_SENT', isSending: false });
      this._globalErrorHandler.logError(error, 'Feedback', 'app', 'submitFeedback');
      return;
    }
    // Compared by source, because change() has put a new object in the place of the form passed
    // in.
    this.platFormFeedbackData.update((forms) => forms.filter((each) => each.source !== source));
    if (this.platFormFeedbackData().length > 0) return;
    await wait(1500);
    this.isplatformFeedbackVisible.set(false);
  }

  /**
   * Puts a changed copy in the form's place and leaves the other forms as they are. If the form is
   * no longer in the list, nothing changes.
   */
  private change(form: PlatformForm, change: Partial<PlatformForm>): void {
    this.platFormFeedbackData.update((forms) =>
      forms.map((each) => (each.source === form.source ? { ...each, ...change } : each)),
    );
  }

  /** After a sign-out the organisation is loaded anew. */
  private domainID(): Promise<string> {
    return this._commonService.isAppInitialized();
  }
}
