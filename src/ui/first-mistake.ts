import { afterNextRender, type Injector } from '@angular/core';

/** Takes people to the first field that needs something, once the page shows which. */
export function focusFirstMistake(page: HTMLElement, injector: Injector): void {
  afterNextRender(() => page.querySelector<HTMLElement>('[aria-invalid=true]')?.focus(), {
    injector,
  });
}
