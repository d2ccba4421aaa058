import { TestBed } from '@angular/core/testing';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { namesAccount, OwnAccounts } from './own-account';

describe('whose password may change without a code', () => {
  let accounts: OwnAccounts;
  let storage: EncryptedStorage;
  const store = (values: Partial<Record<keyof typeof enAppSession, string>>) => {
    for (const [name, value] of Object.entries(values)) {
      storage.set(enAppSession[name as keyof typeof enAppSession], value);
    }
  };

  beforeEach(() => {
    localStorage.clear();
    accounts = TestBed.inject(OwnAccounts);
    storage = TestBed.inject(EncryptedStorage);
  });

  it('is the learner’s who is signed in, with the password that they typed', () => {
    store({ hasLoggedIn: 'true', UserCode: 'sam', Email: 'sam@test.example', UserPassWord: 'p' });
    expect(accounts.current()).toEqual({
      userCode: 'sam',
      email: 'sam@test.example',
      password: '',
    });
    store({ signsWithPassword: 'true' });
    expect(accounts.current()?.password).toBe('p');
    expect(namesAccount(accounts.current()!, ' SAM ')).toBe(true);
    expect(namesAccount({ userCode: '', email: 'x', password: '' }, '')).toBe(false);
  });

  it('is a newcomer’s until the next person comes', () => {
    accounts.acceptNewcomer({ UserCode: 'sam', Email: 'sam@test.example' }, 'first');
    expect(accounts.current()).toEqual({
      userCode: 'sam',
      email: 'sam@test.example',
      password: 'first',
    });
    accounts.forgetNewcomer();
    expect(accounts.current()).toBeNull();
  });

  it('is nobody’s whose session has run out', () => {
    store({ hasLoggedIn: 'false', UserCode: 'sam', Email: 'a@b.example', UserPassWord: 'p' });
    expect(accounts.current()).toBeNull();
    expect(storage.read(enAppSession.UserCode) ?? '').toBe('');
  });
});
