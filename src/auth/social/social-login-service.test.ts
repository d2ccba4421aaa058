/*
 * Runs the sign-in and sharing service with its real flows, replacing only the edges: the server,
 * the settings, the translation, and the browser's windows or the phone. A test starts an attempt,
 * waits until the flow has reached its window, then plays the provider by calling the page's
 * callback, writing to local storage or closing the window. The server's double notes each call in
 * a list that the tests read afterwards. That list and the refused path are reset before each
 * test, the table of answers is not.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, NEVER, of, Subject, throwError } from 'rxjs';
import { ApiService, Switches, ModalService } from '@/appservices';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import type { CertificateValues, CertificateWithAddress } from './certificate-sharing';
import { SocialLoginService } from './social-login-service';

/**
 * In the order of the sharing methods' arguments. LinkedIn takes the first nine, Twitter all ten.
 * The "&", "+" and "#" in the fifth would break a query that didn't encode them.
 */
const certificate: CertificateWithAddress = [
  'Done!',
  'Certificate',
  'Of fire safety',
  'LMS',
  'Fire & smoke + C#',
  '2027-01-01',
  '90',
  'Ada Lee',
  '',
  'https://acme.example/c.png',
];
const person = { handle: 'urn:li:person:7', 'handle~': { emailAddress: 'ada@test.example' } };
const linkedIn = '{"localizedFirstName":"Ada","localizedLastName":"Lee","id":"7"}';
const upload = 'com.linkedin.digitalmedia.uploading.MediaUploadHttpRequest';
/**
 * Keyed by the path behind "/v1/token/". LinkedIn's parts are profile, addresses and token, in the
 * order its reader expects. The upload address has "?", "=", "+" and "/" in it, so a slip in its
 * encoding shows.
 */
const answers: Record<string, unknown> = {
  'oauth/linkedIn': `${linkedIn}seprator{"elements":[${JSON.stringify(person)}]}sepratortoken`,
  'oauth/GetRequestToken': 'oauth_token=r1&oauth_token_secret=x&oauth_callback_confirmed=true',
  'oauth/TwitterV1': '9sepratoradasepratort1sepratorsecret',
  'linkedIn/createassets': JSON.stringify({
    value: {
      asset: 'asset-1',
      uploadMechanism: { [upload]: { uploadUrl: 'https://up.example/?a=+/' } },
    },
  }),
};

let sent: { path: string; query: URLSearchParams; body: unknown }[];
/**
 * The path that the server's double fails with an error; an empty one refuses nothing.
 */
let refused: string;

/**
 * Extra providers come last in the list, so they win over earlier ones for the same token.
 */
function start(providers: unknown[] = []) {
  const postExternal = (address: string, body: unknown) => {
    const url = new URL(address);
    const path = url.pathname.replace('/api/v1/token/', '');
    sent.push({ path, query: url.searchParams, body });
    // "??" replaces only a missing answer, so an empty text stays empty, which the last test
    // relies on. The call is noted before it is refused, so a failed step is still in the list.
    return path === refused ? throwError(() => new Error('500')) : of(answers[path] ?? 'Success');
  };
  TestBed.configureTestingModule({
    providers: [
      SocialLoginService,
      {
        provide: ApiService,
        useValue: { url: 'https://lms.example/api', DomainID: '5', postExternal },
      },
      {
        provide: Switches,
        useValue: { value: (key: string) => key },
      },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
      { provide: ModalService, useValue: {} },
      providers,
    ],
  });
  return TestBed.inject(SocialLoginService);
}

/** Stands for the windows that the browser opens. */
function openWindows() {
  // Each call of window.open adds its own entry, so opened[0] belongs to the first attempt and
  // opened[1] to the second.
  const opened: {
    closed: boolean;
    location: { href: string };
    close: () => void;
    focus: () => void;
  }[] = [];
  vi.spyOn(window, 'open').mockImplementation(() => {
    const one = {
      closed: false,
      location: { href: '' },
      close: () => void (one.closed = true),
      focus: () => undefined,
    };
    opened.push(one);
    return one as unknown as Window;
  });
  // A closed window counts as left only while the document has focus, so without this no closing
  // would be noticed.
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  return opened;
}

const page = globalThis as unknown as { oAuthResponse: (...texts: string[]) => void };
/**
 * Listening after signIn misses nothing of this attempt, because its outcome comes only after a
 * dynamic import. It does skip the outcome of the attempt before, which signIn tells at once. A
 * failure resolves to its text, so tests compare both endings alike.
 */
const attempt = (social: SocialLoginService, provider: string) => {
  social.signIn(provider);
  return firstValueFrom(social.signInResponse()).then(
    (user) => user,
    (text: string) => text,
  );
};

describe('an account elsewhere', () => {
  beforeEach(() => {
    sent = [];
    refused = '';
    localStorage.clear();
  });
  afterEach(() => vi.restoreAllMocks());

  it('posts a certificate on LinkedIn in three steps, and stops at the first that fails', async () => {
    const opened = openWindows();
    const social = start();
    const share = () =>
      social.shareCertificateOnLinkedIN(...(certificate.slice(0, 9) as CertificateValues));
    // Nobody has signed in yet, so this fails without a call to the server; the positions read
    // from the list below count on that.
    await expect(share()).rejects.toBe(false);

    const answer = attempt(social, 'LinkedIn');
    // The address is set after the callback is in place, so once it shows, the page may answer.
    await vi.waitFor(() => expect(opened[0]?.location.href).toContain('/oauth/v2/authorization'));
    page.oAuthResponse('code-1', '', '');
    expect(await answer).toMatchObject({ name: 'Ada Lee', idToken: 'token' });
    expect(opened[0]?.closed).toBe(true);

    await expect(share()).resolves.toBe(true);
    // The first two calls redeemed the code and created the asset; the upload and the post follow.
    const [, , uploaded, posted] = sent;
    // The upload address travels in base64 within the query and must come out unchanged.
    expect(atob(uploaded!.query.get('uploadURL')!)).toBe('https://up.example/?a=+/');
    expect(uploaded!.query.get('moduleName')).toBe('Fire & smoke + C#');
    expect(JSON.stringify(posted!.body)).toContain('"media":"asset-1"');

    refused = 'linkedIn/uploadassets';
    await expect(share()).rejects.toBe(false);
    // The refused upload is the last call, so the post was never tried.
    expect(sent.at(-1)!.path).toBe(refused);
  });

  it('takes from Twitter what this attempt was given, and no left-over', async () => {
    const opened = openWindows();
    const social = start();
    // Left by an earlier attempt. If askTwitter didn't empty the key, the first look would take it
    // for an answer and closing the window wouldn't matter.
    localStorage.setItem('oAuthResponseObject', '{"oauth_token":"old","oauth_verifier":"old"}');
    const closed = attempt(social, 'Twitter');
    await vi.waitFor(() => expect(opened[0]?.location.href).toContain('oauth_token=r1'));
    opened[0]!.closed = true;
    expect(await closed).toBe('PROVIDER_WINDOW_CLOSED');
    expect(localStorage.getItem('oauthproivider')).toBe('');

    const answer = attempt(social, 'Twitter');
    // The key turns to "twitter" only after the old answer has been emptied, so an answer written
    // from now on isn't wiped. The check above that it was empty again keeps this wait from
    // passing on the first attempt's value.
    await vi.waitFor(() => expect(localStorage.getItem('oauthproivider')).toBe('twitter'));
    localStorage.setItem('oAuthResponseObject', '{"oauth_token":"r1","oauth_verifier":"v1"}');
    expect(await answer).toMatchObject({ authToken: 't1', authorizationCode: 'secret' });
    expect(localStorage.getItem('oAuthResponseObject')).toBe('');

    await social.shareCertificateOnTwitterV1(...certificate);
    expect(Object.fromEntries(sent.at(-1)!.query)).toEqual({
      oauth_token: 't1',
      oauth_token_secret: 'secret',
    });
  });

  it('ends an attempt when the next one begins', async () => {
    const opened = openWindows();
    const social = start();
    const first = attempt(social, 'Instagram');
    await vi.waitFor(() => expect(opened[0]?.location.href).not.toBe(''));
    const second = attempt(social, 'LinkedIn');
    // An empty text tells a replaced attempt from one that failed.
    expect(await first).toBe('');
    expect(opened[0]?.closed).toBe(true);
    // Until the second window has its address, the callback on the page may still be the first
    // attempt's.
    await vi.waitFor(() => expect(opened[1]?.location.href).not.toBe(''));
    // With both given, the description is shown rather than the error code.
    page.oAuthResponse('', 'access_denied', 'Not today.');
    expect(await second).toBe('Not today.');
    expect(social.loggedIn).toBe(false);
  });

  it('is known to a phone', async () => {
    const account = { id: 'g1', email: 'ada@test.example', name: 'Ada Lee' };
    const social = start([providePhone({ account })]);
    // The account comes from the device, so neither a window nor a server answer is prepared.
    expect(await attempt(social, 'Google')).toMatchObject({ ...account, displayName: 'Ada Lee' });
    expect(social.loggedIn).toBe(true);
  });

  it('is given up on a phone by closing its window', async () => {
    const exit = new Subject<void>();
    const social = start([providePhone()]);
    const { windows } = TestBed.inject(Device);
    const open = vi.spyOn(windows, 'openInApp').mockReturnValue({
      ...{ loadstart: NEVER, loadstop: NEVER, loaderror: NEVER, exit },
      close: () => undefined,
      executeScript: () => Promise.resolve(),
    });
    const answer = attempt(social, 'LinkedIn');
    // The flow subscribes to the exit in the same step in which it opens the window. Before that,
    // a plain Subject would lose the signal.
    await vi.waitFor(() => expect(open).toHaveBeenCalled());
    exit.next();
    expect(await answer).toBe('PROVIDER_WINDOW_CLOSED');
  });

  it.each([
    ['Failed: no licence', ': no licence'],
    ['', 'Something went wrong!'],
  ])('gives no access to the signing service after "%s"', async (answer, text) => {
    // Set in the shared table and left there, which is harmless as only these two cases ask for
    // this path, and each sets it first.
    answers['oauth/ZohoSignRefreshToken'] = answer;
    expect(await attempt(start(), 'ZohoSignature')).toBe(text);
  });
});
