import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { type QuizQuestion, QuestionType } from '../quiz';
import { QuizSteps } from '../run/quiz-steps';

/** One question and the place for its answer. */
@Component({
  selector: 'app-quiz-question',
  template: `
    <fieldset class="card stack">
      <legend [innerHTML]="question().name"></legend>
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
              <span [innerHTML]="option.name"></span>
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
              <span [innerHTML]="option.name"></span>
            </label>
          }
          @case (type.typed) {
            <label class="field">
              <span [innerHTML]="option.name"></span>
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
