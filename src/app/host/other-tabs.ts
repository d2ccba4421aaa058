import { leadsTo } from '@/core/navigation/page-address';
import { decrypt } from '@/wire/stored-value';
import { SharedKeys } from '@/wire/storage-keys';

/** Who signs requests, as the session keeps it (`enAppSession.UserCode`). */
const userKey = '21';

const plain = (stored: string | null): string => {
  try {
    return stored ? decrypt(stored) : '';
  } catch {
    return '';
  }
};

/**
 * Starts this page anew when another tab has signed its learner out, or somebody else in: all tabs sign
 * with what is stored, so this one would book its learner's work to the other. `reason`: why a session has
 * ended by itself, as the flag says with its last text.
 */
export function followOtherTabs(restart: (reason?: string) => void): void {
  /** Who was stored before other tabs began to change that. */
  let before: string | null = null;
  addEventListener('storage', ({ key, oldValue, newValue }) => {
    // Once nobody is stored, this page is nobody's: whoever signs in next is another.
    if (key === userKey) before = newValue ? (before ?? plain(oldValue)) : '';
    if (key !== SharedKeys.hasLoggedIn) return;
    const [was, is] = [plain(oldValue), plain(newValue)];
    if (is !== 'true') {
      // All time out together: one that is on its way out already tells why, and once.
      if (was !== 'true' || leadsTo(['login', 'logout'])) return;
      // A tab that was asleep hears of it late. Whoever has signed in since stays in.
      const isBack = plain(localStorage.getItem(SharedKeys.hasLoggedIn)) === 'true';
      restart(isBack ? '' : is);
      return;
    }
    // Each writing gives another text, so only what it says can tell.
    const isAnother = before !== null && before !== plain(localStorage.getItem(userKey));
    before = null;
    if (isAnother) restart();
  });
}
