import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import {
  type Activity,
  keepActivity,
  noteActivity,
  readActivity,
  watchInput,
} from '@/wire/activity';

/** How long the learner can still come back after `idleStart`. */
const warningTime = 60_000;
const pingInterval = 15_000;

/** Notices that the learner has left the machine. What they do in other pages of ours counts as well. */
@Injectable({ providedIn: 'root' })
export class IdleWatch {
  readonly idleStart = new Subject<void>();
  readonly idleEnd = new Subject<void>();
  /** The seconds left, each second from `idleStart` on. */
  readonly timeoutWarning = new Subject<number>();
  /** The watch has stopped by then. */
  readonly timeout = new Subject<void>();
  /** Every 15 s while the watch runs. */
  readonly ping = new Subject<void>();

  private session: Activity = { at: 0, lasts: 0, person: '' };
  private isIdle = false;
  private lastPing = 0;
  private clock?: ReturnType<typeof setInterval>;

  constructor() {
    watchInput(inject(DOCUMENT).defaultView!, this.noticed);
  }

  /** Takes up a session, whose learner may be away already; `lasts` 0 for no watch. */
  begin(session: Activity): void {
    this.session = session;
    keepActivity(session);
    this.watch();
  }

  /** Starts the idle period anew, unless it is over or the session has ended. */
  watch(): void {
    this.stop();
    if (!this.session.lasts || !readActivity()) return;
    this.lastPing = Date.now();
    this.clock = setInterval(this.look, 1000);
    this.noticed();
  }

  stop(): void {
    clearInterval(this.clock);
    this.clock = undefined;
    this.isIdle = false;
  }

  /** Reads the stored time, since a sleeping machine and a hidden page skip turns, and others may be at work. */
  private readonly look = (): void => {
    const active = readActivity();
    // After a sign-out there is nobody to warn.
    const left = active ? active.at + this.session.lasts - Date.now() : Infinity;
    if (left <= 0) {
      this.stop();
      this.timeout.next();
      return;
    }
    if (this.isIdle !== left <= warningTime) {
      this.isIdle = !this.isIdle;
      (this.isIdle ? this.idleStart : this.idleEnd).next();
    }
    if (this.isIdle) this.timeoutWarning.next(Math.ceil(left / 1000));
    if (!active) this.stop();
    else if (Date.now() - this.lastPing >= pingInterval) {
      this.lastPing = Date.now();
      this.ping.next();
    }
  };

  /** The learner is there. Whoever watches or listens moves nothing: players call it while they play. */
  readonly noticed = (): void => {
    if (this.clock === undefined) return;
    noteActivity((last) => !!last && ['', this.session.person].includes(last.person));
    if (this.isIdle) this.look();
  };
}
