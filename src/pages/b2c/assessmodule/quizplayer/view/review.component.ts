/*
 * Lists a quiz run's questions with the learner's answers beside the right ones, narrowed to one
 * category once an id is picked. `reviewed` turns each question into a row; the category id feeds
 * the rows, and whenever the rows change the number on show falls back to one piece.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '@/ui/icon.component';
import { ListEndDirective } from '@/ui/list-end.directive';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { QuizRun } from '../run/quiz-run';
import { QuizAttachmentComponent } from './attachment.component';
import { QuizMediaComponent } from './media.component';
import { reviewed } from './reviewed';

const piece = 20;

/** The learner's answers beside the right ones. */
@Component({
  selector: 'app-quiz-review',
  imports: [
    IconComponent,
    ListEndDirective,
    MarkupComponent,
    QuizAttachmentComponent,
    QuizMediaComponent,
    TranslatePipe,
  ],
  templateUrl: './review.component.html',
  styleUrl: './review.component.css',
  host: { class: 'stack' },
})
export class QuizReviewComponent {
  private readonly run = inject(QuizRun);

  /** Empty for all. */
  protected readonly categoryId = signal('');
  protected readonly categories = computed(() => {
    // The run's configuration must be there before this is read, as the `!` has no fallback.
    const { categories, categoryGrouping } = this.run.config()!;
    return categoryGrouping
      ? categories.filter(({ categoryOrComplexity }) => categoryOrComplexity === 'Category')
      : [];
  });
  /**
   * Numbers are given before the filter, so the seventh question keeps its 7 even when it comes
   * first in its category.
   */
  protected readonly rows = computed(() =>
    this.run
      .questions()
      .map((question, index) => reviewed(question, index + 1))
      .filter(
        ({ question }) => !this.categoryId() || String(question.categoryId) === this.categoryId(),
      ),
  );
  /** A long test shows piece by piece. */
  protected readonly count = linkedSignal({ source: this.rows, computation: () => piece });

  protected showMore(): void {
    // With 45 rows the count goes 20, 40, 60 and then stays.
    if (this.count() < this.rows().length) this.count.update((count) => count + piece);
  }
}
