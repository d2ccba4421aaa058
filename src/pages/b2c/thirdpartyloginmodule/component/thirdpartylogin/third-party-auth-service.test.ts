/*
 * Checks the body that both sign-in methods send: the password as typed or digested, beside the
 * partner's name.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, type Observable } from 'rxjs';
import { ApiService } from '@/appservices';
import { signIn } from '@/core/testing';
import { md5Hex } from '@/wire/signing';
import { ThirdPartyAuthService } from './third-party-auth-service';

const digest = md5Hex('wordtheir secret');

// The two methods take partner and domain in opposite order, yet oakbank has to arrive as
// ThirdPartyName from both.
it.each<[string, (service: ThirdPartyAuthService) => Observable<unknown>, object]>([
  [
    'as typed',
    (service) => service.b2cThirtPartyLogin('ann', 'word', 'oakbank', '1'),
    { Password: 'word', IsAdvancedLogin: false },
  ],
  [
    'digested',
    (service) => service.b2cThirtPartyLogin('ann', 'word', 'oakbank', '1', true),
    { Password: digest, IsAdvancedLogin: true },
  ],
  [
    'digested',
    (service) => service.login('ann', 'word', '1', 'oakbank'),
    { Password: digest, IsAdvancedLogin: true },
  ],
])("sends a password %s, with the partner's name", async (_, call, expected) => {
  const { calls } = signIn();
  // Set before the call, since the service reads the key while it builds the body.
  TestBed.inject(ApiService).apiSecretKey = 'their secret';
  // Built by hand, so its inject calls need an injection context.
  const service = TestBed.runInInjectionContext(() => new ThirdPartyAuthService());
  await firstValueFrom(call(service));
  expect(calls[0]?.body).toMatchObject({ ThirdPartyName: 'oakbank', ...expected });
});
