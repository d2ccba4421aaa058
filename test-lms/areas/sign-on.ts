// People who have signed in elsewhere: in their company's portal, or at its own sign-in server.
// Both stand here too: /__portal hands people over in every form, /__company/adfs/... plays the server.
import { generateKeyPairSync, type KeyObject, randomBytes, randomUUID, sign } from 'node:crypto';
import { accept, type Call, type Calls, type Pages, refuse, type Visit } from '../call.ts';
import { base64, domainKey, encipher } from '../ciphers.ts';
import { type Domain, domainData, siteOf, switchOf, type User, usersOf } from '../domain.ts';
import { escaped, link, page } from '../html.ts';
import { findUser } from './identity.ts';
import { signInAnswer, withSsoKey, wrongCredentials } from './sign-in.ts';

/** What names a user once or for a while: unique ids, the portal's tokens and others. */
interface Pass {
  /**
   * What lookups compare, as a whole. For a provider token it is the configuration's id, a space
   * and the token.
   */
  text: string;
  /**
   * Empty for a token from sso/generate, which belongs to nobody until sso/validate names an
   * employee.
   */
  UserCode: string;
  /**
   * Milliseconds since the epoch, by the clock of the call; holderOf measures the age from it.
   */
  made: number;
}
/**
 * Shared by the portal's links, the generate and validate routes and the hand-overs. Validation
 * takes its token out, while holderOf leaves the pass in place, so a link can be used again until
 * it is too old.
 */
const passesOf = domainData<Pass[]>('passes', () => []);
const minutes = 60_000;

interface DeepLink {
  uniqueID: string;
  UserCode: string;
  URL: string;
  /**
   * Set by the Status/update route; from then on deeplinkurl answers Expired.
   */
  used?: boolean;
  [param: `Param${number}`]: string;
}
const deepLinksOf = domainData<DeepLink[]>('deepLinks', () => []);

/** What other sites' tokens say, and what the industry's register knows of consumers. */
const siteTokensOf = domainData<
  { token: string; emailID: string; distributorId: string; userType: string }[]
>('siteTokens', () => []);
const referenceRowsOf = domainData<Record<string, string>[]>('referenceRows', () => []);

/**
 * What chooseUser remembers about a request, so that the token route can demand the same client_id
 * and redirect_uri again.
 */
interface AdfsCode {
  code: string;
  UserCode: string;
  client_id: string;
  redirect_uri: string;
  resource: string;
}
const adfsCodesOf = domainData<AdfsCode[]>('adfsCodes', () => []);
/** What is odd about the tokens of the company's server: other claims, or a key that it never published. */
const adfsTokenOf = domainData<{ claims?: object; foreignKey?: boolean }>('adfsToken', () => ({}));

/** Other sites write a distributor's EUIN as they like. */
export const euinOf = (text: string) => `E${text.replace(/^E-?/, '')}`;

/** Finds a record and takes it out: it has served. */
function take<Row>(rows: Row[], test: (row: Row) => boolean): Row | undefined {
  // The check for -1 is needed: splice(-1, 1) would remove the last row, which belongs to somebody
  // else.
  const at = rows.findIndex(test);
  return at < 0 ? undefined : rows.splice(at, 1)[0];
}

/**
 * Records the pass and hands back its text, so that callers can put it straight into a link or an
 * answer.
 */
function newPass(domain: Domain, now: Date, UserCode: string, text: string = randomUUID()) {
  passesOf(domain).push({ text, UserCode, made: now.getTime() });
  return text;
}

function holderOf({ domain, now }: Call, text: string): User | undefined {
  // A pass holds for less than 5 * 60,000 = 300,000 ms: at 299,999 it still finds its user, at
  // 300,000 no longer. Unknown and stale passes both yield undefined, which handOver answers as a
  // refusal.
  const pass = passesOf(domain).find((one) => one.text === text);
  const isFresh = pass && now.getTime() - pass.made < 5 * minutes;
  return isFresh ? findUser(domain, pass.UserCode) : undefined;
}

/**
 * V8 and V9, in either case of the letter, get the sign-in record; any other version gets rows.
 */
const speaksInRows = (domain: Domain) =>
  !['V8', 'V9'].includes(switchOf(domain, 'rbtAppRedirectVersion').toUpperCase());

/** What every hand-over answers: the sign-in record, or a row for each of the user's fields. */
function handOver(call: Call, user: User | undefined) {
  const { domain } = call;
  // Must come before signInAnswer, since withSsoKey puts the key on the user and the record reads
  // it there. Without a user, key and Password stay undefined.
  const key = user && withSsoKey(domain, user).ssoKey!;
  const isClear = switchOf(domain, 'rbtEncryptionTechnique').toLowerCase() === 'md5';
  // With the md5 technique the client gets the key as it is, otherwise enciphered with the domain
  // key.
  const Password = key && (isClear ? key : encipher(domainKey(domain), key));
  if (!speaksInRows(domain)) {
    const result = signInAnswer(call, user) as object;
    // The sign-in record carries the enciphered key, so it is replaced by the form chosen above. A
    // refusal has no such field and must not gain one.
    return 'userSSOKey' in result ? { ...result, userSSOKey: Password } : result;
  }
  // In rows, success is the word LOGIN. A user with a Message of another kind is refused with that
  // message and gets empty lists.
  const Message = user ? (user.Message ?? 'LOGIN') : wrongCredentials;
  if (!user || Message !== 'LOGIN') return { Message, FieldValues: [], UserMasters: [] };
  // The names here are sent as userFieldName, one row for each entry, so renaming a key changes
  // the answer.
  const fields = {
    User_Code: user.UserCode,
    'Email ID': user.Email,
    'Full Name': `${user.FirstName} ${user.LastName}`,
    'Mobile Number': user.MobileNumber ?? '',
    Password,
  };
  // A user without UserMasters gives an empty list. Sequence is the position in the list, counted
  // from 0.
  const masters = (user['UserMasters'] ?? []) as Record<string, unknown>[];
  return {
    Message,
    FieldValues: Object.entries(fields).map(([userFieldName, userFieldStartValue]) => ({
      userFieldName,
      userFieldStartValue,
      Ref_User_ID: user.id,
      userAccessLevel: 'USER',
    })),
    UserMasters: masters.map((row, Sequence) => ({
      Ref_UserMaster_ID: row['Ref_UserMaster_ID'] ?? 0,
      UserMaster: row['UserMaster_Name'],
      Ref_UserMasterData_ID: row['Ref_UserMasterData_ID'] ?? 0,
      UserMasterData: row['UserMasterData_Name'],
      Sequence,
    })),
  };
}

const refused = (responseMessge: string) => ({ responseData: 'Error', responseMessge });

/**
 * Two routes share this handler. It has to stand before signOn, which reads it while the table is
 * being built.
 */
const byUniqueId = accept(['open'], (call) =>
  handOver(call, holderOf(call, call.text('uniqueID'))),
);

export const signOn: Calls = {
  'GET v1/token/sso/generate': accept(['plain'], ({ domain, now }) => ({
    responseData: newPass(domain, now, '', randomBytes(12).toString('base64')),
    responseMessge: '',
  })),
  'POST v1/token/sso/validate {tokenString, userCode, userType, browserDetails}': accept(
    ['plain'],
    ({ domain, now, text, headers }) => {
      // The token is spent before the employee code is looked up. After a mistyped code, a second
      // try with the same token hears that it was used already and needs a new one.
      const token = take(passesOf(domain), (pass) => pass.text === text('tokenString'));
      if (!token) return refused('This token was used already.');
      const user = findUser(domain, text('userCode'));
      if (!user) return refused('Your employee code is not known here.');
      // A second pass, this time in the user's name, goes into the address; the routes that take a
      // uniqueID look such a pass up.
      const page = `${siteOf(domain, headers.host)}/sso/${newPass(domain, now, user.UserCode)}`;
      return { responseData: page, responseMessge: '' };
    },
  ),
  'POST v1/token/sso/login {uniqueID}': byUniqueId,
  'POST v1/token/sso/V10_SSO_Login {uniqueID}': byUniqueId,
  'GET v1/token/sso/login/xor/verify?encodedText=&Ref_domain_id=': accept(['plain'], (call) =>
    handOver(call, holderOf(call, call.text('encodedText'))),
  ),
  'POST v1/token/sso/login/provider/jwt {token, domainID, objectType, objectID, SSOConfig_GUID}':
    accept(['nobody'], (call) =>
      handOver(call, holderOf(call, `${call.text('SSOConfig_GUID')} ${call.text('token')}`)),
    ),

  'POST v1/token/deeplinkurl {uniqueID}': accept(['plain'], ({ domain, text }) => {
    // An unknown id is treated like a used link, so both are Expired. Splitting off used keeps it
    // out of the answer.
    const { used, ...link } = linkOf(domain, text('uniqueID')) ?? { used: true };
    return used ? { ResponseType: 'Expired' } : { ResponseType: 'Success', ...link };
  }),
  'POST v1/token/sso/login/deeplink {emailID}': accept(['plain'], (call) => {
    const user = findUser(call.domain, call.text('emailID'));
    return signInAnswer(call, user && withSsoKey(call.domain, user));
  }),
  'POST v1/token/deeplink/Status/update {uniqueID, Ref_Domain_ID}': accept(
    ['plain'],
    ({ domain, text }) => {
      // Unlike deeplinkurl, this refuses an unknown id with 404. Marking the same link twice is
      // harmless.
      const link = linkOf(domain, text('uniqueID')) ?? refuse(404, 'There is no such link.');
      link.used = true;
      return 'Success';
    },
  ),

  // Consumers whom another site sends. It knows them by e-mail address and distributor's id.
  'POST v1/token/sso/login/jwt {token, domainID}': accept(['plain'], ({ domain, text }) => {
    // The row is only looked up, so the same token can be sent again. Its token field is blanked
    // in the answer.
    const found = siteTokensOf(domain).find(({ token }) => token === text('token'));
    return found
      ? { ...found, token: undefined, statusMessage: 'success' }
      : { statusMessage: 'This token is not valid.', emailID: '', distributorId: '', userType: '' };
  }),
  'POST v1/B2CUser/SSO/Signin {DomainID, UserCode, Password, ThirdPartyName, ARN, EUIN, IsAdvancedLogin}':
    accept(['plain'], (call) => {
      const { domain, text } = call;
      // Without an ARN nobody matches and the user code decides alone. ARN 123 finds the users
      // whose ArnNumber is "ARN-123".
      const colleagues = usersOf(domain).filter(
        (user) => text('ARN') && user['ArnNumber'] === `ARN-${text('ARN')}`,
      );
      // Several people can share an ARN, so the EUIN must say which one is meant.
      if (colleagues.length > 1 && !text('EUIN')) return { Message: 'Please Enter EUIN.' };
      // "E-55", "E55" and "55" all become "E55" before the comparison. If no colleague has that
      // EUIN, the user code is tried instead.
      const user =
        colleagues.find((one) => one['EuinNumber'] === euinOf(text('EUIN'))) ??
        findUser(domain, text('UserCode'));
      return signInAnswer(call, user && withSsoKey(domain, user));
    }),
  'POST v1/B2CUser/getReferenceData {email, distributorId, userType, domainID}': accept(
    ['plain'],
    ({ domain, text }) =>
      referenceRowsOf(domain).filter(
        ({ User_Email, Distributor_ID }) =>
          (text('email') && User_Email === text('email')) ||
          (text('distributorId') && Distributor_ID === text('distributorId')),
      ),
  ),

  // Asks the company's server on the client's behalf; here that is this server as well.
  'POST v1/token/sso/adfs': accept(['open'], ({ domain, raw, now }) => {
    const form = new URLSearchParams(Buffer.from(raw).toString('utf8'));
    // Taking the code out before the checks makes it good for one attempt: a request with a wrong
    // client_id uses it up too.
    const granted = take(adfsCodesOf(domain), ({ code }) => code === form.get('code'));
    const fits =
      granted &&
      form.get('grant_type') === 'authorization_code' &&
      form.get('client_id') === granted.client_id &&
      form.get('redirect_uri') === granted.redirect_uri &&
      serversOf(domain).some(
        (server) => form.get('adfsTokenUri') === `${server}/adfs/oauth2/token`,
      );
    // The answer is JSON text rather than an object, and a failed exchange gives an empty text
    // instead of an error.
    return fits ? JSON.stringify({ access_token: tokenFor(domain, granted, now) }) : '';
  }),
};

/**
 * Defined after signOn, which works because the handlers there use it only when they are called.
 */
const linkOf = (domain: Domain, id: string) =>
  deepLinksOf(domain).find(({ uniqueID }) => uniqueID === id);

// The company's sign-in server (ADFS)

const serversOf = (domain: Domain) => switchOf(domain, 'txtADFSHostUrl').split(',');
/**
 * The first server in the switch is the issuer, though the token route accepts the token address
 * of each. With "a,b" the issuer is "a/adfs/services/trust".
 */
const issuerOf = (domain: Domain) => `${serversOf(domain)[0]}/adfs/services/trust`;

interface Keys {
  privateKey: KeyObject;
  publicKey: KeyObject;
}
/** One pair that the server publishes, and one that it doesn't know; made when first needed. */
const pairs: Partial<Record<'published' | 'foreign', Keys>> = {};
/**
 * Each pair is made once and then shared by all domains. The published key and the tokens'
 * signatures must come from the same pair, or no token would verify.
 */
const keys = (name: 'published' | 'foreign') =>
  (pairs[name] ??= generateKeyPairSync('rsa', { modulusLength: 2048 }));

function tokenFor(domain: Domain, { UserCode, resource }: AdfsCode, now: Date) {
  const { claims, foreignKey } = adfsTokenOf(domain);
  // Token times count seconds, not milliseconds: 1,700,000,000,999 ms gives nbf 1,700,000,000 and
  // exp 1,700,003,600, an hour later.
  const seconds = Math.floor(now.getTime() / 1000);
  // The claims set for the domain replace sub and, being spread last, can override the audience,
  // issuer and times as well.
  const payload = {
    aud: resource,
    iss: issuerOf(domain),
    nbf: seconds,
    exp: seconds + 3600,
    ...(claims ?? { sub: UserCode }),
  };
  const text = [{ typ: 'JWT', alg: 'RS256', kid: 'published' }, payload]
    .map((part) => Buffer.from(JSON.stringify(part)).toString('base64url'))
    .join('.');
  // The header says kid "published" in both cases, so a token signed with the foreign key fails
  // against the key that the client fetches under that id.
  const { privateKey } = keys(foreignKey ? 'foreign' : 'published');
  // The signature covers exactly the encoded header and payload joined by a dot; encoding them
  // again could change the bytes.
  return `${text}.${sign('sha256', Buffer.from(text), privateKey).toString('base64url')}`;
}

function chooseUser({ domain, query }: Visit) {
  const [client_id = '', redirect_uri = '', resource = ''] = [
    'client_id',
    'redirect_uri',
    'resource',
  ].map((name) => query.get(name) ?? '');
  if (!client_id || !URL.canParse(redirect_uri)) refuse(400, 'Who asks, and where to?');
  // Adds its own "?", so redirect_uri must come without a query.
  const back = (values: Record<string, string>) =>
    `${redirect_uri}?${new URLSearchParams(values).toString()}`;
  const people = usersOf(domain).map(({ UserCode, FirstName, LastName }) => {
    // Every view of the page makes a new code for each user, whichever link is followed. A code
    // leaves the list when the token route takes it.
    const code = randomBytes(24).toString('base64url');
    adfsCodesOf(domain).push({ code, UserCode, client_id, redirect_uri, resource });
    return link(back({ code }), `${FirstName} ${LastName}`);
  });
  const error = { error: 'access_denied', error_description: 'You did not want to sign in.' };
  return page('Company sign-in', `<ul>${people.join('')}${link(back(error), 'Cancel')}</ul>`);
}

// The company's portal

/** One person's links into the client, in each form that there is. */
function linksFor({ domain, now }: Visit, { UserCode }: User): Record<string, string> {
  const set = 'c0ffee00-1111-2222-3333-444455556666';
  const token = randomUUID();
  // Stored in the same form, id, space and token, that the provider/jwt route puts together for
  // its lookup.
  newPass(domain, now, UserCode, `${set} ${token}`);
  // Some portals write a "+" as it is.
  const xorToken = newPass(domain, now, UserCode, `+${randomBytes(9).toString('base64')}+=`);
  const encoded = encodeURIComponent;
  // The portal token goes into its address unencoded, with "+" at both ends of the random part,
  // while the two encResponse and empcode values are percent-encoded.
  return {
    'unique id': `/sso/${newPass(domain, now, UserCode)}`,
    'enciphered code': `/sso?encResponse=${encoded(encipher(domainKey(domain), UserCode))}`,
    'employee code': `/sso?empcode=${encoded(base64(UserCode))}`,
    'portal token': `/sso?data=${xorToken}`,
    'provider token': `/${set}/sso?jwttoken=${token}`,
    administration: `/b2cadminsso/${newPass(domain, now, UserCode)}`,
  };
}

/**
 * Opening the page makes four new passes for each person shown, so links that were left open for
 * five minutes need a reload.
 */
function portal(visit: Visit) {
  // A page to open behind the sign-in, such as ?page=learningpath.
  const asked = visit.query.get('page');
  // Users without a password are not listed.
  const people = usersOf(visit.domain)
    .filter(({ password }) => password)
    .map((user) => {
      const links = Object.entries(linksFor(visit, user)).map(([form, address]) => {
        // An address that already has a query continues with "&", as in
        // /sso?data=...&retunURL=..., and /sso/id starts one with "?". Without a page parameter,
        // asked is null and nothing is added.
        const more = asked && `${address.includes('?') ? '&' : '?'}retunURL=${base64(asked)}`;
        return link(address + (more ?? ''), form);
      });
      return `<h2>${escaped(`${user.FirstName} ${user.LastName}`)}</h2><ul>${links.join('')}</ul>`;
    });
  const mailed = deepLinksOf(visit.domain).map(({ uniqueID, URL }) =>
    link(`/deeplinkurl/${uniqueID}`, URL),
  );
  return page(
    'Company portal',
    `${people.join('')}<h2>Mailed links</h2><ul>${mailed.join('')}</ul>`,
  );
}

/**
 * The access_token_issuer given here comes from issuerOf, as does the iss claim in tokenFor, so
 * the two agree.
 */
export const signOnPages: Pages = {
  '/__portal': portal,
  '/__company/adfs/oauth2/authorize': chooseUser,
  '/__company/adfs/.well-known/openid-configuration': ({ domain }) => ({
    issuer: `${serversOf(domain)[0]}/adfs`,
    access_token_issuer: issuerOf(domain),
    jwks_uri: `${serversOf(domain)[0]}/adfs/discovery/keys`,
  }),
  '/__company/adfs/discovery/keys': () => {
    // Exports the public half alone. The kid must equal the one in the token header for a client
    // to find the key.
    const jwk = keys('published').publicKey.export({ format: 'jwk' });
    return { keys: [{ ...jwk, kid: 'published', use: 'sig', alg: 'RS256' }] };
  },
};
