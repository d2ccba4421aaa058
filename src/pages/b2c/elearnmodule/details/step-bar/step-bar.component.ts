import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { StepBar } from './step-bar';

/** Above a course that a learning path has led to: how far along that path the learner is. */
@Component({
  selector: 'app-step-bar',
  imports: [DialogComponent, TranslatePipe],
  templateUrl: './step-bar.component.html',
  styleUrl: './step-bar.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepBarComponent {
  protected readonly bar = inject(StepBar);

  protected kind(type: string): string {
    const kinds: Record<string, string> = { ELEARNING: 'COURSE', ASSESSMENT: 'TEST', TMS: 'CLASS' };
    return kinds[type.toUpperCase()] ?? 'STEP';
  }
}
