import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AlertService, ApiService, enAppSession } from '@/appservices';
import { signIn } from '@/core/testing';
import { ProfileSaving } from './profile-saving';
import { ProfileService } from './profile-service';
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
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const texts: (string | undefined)[] = [];
  TestBed.inject(AlertService)
    .getMessage()
    .subscribe((message) => texts.push(message?.text));
  TestBed.inject(ProfileState).set('name', 'Ana Maria');
  const saved = TestBed.inject(ProfileSaving).submit();
  const request = http.expectOne(({ method }) => method === 'POST');
  if (user !== 'ana') {
    storage.set(enAppSession.UserCode, user);
    storage.set(enAppSession.full_name, name);
  }
  request.flush({ message: 'User Deatils Update Successfully' });
  await saved;
  expect([storage.read(enAppSession.full_name), texts.at(-1)]).toEqual([name, told]);
});
