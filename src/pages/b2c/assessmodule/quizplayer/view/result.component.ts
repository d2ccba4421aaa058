import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { QuizRun } from '../run/quiz-run';
import { QuizSubmission } from '../run/quiz-submission';

/** Whether the learner has passed. */
@Component({
  selector: 'app-quiz-result',
  imports: [MarkupComponent, TranslatePipe],
  template: `
    <div class="none">
      @switch (run.result()!.outcome) {
        @case ('passed') {
          <h3>{{ 'QUIZ_PASSED' | translate }}</h3>
        }
        @case ('failed') {
          <h3>{{ 'QUIZ_FAILED' | translate }}</h3>
        }
        @case ('review') {
          <h3>{{ 'QUIZ_IN_REVIEW' | translate }}</h3>
        }
        @case ('withheld') {
          <h3>{{ 'QUIZ_HANDED_IN' | translate }}</h3>
        }
      }
      @if (run.result()!.hasReport) {
        <p>
          {{
            'QUIZ_SCORE'
              | translate
                : { score: run.score().percentage, passingScore: run.config()!.passingScore }
          }}
        </p>
      }
      <app-markup [text]="run.result()!.feedback" />
      <button type="button" class="btn main" (click)="submission.submitOnClose()">
        {{ 'CLOSE' | translate }}
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuizResultComponent {
  protected readonly run = inject(QuizRun);
  protected readonly submission = inject(QuizSubmission);
}
