import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { ListsModule, TopicListPage } from '@/pages/shared/lists/lists.module';
import { CarryOnComponent } from '../lists/carry-on.component';
import { CourseCardComponent } from './course-card.component';

/** The courses of one topic. */
@Component({
  selector: 'app-elearncourses',
  imports: [CarryOnComponent, CourseCardComponent, ListsModule],
  templateUrl: './elearn-courses.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElearnCoursesComponent extends TopicListPage<CourseRecord> {}
