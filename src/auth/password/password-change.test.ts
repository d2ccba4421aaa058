import { TestBed } from '@angular/core/testing';
import { enAppSession } from '@/appservices';
import { signIn } from '@/core/testing';
import { clientServerDecrypt, domainCipherKey } from '@/wire/client-server-cipher';
import { PasswordChange } from './password-change';

describe('a new password', () => {
  const done = { message: 'Password Changed Successfully.' };
  it.each([
    ['signs the next request of its owner', 'ann', 'true', done, 'new'],
    ["leaves a key of the server's in force", 'ann', 'false', done, 'old'],
    ["is not the signer's when it is somebody else's", 'bert', 'true', done, 'old'],
    [
      'counts only once the server has taken it',
      'ann',
      'true',
      { message: 'PasswordMatch' },
      'old',
    ],
  ])('%s', async (_, userCode, signsWithPassword, answer, signs) => {
    const secret = 'their long secret key';
    const { storage, asked } = signIn({
      session: { UserCode: 'ann', UserPassWord: 'old', signsWithPassword, apiSecretKey: secret },
      answers: { PasswordManagement: answer },
    });
    const outcome = await TestBed.inject(PasswordChange).change({ userCode }, 'new');
    expect(outcome).toBe(answer === done ? 'changed' : 'same password');
    expect(storage.read(enAppSession.UserPassWord)).toBe(signs);
    const sent = asked('PasswordManagement')[0]!.body as Record<string, string>;
    expect(clientServerDecrypt(sent['NewPassword']!, domainCipherKey(secret))).toBe('new');
  });

  it('that had arrived though its answer got lost counts when it is sent again', async () => {
    const replies = [new Error('lost'), { message: 'PasswordMatch' }, { message: 'PasswordMatch' }];
    signIn({
      session: { apiSecretKey: 'their long secret key' },
      answers: { PasswordManagement: () => replies.shift() },
    });
    const passwords = TestBed.inject(PasswordChange);
    const outcomes = [];
    for (const password of ['new', 'new', 'new']) {
      outcomes.push(await passwords.change({ userCode: 'ann' }, password));
    }
    expect(outcomes).toEqual(['failed', 'changed', 'same password']);
  });
});
