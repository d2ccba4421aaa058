/** What the panel says, in the language of whoever shows it. */
export interface PanelTexts {
  notes: string;
  suggestions: string;
  /** The button that opens the panel. */
  open: string;
  close: string;
  add: string;
  sort: string;
  newest: string;
  oldest: string;
  bookmarked: string;
  bookmark: string;
  removeBookmark: string;
  edit: string;
  delete: string;
  enterNote: string;
  enterSuggestion: string;
  none: string;
  /** The age of what was written a moment ago. */
  justNow: string;
  notLoaded: string;
  notSaved: string;
  notSent: string;
  notDone: string;
}
