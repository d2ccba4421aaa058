import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { signIn } from '@/core/testing';
import { type MasterEntry, RegisterService } from '../../register-service';
import { LoginState } from '../login/login-state';
import { MasterLists } from './master-lists';
import { templateOf } from './templates';

type Answer = { MasterData: MasterEntry[] }[];

describe("the organisation's lists", () => {
  const fields = templateOf('None').fields({
    company: false,
    masters: [],
    bornFrom: '',
    bornUntil: '',
  });
  const entry = (Id: number, Name: string): MasterEntry => ({ Id, Name });
  let asked: Record<string, Subject<Answer>>;
  let lists: MasterLists;

  beforeEach(() => {
    asked = {};
    const bindMasterData = (_domain: string, master: string, parent: number | string) =>
      (asked[`${master} of ${parent}`] = new Subject<Answer>());
    signIn({
      providers: [
        LoginState,
        MasterLists,
        { provide: RegisterService, useValue: { bindMasterData } },
      ],
    });
    lists = TestBed.inject(MasterLists);
  });

  const answer = async (list: string, ...MasterData: MasterEntry[]) => {
    asked[list]!.next([{ MasterData }]);
    asked[list]!.complete();
    await new Promise((resolve) => setTimeout(resolve));
  };

  it('a new country brings its own states, however late those of another one come', async () => {
    lists.choose(fields, 'Country', entry(1, 'India'));
    lists.choose(fields, 'Country', entry(3, 'Sweden'));
    await answer('State of 3', entry(15, 'Skåne'));
    await answer('State of 1', entry(11, 'Goa'));
    expect(lists.list('State')?.entries).toEqual([entry(15, 'Skåne')]);
  });

  it('no country means no state and no city either', async () => {
    lists.choose(fields, 'Country', entry(1, 'India'));
    await answer('State of 1', entry(11, 'Goa'));
    lists.choose(fields, 'State', entry(11, 'Goa'));
    lists.choose(fields, 'City', entry(101, 'Panaji'));
    lists.choose(fields, 'Country', undefined);
    expect(TestBed.inject(LoginState).modelRegister.masters).toEqual({});
    expect([lists.list('State'), lists.list('City')]).toEqual([undefined, undefined]);
  });

  it('a typed state has typed cities, which stay when its name is corrected', async () => {
    lists.choose(fields, 'Country', entry(9, 'Iceland'));
    await answer('State of 9');
    lists.choose(fields, 'State', entry(0, 'Sudurland'));
    expect(lists.list('City')).toMatchObject({ state: 'ready', entries: [] });
    lists.choose(fields, 'City', entry(0, 'Selfoss'));
    lists.choose(fields, 'State', entry(0, 'Suðurland'));
    expect(TestBed.inject(LoginState).modelRegister.masters['City']?.Name).toBe('Selfoss');
    expect(Object.keys(asked)).toEqual(['State of 9']);
  });

  it('counts stand in the order of counting', async () => {
    void lists.load('Year(s)');
    await answer('Year(s) of -1', entry(1, '10'), entry(2, '2'), entry(3, '0'));
    expect(lists.list('Year(s)')?.entries.map(({ Name }) => Name)).toEqual(['0', '2', '10']);
  });
});
