import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession, EncryptedStorage } from '@/appservices';
import type { SignInResult } from '../session/sign-in-result';

/** Whoever has proven who they are. They change their own password, and nobody else's. */
export interface OwnAccount {
  userCode: string;
  email: string;
  /** As they typed it; empty when a key of the server's signs in its place. */
  password: string;
}

export const namesAccount = ({ userCode, email }: OwnAccount, name: string): boolean =>
  [userCode, email].some((own) => own !== '' && own.toLowerCase() === name.trim().toLowerCase());

/** Knows the account of the person at this computer, also before their first session. */
@Injectable({ providedIn: 'root' })
export class OwnAccounts {
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);

  /** They were let in, but must set a password of their own before the session opens. */
  acceptNewcomer({ UserCode = '', Email = '' }: SignInResult, password: string): void {
    this._encryptedStorage.set(enAppSession.Email, Email || UserCode);
    this._encryptedStorage.set(enAppSession.UserPassWord, password);
    this._encryptedStorage.set(enAppSession.currentUser, JSON.stringify({ UserCode }));
    this._encryptedStorage.set(enAppSession.firsttimeLogin, 1);
  }

  /** For the next person at this computer. An open session stays as it is. */
  forgetNewcomer(): void {
    if (this.session.isSignedIn() || this.session.text(enAppSession.UserCode)) return;
    const { Email, UserPassWord, currentUser } = enAppSession;
    for (const key of [Email, UserPassWord, currentUser]) this._encryptedStorage.remove(key);
  }

  /** Null for somebody who has still to prove who they are. */
  current(): OwnAccount | null {
    const email = this.session.text(enAppSession.Email);
    const userCode = this.session.text(enAppSession.UserCode);
    const password = this.session.text(enAppSession.UserPassWord);
    if (this.session.isSignedIn()) {
      const isTyped = this.session.text(enAppSession.signsWithPassword) === 'true';
      return { userCode, email, password: isTyped ? password : '' };
    }
    if (userCode) {
      // This session has run out, but would still sign every request as its learner.
      this._encryptedStorage.remove(enAppSession.UserCode);
      this.forgetNewcomer();
      return null;
    }
    if (!email || !password) return null;
    const user = JSON.parse(this.session.text(enAppSession.currentUser) || '{}') as SignInResult;
    return { userCode: user.UserCode ?? '', email, password };
  }
}
