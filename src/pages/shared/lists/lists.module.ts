import { NgModule } from '@angular/core';
import { ListPageComponent, RowsDirective } from './list-page.component';
import { TopicTileComponent } from './topic-tile.component';

export { allChosen, availabilityFilter, levelFilter, levelText, statusFilter } from './filters';
export {
  compare,
  ListView,
  sortByName,
  type Filter,
  type ListRules,
  type SortOrder,
} from './list-view';
export { StoredChoices } from './stored-choices';
export { readTopics, TopicArea, type TopicData, type TopicPageName, withOwn } from './topic-area';
export { TopicListPage, TopicsPage } from './topic-pages';
export { pathTo } from './topics';
export { LearningArtComponent } from './learning-art.component';
export { AreaTrail, type TrailPage } from './trail';

const parts = [ListPageComponent, RowsDirective, TopicTileComponent];

/** What list pages and topic pages of all areas are made of. */
@NgModule({ imports: parts, exports: parts })
export class ListsModule {}
