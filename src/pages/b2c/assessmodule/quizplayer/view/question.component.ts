import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '@/ui/icon.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { isSame } from '@/wire/answers';
import { kindOf, type QuizOption, type QuizQuestion, QuestionType } from '../quiz';
import { QuizRun } from '../run/quiz-run';
import { QuizSteps } from '../run/quiz-steps';
import { QuizAttachmentComponent } from './attachment.component';
import { QuizEssayComponent } from './essay.component';
import { QuizMatchingComponent } from './matching.component';
import { QuizMediaComponent } from './media.component';

/** One question and the place for its answer. */
@Component({
  selector: 'app-quiz-question',
  imports: [
    IconComponent,
    MarkupComponent,
    QuizAttachmentComponent,
    QuizEssayComponent,
    QuizMatchingComponent,
    QuizMediaComponent,
    TranslatePipe,
  ],
  templateUrl: './question.component.html',
  styleUrl: './question.component.css',
})
export class QuizQuestionComponent {
  private readonly run = inject(QuizRun);
  protected readonly steps = inject(QuizSteps);

  readonly question = input.required<QuizQuestion>();
  /** Where several questions stand on a page. */
  readonly heading = input('');

  protected readonly type = QuestionType;
  protected readonly id = computed(() => `question-${this.question().id}`);
  protected readonly kind = computed(() => kindOf(this.question()));
  protected readonly maxLength = computed(() => Number(this.question().Question_maxLength) || null);

  /** Its category and how hard it is, where the assessment shows them. */
  protected readonly tags = computed(() => {
    const { categories, showCategory, showComplexity } = this.run.config()!;
    const { categoryId, complexityId } = this.question();
    return categories.filter(({ id, categoryOrComplexity }) =>
      categoryOrComplexity === 'Category'
        ? showCategory && isSame(id, categoryId)
        : showComplexity && isSame(id, complexityId),
    );
  });

  /** Also when there is nothing to hear. */
  protected heard(): void {
    if (this.question().IsQAudioMandatory) this.steps.audioEnded(this.question());
  }

  protected textOf({ otherValue }: QuizOption): string {
    return typeof otherValue === 'string' ? otherValue : '';
  }

  /**
   * Where a choice leads on to the next question, the arrow keys only lead to the options; the space
   * bar chooses.
   */
  protected moveBetween(event: KeyboardEvent): void {
    const step = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 }[event.key];
    if (!step || !this.run.config()!.autoMove) return;
    event.preventDefault();
    const radio = event.target as HTMLInputElement;
    const radios = [
      ...radio.closest('section')!.querySelectorAll<HTMLInputElement>('[type=radio]'),
    ];
    radios.at((radios.indexOf(radio) + step) % radios.length)?.focus();
  }
}
