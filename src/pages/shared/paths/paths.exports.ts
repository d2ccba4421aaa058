/** What lists of learning paths have in common, for learners and for strangers. */
export { BookmarkButtonComponent } from './bookmark-button.component';
export { Bookmarks } from './bookmarks';
export {
  isBookmarked,
  leadCardOf,
  type PathListRow,
  pathListRules,
  pathToDoNext,
  standingOfPath,
  topicFacts,
} from './path-list';
