import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ListsModule, TopicsPage } from '@/pages/shared/lists/lists.module';
import type { AssessmentRow } from '../assessment-record';
import { NextDueComponent } from '../lists/next-due.component';

/** Where assessments are found: the topics, one level at a time. */
@Component({
  selector: 'app-assesstopic',
  imports: [ListsModule, NextDueComponent],
  templateUrl: './assess-topic.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssessTopicComponent extends TopicsPage<AssessmentRow> {
  protected redirectToAssessList(): void {
    this.area.log({
      section: 'ASSESSTOPIC',
      action: 'ASSESSTOPICCLICKED',
      message: 'NAVIGATEBUTTONCLICKED',
    });
  }
}
