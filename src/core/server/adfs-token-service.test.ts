import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { ADFSTokenService } from './adfs-token-service';

const token = `head.${btoa(JSON.stringify({ sub: 'ann' }))}.signature`;

it.each([
  [JSON.stringify({ access_token: token }), 'success', { sub: 'ann' }],
  ['', 'error', 'token not recieved from the server'],
])('the answer %j to a code is told as %s', async (answer, status, told) => {
  const { asked } = signIn({ answers: { 'token/sso/adfs': answer } });
  const service = TestBed.inject(ADFSTokenService);
  const callback = vi.fn();
  await service.validateCode('a-code', callback, 'page');
  expect(callback).toHaveBeenCalledExactlyOnceWith(status, told, service, 'page');
  expect(String(asked('token/sso/adfs')[0]?.body)).toContain('code=a-code');
});
