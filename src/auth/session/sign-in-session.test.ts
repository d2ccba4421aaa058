/*
 * Drives SignInSession from the call that asks the server to the stored session. Each test begins
 * signed out through start, lets ask read an answer or setUserSession write one, and then looks at
 * what the storage holds. Replies that never come and keys that another tab overwrites are played
 * through as well.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of, Subject } from 'rxjs';
import { ApiService, enAppSession, UserSessionService } from '@/appservices';
import { signIn } from '@/core/testing';
import { clientServerEncrypt, domainCipherKey } from '@/wire/client-server-cipher';
import type { SignInReply } from './sign-in-reply';
import { SignInSession } from './sign-in-session';
import { SignOut } from './sign-out';

const modules = [{ path: '/elearn' }];

/**
 * Answers given here replace the default, so a test that passes its own must name the module list
 * itself if it needs one.
 */
function start(answers: Record<string, unknown> = { 'DomainSettings/Module': modules }) {
  const test = signIn({ session: { hasLoggedIn: '', UserCode: '' }, answers });
  Object.assign(TestBed.inject(ApiService), {
    apiSecretKey: 'their long secret key',
    // ask cuts the reply key out of the first 16 characters, so this has to return at least that
    // many.
    guid: () => crypto.randomUUID(),
  });
  const read = (name: keyof typeof enAppSession) => test.storage.read(enAppSession[name]);
  return { ...test, read, session: TestBed.inject(SignInSession) };
}

describe('the session that a sign-in opens', () => {
  it('holds the learner, the modules and what signs later requests', async () => {
    const { session, storage, read } = start();
    // Of a distributor who is remembered here.
    storage.set(enAppSession.username, 'earlier');
    storage.set(enAppSession.euin, 'E120047');
    // No `remember` is passed, so it counts as false: the earlier name must give way to an empty
    // one, and the password is kept for signing requests but not for the form.
    await session.setUserSession(
      { id: 5, UserCode: 'ann', isManager: 1, UserRole: [{ USER: 'USER' }], ArnNumber: 'ARN-1' },
      { password: 'secret', more: { firsttimeLogin: 1 } },
    );
    expect(read('hasLoggedIn')).toBe('true');
    expect([read('id'), read('UserAccountID'), read('UserPassWord')]).toEqual(['5', '5', 'secret']);
    expect([read('username'), read('PassWord'), read('remember')]).toEqual(['', '', 'false']);
    expect([read('isManager'), read('hideProfile')]).toEqual(['true', 'false']);
    // The record has no EuinNumber, yet the field is written all the same; otherwise E120047 of
    // the earlier distributor would stay beside the new ARN-1.
    expect([read('arn'), read('euin'), read('firsttimeLogin')]).toEqual(['ARN-1', '', '1']);
    expect(read('trainingUserRole')).toBe('[{"USER":"USER"}]');
    expect(read('userModule')).toBe('[{"path":"/elearn"}]');
  });

  // null in the last column means that the stored key equals the enciphered one, which is made
  // inside the test.
  it.each([
    ['deciphers the key of a single sign-on', '', 'the key'],
    ['keeps a hashed key as it came', 'MD5', null],
  ])('%s', async (_, hashType, kept) => {
    const { session, read } = start();
    // Enciphered with the key that start gave the ApiService, because signOnKey derives its own
    // from there.
    const userSSOKey = clientServerEncrypt('the key', domainCipherKey('their long secret key'));
    await session.setUserSession({ UserCode: 'ann', userSSOKey }, { password: 'SSO', hashType });
    expect(read('UserPassWord')).toBe(kept ?? userSSOKey);
    expect(read('signsWithPassword')).toBe('false');
  });

  it('opens without a module list when that can not be had', async () => {
    const { session, read } = start({ 'DomainSettings/Module': new Error('offline') });
    await session.setUserSession({ UserCode: 'ann' }, { password: 'secret' });
    // null: nothing was stored before, and the failed request left it so. The sign-in counts
    // nevertheless.
    expect([read('hasLoggedIn'), read('userModule')]).toEqual(['true', null]);
  });

  it('lets people try again when the server says nothing, and in when it has only no modules to tell', async () => {
    const { session, read } = start();
    vi.useFakeTimers();
    try {
      // The expectation is attached before the clock moves, so that the rejection already has a
      // handler when it comes.
      const asked = expect(session.ask(() => NEVER)).rejects.toThrow('Timeout');
      // Exactly the patience that ask grants a sign-in call.
      await vi.advanceTimersByTimeAsync(60_000);
      await asked;
      // setUserSession waits for the modules and catches only a rejection, so a request that stays
      // silent has to give up by itself, here within 30 seconds.
      vi.spyOn(TestBed.inject(ApiService), 'get').mockReturnValue(NEVER);
      const opened = session.setUserSession({ UserCode: 'ann' }, { password: 'secret' });
      await vi.advanceTimersByTimeAsync(30_000);
      await opened;
      expect(read('hasLoggedIn')).toBe('true');
    } finally {
      // Also after a failed expectation, or the tests that follow would wait on a clock that
      // stands still.
      vi.useRealTimers();
    }
  });

  it('keeps the key of its own answer, whatever another tab asks meanwhile', async () => {
    const { session } = start();
    const reply = new Subject<SignInReply>();
    let key = '';
    const asked = session.ask(() => {
      // ask stores the key before it makes the call, and runs this far without a pause, so the key
      // is known as soon as ask has returned its promise.
      key = localStorage.getItem('userdomainId')!;
      return reply;
    });
    // The other tab writes while the answer is still under way; reading the key from storage again
    // would now open nothing.
    localStorage.setItem('userdomainId', 'of another tab..');
    const record = { UserCode: 'ann', userdomainId: clientServerEncrypt(key, key) };
    reply.next(clientServerEncrypt(JSON.stringify(record), key));
    const result = await asked;
    expect(result).toMatchObject({ UserCode: 'ann' });
    // Puts the key of this answer back into storage, over that of the other tab.
    await session.setUserSession(result!, { password: 'secret' });
    expect([key.length, localStorage.getItem('userdomainId')]).toEqual([16, key]);
  });

  it('ends again when it has no time left', async () => {
    const { session } = start();
    const leave = vi.spyOn(TestBed.inject(SignOut), 'leave').mockReturnValue();
    // Just false means that no time is left; open takes any other value for a session that has
    // started.
    vi.spyOn(TestBed.inject(UserSessionService), 'initUserSession').mockResolvedValue(false);
    await expect(session.open({ UserCode: 'ann' }, { password: 'secret' })).resolves.toBe(false);
    expect(leave).toHaveBeenCalledOnce();
  });
});

it('reads an answer that names each value by its field', async () => {
  const row = (userFieldName: string, userFieldStartValue: string) => ({
    userFieldName,
    userFieldStartValue,
    Ref_User_ID: 7,
    userAccessLevel: 'USER',
  });
  // The user code is there but empty, so the address takes its place. The id and the type come
  // from the first row.
  const answer = {
    Message: 'LOGIN',
    FieldValues: [
      row('Email ID', 'lee@firm.example'),
      row('User_Code', ''),
      row('Password', 'key'),
    ],
    UserMasters: [],
  };
  const { session } = start();
  await expect(session.ask(() => of(answer))).resolves.toMatchObject({
    Message: 'User Login Successful.',
    id: 7,
    UserCode: 'lee@firm.example',
    UserType: 'USER',
    userSSOKey: 'key',
  });
  // Without rows nothing but the message is left, untranslated, for refusalOf to look up.
  const refused = { Message: 'MAXCONCURRENCYREACH', FieldValues: [], UserMasters: [] };
  await expect(session.ask(() => of(refused))).resolves.toEqual({ Message: refused.Message });
});
