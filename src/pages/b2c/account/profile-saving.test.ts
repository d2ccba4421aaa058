/*
 * Follows a profile save from the edited fields to the request and back into the session. It
 * checks that a late answer doesn't touch somebody who has signed in since, that the request holds
 * what is known and what has changed, and that a remembered user name moves along with a new
 * address.
 */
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
  TestBed.inject(ProfileState).set('FirstName', 'Ana Maria');
  const saved = TestBed.inject(ProfileSaving).submit();
  // The request goes out some time after submit() is called; expectOne throws until then, and
  // waitFor tries again.
  const request = await vi.waitFor(() => http.expectOne(({ method }) => method === 'POST'));
  // Somebody else signs in while the answer is still outstanding. Their name must stay, and they
  // must not be told of a save that wasn't theirs.
  if (user !== 'ana') {
    storage.set(enAppSession.UserCode, user);
    storage.set(enAppSession.full_name, name);
  }
  request.flush({ message: 'User Deatils Update Successfully' });
  await saved;
  expect([storage.read(enAppSession.full_name), texts.at(-1)]).toEqual([name, told]);
});

// Each row gives the session's fields and what the request holds beyond the common ones. "NA"
// counts as nothing: it leaves the middle name empty and the address out.
it.each([
  [
    'whoever has brought a few fields',
    { FirstName: 'Ana Lee', Address: 'NA', euin: 'ana@acme.example' },
    {},
  ],
  [
    'an advisor who has brought many',
    {
      ...{ FirstName: 'Ana', MiddleName: 'NA', LastName: ' Lee ', MobileNumber: '+49 171 234' },
      ...{ PhoneNumber: '555', TimeZoneID: '3', arn: 'ARN-0047', euin: 'E12' },
    },
    {
      ...{ MobileNumber: '+49 171 234', PhoneNumber: '', TimeZoneID: '3' },
      ...{ arn: 'ARN-0047', euin: 'E12' },
    },
  ],
])('a save tells of %s what is known and what has changed', async (_, session, more) => {
  const { asked } = signIn({
    session: { UserCode: 'ana', Email: 'ana@acme.example', ...session },
    answers: { EditProfile: { message: 'User Deatils Update Successfully' } },
    providers: [ProfileSaving, ProfileService, ProfileState],
  });
  const state = TestBed.inject(ProfileState);
  // As phones write it.
  state.set('FirstName', 'Ana Lee ');
  // The parts "Ana", "NA" and " Lee " make up "Ana Lee", so typing that name with a space at its
  // end is no change.
  expect([state.hasChanges(), state.hasNewMobile()]).toEqual([false, false]);
  state.set('DateFormateID', '2');
  // Emptying a number that was there is a change and is sent as ''; in the first row there was
  // none, and the field stays out.
  state.set('PhoneNumber', '');
  expect(await TestBed.inject(ProfileSaving).submit()).toBe(true);
  expect(state.hasChanges()).toBe(false);
  // The whole name travels as the first name, and the middle and last names are sent empty.
  expect(asked('EditProfile')[0]!.body).toEqual({
    ...{ Ref_Domain_ID: '1', UserCode: 'ana', EmailID: 'ana@acme.example' },
    ...{ FirstName: 'Ana Lee', MiddleName: '', LastName: '', DateFormateID: '2' },
    ...more,
  });
});

// Only a remembered name that is the old address gets replaced, in any case and also behind a
// first line such as "harbour"; a user name like "ana" stays.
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
  // Nothing stored and an empty name count as the same here.
  expect(storage.read(enAppSession.username) ?? '').toBe(next);
});
