/*
 * Checks how the session is read from encrypted local storage: the immediate getters, the
 * organisation's switches and the administrator check. Each test writes through `EncryptedStorage`
 * and reads through `AppSessionObject`, which share the root injector and `localStorage`.
 */
import { TestBed } from '@angular/core/testing';
import { AppSessionObject, enAppSession } from './app-session';
import { EncryptedStorage } from './encrypted-storage';

let storage: EncryptedStorage;
let session: AppSessionObject;

beforeEach(() => {
  localStorage.clear();
  storage = TestBed.inject(EncryptedStorage);
  session = TestBed.inject(AppSessionObject);
});

it('every session key keeps a number of its own', () => {
  const numbers = Object.values(enAppSession).filter((value) => typeof value === 'number');
  // There are 81 names and so 162 keys. A number given twice would leave 161 keys, and 80 distinct
  // numbers would not match 80.5.
  expect(new Set(numbers).size).toBe(Object.keys(enAppSession).length / 2);
  expect(enAppSession.hasLoggedIn).toBe(30);
});

it('tells at once who is signed in where', () => {
  // A function, so that each call reads the storage again; the second one sees the writes without
  // any waiting.
  const told = () => [session.isSignedIn(), session.domainId, session.userId];
  expect(told()).toEqual([false, '', '']);
  storage.set(enAppSession.hasLoggedIn, true);
  storage.set(enAppSession.domainID, 12);
  storage.set(enAppSession.UserAccountID, 7);
  expect(told()).toEqual([true, '12', '7']);
});

describe('the domain switches', () => {
  const none = [{ SwitchKey: '', SwitchName: '', SwitchValue: '' }];
  const entry = (SwitchKey: string, SwitchValue: string) => ({
    SwitchKey,
    SwitchName: 'n',
    SwitchValue,
  });

  // An empty text is parsed as `[]`, and `{}` is dropped because it is not an array.
  it.each([undefined, '', '[]', '{}', '[null, []]'])('are empty without any: %s', async (json) => {
    if (json !== undefined) storage.set(enAppSession.DomainObject, json);
    expect(await session.getDomainSetting('txtAPPKEY')).toEqual(none);
  });

  it('are found in any letter case, the last group with the key winning', async () => {
    // `indexSwitches` collects a key within its group first and then overwrites earlier groups:
    // `a` goes from 1 to 3 and 4. The null group is skipped.
    const groups = [[entry('a', '1'), entry('b', '2')], null, [entry('A', '3'), entry('a', '4')]];
    storage.set(enAppSession.DomainObject, JSON.stringify(groups));
    expect((await session.getDomainSetting('A')).map((found) => found.SwitchValue)).toEqual([
      '3',
      '4',
    ]);
    expect((await session.getDomainSetting('B'))[0].SwitchValue).toBe('2');
    expect(await session.getDomainSetting('c')).toEqual(none);
  });

  it('are options without the blanks around them, and texts as they were typed', async () => {
    // The key's prefix decides: `rbt` is trimmed, so ` No ` becomes `No`, while `txt` keeps its
    // leading blank.
    const group = [entry('rbtSignUp', ' No '), entry('txtAPPKEY', ' a key')];
    storage.set(enAppSession.DomainObject, JSON.stringify([group]));
    expect((await session.getDomainSetting('rbtSignUp'))[0].SwitchValue).toBe('No');
    expect((await session.getDomainSetting('txtAPPKEY'))[0].SwitchValue).toBe(' a key');
  });

  it('are read anew when others are stored, and fail as long as the text is no JSON', async () => {
    storage.set(enAppSession.DomainObject, JSON.stringify([[entry('a', '1')]]));
    expect((await session.getDomainSetting('a'))[0].SwitchValue).toBe('1');
    // Parsing throws before the cache is replaced, so the cache still belongs to the earlier text
    // and the next call parses and fails again.
    storage.set(enAppSession.DomainObject, 'no JSON');
    await expect(session.getDomainSetting('a')).rejects.toThrow();
    await expect(session.getDomainSetting('a')).rejects.toThrow();
    storage.set(enAppSession.DomainObject, JSON.stringify([[entry('a', '2')]]));
    expect((await session.getDomainSetting('a'))[0].SwitchValue).toBe('2');
  });
});

it.each([
  [true, 'Admin', true],
  [true, 'Administrator', true],
  [true, 'admin', false],
  [false, 'Admin', false],
])('signed in %s as %s: administrator %s', async (signedIn, type, admin) => {
  // The boolean is stored as text and comes back as true, which the check compares strictly. The
  // user type is compared with its exact letter case.
  storage.set(enAppSession.hasLoggedIn, signedIn);
  storage.set(enAppSession.UserType, type);
  const answer = session.isAuthorizedForAdmin();
  await (admin ? expect(answer).resolves.toBe(true) : expect(answer).rejects.toBe(false));
});
