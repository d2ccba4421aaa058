/** What the panel says on launch pages. Whoever shows it in another language gives it texts of their own. */
export const panelTexts = {
  notes: 'My Notes',
  suggestions: 'My Suggestions',
  /** The button that opens the panel. */
  open: 'Notes',
  close: 'Close',
  add: 'Add',
  sort: 'Sort',
  newest: 'Sort by most recent',
  oldest: 'Sort by oldest first',
  bookmarked: 'Bookmarked',
  bookmark: 'Bookmark',
  removeBookmark: 'Remove Bookmark',
  edit: 'Edit',
  delete: 'Delete',
  enterNote: 'Enter Notes Here',
  enterSuggestion: 'Enter Suggestion Here',
  none: 'No record found',
  /** The age of what was written a moment ago. */
  justNow: 'Just now',
  notLoaded: 'The list could not be loaded. Choose its tab again to try once more.',
  notSaved: 'This could not be saved.',
  notSent: 'This could not be saved. Your text is still there: try again in a while.',
  notDone: 'This did not work. Try again in a while.',
};

export type PanelTexts = Record<keyof typeof panelTexts, string>;
