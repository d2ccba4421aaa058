import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService, AppSessionObject, NavigationService } from '@/appservices';
import { Landing } from '@/auth/landing/landing.exports';
import {
  type SessionOptions,
  type SignInReply,
  type SignInResult,
  SignInSession,
} from '@/auth/session/session.exports';
import type { Id } from '@/core/learning/courses/course-record';
import { answerOf } from '@/core/server/answer-of';
import { b2cRegister } from '@/core/server/tables/sign-in-api';
import { readFlag } from '@/wire/answers';

export interface ConsumerEntry {
  /** The address comes back on the next visit. */
  remember?: boolean;
  /** As it was typed. */
  userName?: string;
  /** A distributor as they named themselves: whoever has no EUIN is remembered by it. */
  person?: string;
  /** What signs later requests. Only partners' people type it; all others get a key from the server. */
  password?: string;
  /** The page for which they have signed up. It comes before the one that they had asked for. */
  chosen?: string;
  /** A new account may still be in the making; then its owner waits on the page that shows how far it is. */
  asksForSetUp?: boolean;
  /** Starts on the portal's home, whatever was asked for. */
  startsAtHome?: boolean;
}

/**
 * What a consumer's session holds. The key that signs it stands in for the M-PIN, so nothing is
 * remembered that the M-PIN field could show.
 */
function sessionOf(
  { UserTypeMaster, IsFirstTimeLogin, EuinNumber }: SignInResult,
  { remember, userName, person, password }: ConsumerEntry,
): SessionOptions {
  const firsttimeLogin = readFlag(IsFirstTimeLogin ?? 1) ? 1 : 0;
  return {
    password: password ?? 'SSO',
    remember,
    userName,
    more:
      password === undefined
        ? { UserTypeMaster, firsttimeLogin, euin: EuinNumber || person }
        : { firsttimeLogin: 1 },
  };
}

/** How every consumer gets in: ask, and once the answer lets them, enter. */
@Injectable({ providedIn: 'root' })
export class ConsumerSignIn {
  private readonly api = inject(ApiService);
  private readonly landing = inject(Landing);
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _navigation = inject(NavigationService);
  private readonly signInSession = inject(SignInSession);

  /**
   * Sends a sign-in call and opens its answer, whose `Message` says how it went. Rejects with
   * `ForeignReplyError` when it was altered or made for another sign-in. Those who have proven their
   * address ask by `SignInSession.ask`: that answer needs no hash.
   */
  ask(call: () => Observable<SignInReply>): Promise<SignInResult | null> {
    return this.signInSession.ask(call, { hashed: true });
  }

  /** How an account stands, asked without an M-PIN. Nobody gets in by the answer, so it needs no hash. */
  askStanding(call: () => Observable<SignInReply>): Promise<SignInResult | null> {
    return this.signInSession.ask(call);
  }

  /** Writes the session alone. Resolves once the modules are stored, or can't be had. */
  readonly setUserSession = (result: SignInResult, entry: ConsumerEntry = {}): Promise<true> =>
    this.signInSession.setUserSession(result, sessionOf(result, entry));

  /** Opens the session and leads to its first page. False: it could not start, and has ended again. */
  async enter(result: SignInResult, entry: ConsumerEntry = {}): Promise<boolean> {
    if (!(await this.signInSession.open(result, sessionOf(result, entry)))) return false;
    if (entry.asksForSetUp && !(await this.isSetUp())) {
      const { chosen } = entry;
      this._navigation.navigate(['b2croot', 'progress'], chosen ? { returnUrl: chosen } : null);
    } else if (entry.startsAtHome) {
      await this.landing.openHome();
    } else {
      await this.landing.openForConsumer(entry.chosen);
    }
    return true;
  }

  /** How far a new account's set-up has got, in percent. */
  readonly setUpProgress = (domainId: Id, userId: Id): Observable<Id> =>
    this.api.get(b2cRegister.registrationstatus, { DomainID: domainId, Ref_User_ID: userId });

  /** Without an answer it isn't: the page that waits for it asks on. */
  private async isSetUp(): Promise<boolean> {
    const { domainId, userId } = this._appSessionObject;
    const answer = this.setUpProgress(domainId, userId);
    return isComplete(await answerOf(answer).catch(() => null));
  }
}

/** Is a set-up that has got this far finished? */
export const isComplete = (progress: string | number | null): boolean =>
  parseInt(String(progress), 10) === 100;
