/** Scripts that an address needs beside those of the address above it, and the addresses below. */
export interface Place {
  own?: number[];
  below?: Record<string, Place>;
}

export interface Pages {
  /** The scripts' names, without what all of them have in common. */
  scripts: string[];
  root: Place;
}

/** Nobody stays at these: visitors come to the sign-in page from there, learners to the page frame. */
const entries = /^\/*(login|proxy|null|index\.html)?\/*$/;

/** The scripts that a page is made of, so far as its address tells. */
export function scriptsOf({ scripts, root }: Pages, path: string, isSignedIn: boolean): string[] {
  const area = /^\/*(b2b|b2c)(\/|$)/.exec(path)?.[1];
  const start = isSignedIn && entries.test(path) ? 'b2b' : path;
  const signInPage = area === 'b2c' ? 'b2chome' : 'login';
  const shown = !isSignedIn && (area || entries.test(path)) ? signInPage : start;
  const found = new Set<number>();
  let place: Place | undefined = root;
  for (const name of [...shown.split('/').filter(Boolean), '']) {
    for (const script of place.own ?? []) found.add(script);
    place = place.below?.[name] ?? place.below?.[':'];
    if (!place) break;
  }
  return [...found].map((at) => `chunk-${scripts[at]}.js`);
}
