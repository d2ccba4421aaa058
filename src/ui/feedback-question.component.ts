import { ChangeDetectionStrategy, Component, computed, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** A question of a feedback form, as the server sends it. */
export interface FeedbackQuestion {
  /** Of the question within its form; its options carry the same. */
  Ref_FQ_ID: number | string;
  /** The id that answers carry. */
  Ref_CQM_ID: number | string;
  Question: string;
  QuestionType: 'Objective' | 'Subjective';
  IsMandatory: boolean;
}

export interface RatingOption {
  Ref_FQ_ID: number | string;
  /** "RadioButton", "CheckBox", "Dropdown" or empty; any other shape is a row of icons. */
  RatingShape: string;
  RatingText: string;
  /** The answer; without one, the option's place in the list counts. */
  RatingValue?: number | string;
}

let count = 0;

/** One question with the control that its answer options ask for. */
@Component({
  selector: 'app-feedback-question',
  imports: [TranslatePipe],
  templateUrl: './feedback-question.component.html',
  styleUrl: './feedback-question.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackQuestionComponent {
  readonly question = input.required<FeedbackQuestion>();
  readonly options = input<RatingOption[]>([]);
  /** The chosen option's value; checked boxes are joined by commas. */
  readonly rating = model('');
  readonly textValue = model('');

  readonly id = `rating-question-${++count}`;
  readonly pointed = signal<number | null>(null);

  readonly shape = computed(() => this.options()[0]?.RatingShape || 'Dropdown');
  readonly choices = computed(() =>
    this.options().map(({ RatingText, RatingValue }, index) => ({
      text: RatingText,
      value: String(RatingValue ?? index + 1),
    })),
  );
  private readonly chosen = computed(() =>
    this.choices().findIndex(({ value }) => value === this.rating()),
  );

  /** Stars light up to the one chosen or pointed at, faces and thumbs one by one. */
  isLit(index: number): boolean {
    const last = this.pointed() ?? this.chosen();
    return ['Thumbs', 'Smiley'].includes(this.shape()) ? index === last : index <= last;
  }

  /** A mouth from sad to glad. */
  mouth(index: number): string {
    const mood = (index / Math.max(this.choices().length - 1, 1)) * 8 - 4;
    return `M8 ${15 - mood / 2}Q12 ${15 + mood} 16 ${15 - mood / 2}`;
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
