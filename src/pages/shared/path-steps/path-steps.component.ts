import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { readDate, ServerDatePipe } from '@/core/language/server-date';
import { DialogComponent } from '@/ui/dialog.component';
import { PathSteps } from './path-steps';
import type { PathStep } from './step-rules';

/** Above a step that a learning path has led to: how far along that path the learner is. */
@Component({
  selector: 'app-path-steps',
  imports: [DatePipe, DialogComponent, ServerDatePipe, TranslatePipe],
  templateUrl: './path-steps.component.html',
  styleUrl: './path-steps.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PathStepsComponent {
  protected readonly bar = inject(PathSteps);
  /** Paths without an end have one in 1900. */
  protected readonly end = computed(() => {
    const day = readDate(this.bar.path()?.ExpiryDate);
    return day && day.getFullYear() > 1900 ? day : null;
  });

  protected kind(type: string): string {
    const kinds: Record<string, string> = { ELEARNING: 'COURSE', ASSESSMENT: 'TEST', TMS: 'CLASS' };
    return kinds[type.toUpperCase()] ?? 'STEP';
  }

  /** What the page's own step asks for. */
  protected condition({ LP_STEP, CONDITION }: PathStep): string {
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
