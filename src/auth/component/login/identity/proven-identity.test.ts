/*
 * Follows a Teams sign-in from `signInLMS` to the address where the router ends up, with and
 * without a return address. The account check and the session are stubs that succeed, so what
 * remains to be tested is the choice of page.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { CommonService, MultiTenancy } from '@/appservices';
import { signIn } from '@/core/testing';
import { AuthService } from '../../../auth-service';
import { SignInSession } from '../../../session/sign-in-session';
import { LoginState } from '../login-state';
import { SignInCompletion } from '../sign-in-completion';
import { ProvenIdentity } from './proven-identity';

it.each([
  ['the page of the tab', '', '/b2b/elearn/7'],
  ['the page that they had asked for', '/b2b/report?tab=2', '/b2b/report?tab=2'],
])('Teams leads whoever it signs in to %s', async (_, asked, page) => {
  signIn({
    routes: [{ path: '**', children: [] }],
    providers: [
      LoginState,
      ProvenIdentity,
      { provide: SignInCompletion, useValue: {} },
      { provide: AuthService, useValue: { getDuplicateCheck: async () => 0 } },
      {
        provide: SignInSession,
        useValue: {
          // The wording has to match exactly, since `signInLMS` opens a session for this message
          // alone.
          ask: async () => ({ Message: 'User Login Successful.' }),
          open: async () => true,
        },
      },
    ],
  });
  TestBed.inject(MultiTenancy).currentDomainModel = 'b2b';
  TestBed.inject(CommonService).isMSTeams = true;
  const queryParams = { returnUrl: asked };
  await TestBed.inject(Router).navigate(['/login'], { queryParams });
  await TestBed.inject(ProvenIdentity).signInLMS('lee@acme.com', 'elearn/7');
  // Polls the address, as the navigation may still be under way when `signInLMS` has resolved.
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(page));
});
