import type { AppSessionObject } from '../../session/app-session';

const panels: Record<string, string> = {
  'Notes Required': 'NOTES',
  'Suggestions Required': 'SUGGESTION',
};

/** Which lists the organisation wants beside content, as the panel takes them; empty for none. */
export function panelNeed(session: AppSessionObject): string {
  const features = session.domainSwitches().get('chkfeaturesrequired') ?? [];
  return features
    .map(({ SwitchValue }) => panels[SwitchValue.trim()])
    .filter(Boolean)
    .join();
}
