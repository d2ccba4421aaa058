/*
 * Checks which masters count as missing for a given sign-in answer. `demand` stores the names that
 * the organisation asks for, then `checkMandatoryLength` compares them with the answer and leaves
 * the missing ones in `labelMasterData`.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { MasterDataService } from './master-data-service';
import type { SignInResult } from './session/sign-in-result';

const row = (UserMaster_Name: string, UserMasterData_Name: string) => ({
  UserMaster_Name,
  UserMasterData_Name,
});

describe('the data that everybody must give', () => {
  let service: MasterDataService;

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [provideHttpClient()] });
    service = TestBed.inject(MasterDataService);
  });

  // Stores one checked switch for each name, in the nested list that the domain object has. Call
  // it before the service checks.
  const demand = (...names: string[]) => {
    const switches = names.map((SwitchValue) => ({
      SwitchKey: 'chkUserMastersOnRegistration',
      SwitchName: '',
      SwitchValue,
    }));
    TestBed.inject(EncryptedStorage).set(enAppSession.DomainObject, JSON.stringify([switches]));
  };

  // Rows of a master decide first: it is missing only if all its values are "-". Without rows, a
  // field such as `HomeCity` counts if it is there and empty; if there is no such field, nothing
  // is demanded.
  it.each<[string, SignInResult, string[]]>([
    ['a master with a value is there', { UserMasters: [row('home  CITY', 'Pune')] }, []],
    ['one with "-" alone is missing', { UserMasters: [row('Home City', '-')] }, ['Home City']],
    [
      'one value among "-" is enough',
      { UserMasters: [row('Home City', '-'), row('Home City', 'Pune')] },
      [],
    ],
    ['one that the answer does not know does not count', { UserMasters: [] }, []],
    ['an empty field of that name does', { HomeCity: '' } as SignInResult, ['Home City']],
  ])('%s', async (_, answer, missing) => {
    demand('Home City');
    expect(service.checkMandatoryLength(answer)).toBe(missing.length);
    expect(service.labelMasterData.map(({ label }) => label)).toEqual(missing);
  });

  it('is asked of nobody when the organisation names none', async () => {
    // The switch exists but carries an empty name, which the service filters out.
    demand('');
    expect(service.checkMandatoryLength({ UserMasters: [] })).toBe(0);
  });
});
