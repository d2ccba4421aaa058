import { CdkDrag, CdkDropList, CdkDropListGroup } from '@angular/cdk/drag-drop';
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Id } from '@/core/learning/courses/course-record';
import { focusNext } from '@/ui/focus-next';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import type { QuizOption, QuizQuestion } from '../quiz';
import { QuizSteps } from '../run/quiz-steps';
import { boardOf, leftBehind } from './matching-board';
import { QuizMediaComponent } from './media.component';

/**
 * Options to be laid on targets: by dragging, or by pressing first the option and then the place for
 * it, which also works by keyboard and with one finger.
 */
@Component({
  selector: 'app-quiz-matching',
  imports: [
    CdkDrag,
    CdkDropList,
    CdkDropListGroup,
    IconButtonComponent,
    MarkupComponent,
    QuizMediaComponent,
    TranslatePipe,
  ],
  templateUrl: './matching.component.html',
  styleUrl: './matching.component.css',
  host: { class: 'stack' },
})
export class QuizMatchingComponent {
  /** A button that was pressed is gone. */
  private readonly focus = focusNext();
  private readonly steps = inject(QuizSteps);

  readonly question = input.required<QuizQuestion>();
  protected readonly board = computed(() => boardOf(this.question()));
  /** The option that waits for its place. */
  protected readonly heldId = signal<Id | null>(null);
  /** A finger that scrolls the page drags nothing. */
  protected readonly dragDelay = { touch: 150, mouse: 0 };

  protected pick({ id }: QuizOption): void {
    this.heldId.update((held) => (held === id ? null : id));
  }

  /** Lays the option that waits; the next one is then at hand. */
  protected place(target: QuizOption): void {
    this.lay(this.heldId()!, target.id);
    this.focus(this.board().pool.length > 0 ? '.pool button' : '.placed button');
  }

  protected takeBack(target: QuizOption, option: QuizOption): void {
    this.steps.removeDropedValue(this.question(), target.id, option.id);
    this.focus(`[data-option="${option.id}"]`);
  }

  /** Null stands for the options that have no place yet. */
  protected drop(option: QuizOption, from: QuizOption | null, to: QuizOption | null): void {
    if (from === to) return;
    if (from) this.remove(from.id, option.id);
    if (to) this.lay(option.id, to.id);
  }

  private lay(optionId: Id, targetId: Id): void {
    this.heldId.set(null);
    for (const other of leftBehind(this.board(), optionId)) this.remove(other, optionId);
    this.steps.assignDropedValue(this.question(), targetId, optionId);
  }

  private remove(targetId: Id, optionId: Id): void {
    this.steps.removeDropedValue(this.question(), targetId, optionId);
  }
}
