/** The part of the investor home where strangers sign in or open an account. */
export const joiningPlace = 'login_signup_sec';

/** Other public pages lead to a part of the investor home by leaving its id here. */
const wantedPlace = 'scrollIntoViewArea';

export const joiningComesNext = (): void => localStorage.setItem(wantedPlace, joiningPlace);

/** Scrolls to the part that was asked for, once. False when it isn't on this page. */
export function comeToJoining(): boolean {
  const place = document.getElementById(localStorage.getItem(wantedPlace) ?? '');
  if (!place) return false;
  localStorage.setItem(wantedPlace, '');
  place.scrollIntoView({ block: 'start' });
  return true;
}
