/*
 * Draws a numbered button for each listed question and reports which one was pressed, leaving the
 * move itself to the parent. The run supplies the questions, the configuration and the current
 * page; from these come the groups, the buttons that are open and the ones marked as current. The
 * parent can narrow the list to some questions, which then appear without category names.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { isSame } from '@/wire/answers';
import type { QuizQuestion } from '../quiz';
import { QuizRun } from '../run/quiz-run';

interface Entry {
  question: QuizQuestion;
  /**
   * The zero-based place in the whole quiz, not in the group or the narrowed list. It is what the
   * parent receives when the button is pressed.
   */
  index: number;
}

/** The questions by number, how each one stands, and the way there. */
@Component({
  selector: 'app-quiz-question-list',
  imports: [TranslatePipe],
  template: `
    @for (group of groups(); track group.name) {
      @if (group.name) {
        <h3 class="small quiet">{{ group.name }}</h3>
      }
      <ol>
        @for (entry of group.entries; track entry.question.id) {
          <li>
            <button
              type="button"
              [class.answered]="entry.question.answered"
              [class.marked]="entry.question.reviewRequired"
              [attr.aria-current]="isShown(entry.index) ? 'step' : null"
              [disabled]="!canGoTo(entry.index)"
              (click)="chosen.emit(entry.index)"
            >
              <span class="sr-only">{{ 'QUESTION' | translate }}</span>
              {{ entry.index + 1 }}
              @if (entry.question.answered) {
                <span class="sr-only">{{ 'ANSWERED' | translate }}</span>
              }
              @if (entry.question.reviewRequired) {
                <span class="sr-only">{{ 'MARKED' | translate }}</span>
              }
            </button>
          </li>
        }
      </ol>
    }
  `,
  styleUrl: './question-list.component.css',
})
export class QuizQuestionListComponent {
  private readonly run = inject(QuizRun);

  /** Some of them alone; all when left out. */
  readonly only = input<QuizQuestion[]>();
  readonly chosen = output<number>();

  /** By category where the assessment groups them and shows the names. */
  protected readonly groups = computed(() => {
    // An empty array still narrows, to nothing; only a missing input stands for the whole quiz.
    const only = this.only();
    const { categoryGrouping, categories, showCategory } = this.run.config()!;
    // Numbers are given before filtering, so they stay those of the quiz: if only the questions at
    // index 2 and 5 are wanted, their buttons read 3 and 6.
    const entries = this.run
      .questions()
      .map((question, index): Entry => ({ question, index }))
      .filter(({ question }) => !only || only.includes(question));
    // One group with an empty name, for which the template draws no heading.
    if (only || !categoryGrouping || !showCategory) return [{ name: '', entries }];
    // Groups follow the order of the configured categories, and those without a listed question
    // drop out.
    return categories
      .map(({ id, name }) => ({
        name,
        entries: entries.filter(({ question }) => isSame(question.categoryId, id)),
      }))
      .filter((group) => group.entries.length > 0);
  });

  protected canGoTo(index: number): boolean {
    // Where going back is not allowed, the first question of the current page is the limit: with
    // the page at index 4, index 3 is closed while 4 and later stay open. A recording that must be
    // heard closes them all.
    const { allowBack, canJump, mustListen, pager } = this.run;
    return canJump() && !mustListen() && (allowBack() || index >= pager().index);
  }

  protected isShown(index: number): boolean {
    // A page may hold several questions: one that starts at index 5 with size 5 covers 5 to 9, and
    // all of these count as current.
    const { index: first, size } = this.run.pager();
    return index >= first && index < first + size;
  }
}
