import {
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { IconComponent } from '@/ui/icon.component';
import { closesOnBack } from '@/ui/layers';
import { QuizRun } from '../run/quiz-run';
import { QuizSteps } from '../run/quiz-steps';
import { QuizSubmission } from '../run/quiz-submission';
import { QuizQuestionListComponent } from './question-list.component';
import { QuizQuestionComponent } from './question.component';

/** The page of questions that is shown, the ways to the others, and the end of the test. */
@Component({
  selector: 'app-quiz-questions',
  imports: [
    DialogComponent,
    IconComponent,
    QuizQuestionComponent,
    QuizQuestionListComponent,
    TranslatePipe,
  ],
  templateUrl: './questions.component.html',
  styleUrl: './questions.component.css',
})
export class QuizQuestionsComponent {
  protected readonly run = inject(QuizRun);
  protected readonly steps = inject(QuizSteps);
  protected readonly submission = inject(QuizSubmission);

  protected readonly canGoBack = computed(() => this.run.allowBack() && this.run.pager().index > 0);
  protected readonly isLast = computed(() => this.run.nextIndex() >= this.run.pager().count);
  protected readonly hasList = computed(() => {
    const { canJump, config, pager } = this.run;
    return canJump() && config()!.showPager !== false && pager().count > pager().size;
  });
  protected readonly isListShown = signal(false);
  protected readonly isAsking = signal(false);
  protected readonly answeredCount = computed(
    () => this.run.questions().length - this.run.notAnswered().length,
  );
  protected readonly marked = computed(() =>
    this.run.questions().filter(({ reviewRequired }) => reviewRequired),
  );
  private readonly place = computed(() => this.run.pager().index);
  private readonly scroll = viewChild.required<ElementRef<HTMLElement>>('scroll');

  constructor() {
    closesOnBack(this.isListShown, { close: () => this.isListShown.set(false) });
    // A new page begins at its top, also for those who hear it.
    afterRenderEffect(() => {
      this.place();
      const scroll = this.scroll().nativeElement;
      scroll.querySelector<HTMLElement>('h3')?.focus({ preventScroll: true });
      scroll.scrollTop = 0;
      // In a low window the whole test scrolls.
      scroll.scrollIntoView({ block: 'start' });
    });
  }

  protected goTo(index: number): void {
    this.isListShown.set(false);
    this.isAsking.set(false);
    this.steps.returnToQuestionNo(index);
  }

  /** Where there is no way back, the second half of a double click must not skip a question. */
  protected next({ detail }: MouseEvent): void {
    if (detail < 2 || this.run.allowBack()) this.steps.goTo(this.run.nextIndex());
  }

  /** Nobody hands in by a press too many: the button stands where "Next" was. */
  protected handIn(): void {
    this.steps.continueTosubmit();
    this.isAsking.set(true);
  }
}
