import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { QuizRun } from '../run/quiz-run';
import { QuizSteps } from '../run/quiz-steps';
import { QuizSubmission } from '../run/quiz-submission';
import { QuizQuestionComponent } from './question.component';

/** The page of questions that is shown, and the way to the next one. */
@Component({
  selector: 'app-quiz-questions',
  imports: [QuizQuestionComponent, TranslatePipe],
  template: `
    <div class="questions stack">
      @for (question of run.filteredQuestions(); track question.id) {
        <app-quiz-question [question]="question" />
      }
    </div>
    <footer class="row">
      @if (run.allowBack() && run.pager().index > 0) {
        <button type="button" class="btn" (click)="steps.goTo(run.previousIndex())">
          {{ 'PREVIOUS' | translate }}
        </button>
      }
      <span class="quiet">
        {{ 'QUESTION_OF' | translate: { number: run.pager().index + 1, count: run.pager().count } }}
      </span>
      @if (isLast()) {
        <button type="button" class="btn main" (click)="submission.onSubmit()">
          {{ 'QUIZ_HAND_IN' | translate }}
        </button>
      } @else {
        <button type="button" class="btn main" (click)="steps.goTo(run.nextIndex())">
          {{ 'NEXT' | translate }}
        </button>
      }
    </footer>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-rows: minmax(0, 1fr) auto;
    }
    .questions {
      overflow: auto;
      align-content: start;
      justify-self: center;
      width: min(100%, 760px);
      padding: var(--gap-l) var(--gap);
    }
    footer {
      justify-content: space-between;
      padding: var(--gap-s) var(--gap);
      background: var(--card);
      border-block-start: 1px solid var(--line);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuizQuestionsComponent {
  protected readonly run = inject(QuizRun);
  protected readonly steps = inject(QuizSteps);
  protected readonly submission = inject(QuizSubmission);
  protected readonly isLast = computed(() => this.run.nextIndex() >= this.run.pager().count);
}
