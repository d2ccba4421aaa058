import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { watchInput } from '@/wire/activity';
import { share, SharedKeys } from '@/wire/storage-keys';

/** How long the learner can still come back after `idleStart`. */
const warningTime = 60_000;
const pingInterval = 15_000;

/** Notices that the learner has left the machine. */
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

  private idleTime = 0;
  private isIdle = false;
  private lastActivity = 0;
  private lastTold = 0;
  private lastPing = 0;
  private clock?: ReturnType<typeof setInterval>;

  constructor() {
    const window = inject(DOCUMENT).defaultView!;
    watchInput(window, this.noticed);
    window.addEventListener('storage', ({ key }) => {
      if (key === SharedKeys.lastActivity) this.wake();
    });
  }

  /** Milliseconds without activity after which the learner counts as idle; 0 for no watch. */
  configure(idleTime: number): void {
    this.idleTime = idleTime > 0 ? idleTime : 0;
  }

  /** Starts the idle period anew. */
  watch(): void {
    this.stop();
    if (!this.idleTime) return;
    this.isIdle = false;
    this.lastActivity = this.lastPing = Date.now();
    this.clock = setInterval(this.look, 1000);
  }

  stop(): void {
    clearInterval(this.clock);
    this.clock = undefined;
  }

  /** Reads the clock instead of counting, since a sleeping machine and a hidden page skip turns. */
  private readonly look = (): void => {
    const now = Date.now();
    const left = this.lastActivity + this.idleTime + warningTime - now;
    if (left <= 0) {
      this.stop();
      this.timeout.next();
      return;
    }
    if (now - this.lastPing >= pingInterval) {
      this.lastPing = now;
      this.ping.next();
    }
    if (left > warningTime) return;
    if (!this.isIdle) {
      this.isIdle = true;
      this.idleStart.next();
    }
    this.timeoutWarning.next(Math.ceil(left / 1000));
  };

  /** The learner is there. Whoever watches or listens moves nothing: players call it while they play. */
  readonly noticed = (): void => {
    this.wake();
    if (this.clock === undefined || this.lastActivity - this.lastTold < 5000) return;
    this.lastTold = this.lastActivity;
    share('lastActivity', String(this.lastActivity));
  };

  private wake(): void {
    if (this.clock === undefined) return;
    const now = Date.now();
    // The first movement after the machine has slept for hours is too late.
    if (now - this.lastActivity >= this.idleTime + warningTime) {
      this.look();
      return;
    }
    this.lastActivity = now;
    if (!this.isIdle) return;
    this.isIdle = false;
    this.idleEnd.next();
  }
}
