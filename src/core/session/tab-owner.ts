import { decrypt, encrypt } from '@/wire/stored-value';

/**
 * Whom this tab belongs to. All tabs follow the one that signed somebody in last, so a page may begin
 * under another name than the person before it expects.
 */
const key = 'tabOwner';

/** Somebody signs in here; who it is turns out later. */
export const expectOwner = (): void => sessionStorage.setItem(key, encrypt('?'));

/** `owner`: whose session it is now, empty for nobody's. Tells whether somebody else was expected. */
export function takeTab(owner: string): boolean {
  const kept = sessionStorage.getItem(key);
  if (owner) sessionStorage.setItem(key, encrypt(owner));
  else sessionStorage.removeItem(key);
  return !!owner && !!kept && decrypt(kept) !== owner;
}
