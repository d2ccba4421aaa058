import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { type QuizQuestion, QuestionType } from '../quiz';
import { QuizSteps } from '../run/quiz-steps';

/** One question and the place for its answer. */
@Component({
  selector: 'app-quiz-question',
  imports: [MarkupComponent],
  template: `
    <fieldset class="card stack">
      <legend><app-markup [text]="question().name" /></legend>
      @for (option of question().options; track option.id) {
        @switch (question().questionTypeId) {
          @case (type.single) {
            <label class="row tick">
              <input
                type="radio"
                [name]="'question-' + question().id"
                [checked]="option.selected"
                (change)="steps.onSelect(question(), option.id)"
              />
              <app-markup [text]="option.name" />
            </label>
          }
          @case (type.multiple) {
            <label class="row tick">
              <input
                #box
                type="checkbox"
                [checked]="option.selected"
                (change)="steps.onSelect(question(), option.id, box.checked)"
              />
              <app-markup [text]="option.name" />
            </label>
          }
          @case (type.typed) {
            <label class="field">
              <app-markup [text]="option.name" />
              <input
                #text
                type="text"
                autocomplete="off"
                [value]="option.otherValue ?? ''"
                (input)="steps.onSelect(question(), option.id, text.value)"
              />
            </label>
          }
        }
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      margin: 0;
      padding: var(--gap-l);
    }
    legend {
      float: inline-start;
      font-size: var(--text-l);
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QuizQuestionComponent {
  protected readonly steps = inject(QuizSteps);
  readonly question = input.required<QuizQuestion>();
  protected readonly type = QuestionType;
}
