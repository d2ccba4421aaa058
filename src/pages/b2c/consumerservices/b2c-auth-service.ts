import { inject, Injectable } from '@angular/core';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { AuthService, type CouponRow } from '@/auth/auth-service.module';
import { Events } from '@/core/events';
import { clearBrowser } from '@/core/session/clear-browser';
import { ConsumerCalls } from './consumer-calls';
import { ConsumerSignIn } from './consumer-sign-in';
import type { Id } from './records';

/** How the sign-in pop-up asks the server. `ConsumerSignIn` opens the answers and the session. */
@Injectable({ providedIn: 'root' })
export class B2cAuthService {
  private readonly _authService = inject(AuthService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly calls = inject(ConsumerCalls);
  private readonly events = inject(Events);

  readonly validateRegisterationOTP = this.calls.isRegistrationComplete;
  readonly RegistrationStatus = this.calls.setUpProgress;
  readonly setUserSession = inject(ConsumerSignIn).setUserSession;

  readonly login = this.signInBy('Signin');
  /** The same, perhaps answered enciphered. */
  readonly login_v2 = this.signInBy('Signin_v2');

  /** The first row decides. */
  IsCoupanCode(domainId: Id, couponCode: string, userCode: string) {
    return this._authService.IsCoupanCode(String(domainId), couponCode, userCode);
  }

  setCoupanSession(rows: Pick<CouponRow, 'couponCode' | 'logo'>[]): void {
    this._authService.setCoupanSession(rows);
  }

  setRemeberDetails(username: string, password: string, remember: boolean): void {
    this._encryptedStorage.set(enAppSession.username, username);
    this._encryptedStorage.set(enAppSession.PassWord, password);
    this._encryptedStorage.set(enAppSession.remember, remember);
  }

  /** Forgets everything but the language and whom to remember, at once: for another portal. */
  logout(): void {
    const { defaultLanguage, username, PassWord, remember } = enAppSession;
    const isRemembered = this._encryptedStorage.read(remember) === 'true';
    const kept = isRemembered ? [defaultLanguage, username, PassWord, remember] : [defaultLanguage];
    clearBrowser(kept.map(String));
    this.events.publish('signOut');
  }

  /**
   * An investor comes with a user code, a distributor with both codes; without a password the answer
   * tells the account's state. `advanced`: the organisation's `rbtAPIRequestMode` is "Advance".
   */
  private signInBy(call: 'Signin' | 'Signin_v2') {
    return (
      userCode: string,
      password: string,
      domainId: Id,
      ARN: string,
      EUIN: string,
      advanced = false,
    ) => this.calls.signIn(call, { userCode, password, domainId, ARN, EUIN, advanced });
  }
}
