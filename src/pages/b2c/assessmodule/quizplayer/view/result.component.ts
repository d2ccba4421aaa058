/*
 * Presents the outcome of a finished quiz with its score, time and category results, and gives
 * access to the review and the certificate. Nearly everything is derived from the run, whose
 * result decides the heading and the picture. A release date that still lies ahead overrides the
 * heading. The review is only shown or hidden here, while the certificate is requested from its
 * own service with data of the quiz.
 */
import { formatDate } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { _, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { webTag } from '@/core/language/language-tag';
import { Certificates } from '@/core/learning/certificates';
import { activityLog } from '@/logging/activity-log';
import { focusNext } from '@/ui/focus-next';
import { IconComponent } from '@/ui/icon.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { isSubjective } from '../quiz';
import { QuizClock } from '../run/quiz-clock';
import { QuizRun } from '../run/quiz-run';
import { QuizSubmission } from '../run/quiz-submission';
import { categoryScores, type QuizResult } from '../run/score';
import { secTOhhmmss } from '@/wire/times';
import { QuizReviewComponent } from './review.component';

/**
 * The record type makes the compiler ask for a heading, and below for a picture, whenever a new
 * outcome is added.
 */
const headings: Record<QuizResult['outcome'], string> = {
  passed: _('QUIZ_PASSED'),
  failed: _('QUIZ_FAILED'),
  review: _('QUIZ_IN_REVIEW'),
  withheld: _('QUIZ_HANDED_IN'),
};

/** Organisations may lay their own over these. */
const pictures: Record<QuizResult['outcome'], string> = {
  passed: 'pass.png',
  failed: 'fail.png',
  review: 'Under-Review.jpg',
  withheld: 'Noresult.jpg',
};

/** Whether the learner has passed, by how much, and what comes next. */
@Component({
  selector: 'app-quiz-result',
  imports: [IconComponent, MarkupComponent, QuizReviewComponent, TranslatePipe],
  templateUrl: './result.component.html',
  styleUrl: './result.component.css',
})
export class QuizResultComponent {
  private readonly log = activityLog({ type: 'ASSESS' });
  private readonly translate = inject(TranslateService);
  protected readonly run = inject(QuizRun);
  protected readonly submission = inject(QuizSubmission);

  /**
   * Asserted to be there, so this view may only be shown once the run has a result.
   */
  protected readonly result = computed(() => this.run.result()!);
  /**
   * While a release date is pending, even a passed or failed quiz is headed as merely handed in.
   */
  protected readonly heading = computed(() =>
    this.releaseDate() ? headings.withheld : headings[this.result().outcome],
  );
  protected readonly picture = computed(
    () => `./assets/app/media/img/${pictures[this.result().outcome]}`,
  );
  /** The learner may know; the answers would tell it, too. */
  protected readonly isDecided = computed(() =>
    ['passed', 'failed'].includes(this.result().outcome),
  );
  /** Enough marks in all, and too few in one subject. */
  protected readonly isPartWeak = computed(
    () =>
      this.result().outcome === 'failed' &&
      this.run.score().percentage >= this.run.config()!.passingScore,
  );
  /**
   * Taken once, when the view is created. An hour of zero is cut off: "00:12:30" becomes "12:30",
   * while "01:12:30" stays whole.
   */
  protected readonly time = secTOhhmmss(inject(QuizClock).used).replace(/^00:/, '');
  /**
   * Subjective questions are left out of this count.
   */
  protected readonly scoredCount = computed(
    () => this.run.questions().filter((question) => !isSubjective(question)).length,
  );
  /**
   * Stays empty unless the configuration asks for category cut-offs, so the scores are not worked
   * out in vain.
   */
  protected readonly categories = computed(() =>
    this.run.config()!.showCategoryCutOff ? categoryScores(this.run.quiz()!) : [],
  );
  /** When an organisation lets everybody know at once. */
  protected readonly releaseDate = computed(() => {
    const { displayResultType, resultDateAndTime } = this.run.config()!;
    // A missing or malformed value can give an invalid date, whose time is NaN.
    const date = new Date(resultDateAndTime);
    // Written as a negated comparison on purpose: NaN is not greater than now, so an invalid date
    // ends here with an empty text. Turned round to "less than or equal", it would get through,
    // and the formatter would throw a RangeError.
    if (displayResultType !== 'Delayed' || !(date.getTime() > Date.now())) return '';
    // Without the const assertion both styles would widen to plain strings, which the formatter's
    // option type refuses.
    const style = { dateStyle: 'long', timeStyle: 'short' } as const;
    // English stands in until a language has been set.
    const language = webTag(this.translate.getCurrentLang() ?? 'en');
    return new Intl.DateTimeFormat(language, style).format(date);
  });
  protected readonly showReview = signal(false);
  protected readonly certificates = inject(Certificates);

  constructor() {
    focusNext()('h3');
  }

  protected showCertificate(): void {
    const { id, name } = this.run.quiz()!;
    // The date sent is the day on which the certificate is opened. Its pattern and locale are
    // fixed, so it stays day first whatever language the learner uses.
    void this.certificates.show({
      ModuleType: 'AMS',
      ModuleName: name,
      ModuleDate: formatDate(new Date(), 'dd/MM/yyyy', 'en-US'),
      ModuleScore: this.run.score().percentage,
      ModuleID: id,
    });
  }

  protected viewReview(): void {
    // Each press turns the review on or off, and the log entry below is written in both cases.
    this.showReview.update((isShown) => !isShown);
    this.log({
      section: 'QUIZ',
      action: 'ASSESSLISTCLICKED',
      message: 'VIEWREVIEWCLICKED',
      alert: 'VIEWREVIEWCLICKED',
    });
  }
}
