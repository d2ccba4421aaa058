/** What lists of learning paths have in common, for learners and for strangers. */
export { BookmarkButtonComponent } from './bookmark-button.component';
export { CarryOnPathComponent, type LeadingPath } from './carry-on-path.component';
export {
  isBookmarked,
  type PathListRow,
  pathListRules,
  pathToCarryOn,
  standingOfPath,
} from './path-list';
