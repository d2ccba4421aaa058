/** Who answers the phone's back button: the highest priority, and among equals the latest. */
export class BackButton {
  private readonly handlers: { priority: number; handler: () => void }[] = [];

  on(priority: number, handler: () => void): () => void {
    const entry = { priority, handler };
    const at = this.handlers.findIndex((other) => other.priority <= priority);
    this.handlers.splice(at < 0 ? this.handlers.length : at, 0, entry);
    return () => {
      const place = this.handlers.indexOf(entry);
      if (place >= 0) this.handlers.splice(place, 1);
    };
  }

  press(): void {
    this.handlers[0]?.handler();
  }
}
