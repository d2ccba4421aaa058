import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { QuizRun } from '../run/quiz-run';
import { QuizStart } from '../run/quiz-start';

/** What the learner should know before their time begins. */
@Component({
  selector: 'app-quiz-instructions',
  imports: [MarkupComponent, TranslatePipe],
  template: `
    <div class="stack">
      <app-markup [text]="run.instructions()" />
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
    .stack {
      max-width: 720px;
      margin: 0 auto;
      padding: var(--gap-l) var(--gap);
      justify-items: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuizInstructionsComponent {
  protected readonly run = inject(QuizRun);
  protected readonly start = inject(QuizStart);
}
