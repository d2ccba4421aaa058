import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { defer } from 'rxjs';
import { AlertService, enAppSession, EncryptedStorage } from '@/appservices';
import { CodeService } from '@/auth/codes/codes.exports';
import type { Signer } from '@/core/server/api-service';
import type { MobileUpdateRecord } from './contact-rules';
import { MobileCheck } from './mobile-check';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

/** The learner types a new number; `verdict` is what the server will say of the code. */
function typeNumber(verdict: string) {
  const server = { number: '555', owners: new Set<string>() };
  const changeMobile = ({ user }: Signer, { MobileNumber, UserCode }: MobileUpdateRecord) =>
    defer(async () => {
      // Delays the change by a moment, so that a test can leave or switch users while the number
      // is on its way.
      await Promise.resolve();
      server.number = MobileNumber;
      // Takes both the signer and the record's user code; one entry in the set means that they
      // agreed every time.
      server.owners.add(user).add(UserCode);
      // isConfirmed compares this text letter for letter apart from case, so the spelling has to
      // stay.
      return { message: 'User Deatils Update Successfully' };
    });
  const codes = {
    request: vi.fn(() => Promise.resolve('sent')),
    check: () => Promise.resolve(verdict),
  };
  const alerts = { hide: () => undefined, success: () => undefined, error: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      MobileCheck,
      ProfileState,
      { provide: ProfileService, useValue: { changeMobile } },
      { provide: CodeService, useValue: codes },
      { provide: AlertService, useValue: alerts },
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.UserCode, 'ana');
  storage.set(enAppSession.MobileNumber, '555');
  storage.set(enAppSession.Email, 'ana@acme.example');
  const state = TestBed.inject(ProfileState);
  state.set('MobileNumber', '777');
  // A timeout fires after the promises already queued, so both numbers are read once the turns
  // have run out.
  const settled = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    return [server.number, storage.read(enAppSession.MobileNumber)];
  };
  return { check: TestBed.inject(MobileCheck), codes, server, settled, storage };
}

// loadMobileModal writes the former number to localStorage, which would otherwise reach the next
// test.
afterEach(() => localStorage.clear());

it('gives the old number back to whoever leaves, also before the dialog has opened', async () => {
  const { check, settled } = typeNumber('invalid');
  void check.loadMobileModal();
  check.leave();
  expect(await settled()).toEqual(['555', '555']);
});

it.each([
  ['valid', '777'],
  ['invalid', '555'],
  ['failed', '555'],
])(
  'keeps what a code proves that is judged while the learner leaves: %s',
  async (verdict, number) => {
    const { check, settled } = typeNumber(verdict);
    // Waited for, so that the code has been asked for; the check that follows is not, and leave()
    // takes its turn behind it.
    await check.loadMobileModal();
    void check.loginWithOTP();
    check.leave();
    expect(await settled()).toEqual([number, number]);
  },
);

it('gives the old number back to its owner, also when somebody else signs in meanwhile', async () => {
  const { check, codes, server, settled, storage } = typeNumber('invalid');
  void check.loadMobileModal();
  check.leave();
  // The new number is on its way by then.
  await Promise.resolve();
  storage.set(enAppSession.UserCode, 'ben');
  expect(await settled()).toEqual(['555', '555']);
  // The number is given back with the signer and user code noted at the start, not those of the
  // session by then.
  expect([...server.owners]).toEqual(['ana']);
  // loadMobileModal stops as soon as the owner has changed, before it asks for a code.
  expect(codes.request).not.toHaveBeenCalled();
});
