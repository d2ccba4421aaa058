/** What kind of page a form was opened from: it says what the answers are about, and where "back" is. */
export type OpenedFrom = 'ELEARN' | 'LEARNINGPATH' | 'TRAINING';

const kept = 'feedbackOpenedFrom';

/** An address that was opened by itself, or after the sign-in, counts as a course's. */
export function kindOfPage(address: string | undefined): OpenedFrom {
  if (!address || /^\/([^/?]+\/)?(login|logout|proxy)\b/.test(address)) return 'ELEARN';
  if (address.includes('elearn')) return 'ELEARN';
  return address.includes('learningpath') ? 'LEARNINGPATH' : 'TRAINING';
}

/** Kept with the page's place in the browser's history, so that it outlives a reload. */
export function openedFrom(previous: string | undefined): OpenedFrom {
  const state = (history.state ?? {}) as Record<string, unknown>;
  const known = state[kept] as OpenedFrom | undefined;
  if (known) return known;
  const kind = kindOfPage(previous);
  history.replaceState({ ...state, [kept]: kind }, '');
  return kind;
}
