import { A11yModule } from '@angular/cdk/a11y';
import { Component, computed, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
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
    IconButtonComponent,
    IconComponent,
    QuizInstructionsComponent,
    QuizQuestionsComponent,
    QuizResultComponent,
    TranslatePipe,
  ],
  templateUrl: './quiz.component.html',
  styleUrl: './quiz.component.css',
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

  /** The question whether to leave; it goes when the time is up meanwhile. */
  protected readonly isLeaving = linkedSignal({
    source: this.run.stage,
    computation: () => false,
  });
  /** "3", or "4–6" where a page holds several questions. */
  protected readonly place = computed(() => {
    const { count, index, size } = this.run.pager();
    return size > 1 ? `${index + 1}–${Math.min(index + size, count)}` : `${index + 1}`;
  });
  /** Else there is only something to say, to wait for or to decide. */
  protected readonly hasPage = computed(() =>
    ['instructions', 'quiz', 'result'].includes(this.run.stage()),
  );
  /** Hours show when there are any. */
  protected readonly time = computed(() => this.clock.ticks().replace(/^00:/, ''));
  protected readonly isShort = computed(
    () => (this.clock.secondsLeft() ?? Infinity) <= (this.run.rapidFireQuestion() ? 5 : 60),
  );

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
