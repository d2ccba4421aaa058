/*
 * Turns the text with which the server answers a redeemed code into the user of the sign-in. An
 * answer is cut into parts at the joining word, and the table picks the reader that knows which
 * part of this provider is JSON and which is plain text. Twitter's older way has its own entrance,
 * as all its parts are plain text. Nothing is kept between calls, and what is thrown here reaches
 * the person as the general text, since none of it is a SignInFailure.
 */
import type { ProviderName } from './providers';
import { type SocialSignInUser, userOf } from './social-sign-in-user';

type Texts = Record<string, string | undefined>;
/**
 * A missing part is parsed as empty text, which JSON.parse rejects, so a lost profile fails
 * instead of giving a nameless user.
 */
const read = (json = '') => JSON.parse(json) as Texts;

/** The server joins what it has to say by this word. */
export const partsOf = (answer: string): string[] => answer.split('seprator');

function fromLinkedIn([profile, addresses, idToken = '']: string[]): SocialSignInUser {
  const {
    localizedFirstName: firstName = '',
    localizedLastName: lastName = '',
    id,
  } = read(profile);
  // Only the first address counts; an empty list throws here or two lines on, and so ends the
  // sign-in.
  const { elements } = JSON.parse(addresses ?? '') as {
    elements: [{ 'handle~': { emailAddress: string } }];
  };
  // Without a last name the first stands alone, with no blank after it.
  const name = lastName ? `${firstName} ${lastName}` : firstName;
  const email = elements[0]['handle~'].emailAddress;
  return userOf({ idToken, name, email, id, firstName, lastName, provider: 'LINKEDIN' });
}

const fromProfile =
  (provider: string) =>
  ([profile, email = '', idToken]: string[]): SocialSignInUser => {
    if (!idToken) throw new Error('The provider has given no token.');
    const {
      name = '',
      id = '',
      first_name: firstName = '',
      last_name: lastName = '',
    } = read(profile);
    return userOf({ idToken, name, email, id, firstName, lastName, provider });
  };

const fromClaims =
  (provider: string) =>
  ([claims]: string[]): SocialSignInUser => {
    // "||" also passes over an empty email: {"email":"","upn":"ada"} gives "ada" as both email and
    // id.
    const { name = '', email, upn = '', given_name: firstName = '' } = read(claims);
    return userOf({ name, email: email || upn, id: upn, firstName, provider });
  };

function fromZoom([answer = '']: string[]): SocialSignInUser {
  const word = /loggedin/i.test(answer) ? 'loggedin' : 'notloggedin';
  return userOf({ name: word, email: word, id: word, firstName: word, provider: 'Zoom' });
}

/**
 * The Record type demands a reader for each name in the providers' table, so a provider added
 * there doesn't compile until it has one here.
 */
const readers: Record<ProviderName, (parts: string[]) => SocialSignInUser> = {
  Google: fromClaims('GOOGLE'),
  Microsoft: fromClaims('MICROSOFT'),
  LinkedIn: fromLinkedIn,
  Facebook: fromProfile('FACEBOOK'),
  Instagram: fromProfile('INSTAGRAM'),
  Twitter: fromProfile('TWITTER'),
  ZohoSign: fromProfile('ZOHOSIGN'),
  Zoom: fromZoom,
};

/** Whom the server names after it has redeemed a code. Fails when it names nobody. */
export function userFrom(provider: ProviderName, answer: string): SocialSignInUser {
  if (!answer) throw new Error('The server has refused the code.');
  return readers[provider](partsOf(answer));
}

/** The same from Twitter's older way: user id, name, token and its secret. */
export function userFromTwitterV1(answer: string): SocialSignInUser {
  // "9sepratoradasepratort1sepratorsecret" gives id 9, name ada, token t1 and secret "secret". Id
  // and name may be missing, the other two may not.
  const [id = '', name = '', token, authorizationCode] = partsOf(answer);
  if (!token || !authorizationCode) throw new Error('Twitter has given no token.');
  return userOf({
    idToken: token,
    name,
    email: name,
    id,
    firstName: name,
    provider: 'TWITTER',
    authToken: token,
    authorizationCode,
  });
}
