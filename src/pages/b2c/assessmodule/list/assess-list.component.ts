import { Component } from '@angular/core';
import { TopicListPage, TopicPagesModule } from '@/pages/shared/lists/lists.module';
import type { AssessmentRow } from '../assessment-record';

/** The assessments of one topic. */
@Component({
  selector: 'app-assesslist',
  imports: [TopicPagesModule],
  templateUrl: '../../../shared/lists/topic-list-page.html',
})
export class AssessListComponent extends TopicListPage<AssessmentRow> {}
