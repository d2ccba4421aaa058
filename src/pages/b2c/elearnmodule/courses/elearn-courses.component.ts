import { Component } from '@angular/core';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { TopicListPage, TopicPagesModule } from '@/pages/shared/lists/lists.module';

/** The courses of one topic. */
@Component({
  selector: 'app-elearncourses',
  imports: [TopicPagesModule],
  templateUrl: '../../../shared/lists/topic-list-page.html',
  host: { class: 'elearn_page' },
})
export class ElearnCoursesComponent extends TopicListPage<CourseRecord> {}
