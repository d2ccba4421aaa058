/*
 * Gathers the pieces that list pages are built from into two Angular modules, and passes on the
 * helpers, types and base classes of this folder, so that other code can import them from one
 * place. The second module contains the first, so a page about topics needs only that one.
 */
import { NgModule } from '@angular/core';
import { TourModule } from '../tour/tour.module';
import { LeadCardComponent } from './lead-card.component';
import { LearningCardComponent } from './learning-card.component';
import { ListPageComponent, RowsDirective } from './list-page.component';
import { TopicTileComponent } from './topic-tile.component';

export { DetailsComponent } from './details.component';
export { type Fact, FactsComponent } from './facts.component';
export { availabilityFilter, levelFilter, levelText, statusFilter, topicRules } from './filters';
export { type LeadCard, LeadCardComponent } from './lead-card.component';
export { ListView, type Filter, type ListRules, type SortOrder } from './list-view';
export { statusClass } from './status-class';
export { StoredChoices } from './stored-choices';
export {
  type Lead,
  type LearningCard,
  readTopics,
  TopicArea,
  type TopicData,
  type TopicPageName,
} from './topic-area';
export { TopicListPage, TopicsPage } from './topic-pages';
export { LearningArtComponent } from './learning-art.component';
export { AreaTrail, type TrailPage } from './trail';

/**
 * One array serves as both imports and exports, because Angular lets a module export a standalone
 * component only if it also imports it.
 */
const parts = [ListPageComponent, RowsDirective];

/** What all list pages are made of. */
@NgModule({ imports: parts, exports: parts })
export class ListsModule {}

/**
 * With `ListsModule` among the exports, whoever imports `TopicPagesModule` can use the list page
 * and its rows directive in templates too.
 */
const topicParts = [
  ListsModule,
  LeadCardComponent,
  LearningCardComponent,
  TopicTileComponent,
  TourModule,
];

/** What the pages of topics, and of all that lies in one, are made of. */
@NgModule({ imports: topicParts, exports: topicParts })
export class TopicPagesModule {}
