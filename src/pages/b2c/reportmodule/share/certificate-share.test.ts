/*
 * Plays the signing of a certificate through with a fake social login and a fake modal, for an
 * answer, a failed request and refused access. Each case must end with one message and the busy
 * flag off.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { AppSessionObject, enAppSession, ModalService } from '@/appservices';
import { SocialLoginService } from '@/auth/social/social-login.module';
import { CertificateShare } from './certificate-share';

/**
 * Stands in for the session; a key that isn't listed reads as ''.
 */
const stored: Partial<Record<enAppSession, string>> = {
  [enAppSession.domainID]: '5',
  [enAppSession.domainUrl]: 'https://learn.example/acme/',
  [enAppSession.UserCode]: 'ada',
  [enAppSession.full_name]: 'Ada Lee',
  [enAppSession.Email]: 'ada@test.example',
};
const granted = of({});

// The columns are the case, the access, the answer to the request, the message told and the number
// of requests.
it.each([
  ['the answer, whatever it is', granted, of({ Status: 'Success', Message: 'Sent.' }), 'Sent.', 1],
  ['a request that fails', granted, throwError(() => new Error('500')), 'Sign Process Failed.', 1],
  ['a service without access', throwError(() => 'No access.'), of({}), 'No access.', 0],
])('signing tells of %s', async (_, access, answer, told, requests) => {
  const error = vi.fn();
  const ZohoSignRequest = vi.fn(() => answer);
  const social = {
    signIn: vi.fn(),
    // Refused access fails here, before any request, which is why that case expects 0.
    signInResponse: () => access,
    loggedIn: true,
    user: { authToken: 'token-1' },
    ZohoSignRequest,
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideTranslateService(),
      CertificateShare,
      { provide: SocialLoginService, useValue: social },
      { provide: ModalService, useValue: { error } },
    ],
  });
  vi.spyOn(TestBed.inject(AppSessionObject), 'text').mockImplementation((key) => stored[key] ?? '');
  const share = TestBed.inject(CertificateShare);
  await share.sign();
  expect(social.signIn).toHaveBeenCalledWith('ZohoSignature');
  // The modal's error method carries every outcome, the success message too, and exactly once.
  expect(error.mock.calls).toEqual([[told]]);
  expect(share.isBusy()).toBe(false);
  expect(ZohoSignRequest).toHaveBeenCalledTimes(requests);
  // Without a request there are no arguments to compare.
  if (requests === 0) return;
  // The stored address has a scheme and a path, but only its host may reach the request.
  expect(ZohoSignRequest).toHaveBeenCalledWith(
    expect.objectContaining({
      Ref_Domain_ID: '5',
      UserCode: 'ada',
      UserName: 'Ada Lee',
      UserEmail: 'ada@test.example',
      domainUrl: 'learn.example',
      AuthToken: 'token-1',
    }),
  );
});
