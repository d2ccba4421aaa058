/** What lists of learning paths have in common, for learners and for strangers. */
export { PathArtComponent } from './path-art.component';
export {
  isBookmarked,
  type PathListRow,
  pathListRules,
  pathToCarryOn,
  progressOf,
} from './path-list';
