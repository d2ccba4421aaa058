import { SharedKeys } from './storage-keys';
import { readStored } from './stored-value';

/** Somebody, as launch data name them. */
export interface Person {
  userCode: string;
  domain_id: string;
}

export const personOf = ({ userCode, domain_id }: Person): string =>
  `${domain_id} ${userCode}`.toLowerCase();

/** Who is signed in in this browser, in the same words; empty for nobody. */
export const signedIn = (store = localStorage): string =>
  readStored(SharedKeys.hasLoggedIn, store) === 'true'
    ? personOf({
        userCode: readStored(SharedKeys.UserCode, store),
        domain_id: readStored(SharedKeys.domainID, store),
      })
    : '';

/** In any window that has this storage, until a moment ago. */
export const isAppSeen = (): boolean =>
  Date.now() - Date.parse(localStorage.getItem(SharedKeys.closeTime) ?? '') < 10_000;

/** The same, or in the window that has opened this one. */
export function isAppOpen(): boolean {
  const opener = window.opener as Window | null;
  return (!!opener && !opener.closed) || isAppSeen();
}
