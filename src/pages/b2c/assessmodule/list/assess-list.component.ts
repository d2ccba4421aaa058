import { Component } from '@angular/core';
import { onAttemptsDelivered } from '@/core/learning/pending-attempts';
import { TopicListPage, TopicPagesModule } from '@/pages/shared/lists/lists.module';
import type { AssessmentRow } from '../assessment-record';

/** The assessments of one topic. */
@Component({
  selector: 'app-assesslist',
  imports: [TopicPagesModule],
  templateUrl: '../../../shared/lists/topic-list-page.html',
})
export class AssessListComponent extends TopicListPage<AssessmentRow> {
  constructor() {
    super();
    // Below a test's page the list waits, and is read when the learner comes back to it.
    onAttemptsDelivered(() => this.route.snapshot.firstChild || this.data.again());
  }
}
