import { type ErrorHandler, Injectable, Injector, inject } from '@angular/core';
import { Events } from '@/core/events';
import { decoded } from '@/core/navigation/web-address';
import { LateAnswer } from '@/core/server/late-answer';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { LoggingService } from './logging-service';
import { unmatchedAddress } from './unmatched-address';

/** Pages on which caught failures go unrecorded. */
const quietPages = ['/home', '/sso', '/launchscorm', '/launchmedia', '/redirect'];

/** First parts of addresses that are never a partner's name. */
const ownNames = ['', '404', 'approot', 'admin', 'coaching'];

@Injectable({ providedIn: 'root' })
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);
  private readonly events = inject(Events);
  /** The partner name that an unknown address has replaced; undefined when none has. */
  private replaced: string | null | undefined;

  handleError(error: unknown): void {
    if (error instanceof LateAnswer) return;
    console.error(error);
    const address = unmatchedAddress(error);
    if (address) this.checkForPartner(address);
  }

  /**
   * Takes an unknown address for the name of a partner, whose users sign in through a page of their
   * own; the root component asks the server about it (`checkForThirdParty`) and reports to
   * `partnerChecked`. Gives false for what can't be a partner's name.
   */
  checkForPartner(address: string): boolean {
    const name = decoded(address.replace(/^\/+|\/+$/g, ''));
    if (ownNames.includes(name.split('/')[0]!.toLowerCase())) return false;
    const stored = encodeURIComponent(name);
    if (environment.partnerLoginHosts.includes(location.hostname)) {
      localStorage.setItem(StoredKeys.partner, stored);
      location.assign(`/thirdpartylogin.aspx?usergroup=${stored}`);
      return true;
    }
    if (this.replaced === undefined) this.replaced = localStorage.getItem(StoredKeys.partner);
    localStorage.setItem(StoredKeys.partner, stored);
    setTimeout(() => this.events.publish('checkForThirdParty', stored));
    return true;
  }

  /** What the server said. When it knows no such partner, the one before counts again. */
  partnerChecked(isKnown: boolean): void {
    if (!isKnown && this.replaced !== undefined) {
      if (this.replaced === null) localStorage.removeItem(StoredKeys.partner);
      else localStorage.setItem(StoredKeys.partner, this.replaced);
    }
    this.replaced = undefined;
  }

  /** Gives the answer; a failure stands in the event log before it goes on to the caller. */
  async watched<T>(
    answer: Promise<T>,
    ...place: [moduleName: string, pageName: string, methodName: string]
  ): Promise<T> {
    try {
      return await answer;
    } catch (error) {
      this.logError(error, ...place);
      throw error;
    }
  }

  /** Writes a failure that a screen has caught to the event log, unless its learner has just left. */
  logError(error: unknown, moduleName: string, pageName: string, methodName: string): void {
    if (error instanceof LateAnswer) return;
    if (quietPages.some((page) => location.pathname.includes(page))) return;
    // Services also reject with plain texts.
    const { message = '', stack }: Partial<Error> =
      error instanceof Object ? error : { message: String(error ?? '') };
    // Fetched when first needed, since this handler exists before everything else.
    this.injector
      .get(LoggingService)
      .setEventlog(pageName, moduleName, methodName, message, stack, 'exception');
  }
}
