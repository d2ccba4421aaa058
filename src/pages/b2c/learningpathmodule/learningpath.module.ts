/*
 * Lays out the addresses of the learning paths, with the list as the parent of the pages for a
 * single path. As the detail pages are children of the list, the list component stays alive while
 * one of them is open. Each page's code is fetched only when its address is visited. The providers
 * stand at the module, so the list and the pages below it share one instance of each.
 */
import { NgModule } from '@angular/core';
import type { Routes } from '@angular/router';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { PathBookmarks } from './path-bookmarks';
import { PathCertificates } from './path-certificates';
import { PathFeedback } from './path-feedback';
import { PathReader } from './path-reader';
import { StatusPictures } from './step-card/status-pictures';

/**
 * Builds one route per address for the same page. The shorter address carries no assignmentid, so
 * the page finds that parameter missing there.
 */
const master = (path: string) => ({
  path,
  loadComponent: () =>
    import('./master/master-lp-details.component').then((m) => m.MasterDetailsComponent),
});

/**
 * These addresses are relative to the list's empty path.
 */
const paths: Routes = [
  {
    path: 'details/:learningPathId',
    loadComponent: () =>
      import('./timeline/learningpath-details.component').then(
        (m) => m.LearningPathDetailsComponent,
      ),
  },
  master('masterdetails/:learningPathId/:assignmentid'),
  // Feedback forms lead back with the path alone.
  master('masterdetails/:learningPathId'),
  {
    path: 'withcoursedetails/:learningPathId',
    loadComponent: () =>
      import('./older/learningpath-with-course-details.component').then(
        (m) => m.LearningpathWithCourseDetailsComponent,
      ),
  },
];

/** Learning paths: their list, and the pages that lead through one. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () =>
          import('./list/learningpath-list.component').then((m) => m.LearningPathListComponent),
        children: paths,
      },
    ]),
  ],
  providers: [PathBookmarks, PathCertificates, PathFeedback, PathReader, StatusPictures],
})
export class LearningPathModule {}
