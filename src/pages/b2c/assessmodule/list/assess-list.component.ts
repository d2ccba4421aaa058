import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ListsModule, TopicListPage } from '@/pages/shared/lists/lists.module';
import type { AssessmentRow } from '../assessment-record';
import { AssessCardComponent } from './assess-card.component';

/** The assessments of one topic. */
@Component({
  selector: 'app-assesslist',
  imports: [AssessCardComponent, ListsModule],
  templateUrl: './assess-list.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssessListComponent extends TopicListPage<AssessmentRow> {}
