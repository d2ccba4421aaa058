/** Writes once after many changes, at the earliest moment that one of them asked for. */
export class WriteClock {
  private timer?: ReturnType<typeof setTimeout>;
  private dueAt = Infinity;

  constructor(private readonly write: () => void) {}

  writeIn(milliseconds: number): void {
    const dueAt = Date.now() + milliseconds;
    if (dueAt >= this.dueAt) return;
    this.stop();
    this.dueAt = dueAt;
    this.timer = setTimeout(() => {
      this.dueAt = Infinity;
      this.write();
    }, milliseconds);
  }

  stop(): void {
    clearTimeout(this.timer);
    this.dueAt = Infinity;
  }
}
