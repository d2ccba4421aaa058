import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MultiTenancy } from '@/appservices';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { ListsModule, TopicsPage } from '@/pages/shared/lists/lists.module';
import { TourModule } from '@/pages/shared/tour/tour.module';
import { CarryOnComponent } from '../lists/carry-on.component';

/** Where courses are found: the topics, one level at a time. */
@Component({
  selector: 'app-elearntopic',
  imports: [CarryOnComponent, ListsModule, TourModule],
  templateUrl: './elearn-topic.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElearnTopicComponent extends TopicsPage<CourseRecord> {
  private readonly tenancy = inject(MultiTenancy);
  protected readonly tour = ['TOUR_TOPIC', 'TOUR_FILTER', 'TOUR_CONTINUE'];

  protected override shown(): void {
    super.shown();
    this.redirectToElearnModuleWithNoMenu();
  }

  /** Where courses are all that the organisation offers, and lie in one topic, nobody has to choose. */
  private redirectToElearnModuleWithNoMenu(): void {
    const [first] = this.now().rows;
    if (this.tenancy.isCompleteVersion !== 'no' || !first) return;
    const [topic, course] = [first.topicId, first.id].map((id) => this.encrypt(String(id)));
    const toList = ['elearn', 'courses', topic!];
    // Going back must not lead here again.
    const extras = { replaceUrl: true };
    const { topicStructure } = this.tenancy;
    if (topicStructure === 'Single Topic Multiple Object') {
      this._base._navigation.navigate(toList, null, extras);
    } else if (topicStructure === 'Single Topic Single Object') {
      this._base._navigation.navigate([...toList, 'details', course!], null, extras);
    }
  }
}
