import { inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { CommonService, NavigationService, UserSessionService } from '@/appservices';
import { Events } from '@/core/events';
import { loadAhead } from '@/core/navigation/load-ahead';
import { leadsTo } from '@/core/navigation/page-address';
import { IdleWatch } from '@/core/session/idle-watch';
import * as StoredKeys from '@/core/session/stored-keys';
import { wayOut } from '@/core/session/way-out';

/** A dialog that page code has asked for (`SessionTimeoutService`); its texts are finished. */
export interface TimeoutDialog {
  title: string;
  message: string;
  logoutButton: string;
  keepAliveButton: string;
  keepAlive: () => void;
}

/** Warns a learner who seems to have left, and then signs out. */
@Injectable({ providedIn: 'root' })
export class TimeoutWatch {
  private readonly _navigation = inject(NavigationService);
  private readonly common = inject(CommonService);
  private readonly _userSession = inject(UserSessionService);
  private readonly events = inject(Events);
  private readonly idle = inject(IdleWatch);

  readonly idleState = signal('Not started.');
  readonly timedOut = signal(false);
  /** Until sign-out; null while the learner is there. */
  readonly secondsLeft = signal<number | null>(null);
  readonly dialog = signal<TimeoutDialog | null>(null);

  watchForTimedout(): void {
    this.idle.idleEnd.subscribe(() => {
      this.idleState.set('No longer idle');
      this.secondsLeft.set(null);
    });
    this.idle.idleStart.subscribe(() => {
      this.idleState.set("You've gone idle!");
      console.log(this.idleState());
    });
    this.idle.timeoutWarning.subscribe((seconds) => {
      this.idleState.set(String(seconds));
      this.secondsLeft.set(this.common.isOnLine() ? seconds : null);
      console.log(seconds);
    });
    this.idle.timeout.subscribe(() => this.end());
    // The session has ended in another tab.
    addEventListener('signedout', (event) => {
      const { detail } = event as CustomEvent<string>;
      if (!leadsTo(['logout'])) this.logout(wayOut(detail));
    });
    // The way out has to be there when the network isn't. A phone has it with it.
    if (!this.common.isMobile()) this.events.subscribe('signIn', () => this.prepareWayOut());
    this.idle.ping.subscribe(() => console.log('Last Ping Time= ', new Date()));
    Object.assign(window, { SessionTimeoutService: this.pageDialog() });
  }

  private end(): void {
    this.secondsLeft.set(null);
    // There the session ends once the server answers (`OverdueSession`).
    if (this.common.isMobile()) return;
    this.timedOut.set(true);
    this.idleState.set('Timed out!');
    console.log(this.idleState());
    this.logout(wayOut(_('SESSION_OVER')));
  }

  private prepareWayOut(): void {
    loadAhead('/logout', false);
    loadAhead(location.pathname, false);
    // A partner's people sign in elsewhere.
    const partner = localStorage.getItem(StoredKeys.partner);
    if (partner) loadAhead(`/b2cthirdpartylogin/${partner}`, false);
  }

  /** Within the page, which has to do without a network. */
  logout(address = '/logout'): void {
    this.stop();
    void this._navigation.router.navigateByUrl(address);
  }

  stop(): void {
    this.idle.stop();
    this.secondsLeft.set(null);
    this.idleState.set('Not started.');
  }

  resetidle(): void {
    this._userSession.resetIdleWatcher();
    this.secondsLeft.set(null);
    this.idleState.set('Not started.');
    this.timedOut.set(false);
  }

  /** Counts plain time, whatever the learner does. */
  private pageDialog() {
    let validUntil: number | undefined;
    let timers: ReturnType<typeof setTimeout>[] = [];
    const leave = () => location.assign('logout');
    return {
      getvalidUpTo: () => validUntil,
      init: (
        warnAfter: number,
        redirAfter: number,
        validUpTo: number,
        _unused: unknown,
        title: string,
        message: string,
        logoutButton: string,
        keepAliveButton: string,
      ) => {
        validUntil = validUpTo;
        const start = () => {
          timers.forEach(clearTimeout);
          this.dialog.set(null);
          const texts = { title, message, logoutButton, keepAliveButton };
          timers = [
            setTimeout(() => this.dialog.set({ ...texts, keepAlive: start }), warnAfter),
            setTimeout(leave, redirAfter),
          ];
        };
        start();
      },
    };
  }
}
