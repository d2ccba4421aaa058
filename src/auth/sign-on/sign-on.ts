import { inject, Injectable, signal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { enAppSession, MultiTenancy, UserSessionService } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { queryValue } from '@/core/common/addresses';
import { arrivalAddress } from '@/core/navigation/page-address';
import { loginPage } from '@/core/navigation/start-page';
import { clearBrowser } from '@/core/session/clear-browser';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { readAddress } from '@/wire/address';
import { readWord } from '@/wire/answers';
import { failureOf } from '../session/refusals';
import { ForeignReplyError, type SignInReply } from '../session/sign-in-reply';
import type { SignInResult } from '../session/sign-in-result';
import { type SessionOptions, SignInSession } from '../session/sign-in-session';
import { outcomeOf } from './outcomes';

/** How a sign-on page is named in the logs. */
export interface Source {
  module: string;
  file: string;
  /** The kind of its sign-ins in the event log. */
  kind?: string;
  /** What people read in place of words that the server has for its administrators. */
  otherwise?: string;
}

/** Ends an attempt with what the person reads: a translation key or finished text. */
export class SignOnFailure extends Error {
  readonly isRecorded: boolean;
  /** What stands in the address can't become right by another try. */
  readonly isFinal: boolean;
  /** What the address says of it. Anybody can write that, so it never stands as our own words. */
  readonly quotation: string;

  constructor(text: string, { isRecorded = true, isFinal = false, quotation = '' } = {}) {
    super(text);
    this.isRecorded = isRecorded;
    this.isFinal = isFinal;
    this.quotation = quotation;
  }
}

/** Another server has sent somebody back to this address, without letting them in. */
export function refusedThere(address: string, isFinal = false): SignOnFailure {
  // Such servers write blanks as "+".
  const quotation = readAddress(address)?.searchParams.get('error_description') ?? '';
  return new SignOnFailure(_('SSOLOGINFAIL'), { isFinal, quotation });
}

interface Change {
  /** As the link names them. */
  to: string;
  from: string;
  agree: () => void;
}

const welcome = 'User Login Successful.';
const isExactWelcome = (message: string | undefined): boolean => message === welcome;

/** One page's attempts to sign somebody in whom another system has sent. `app-sign-on` shows them. */
@Injectable()
export class SignOn {
  private readonly _base = inject(BaseComponentHelper);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly session = inject(SignInSession);
  private readonly translate = inject(TranslateService);
  private readonly userSession = inject(UserSessionService);

  /** With which somebody was sent here, and what proves there who they are. */
  readonly address = arrivalAddress();

  /** Why the last attempt has ended; empty while one is under way. */
  readonly failure = signal('');
  /** What the site that led here says of it. */
  readonly quotation = signal('');
  readonly canRetry = signal(true);
  /** The session before it goes on. */
  readonly isStillSignedIn = signal(false);
  /** Whom the page would sign in, while somebody else still is: a question to that one. */
  readonly change = signal<Change | null>(null);
  private source: Source = { module: '', file: '' };
  private retry: () => Promise<unknown> = () => Promise.resolve();

  /** `retry`: what to do in place of the first attempt when that has failed. */
  begin(source: Source, attempt: () => Promise<unknown>, retry = attempt): void {
    this.source = source;
    this.retry = retry;
    void this.run(attempt);
  }

  /** What the address says. */
  query(name: string): string {
    return queryValue(name, this.address);
  }

  /** It has served, and nobody finds it in the history: whoever comes back or loads it anew begins at the start. */
  forgetAddress(): void {
    history.replaceState(history.state, '', '/');
  }

  /** With the page goes the attempt: its answer can't come any more. */
  loadAgain(): void {
    location.replace(this.address);
  }

  again(): Promise<void> {
    return this.run(this.retry);
  }

  /** The next part of an attempt, after a question to the person. It alone is done again if it fails. */
  goOn(part: () => Promise<unknown>): Promise<void> {
    this.retry = part;
    return this.run(part);
  }

  /** However it fails, the person reads why. */
  private async run(work: () => Promise<unknown>): Promise<void> {
    this.failure.set('');
    try {
      await work();
    } catch (error) {
      await this.fail(error);
    }
  }

  /** To the sign-in page; whoever is still signed in is led to their start. */
  leave(): void {
    this._base._encryptedStorage.set(enAppSession.isLoginPage, true);
    void this._base._navigation.router.navigateByUrl(`/${loginPage}`);
  }

  /**
   * Whether the session in this browser is already that person's; without a user code it is anybody's. Anybody can
   * write a link: somebody else's session goes on until they agree to end it.
   */
  async isSessionOf(userCode: string, domainId?: string): Promise<boolean> {
    const { _appSessionObject, _commonService } = this._base;
    await _commonService.isAppInitialized();
    const isValid = await this.userSession.initUserSession();
    if (isValid === undefined) return false;
    const names = [enAppSession.UserCode, enAppSession.Email].map((key) =>
      readWord(_appSessionObject.text(key)),
    );
    const isHere = !domainId || domainId === _appSessionObject.domainId;
    if (isValid) {
      if (isHere && (!userCode || names.includes(readWord(userCode)))) return true;
      const from = _appSessionObject.text(enAppSession.full_name);
      _commonService.showMainUI(true);
      await new Promise<void>((agree) => this.change.set({ to: userCode, from, agree }));
      this.change.set(null);
    }
    this.forgetSession();
    await this.loadOrganisation();
    return false;
  }

  /** Ends whatever session there was, but for the keys to `keep`. */
  forgetSession(keep: readonly string[] = []): void {
    clearBrowser(keep);
    localStorage.setItem(StoredKeys.version, environment.version);
  }

  async loadOrganisation(): Promise<void> {
    await this._multiTenancy.initMultiTenancy(this._multiTenancy.domainName);
    this._base._commonService.showMainUI(true);
  }

  /** Asks the server by one of the sign-in calls, and fails when it lets nobody in. */
  async ask(
    call: () => Observable<SignInReply>,
    isWelcome = isExactWelcome,
  ): Promise<SignInResult> {
    const result = await this.session.ask(call).catch((error: unknown) => {
      if (!(error instanceof ForeignReplyError)) this.log((error as Error).message, 'FAILED');
      throw error;
    });
    return this.accept(result, isWelcome);
  }

  /** The result, when it lets somebody in. */
  accept(result: SignInResult | null, isWelcome = isExactWelcome): SignInResult {
    if (result && isWelcome(result.Message)) return { ...result, Message: welcome };
    const { text, status, isError } = outcomeOf(result?.Message);
    this.log(result?.Message || (this.translate.instant('SSOLOGINFAIL') as string), status);
    const ownWords = status === 'FAILED' && this.source.otherwise;
    throw new SignOnFailure(ownWords || text, { isRecorded: isError });
  }

  /** Opens the session. False when it could not start: the learner is signed out again. */
  async open(result: SignInResult, options: Partial<SessionOptions> = {}): Promise<boolean> {
    const { kind } = this.source;
    const isOpen = await this.session.open(result, { password: 'SSO', kind, ...options });
    this.forgetAddress();
    return isOpen;
  }

  log(text: string, status: 'SUCCESS' | 'FAILED'): void {
    this.session.log(text, status, this.source.kind);
  }

  private async fail(error: unknown): Promise<void> {
    const { module, file, otherwise } = this.source;
    const text =
      error instanceof SignOnFailure
        ? error.message
        : error instanceof ForeignReplyError
          ? _('INVALID_RESPONSE_DATA')
          : (otherwise ?? failureOf(error));
    const quotation = error instanceof SignOnFailure ? error.quotation : '';
    if (!(error instanceof SignOnFailure) || error.isRecorded) {
      const told = quotation || (this.translate.instant(text) as string);
      const logged = new Error(told, { cause: error });
      this._base._globalErrorHandler.logError(logged, module, file, 'initialize');
    }
    this.canRetry.set(!(error instanceof SignOnFailure && error.isFinal));
    this.isStillSignedIn.set((await this.userSession.initUserSession()) === true);
    this.quotation.set(quotation);
    this.failure.set(text);
    this.forgetAddress();
  }
}
