/*
 * Declares the routes from topics to a topic's courses and on to a course's details, and provides
 * the services they share. Components are imported when their route is first opened. TopicArea
 * resolves to the same CourseLists instance, so code that asks for either one sees the same state.
 */
import { NgModule } from '@angular/core';
import type { Routes } from '@angular/router';
import { TopicArea } from '@/pages/shared/lists/lists.module';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { CourseLists } from './lists/course-lists';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { leaveGuard } from '@/core/navigation/leave-guard';

const courses: Routes = [
  {
    path: 'courses/:topicID',
    loadComponent: () =>
      import('./courses/elearn-courses.component').then((m) => m.ElearnCoursesComponent),
    children: [
      {
        path: 'details/:courseID',
        // The guard on this route is asked before the learner leaves the details, and can keep
        // them there.
        loadComponent: () =>
          import('./details/course-details.component').then((m) => m.CourseDetailsComponent),
        canDeactivate: [leaveGuard],
      },
      // As announcements link to it.
      { path: 'details/:courseID/:rest', redirectTo: 'details/:courseID' },
    ],
  },
];

/**
 * Both topic routes get the same children, so course lists open below a subtopic as well as at the
 * top.
 */
const topics = (path: string) => ({
  path,
  loadComponent: () =>
    import('./topics/elearn-topic.component').then((m) => m.ElearnTopicComponent),
  children: courses,
});

/** Courses: topics, the courses of a topic, and the page of a course that opens it. */
@NgModule({
  imports: [pagesInBody([topics('subtopic/:topicID'), topics('')])],
  providers: [
    CourseLists,
    ElearnSharedDataService,
    { provide: TopicArea, useExisting: CourseLists },
  ],
})
export class ElearnModule {}
