import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { AlertService, enAppSession, EncryptedStorage } from '@/appservices';
import { CodeService } from '@/auth/codes/codes.module';
import { MobileCheck } from './mobile-check';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

/** The learner types a new number; `verdict` is what the server will say of the code. */
function typeNumber(verdict: string) {
  const server = { number: '555' };
  const editProfile = ({ MobileNumber }: { MobileNumber: string }) =>
    defer(async () => {
      await Promise.resolve();
      server.number = MobileNumber;
      return { message: 'User Deatils Update Successfully' };
    });
  const codes = { request: () => Promise.resolve('sent'), check: () => Promise.resolve(verdict) };
  const alerts = { hide: () => undefined, success: () => undefined, error: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      MobileCheck,
      ProfileState,
      { provide: ProfileService, useValue: { editProfile } },
      { provide: CodeService, useValue: codes },
      { provide: AlertService, useValue: alerts },
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.MobileNumber, '555');
  storage.set(enAppSession.Email, 'ana@acme.example');
  const state = TestBed.inject(ProfileState);
  state.set('mobile', '777');
  const settled = async () => {
    await new Promise((resolve) => setTimeout(resolve));
    return [server.number, storage.read(enAppSession.MobileNumber)];
  };
  return { check: TestBed.inject(MobileCheck), settled };
}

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
    await check.loadMobileModal();
    void check.loginWithOTP();
    check.leave();
    expect(await settled()).toEqual([number, number]);
  },
);
