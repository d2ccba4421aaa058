import { A11yModule } from '@angular/cdk/a11y';
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { QuizClock } from './run/quiz-clock';
import { QuizRun, type QuizRequest } from './run/quiz-run';
import { QuizSaver } from './run/quiz-saver';
import { quizServices } from './run/quiz-services';
import { QuizStart } from './run/quiz-start';
import { QuizSubmission } from './run/quiz-submission';
import { QuizWindow } from './run/quiz-window';
import { QuizInstructionsComponent } from './view/instructions.component';
import { QuizQuestionsComponent } from './view/questions.component';
import { QuizResultComponent } from './view/result.component';

/** The quiz player: a dialog over the whole page, for one run of one quiz. */
@Component({
  selector: 'app-quiz',
  imports: [
    A11yModule,
    DialogComponent,
    QuizInstructionsComponent,
    QuizQuestionsComponent,
    QuizResultComponent,
    TranslatePipe,
  ],
  templateUrl: './quiz.component.html',
  styleUrl: './quiz.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: quizServices,
})
export class QuizComponent implements OnInit {
  protected readonly clock = inject(QuizClock);
  protected readonly run = inject(QuizRun);
  protected readonly saver = inject(QuizSaver);
  protected readonly start = inject(QuizStart);
  protected readonly submission = inject(QuizSubmission);

  constructor() {
    inject(QuizWindow);
  }

  readonly request = input.required<QuizRequest>();
  readonly ended = outputFromObservable(this.submission.ended);

  protected readonly isLeaving = signal(false);

  ngOnInit(): void {
    this.run.request.set(this.request());
    void this.start.start();
  }

  /** Closing in the middle of a quiz hands it in, so it asks first. */
  protected close(): void {
    if (this.run.stage() === 'quiz') this.isLeaving.set(true);
    else void this.submission.submitOnClose();
  }

  protected handInAndClose(): void {
    this.isLeaving.set(false);
    void this.submission.submitOnClose();
  }
}
