// Accounts with outside providers, and a page that stands for all of them (/__providers/...). To where
// it sends people back, /approot/sharecode, lies here as well.
import { createHash, randomBytes } from 'node:crypto';
import {
  accept,
  type Call,
  type Calls,
  everybody,
  type Pages,
  refuse,
  type Visit,
} from '../call.ts';
import { type Domain, domainData, type User, usersOf } from '../domain.ts';
import { link, page } from '../html.ts';

/**
 * Made by chooseAccount for each account on its page and taken out by redeem. Apart from the code
 * and the account, it keeps what the asker said, so that redeem can compare it with what is said
 * later.
 */
interface Grant {
  code: string;
  provider: string;
  UserCode: string;
  client_id: string;
  redirect_uri: string;
  code_challenge: string;
}
const grantsOf = domainData<Grant[]>('providerGrants', () => []);
/** Twitter's older way: where its request tokens lead back to, and whom they were given to. */
const requestTokensOf = domainData<
  { token: string; redirectUri: string; verifier?: string; UserCode?: string }[]
>('requestTokens', () => []);
/** What lets the server share in a provider's name. */
const accessOf = domainData<string[]>('providerAccess', () => []);

/**
 * 18 bytes give exactly 24 characters without padding, and this alphabet needs no escaping in an
 * address or a form.
 */
const random = () => randomBytes(18).toString('base64url');

/**
 * The token is noted before it is handed out, because share and ZohoSignRequest accept only what
 * they find in that list. A new one is made at each call, such as "zoho-" followed by 24
 * characters.
 */
function access(domain: Domain, provider: string) {
  const token = `${provider}-${random()}`;
  accessOf(domain).push(token);
  return token;
}

/**
 * Joins several values into one text: strings go in as they are, everything else as JSON. The
 * separator is part of the answer, spelling included, so { id: "1" } and "a" become
 * {"id":"1"}sepratora.
 */
const parts = (...texts: unknown[]) =>
  texts.map((text) => (typeof text === 'string' ? text : JSON.stringify(text))).join('seprator');

/** Redeems a code, once, for whoever asked for it. */
const redeem = (provider: string, tell: (user: User, domain: Domain) => string) =>
  accept(['open', ...everybody], ({ domain, text }: Call) => {
    const grants = grantsOf(domain);
    const at = grants.findIndex(({ code }) => code === text('code'));
    // The grant is taken out before anything is checked, so a code is used up by the first attempt
    // that names it, even if that attempt then fails.
    const [grant] = at < 0 ? [] : grants.splice(at, 1);
    // The field carries two values: "3~abc" means domain 3 and verifier "abc". Without a tilde the
    // verifier is empty.
    const [domainId, verifier = ''] = text('deviceID').split('~');
    // This is the S256 method of PKCE: the challenge sent to the choice page must be the SHA-256
    // of the verifier shown now. If neither was given, both sides are empty and match.
    const proof = verifier && createHash('sha256').update(verifier).digest('base64url');
    // The comparison of the provider has to come first: it is false when there is no grant, and so
    // keeps the lines after it from reading one. Zoho is excused from the last condition, on the
    // address of its token page.
    const fits =
      grant?.provider === provider &&
      grant.client_id === text('client_id') &&
      grant.redirect_uri === text('redirect_uri') &&
      grant.code_challenge === proof &&
      domainId === String(domain.id) &&
      text('grant_type') === 'authorization_code' &&
      (provider === 'zoho' || text('adfsTokenUri').includes(`/__providers/${provider}/`));
    // Each failure gives the same empty text. Only when all fits does tell run, so a failed
    // attempt never creates an access token.
    const user = usersOf(domain).find(({ UserCode }) => UserCode === grant?.UserCode);
    return fits && user ? tell(user, domain) : '';
  });

const nameOf = ({ FirstName, LastName }: User) => `${FirstName} ${LastName}`;
/**
 * Answers for Google and Microsoft, as one JSON text. Unlike profile, it issues no access token.
 */
const claims = (user: User) =>
  JSON.stringify({
    name: nameOf(user),
    email: user.Email,
    upn: user.Email,
    given_name: user.FirstName,
  });
/**
 * Takes the provider first and returns the function that redeem calls later, so the token is made
 * at redemption and not when the routes are set up. The text has three parts: the person as JSON,
 * the mail address and the token.
 */
const profile = (provider: string) => (user: User, domain: Domain) =>
  parts(
    {
      name: nameOf(user),
      id: String(user.id),
      first_name: user.FirstName,
      last_name: user.LastName,
    },
    user.Email,
    access(domain, provider),
  );

/**
 * The token goes by different names on the routes that use this. The first name present is taken,
 * even if its value is empty.
 */
const share = accept(['open', ...everybody], ({ domain, query }) => {
  const token = query.get('idToken') ?? query.get('oauth_token') ?? query.get('token') ?? '';
  return accessOf(domain).includes(token) ? 'Success' : refuse(400, 'Nobody has this token.');
});

const tokenRequest = '{code, client_id, redirect_uri, grant_type, adfsTokenUri, deviceID}';

/**
 * The name given to redeem must be spelt as in the address of the choice page, since the grant
 * records it from there and the comparison is exact. That is why the route "linkedIn" redeems for
 * "linkedin" and "FB" for "facebook".
 */
export const providers: Calls = {
  [`POST v1/token/oauth/google ${tokenRequest}`]: redeem('google', claims),
  [`POST v1/token/oauth/microsoft ${tokenRequest}`]: redeem('microsoft', claims),
  [`POST v1/token/oauth/linkedIn ${tokenRequest}`]: redeem('linkedin', (user, domain) =>
    parts(
      {
        localizedFirstName: user.FirstName,
        localizedLastName: user.LastName,
        id: String(user.id),
      },
      {
        elements: [{ handle: `urn:li:person:${user.id}`, 'handle~': { emailAddress: user.Email } }],
      },
      access(domain, 'linkedin'),
    ),
  ),
  [`POST v1/token/oauth/FB ${tokenRequest}`]: redeem('facebook', profile('facebook')),
  [`POST v1/token/oauth/Instagram ${tokenRequest}`]: redeem('instagram', profile('instagram')),
  [`POST v1/token/oauth/Twitter ${tokenRequest}`]: redeem('twitter', profile('twitter')),
  [`POST v1/token/oauth/ZohoSign ${tokenRequest}`]: redeem('zoho', profile('zoho')),
  [`POST v1/token/oauth/zoom ${tokenRequest}`]: redeem('zoom', () => 'LoggedIn'),

  'POST v1/token/oauth/GetRequestToken?DomainID= {oauth_consumer_key, popUp, request_token_URL, authorize_URL, instance, redirectUri, response_type, resourceUri, apiInstance, state, x_auth_access_type, tokenUrl, response_mode, oauth_signature, oauth_signature_method, nonce, oauth_version, oauth_timestamp}':
    accept(['open'], ({ domain, text }) => {
      // First of three steps: the token is noted with the place to return to, chooseAccount adds
      // an account and a verifier, and TwitterV1 exchanges the pair. The secret in the answer is
      // not kept.
      const token = random();
      requestTokensOf(domain).push({ token, redirectUri: text('redirectUri') });
      return `oauth_token=${token}&oauth_token_secret=${random()}&oauth_callback_confirmed=true`;
    }),
  'POST v1/token/oauth/TwitterV1 {oauth_verifier, oauth_token, Ref_Domain_ID}': accept(
    ['open'],
    ({ domain, text }) => {
      const tokens = requestTokensOf(domain);
      // Several entries can share a token, one for each account offered, and the verifier tells
      // which was chosen. The entry from the first step has no verifier and must be passed over,
      // or an empty or missing one might match.
      const at = tokens.findIndex(
        ({ token, verifier }) =>
          verifier && token === text('oauth_token') && verifier === text('oauth_verifier'),
      );
      // Only the chosen entry goes, so the pair works once.
      const [granted] = at < 0 ? [] : tokens.splice(at, 1);
      const user = usersOf(domain).find(({ UserCode }) => UserCode === granted?.UserCode);
      return user ? parts(String(user.id), user.UserCode, access(domain, 'twitter'), random()) : '';
    },
  ),
  'POST v1/token/oauth/ZohoSignRefreshToken?DomainID=': accept(['open'], ({ domain }) =>
    access(domain, 'zoho'),
  ),
  'POST v1/token/oauth/ZohoSignRequest {EnquiryCode, Ref_Domain_ID, UserCode, UserName, UserEmail, domainUrl, AuthToken}':
    ({ domain, text }) =>
      accessOf(domain).includes(text('AuthToken'))
        ? { Status: 'Success', Message: 'The documents are on their way to your mailbox.' }
        : { Status: 'Failed', Message: 'The signing service is not available.' },

  'POST v1/token/linkedIn/createassets?idToken=&DomainID= {registerUploadRequest}': accept(
    ['open'],
    () => {
      const asset = `urn:li:digitalmediaAsset:${random()}`;
      // The query and the characters after it need escaping when a client puts this address into
      // the uploadURL parameter of the next route.
      const uploadUrl = `https://upload.example/${random()}?a=1&b=+/`;
      const name = 'com.linkedin.digitalmedia.uploading.MediaUploadHttpRequest';
      return JSON.stringify({ value: { asset, uploadMechanism: { [name]: { uploadUrl } } } });
    },
  ),
  'POST v1/token/linkedIn/uploadassets?uploadURL=&idToken=&DomainID=&moduleType=&moduleName=&moduleDate=&moduleScore=&thirdParty=&userName=':
    share,
  // Certificates come as JSON under `idToken`, plain texts in a form under `token`.
  'POST v1/token/linkedIn/MediaShare': share,
  'POST v1/token/FB/FBMediaShare?idToken=&DomainID= {CertificateUrl}': share,
  'POST v1/token/Twitter/TwitterMediaShare?idToken=&DomainID= {CertificateUrl, Description}': share,
  'POST v1/token/Instagram/InstagramMediaShare?idToken=&DomainID= {CertificateUrl, Description}':
    share,
  'POST v1/token/Twitter/TwitterV1MediaShare?oauth_token=&oauth_token_secret= {CertificateUrl, Description, DomainID}':
    share,
};

/** Who somebody is with the provider; a choice leads back to whoever asked. */
function chooseAccount({ domain, params, query }: Visit) {
  const provider = params['name'] ?? '';
  const text = (name: string) => query.get(name) ?? '';
  // Without an oauth_token the search is for an empty text, which no random token equals.
  const requested = requestTokensOf(domain).find(({ token }) => token === text('oauth_token'));
  const redirect_uri = requested?.redirectUri ?? text('redirect_uri');
  // A request token replaces the client id. In that case asked has no client at all, which the
  // test for an empty one below lets pass.
  const asked = requested ? { token: requested.token } : { client: text('client_id') };
  if (!URL.canParse(redirect_uri) || asked.client === '') refuse(400, 'Who asks, and where to?');
  const sign = text('response_mode') === 'fragment' ? '#' : '?';
  // Builds the address to return to, after "#" or "?" as asked. An empty state adds nothing when
  // spread; with state "s", a code "c" gives code=c&state=s.
  const back = (answer: Record<string, string>) => {
    const state = text('state');
    const all = new URLSearchParams({ ...answer, ...(state && { state }) });
    return `${redirect_uri}${sign}${all.toString()}`;
  };
  const choices = usersOf(domain).map((user) => {
    const { UserCode } = user;
    if (requested) {
      const verifier = random();
      // A copy is added for each account and the first entry stays, so the page can be opened
      // again with the same token.
      requestTokensOf(domain).push({ ...requested, verifier, UserCode });
      return link(back({ oauth_token: requested.token, oauth_verifier: verifier }), nameOf(user));
    }
    const code = random();
    // Client, address and challenge are kept exactly as asked, because redeem compares them letter
    // by letter.
    grantsOf(domain).push({
      code,
      provider,
      UserCode,
      client_id: text('client_id'),
      redirect_uri,
      code_challenge: text('code_challenge'),
    });
    return link(back({ code }), nameOf(user));
  });
  // Cancelling also goes through back, so the asker gets its state again and can tell which
  // request was refused.
  const refusal = { error: 'access_denied', error_description: 'You did not allow the sign-in.' };
  return page(
    `Sign in with ${provider}`,
    `<ul>${choices.join('')}${link(back(refusal), 'Cancel')}</ul>`,
  );
}

/**
 * Reads the query and the fragment together, since an answer may come in either; a leading "&"
 * left by an empty query does no harm. For twitter the whole answer is left in localStorage,
 * otherwise the window that opened this one is called. If there is none, or it lacks the function,
 * nothing happens.
 */
const handBack = `<script>
  const answer = new URLSearchParams(location.search.slice(1) + '&' + location.hash.slice(1));
  const text = (name) => answer.get(name) ?? '';
  if (localStorage.getItem('oauthproivider') === 'twitter') {
    localStorage.setItem('oAuthResponseObject', JSON.stringify(Object.fromEntries(answer)));
  } else {
    opener?.oAuthResponse?.(text('code'), text('error'), text('error_description'));
  }
</script>`;

/**
 * The provider is the first part of the path, and whatever follows it leads to the same page.
 */
export const providerPages: Pages = {
  '/__providers/:name/:rest(.*)': chooseAccount,
  '/approot/sharecode': () => page('Back to your courses', handBack),
};
