import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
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
      { provide: ProfileSource, useValue: { read: () => Promise.resolve(true) } },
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
  /** Since the sign-in another device has changed the name and the number. */
  const record = {
    Message: 'User Login Successful.',
    FirstName: 'Ana Maria',
    MobileNumber: '777',
    TimeZoneID: 3,
    DateFormateID: 2,
    UserPhoto: '/Uploads/me.png',
  };

  const save = async (answer: object, session = {}) => {
    const { asked } = signIn({
      session: {
        ...{ UserCode: 'ana', Email: 'ana@acme.example', domainUrl: 'acme.example' },
        ...{ FirstName: 'Ana', MobileNumber: '555', TimeZoneID: '', DateFormatID: '1' },
        ...session,
      },
      answers: { EditProfile: { message: 'User Deatils Update Successfully' } },
      providers: [
        ProfileSaving,
        ProfileService,
        ProfileSource,
        ProfileState,
        {
          provide: AuthService,
          useValue: { guid: () => '', sSOLoginInMobile_v2: () => of(answer) },
        },
      ],
    });
    TestBed.inject(ProfileState).set('phone', '4711');
    await TestBed.inject(ProfileSaving).submit();
    return asked('EditProfile')[0]?.body;
  };

  it('changes what its learner has changed, and nothing else', async () =>
    expect(await save(record)).toMatchObject({
      FirstName: 'Ana Maria',
      MobileNumber: '777',
      PhoneNumber: '4711',
      TimeZoneID: '3',
      DateFormateID: '2',
      UserImage: expect.stringContaining('/Uploads/me.png') as string,
    }));

  it.each([
    ['what the session knows', '', { FirstName: 'Ana', PhoneNumber: '4711' }],
    ['nothing when another system has opened the session', 'true', undefined],
  ])('sends %s where the server tells no record', async (_, hideProfile, sent) => {
    const body = await save({ Message: 'No' }, { hideProfile });
    if (sent) expect(body).toMatchObject(sent);
    else expect(body).toBeUndefined();
  });
});
