import { afterRenderEffect, type ElementRef, type Signal } from '@angular/core';

/** Whoever has a keyboard can type at once where a form begins, also on the way back to it. */
export function readyToType(field: Signal<ElementRef<HTMLElement> | undefined>): void {
  afterRenderEffect(() => {
    const element = field()?.nativeElement;
    const isFree = document.activeElement === document.body;
    if (element && isFree && matchMedia('(hover: hover)').matches) element.focus();
  });
}
