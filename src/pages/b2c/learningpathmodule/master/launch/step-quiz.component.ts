/*
 * Wraps the quiz player for one assessment step and reports closed only when the player's submit
 * event carries 'finalclose'; its other values pass without effect.
 */
import { type AfterViewInit, Component, input, output, viewChild } from '@angular/core';
import { QuizPlayerComponent } from '@/pages/b2c/assessmodule/quizplayer/quizplayer.module';
import type { StepDetails } from '../../rules/path-records';

/** A step that is an assessment: the quiz opens over the page at once. */
@Component({
  selector: 'app-step-quiz',
  imports: [QuizPlayerComponent],
  template: `
    <app-assessment-quizplayer
      [assignmentID]="step().AssignmentID ?? 0"
      (onAssessFormSubmit)="$event === 'finalclose' && closed.emit()"
    />
  `,
})
export class StepQuizComponent implements AfterViewInit {
  readonly step = input.required<StepDetails>();
  readonly closed = output();
  private readonly player = viewChild.required(QuizPlayerComponent);

  /**
   * The player exists only once the view is built. Its ids are assigned directly, both from
   * ModuleID, and must be there before loading starts.
   */
  ngAfterViewInit(): void {
    const player = this.player();
    player.assessmentID = player.courseID = this.step().ModuleID;
    player.loadAssessmentDataAndInitialize();
  }
}
