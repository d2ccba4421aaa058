import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

/**
 * The end of a long list that shows piece by piece. `near` asks for the next piece before the reader
 * comes to it: `<div [appListEnd]="shown()" (near)="showMore()"></div>`
 */
@Directive({ selector: '[appListEnd]' })
export class ListEndDirective {
  /** How many rows show; each further piece may still be too short for the window. */
  readonly appListEnd = input.required<number>();
  readonly near = output();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      this.appListEnd();
      const observer = new IntersectionObserver(
        // A busy browser tells several things at once: the last one holds.
        (entries) => entries.at(-1)?.isIntersecting && this.near.emit(),
        { rootMargin: '1500px' },
      );
      observer.observe(element);
      onCleanup(() => observer.disconnect());
    });
  }
}
