import { Component } from '@angular/core';
import { onAttemptsDelivered } from '@/core/learning/pending-attempts';
import { TopicPagesModule, TopicsPage } from '@/pages/shared/lists/lists.module';
import type { AssessmentRow } from '../assessment-record';

/** Where assessments are found: the topics, one level at a time. */
@Component({
  selector: 'app-assesstopic',
  imports: [TopicPagesModule],
  templateUrl: '../../../shared/lists/topics-page.html',
})
export class AssessTopicComponent extends TopicsPage<AssessmentRow> {
  constructor() {
    super();
    onAttemptsDelivered(() => this.route.snapshot.firstChild || this.data.again());
  }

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
