import { afterNextRender, DestroyRef, ElementRef, inject, Injector } from '@angular/core';

/** The first field that needs something. */
export const firstMistake = '[aria-invalid=true]';

/**
 * Gives a component what takes people to a place in it, once the page shows that place:
 * `private readonly focus = focusNext();` while it is built, and `this.focus(firstMistake)` later.
 */
export function focusNext(): (place: string) => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const destroyed = inject(DestroyRef);
  const injector = inject(Injector);
  return (place) => {
    // An answer can come when the page has gone.
    if (destroyed.destroyed) return;
    const was = document.activeElement;
    afterNextRender(
      () => {
        const now = document.activeElement;
        // Whoever has gone on to another field by then stays there.
        const hasMoved = was?.isConnected && now !== was && now !== document.body;
        if (!hasMoved) host.querySelector<HTMLElement>(place)?.focus();
      },
      { injector },
    );
  };
}
