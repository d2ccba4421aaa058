/*
 * Shows what a learner reads before the quiz and the button that begins it. Instructions that are
 * empty or only blanks give way to a sentence with the number of questions and the passing score,
 * and a second line depends on whether the run can be resumed. Pressing the button passes control
 * to the start service, whose own flag keeps the button disabled while the quiz is beginning.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
// Comes with this view, so that the text and the button below it show at once.
import '@/ui/markup/clean-markup';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { QuizRun } from '../run/quiz-run';
import { QuizStart } from '../run/quiz-start';

/** What the learner should know before their time begins. */
@Component({
  selector: 'app-quiz-instructions',
  imports: [MarkupComponent, TranslatePipe],
  template: `
    <div class="card stack">
      @if (run.instructions().trim()) {
        <app-markup [text]="run.instructions()" />
      } @else {
        <p>
          {{
            'QUIZ_FACTS'
              | translate
                : { count: run.questions().length, passingScore: run.config()!.passingScore }
          }}
        </p>
      }
      <p class="quiet">
        {{ (run.canResume() ? 'QUIZ_IF_CLOSED_SAVED' : 'QUIZ_IF_CLOSED') | translate }}
      </p>
      <button
        type="button"
        class="btn main"
        [disabled]="start.isBeginning()"
        (click)="start.instructionRead()"
      >
        {{ 'QUIZ_BEGIN' | translate }}
      </button>
    </div>
  `,
  styles: `
    .card {
      max-width: 640px;
      margin: var(--gap-xl) auto;
      padding: var(--gap-l);
      justify-items: start;
    }
    .btn {
      min-width: 160px;
    }
    @media (width < 600px) {
      .card {
        margin: var(--gap);
      }
      .btn {
        width: 100%;
      }
    }
  `,
})
export class QuizInstructionsComponent {
  /**
   * The configuration is read without a check when there are no instructions, so it must be loaded
   * before this view appears.
   */
  protected readonly run = inject(QuizRun);
  protected readonly start = inject(QuizStart);
}
