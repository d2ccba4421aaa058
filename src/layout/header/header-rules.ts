import type { SearchHistoryRow } from '@/core/common/replies';

export interface SearchSuggestion {
  name: string;
  /** Translation key of the group. */
  subcategory: 'Recently Searched' | 'Most Searched';
}

/** Up to three of the learner's own searches, then up to three of the organisation's. */
export function suggestionsOf(history: SearchHistoryRow[] | null): SearchSuggestion[] {
  const row = history?.[0];
  // Each entry comes with a separator in front of it.
  const latest = (text: string | undefined, subcategory: SearchSuggestion['subcategory']) =>
    (text ?? '')
      .split(' #| ')
      .slice(1, 4)
      .filter(Boolean)
      .map((name) => ({ name, subcategory }));
  return [
    ...latest(row?.UserMostSearchedText, 'Recently Searched'),
    ...latest(row?.DomainMostSearchedText, 'Most Searched'),
  ];
}

export const matching = (suggestions: SearchSuggestion[], text: string): SearchSuggestion[] =>
  suggestions.filter(({ name }) => name.toLowerCase().includes(text.toLowerCase()));
