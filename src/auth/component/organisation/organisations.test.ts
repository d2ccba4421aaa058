/*
 * Checks which API host a code leads to, that a failed attempt restores the former host, and how
 * choosing an organisation signs people in within Teams. Organisations runs its real code, while
 * the services around it are partly stubbed. The host tests write to the global environment object
 * and to localStorage, which outlive a single test, so the environment is copied first and
 * restored after each of them.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ApiService, CommonService, EncryptedStorage, MultiTenancy } from '@/appservices';
import { signIn } from '@/core/testing';
import { environment } from '@/environments/environment';
import { AuthService } from '../../auth-service';
import { SignOut } from '../../session/sign-out';
import { LoginState } from '../login/login-state';
import { ProvenIdentity } from '../login/identity/proven-identity';
import { SignInCompletion } from '../login/sign-in-completion';
import { apiHostOf, useApiHost } from './api-host';
import { Organisations } from './organisations';

describe('the API host of an organisation', () => {
  const hosts = { live: 'https://live/', cloud: 'https://cloud/', test: 'https://test/' };
  // A copy, not a reference: useApiHost() changes the environment in place and would change the
  // values to compare with as well.
  const before = { ...environment };
  beforeEach(() => Object.assign(environment, { apiHosts: hosts }));
  afterEach(() => Object.assign(environment, before));

  // The second code goes to the cloud because "demo" is found inside "academocracy": the words
  // match anywhere in a code. The third relies on the environment's own testOrganisationCodes,
  // which are asked before the cloud words.
  it.each([
    ['acme', hosts.live],
    ['academocracy', hosts.cloud],
    ['ilbelw-ca9gdu', hosts.test],
  ])('%s: %s', (code, host) => expect(apiHostOf(code)).toBe(host));

  it('is left again when nobody was found there', () => {
    localStorage.clear();
    const goBack = useApiHost(hosts.cloud);
    expect(environment.apiurl).toBe('https://cloud/api');
    expect(localStorage.getItem('apibaseURL')).toBe('https://cloud/');
    goBack();
    expect(environment.apiurl).toBe(before.apiurl);
    // The key was absent before the move, so the way back removes it and doesn't store a value.
    expect(localStorage.getItem('apibaseURL')).toBeNull();
  });

  it('is left again when the organisation there does not load', async () => {
    signIn({
      providers: [
        LoginState,
        Organisations,
        { provide: ProvenIdentity, useValue: {} },
        { provide: AuthService, useValue: {} },
      ],
    });
    // The search has to succeed, so that the failure comes from loading the organisation and not
    // from looking it up.
    Object.assign(TestBed.inject(ApiService), {
      getExternal: () => of([{ DomainUrl: 'acme.example', BrandingUrl: '' }]),
    });
    // A plain Error makes load() go back to the former host. A missing branding package raises a
    // Failure instead, which would keep the new host.
    vi.spyOn(TestBed.inject(MultiTenancy), 'initMultiTenancy').mockRejectedValue(new Error());
    // Resolves in spite of the failed load, because work() catches the error and shows a message.
    await TestBed.inject(Organisations).gotoOrganization('kx4');
    expect(environment.apiurl).toBe(before.apiurl);
    expect(localStorage.getItem('apiurl')).toBeNull();
    // The choice is stored only after loading has succeeded, so the next start won't come back to
    // this one.
    expect(TestBed.inject(EncryptedStorage).read('selected_org')).toBeNull();
  });

  it('of the build is the one that signing out goes back to, after any number of others', () => {
    localStorage.clear();
    useApiHost(hosts.cloud);
    useApiHost(hosts.live);
    // The first call saves the build's host, and the second finds it saved and keeps it. Otherwise
    // the cloud host would stand here.
    expect(localStorage.getItem('savedEnvironmentApibaseURL')).toBe(before.apibaseURL);
  });
});

it('in Teams, people are signed in by the name that Teams knows, for the page of the tab, until they leave', async () => {
  signIn({
    session: { domainProtoCol: 'https://' },
    providers: [
      LoginState,
      Organisations,
      ProvenIdentity,
      { provide: SignInCompletion, useValue: {} },
      { provide: AuthService, useValue: {} },
    ],
  });
  const signInLMS = vi.spyOn(TestBed.inject(ProvenIdentity), 'signInLMS').mockResolvedValue();
  const common = TestBed.inject(CommonService);
  common.isMSTeams = true;
  // The page, its part and the name are set only once the context is read, so the expected
  // 'elearn/7' shows that it was read before signing in.
  vi.spyOn(common, 'readTeamsContext').mockImplementation(async () => {
    common.MSTeamspage = 'elearn';
    common.MSTeamsSubpage = '7';
    common.MSTeamsLoginHint = 'lee@acme.com';
    return true;
  });
  vi.spyOn(TestBed.inject(MultiTenancy), 'initMultiTenancy').mockResolvedValue('42');

  await TestBed.inject(Organisations).choose('acme.example');
  expect(signInLMS).toHaveBeenCalledWith('lee@acme.com', 'elearn/7');
  const sheets = [...document.querySelectorAll<HTMLLinkElement>('[domaincss]')].map(
    ({ href }) => href,
  );
  expect(sheets).toContain('https://acme.example/assets/42/CSS/custom/style.css');

  await TestBed.inject(SignOut).end();
  await TestBed.inject(Organisations).choose('acme.example');
  // Still the one call from before: after signing out, goOn() finds the mark in sessionStorage and
  // doesn't sign in by itself.
  expect(signInLMS).toHaveBeenCalledOnce();
  // Called directly, it passes by the check in goOn(), so people can still sign in through Teams
  // after leaving.
  await TestBed.inject(ProvenIdentity).signInFromTeams();
  expect(signInLMS).toHaveBeenCalledTimes(2);
});
