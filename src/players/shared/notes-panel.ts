import { type PanelHost, showPanel } from '@/notes/panel';
import type { PanelTexts } from '@/notes/panel-texts';
import type { LaunchData } from '@/wire/launch-data';
import { parseResolvePath } from './addresses';
import type { Requests } from './requests';

const texts: PanelTexts = {
  notes: 'My Notes',
  suggestions: 'My Suggestions',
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
  justNow: 'Just now',
  notLoaded: 'The list could not be loaded. Choose its tab again to try once more.',
  notSaved: 'This could not be saved.',
  notSent: 'This could not be saved. Your text is still there: try again in a while.',
  notDone: 'This did not work. Try again in a while.',
};

const modules: Record<string, string> = { LP: 'LEARNINGPATH', ELEARN: 'ELEARN' };

/** The learner's notes and suggestions beside the content, as far as the launch asks for them. */
export function initSuggestionParam(
  launch: LaunchData,
  requests: Requests,
  host: () => PanelHost,
): void {
  const { PanelNeed, ReferenceModule, ReferenceObject, SubReferenceObject } = launch;
  if (!/NOTES|SUGGESTION/.test(PanelNeed)) return;
  showPanel(
    {
      PanelNeed,
      ReferenceModule: modules[ReferenceModule] ?? '',
      ReferenceObject,
      SubReferenceObject,
    },
    {
      texts,
      learner: { domainId: launch.domain_id, userCode: launch.userCode },
      post: (path, body) => requests.post(`/${path}`, body),
      photoAddress: (photo) =>
        photo.includes('http') ? photo : parseResolvePath(photo.replace(/^\//, '')),
      // Suggestions belong to the whole course, wherever in it they were written.
      suggestionsOf: { SubReferenceObject },
      ...host(),
    },
  );
}
