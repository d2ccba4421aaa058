/*
 * Shows the topics of assessments with the shared topics page and its template. All it adds is the
 * `chosen` hook, which writes a log entry through the inherited `area`; the method it calls does
 * nothing beyond that.
 */
import { Component } from '@angular/core';
import { TopicPagesModule, TopicsPage } from '@/pages/shared/lists/lists.module';
import type { AssessmentRow } from '../assessment-record';

/** Where assessments are found: the topics, one level at a time. */
@Component({
  selector: 'app-assesstopic',
  imports: [TopicPagesModule],
  templateUrl: '../../../shared/lists/topics-page.html',
})
export class AssessTopicComponent extends TopicsPage<AssessmentRow> {
  protected override chosen(): void {
    this.redirectToAssessList();
  }

  private redirectToAssessList(): void {
    this.area.log({
      section: 'ASSESSTOPIC',
      action: 'ASSESSTOPICCLICKED',
      message: 'NAVIGATEBUTTONCLICKED',
    });
  }
}
