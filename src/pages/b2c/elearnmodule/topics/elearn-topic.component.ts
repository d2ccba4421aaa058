import { Component, inject } from '@angular/core';
import { MultiTenancy } from '@/appservices';
import type { CourseRecord, TopicRecord } from '@/core/learning/courses/course-record';
import { TopicPagesModule, TopicsPage } from '@/pages/shared/lists/lists.module';

/** Where courses are found: the topics, one level at a time. */
@Component({
  selector: 'app-elearntopic',
  imports: [TopicPagesModule],
  templateUrl: '../../../shared/lists/topics-page.html',
  host: { class: 'elearn_page elearn_topic_page' },
})
export class ElearnTopicComponent extends TopicsPage<CourseRecord> {
  private readonly tenancy = inject(MultiTenancy);

  protected override shown(way: TopicRecord[]): void {
    super.shown(way);
    this.redirectToElearnModuleWithNoMenu();
  }

  /** Where courses are all that the organisation offers, and lie in one topic, nobody has to choose. */
  private redirectToElearnModuleWithNoMenu(): void {
    const [first] = this.now().rows;
    if (this.tenancy.isCompleteVersion !== 'no' || !first) return;
    const toCourse = ['elearn', ...this.area.wayTo(first, true)];
    // Going back must not lead here again.
    const extras = { replaceUrl: true };
    const { topicStructure } = this.tenancy;
    if (topicStructure === 'Single Topic Multiple Object') {
      this._base._navigation.navigate(toCourse.slice(0, 3), null, extras);
    } else if (topicStructure === 'Single Topic Single Object') {
      this._base._navigation.navigate(toCourse, null, extras);
    }
  }
}
