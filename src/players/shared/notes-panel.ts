import { type PanelHost, showPanel } from '@/notes/panel';
import { panelTexts as texts } from '@/notes/panel-texts';
import type { LaunchData } from '@/wire/launch-data';
import { parseResolvePath } from './addresses';
import type { Requests } from './requests';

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
      post: (path, body) => requests.post(`/${path}`, body, { patience: 30_000 }),
      photoAddress: (photo) =>
        photo.includes('http') ? photo : parseResolvePath(photo.replace(/^\//, '')),
      // Suggestions belong to the whole course, wherever in it they were written.
      suggestionsOf: { SubReferenceObject },
      ...host(),
    },
  );
}
