import { Component, computed, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ControlDirective, FieldComponent } from './field.component';
import { isLit, RatingIconComponent } from './rating-icon.component';

/** A question of a feedback form, as the server sends it. */
export interface FeedbackQuestion {
  /** Of the question within its form; its options carry the same. */
  Ref_FQ_ID: number | string;
  /** The id that answers carry. */
  Ref_CQM_ID: number | string;
  Question: string;
  QuestionType: 'Objective' | 'Subjective';
  IsMandatory: boolean;
  /** The heading that it stands under with its neighbours. */
  Feedback_CategoryName?: string | null;
  /** "Trainer", "Venue" or another. */
  Feedback_CategoryType?: string | null;
}

export interface RatingOption {
  Ref_FQ_ID: number | string;
  /** "RadioButton", "CheckBox", "Dropdown" or empty; any other shape is a row of icons. */
  RatingShape: string;
  RatingText: string;
  /** The answer; without one, the option's place in the list counts. */
  RatingValue?: number | string;
  /** Markup of the option's own icon. */
  RatingIconCode?: string | null;
}

let count = 0;

/** One question with the control that its answer options ask for. */
@Component({
  selector: 'app-feedback-question',
  imports: [ControlDirective, FieldComponent, RatingIconComponent, TranslatePipe],
  templateUrl: './feedback-question.component.html',
  styleUrl: './feedback-question.component.css',
})
export class FeedbackQuestionComponent {
  readonly question = input.required<FeedbackQuestion>();
  readonly options = input<RatingOption[]>([]);
  /** What stands around the icons asks already, so that only screen readers need the question. */
  readonly isAsked = input(false);
  /** The chosen option's value; checked boxes are joined by commas. */
  readonly rating = model('');
  readonly textValue = model('');
  /** What the answer lacks: a translation key or a finished text. */
  readonly mistake = input('');

  readonly id = `rating-question-${++count}`;
  readonly pointed = signal<number | null>(null);

  readonly shape = computed(() => this.options()[0]?.RatingShape || 'Dropdown');
  readonly choices = computed(() =>
    this.options().map(({ RatingText, RatingValue, RatingIconCode }, index) => ({
      text: RatingText,
      icon: RatingIconCode,
      value: String(RatingValue ?? index + 1),
    })),
  );
  private readonly chosen = computed(() =>
    this.choices().findIndex(({ value }) => value === this.rating()),
  );

  isLit(index: number): boolean {
    return isLit(this.shape(), index, this.pointed() ?? this.chosen());
  }

  check(value: string, checked: boolean): void {
    const values = new Set(this.rating().split(',').filter(Boolean));
    if (checked) values.add(value);
    else values.delete(value);
    this.rating.set([...values].join(','));
  }

  isChecked(value: string): boolean {
    return this.rating().split(',').includes(value);
  }
}
