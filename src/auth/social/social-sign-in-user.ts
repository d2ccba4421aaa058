/** Somebody whose identity a provider has proven. */
export interface SocialSignInUser {
  /** The provider's token, with which the server shares for the learner. */
  idToken: string;
  name: string;
  email: string;
  id: string;
  firstName: string;
  provider: string;
  photoUrl: string;
  /** A token for later calls. */
  authToken: string;
  lastName: string;
  /** The secret that goes with Twitter's token. */
  authorizationCode: string;
  /** The name as a phone's own sign-in tells it. */
  displayName?: string;
}

export const userOf = (known: Partial<SocialSignInUser>): SocialSignInUser => ({
  idToken: '',
  name: '',
  email: '',
  id: '',
  firstName: '',
  provider: '',
  photoUrl: '',
  authToken: '',
  lastName: '',
  authorizationCode: '',
  ...known,
});
