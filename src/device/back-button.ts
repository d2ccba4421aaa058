/**
 * Who answers the back button: a window of the machine's own that lies over the app, a popover, else
 * the highest priority, and among equals the latest.
 */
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
    const over = [...document.querySelectorAll<HTMLDialogElement>('dialog[class^="device-"]')];
    const popover = [...document.querySelectorAll<HTMLElement>(':popover-open')].at(-1);
    if (over.length > 0) over.at(-1)?.close();
    else if (popover) popover.hidePopover();
    else this.handlers[0]?.handler();
  }
}
