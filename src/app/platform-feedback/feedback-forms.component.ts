/*
 * Displays the feedback forms without keeping any state in its class: it is handed the whole
 * PlatformFeedback and works on that object's signals and methods.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { FeedbackQuestionComponent } from '@/ui/feedback-question.component';
import type { PlatformFeedback } from './platform-feedback';

/** The questions about the app. They load when somebody is asked. */
@Component({
  selector: 'app-feedback-forms',
  imports: [DialogComponent, FeedbackQuestionComponent, TranslatePipe],
  templateUrl: './feedback-forms.component.html',
  styles: `
    form {
      display: grid;
      gap: var(--gap-l);
    }

    form + form {
      margin-block-start: var(--gap-l);
      padding-block-start: var(--gap-l);
      border-block-start: 1px solid var(--line);
    }

    .btn {
      justify-self: end;
    }
  `,
})
export class FeedbackFormsComponent {
  /**
   * The parent passes itself. Its class is imported as a type only, which leaves no circular
   * import at run time, since the parent's file refers to this component in turn.
   */
  readonly feedback = input.required<PlatformFeedback>();
}
