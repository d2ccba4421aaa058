/*
 * Signs out from a prepared session and reads the storage afterwards: what stays for the next
 * sign-in, what has to go, and what belongs to somebody else. Two tests put their own
 * setDeviceInfo in the LoggingService's place, because it runs in the middle of end and shows the
 * storage at that moment.
 */
import { TestBed } from '@angular/core/testing';
import { enAppSession, LoggingService } from '@/appservices';
import { signIn } from '@/core/testing';
import { SignOut } from './sign-out';

/**
 * UserPassWord signs requests, PassWord fills the form the next time; the rows below set them
 * apart.
 */
const ann = { UserCode: 'ann', username: 'ann@firm', UserPassWord: 'secret', PassWord: 'secret' };

describe('signing out', () => {
  // The last column lists the name, password and remember flag that are left. In the second row
  // "new" replaces the older "secret"; in the third an empty PassWord stays empty although
  // UserPassWord holds "secret".
  it.each([
    ['keeps the learner whom it should remember', {}, ['ann@firm', 'secret', 'true']],
    ['remembers a password that has changed', { UserPassWord: 'new' }, ['ann@firm', 'new', 'true']],
    ["keeps no key in the password's place", { PassWord: '' }, ['ann@firm', '', 'true']],
    ['forgets everybody else', { remember: 'false' }, [null, null, null]],
  ])('%s', async (_, session, left) => {
    const { storage } = signIn({
      session: { remember: 'true', defaultLanguage: 'ar', ...ann, ...session },
    });
    const read = (name: keyof typeof enAppSession) => storage.read(enAppSession[name]);
    // Both are written straight to localStorage, and signing out must not sweep them away.
    localStorage.setItem('userdomainId', 'reply key');
    localStorage.setItem('UserKeyValues', 'a result');
    await TestBed.inject(SignOut).end();
    expect([read('username'), read('PassWord'), read('remember')]).toEqual(left);
    expect([read('hasLoggedIn'), read('DomainObject'), read('UserCode')]).toEqual([
      null,
      null,
      null,
    ]);
    expect([
      read('defaultLanguage'),
      localStorage.getItem('userdomainId'),
      localStorage.getItem('UserKeyValues'),
    ]).toEqual(['ar', 'reply key', 'a result']);
  });

  it('takes the device off while the learner can still sign for it', async () => {
    let signer: string | null = '';
    const setDeviceInfo = async () => {
      // Puts the read off by a turn: if end cleared the storage without waiting for this promise,
      // the signer would be null.
      await Promise.resolve();
      signer = storage.read(enAppSession.UserCode);
    };
    const logging = { setDeviceInfo, setEventlog: () => undefined };
    const { storage } = signIn({
      session: ann,
      providers: [{ provide: LoggingService, useValue: logging }],
    });
    await TestBed.inject(SignOut).end();
    expect(signer).toBe('ann');
  });

  it('tells whose look the visitor came with', async () => {
    signIn({ session: { tpLogoUrl: 'logo.png' } });
    // Stored URL-encoded; the name comes back with its blank.
    localStorage.setItem('tp', 'oak%20bank');
    await expect(TestBed.inject(SignOut).end()).resolves.toEqual({
      name: 'oak bank',
      logo: 'logo.png',
    });
  });

  it('leaves the session of whoever signs in in another tab meanwhile', async () => {
    // Ben's sign-in lands while end is waiting for this call, so the storage is no longer Ann's
    // when the clearing is due.
    const setDeviceInfo = async () => {
      storage.set(enAppSession.UserCode, 'ben');
      storage.set(enAppSession.hasLoggedIn, true);
    };
    const logging = { setDeviceInfo, setEventlog: () => undefined };
    const { storage } = signIn({
      session: ann,
      providers: [{ provide: LoggingService, useValue: logging }],
    });
    await TestBed.inject(SignOut).end('SESSION_OVER');
    expect(storage.read(enAppSession.UserCode)).toBe('ben');
  });
});
