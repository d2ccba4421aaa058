/** People who have signed in read the legal pages inside the portal, everybody else at a public address. */
export const legalPage = (name: string, isSignedIn: boolean): string =>
  isSignedIn ? `/${name}/lg` : `/b2c${name}`;
