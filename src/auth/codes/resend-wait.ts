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
    // Timers stand still while somebody looks into their mail, the clock doesn't.
    const end = Date.now() + seconds * 1000;
    const count = () => {
      this.left.set(Math.max(0, Math.ceil((end - Date.now()) / 1000)));
      if (!this.left()) clearInterval(this.timer);
    };
    this.timer = setInterval(count, 1000);
    count();
  }
}
