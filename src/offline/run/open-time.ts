import { secTOhhmmss } from '@/wire/times';

/** How long a course has been open, without the time that the app was in the background. */
export class OpenTime {
  private before = 0;
  private since: number | null = performance.now();

  pause(): void {
    this.before = this.milliseconds();
    this.since = null;
  }

  resume(): void {
    this.since ??= performance.now();
  }

  /** "hh:mm:ss". */
  text(): string {
    return secTOhhmmss(this.milliseconds() / 1000);
  }

  private milliseconds(): number {
    return this.before + (this.since === null ? 0 : performance.now() - this.since);
  }
}
