/*
 * Lays out the nested pages of the assessments area, each loaded when first needed: a topic, its
 * list, and one assessment within that list. TopicArea resolves to the same AssessLists instance
 * that the area injects directly, so both names share one state.
 */
import { NgModule } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { TopicArea } from '@/pages/shared/lists/lists.module';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { AssessmentSharedDataService } from './assessment-shared-data-service';
import { signInByAddress } from './details/sign-in-by-address';
import { AssessLists } from './lists/assess-lists';

/**
 * The guard is a parameter because the tree is used twice: below 'subtopic/:topicID' the details
 * page gets an empty list and can be left freely, below the empty path it gets leaveGuard.
 */
const lists = (canDeactivate: Route['canDeactivate']): Routes => [
  {
    path: 'assesslist/:topicID',
    loadComponent: () => import('./list/assess-list.component').then((m) => m.AssessListComponent),
    children: [
      {
        path: 'assessdetails/:assessID',
        canMatch: [signInByAddress],
        canDeactivate,
        loadComponent: () =>
          import('./details/assess-details.component').then((m) => m.AssessDetailsComponent),
      },
    ],
  },
];

const topics = (path: string, children: Routes) => ({
  path,
  loadComponent: () =>
    import('./topics/assess-topic.component').then((m) => m.AssessTopicComponent),
  children,
});

/** Assessments: topics, the assessments of a topic, and the page of one that opens the quiz. */
@NgModule({
  imports: [pagesInBody([topics('subtopic/:topicID', lists([])), topics('', lists([leaveGuard]))])],
  providers: [
    AssessLists,
    AssessmentSharedDataService,
    { provide: TopicArea, useExisting: AssessLists },
  ],
})
export class AssessModule {}
