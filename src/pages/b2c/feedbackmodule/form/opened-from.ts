/** What kind of page a form was opened from: it says what the answers are about, and where "back" is. */
export type OpenedFrom = 'ELEARN' | 'LEARNINGPATH' | 'TRAINING';

/** An address that was opened by itself, or after the sign-in, counts as a course's. */
export function kindOfPage(address: string | undefined): OpenedFrom {
  if (!address || /^\/([^/?]+\/)?(login|logout|proxy)\b/.test(address)) return 'ELEARN';
  if (address.includes('elearn')) return 'ELEARN';
  return address.includes('learningpath') ? 'LEARNINGPATH' : 'TRAINING';
}
