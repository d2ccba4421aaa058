import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { AlertService, ApiService, enAppSession } from '@/appservices';
import { AuthService } from '@/auth/auth-service.exports';
import { signIn } from '@/core/testing';
import { ProfileSaving } from './profile-saving';
import { ProfileService } from './profile-service';
import { ProfileSource } from './profile-source';
import { ProfileState } from './profile-state';

it.each([
  ['the learner who has changed it', 'ana', 'Ana Maria', 'PROFILEUPDATESUCCESS'],
  ['nobody who has come since', 'ben', 'Ben', undefined],
])('gives a new name to %s', async (_, user, name, told) => {
  const { storage } = signIn({
    session: { UserCode: 'ana', full_name: 'Ana', FirstName: 'Ana', Email: 'ana@acme.example' },
    providers: [
      provideHttpClientTesting(),
      ApiService,
      ProfileSaving,
      ProfileService,
      ProfileState,
      { provide: ProfileSource, useValue: { isWhole: () => Promise.resolve(true) } },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const texts: (string | undefined)[] = [];
  TestBed.inject(AlertService)
    .getMessage()
    .subscribe((message) => texts.push(message?.text));
  TestBed.inject(ProfileState).set('name', 'Ana Maria');
  const saved = TestBed.inject(ProfileSaving).submit();
  const request = await vi.waitFor(() => http.expectOne(({ method }) => method === 'POST'));
  if (user !== 'ana') {
    storage.set(enAppSession.UserCode, user);
    storage.set(enAppSession.full_name, name);
  }
  request.flush({ message: 'User Deatils Update Successfully' });
  await saved;
  expect([storage.read(enAppSession.full_name), texts.at(-1)]).toEqual([name, told]);
});

describe('a save', () => {
  /** What the server knows of somebody whom a portal has sent. */
  const record = {
    Message: 'User Login Successful.',
    FirstName: 'Ana Maria',
    MobileNumber: '777',
    TimeZoneID: 3,
    DateFormateID: 2,
    UserPhoto: '/Uploads/me.png',
  };

  /** Two in one session, on two visits. */
  const save = async (answer: object | null, hideProfile: string) => {
    const ask = vi.fn(() => (answer ? of(answer) : throwError(() => new Error('offline'))));
    const { asked } = signIn({
      session: {
        ...{ UserCode: 'ana', Email: 'ana@acme.example', domainUrl: 'acme.example' },
        ...{ FirstName: 'Ana', MobileNumber: '555', PhoneNumber: '555', TimeZoneID: '' },
        ...{ DateFormatID: '1', hideProfile },
      },
      answers: { EditProfile: { message: 'User Deatils Update Successfully' } },
      providers: [
        ProfileService,
        { provide: AuthService, useValue: { guid: () => 'new', sSOLoginInMobile_v2: ask } },
      ],
    });
    localStorage.setItem('userdomainId', 'the session key');
    const visit = () =>
      createEnvironmentInjector(
        [ProfileSaving, ProfileSource, ProfileState],
        TestBed.inject(EnvironmentInjector),
      );
    for (const dateFormat of ['3', '2']) {
      const page = visit();
      page.get(ProfileState).set('dateFormat', dateFormat);
      expect(await page.get(ProfileSaving).submit()).toBe(true);
    }
    expect(localStorage.getItem('userdomainId')).toBe('the session key');
    return { asks: ask.mock.calls.length, body: asked('EditProfile')[0]!.body };
  };

  it('takes the record from the session', async () => {
    const { asks, body } = await save(record, 'false');
    expect(asks).toBe(0);
    expect(body).toMatchObject({ FirstName: 'Ana', PhoneNumber: '555', Address: '' });
  });

  it('has the few fields of a portal completed once', async () => {
    const { asks, body } = await save(record, 'true');
    expect(asks).toBe(1);
    expect(body).toMatchObject({
      FirstName: 'Ana Maria',
      MobileNumber: '777',
      TimeZoneID: '3',
      DateFormateID: '3',
      UserImage: expect.stringContaining('/Uploads/me.png') as string,
    });
  });

  it.each([
    ['refuses', { Message: 'No' }, 1],
    ["doesn't answer", null, 2],
  ])(
    'tells a server that %s to complete them nothing but what is known',
    async (_, answer, times) => {
      const { asks, body } = await save(answer, 'true');
      expect(asks).toBe(times);
      expect(body).toEqual({
        Ref_Domain_ID: '1',
        UserCode: 'ana',
        EmailID: 'ana@acme.example',
        FirstName: 'Ana',
        MiddleName: '',
        LastName: '',
        MobileNumber: '555',
        Language: '',
        DateFormateID: '3',
      });
    },
  );
});

it.each([
  ['ana@acme.example', 'ana@else.example'],
  ['harbour\nAna@acme.example', 'harbour\nana@else.example'],
  ['ana', 'ana'],
  ['', ''],
])('whoever is remembered as "%s" is "%s" with a new address', (username, next) => {
  const { storage } = signIn({
    session: { Email: 'ana@acme.example', username },
    providers: [ProfileState],
  });
  TestBed.inject(ProfileState).rememberEmail('ana@else.example');
  expect(storage.read(enAppSession.username) ?? '').toBe(next);
});
