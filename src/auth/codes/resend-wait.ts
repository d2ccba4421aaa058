import { DestroyRef, inject, signal } from '@angular/core';

/** The pause before somebody may ask for another code. Make it where a page is made. */
export class ResendWait {
  private timer?: ReturnType<typeof setInterval>;
  /** Seconds that are left; 0: another code may be asked for. */
  readonly left = signal(0);

  constructor() {
    inject(DestroyRef).onDestroy(() => clearInterval(this.timer));
  }

  start(seconds: number): void {
    clearInterval(this.timer);
    this.left.set(seconds);
    if (seconds <= 0) return;
    this.timer = setInterval(() => {
      this.left.update((left) => left - 1);
      if (this.left() <= 0) clearInterval(this.timer);
    }, 1000);
  }
}
