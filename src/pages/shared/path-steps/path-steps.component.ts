/*
 * Turns the state of a `PathSteps` instance into what the template needs: the path's end, style
 * classes and keys for texts. It keeps no state of its own, so the bar follows whatever the page
 * last loaded with `show`.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ServerDatePipe } from '@/core/language/server-date';
import { isExpired } from '@/core/learning/paths/path-end';
import { readDay } from '@/wire/answers';
import { DialogComponent } from '@/ui/dialog.component';
import { PathSteps } from './path-steps';
import type { PathStep } from './step-rules';

/** Above a step that a learning path has led to: how far along that path the learner is. */
@Component({
  selector: 'app-path-steps',
  imports: [DatePipe, DialogComponent, ServerDatePipe, TranslatePipe],
  templateUrl: './path-steps.component.html',
  styleUrl: './path-steps.component.css',
})
export class PathStepsComponent {
  /**
   * Not provided here: it has to be the page's own instance, or the bar would show a path that
   * nobody loads.
   */
  protected readonly bar = inject(PathSteps);
  protected readonly end = computed(() => readDay(this.bar.path()?.ExpiryDate));
  protected readonly hasEnded = computed(() => isExpired(this.bar.path()?.ExpiryDate));

  /** By which organisations' style sheets know a step's box. */
  protected readonly boxes: Record<PathStep['stepCSS'], string> = {
    completed_stages: 'completed_box',
    LPactive_stage: 'inprogress_box',
    '': 'notstarted_box',
  };

  protected kind(type: string): string {
    const kinds: Record<string, string> = { ELEARNING: 'COURSE', ASSESSMENT: 'TEST', TMS: 'CLASS' };
    // A kind without an entry, such as "SURVEY", becomes 'STEP'.
    return kinds[type.toUpperCase()] ?? 'STEP';
  }

  /** What the page's own step asks for. */
  protected condition({ LP_STEP, CONDITION }: PathStep): string {
    // `CONDITION` can be null. A course or a test then gets the milder wording: null on an
    // assessment gives 'ATTEMPTTHISASSESSMENT', "Passed" gives 'PASSTHISASSESSMENT'.
    const condition = CONDITION?.toUpperCase();
    switch (LP_STEP.toUpperCase()) {
      case 'ASSESSMENT':
        return condition === 'PASSED' ? 'PASSTHISASSESSMENT' : 'ATTEMPTTHISASSESSMENT';
      case 'TMS':
        return 'ATTENDTHISCLASS';
      default:
        return condition === 'COMPLETED' ? 'COMPLETETHISCOURSE' : 'ATLEASTSTARTTHECOURSE';
    }
  }
}
