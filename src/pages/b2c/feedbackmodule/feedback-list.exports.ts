/** For pages that show the pending feedback in a dialog of their own accord. */
export { FeedbackListComponent } from './list/feedback-list.component';
