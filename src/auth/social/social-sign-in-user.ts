const nobody = {
  /** The provider's token, with which the server shares for the learner. */
  idToken: '',
  name: '',
  email: '',
  id: '',
  firstName: '',
  provider: '',
  photoUrl: '',
  /** A token for later calls. */
  authToken: '',
  lastName: '',
  /** The secret that goes with Twitter's token. */
  authorizationCode: '',
};

/** Somebody whose identity a provider has proven. `displayName`: the name as a phone's own sign-in tells it. */
export type SocialSignInUser = typeof nobody & { displayName?: string };

export const userOf = (known: Partial<SocialSignInUser>): SocialSignInUser => ({
  ...nobody,
  ...known,
});
