/** The part of the investor home where strangers sign in or open an account. */
export const joiningPlace = 'login_signup_sec';

/** Other public pages lead to a part of the investor home by leaving its id here. */
const wantedPlace = 'scrollIntoViewArea';

export const joiningComesNext = (): void => localStorage.setItem(wantedPlace, joiningPlace);

/** Takes people to the part that was asked for, once, and to what they do there. False when it isn't on this page. */
export function comeToJoining(): boolean {
  const place = document.getElementById(localStorage.getItem(wantedPlace) ?? '');
  if (!place) return false;
  localStorage.setItem(wantedPlace, '');
  place.scrollIntoView({ block: 'start' });
  const first = place.querySelector<HTMLElement>('input:not([hidden]), button');
  first?.focus({ preventScroll: true });
  return true;
}
