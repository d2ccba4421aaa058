/*
 * Offers the rating options as one feedback question and emits the id of the chosen one. A choice
 * by pointer is emitted at once, while one by keyboard is only remembered until the learner
 * presses the button that appears with it. The choice isn't cleared after sending, so the same
 * button can send it again.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { GivenOption } from '@/core/learning/feedback/ratings';
import { FeedbackQuestionComponent } from '@/ui/feedback-question.component';

/** The stars, faces or thumbs that can be given. */
@Component({
  selector: 'app-give-rating',
  imports: [FeedbackQuestionComponent, TranslatePipe],
  template: `
    <app-feedback-question
      [question]="question"
      [options]="choices()"
      [isAsked]="isAsked()"
      [rating]="choice()"
      (ratingChange)="choose($event)"
      (pointerdown)="notice(true)"
      (keydown)="notice(false)"
    />
    @if (choice()) {
      <button type="button" class="btn main" [disabled]="busy()" (click)="given.emit(choice())">
        {{ (busy() ? 'SENDING' : 'SEND_RATING') | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: end;
      gap: var(--gap-s) var(--gap);
    }
  `,
})
export class GiveRatingComponent {
  private readonly translate = inject(TranslateService);

  /** From the lowest up. */
  readonly options = input.required<readonly GivenOption[]>();
  readonly isAsked = input(false);
  readonly busy = input(false);
  /** An option's id. */
  readonly given = output<string>();

  protected readonly choice = signal('');
  /** Arrow keys pass over the lower ratings, so only a press sends at once. */
  private byPointer = false;

  /**
   * Translated once, when the component is made, so a later change of language doesn't reach this
   * text.
   */
  protected readonly question = {
    Ref_FQ_ID: 0,
    Ref_CQM_ID: 0,
    Question: this.translate.instant('RATE_IT') as string,
    QuestionType: 'Objective' as const,
    IsMandatory: true,
  };
  /**
   * The label goes by the place in the list and not by the id: the second of five options reads as
   * 2 of 5. So `options` has to come in rising order. A missing or empty shape becomes `Star`.
   */
  protected readonly choices = computed(() =>
    this.options().map(({ OptionID, RatingIconCode, RatingShape }, at, { length }) => ({
      Ref_FQ_ID: 0,
      RatingShape: RatingShape || 'Star',
      RatingText: this.translate.instant('RATING_OF', { value: at + 1, all: length }) as string,
      RatingValue: OptionID,
      RatingIconCode,
    })),
  );

  /** Gives nothing back: `false` would take every key from the browser. */
  protected notice(byPointer: boolean): void {
    this.byPointer = byPointer;
  }

  /**
   * Relies on `notice` having run before, as the pointerdown or keydown precedes the change it
   * causes. A click made by script brings neither, so it counts like the last input, or as
   * keyboard at the start.
   */
  protected choose(option: string): void {
    this.choice.set(option);
    if (this.byPointer) this.given.emit(option);
  }
}
