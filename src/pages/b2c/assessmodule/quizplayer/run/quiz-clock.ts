import { computed, Injectable, type OnDestroy, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { secTOhhmmss } from '@/wire/times';

/**
 * The time of a run. It reads the clock instead of counting, since a hidden page and a sleeping
 * machine skip turns.
 */
@Injectable()
export class QuizClock implements OnDestroy {
  /** Seconds left of the test, or of the question that has a time of its own; null without a limit. */
  readonly secondsLeft = signal<number | null>(null);
  /** The same as "hh:mm:ss". */
  readonly ticks = computed(() => secTOhhmmss(this.secondsLeft() ?? 0));
  /** The limit is reached, at that moment of `Date.now()`. Once for each limit. */
  readonly timeUp = new Subject<number>();

  private limit = 0;
  /** When the running limit began to count; 0 while no time runs. */
  private since = 0;
  /** The same on the clock that nobody can set. */
  private sinceStart = 0;
  /** Seconds of limits that are over. */
  private finished = 0;
  private timer?: ReturnType<typeof setInterval>;

  /** Seconds of the running limit that are used. */
  get elapsed(): number {
    if (!this.since) return 0;
    // A machine's own clock can be set back, and the other one may stand still while the machine sleeps.
    const passed = Math.max(Date.now() - this.since, performance.now() - this.sinceStart);
    return Math.max(0, Math.round(passed / 1000));
  }

  /** Seconds since the attempt began, also before it was resumed. */
  get used(): number {
    return this.finished + this.elapsed;
  }

  /**
   * Begins a limit of so many seconds, 0 for none, and books those of the one before. The first
   * second is for the page to appear.
   */
  start(limit: number, begin = Date.now()): void {
    this.stop();
    this.limit = limit;
    this.since = begin + 1000;
    this.sinceStart = performance.now() + this.since - Date.now();
    this.secondsLeft.set(limit > 0 ? limit : null);
    this.timer = setInterval(this.look, 1000);
    document.addEventListener('visibilitychange', this.look);
    // The machine may have slept through this limit, too.
    this.look();
  }

  /** What was used stays known. */
  stop(): void {
    this.finished = this.used;
    this.halt();
  }

  /** An attempt that goes on has used some seconds before. */
  reset(usedBefore = 0): void {
    this.halt();
    this.finished = usedBefore;
    this.secondsLeft.set(null);
  }

  ngOnDestroy(): void {
    this.stop();
  }

  private halt(): void {
    this.since = 0;
    clearInterval(this.timer);
    document.removeEventListener('visibilitychange', this.look);
  }

  private readonly look = (): void => {
    if (!this.limit || !this.since) return;
    const left = this.limit - this.elapsed;
    this.secondsLeft.set(Math.max(0, left));
    if (left > 0) return;
    const end = this.since + this.limit * 1000;
    this.finished += this.limit;
    this.halt();
    this.timeUp.next(end);
  };
}
