import { inject, Injectable } from '@angular/core';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { Events } from '@/core/events';
import { clearBrowser } from '@/core/session/clear-browser';
import { ConsumerCalls } from './consumer-calls';

/** How the sign-in pop-up asks the server. `ConsumerSignIn` opens the answers and the session. */
@Injectable({ providedIn: 'root' })
export class B2cAuthService extends ConsumerCalls {
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly events = inject(Events);

  readonly login = this.signInBy('Signin');
  /** The same, perhaps answered enciphered. */
  readonly login_v2 = this.signInBy('Signin_v2');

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
}
