import { Directive, ElementRef, inject, output } from '@angular/core';

/** Tells when the mouse moves away, and not when what lies under a resting one grows smaller. */
@Directive({ selector: '[pointerLeft]' })
export class PointerLeftDirective {
  readonly pointerLeft = output();

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const placeOf = ({ screenX, screenY }: MouseEvent) => `${screenX} ${screenY}`;
    let place = '';
    // After a tap, browsers put the mouse back to where it was.
    let isFinger = false;
    // Listened to here, since each event that a template hears draws the header anew.
    nativeElement.addEventListener('mousemove', (event) => (place = placeOf(event)));
    nativeElement.addEventListener('pointerover', (event) => {
      isFinger = event.pointerType === 'touch';
    });
    nativeElement.addEventListener('mouseleave', (event) => {
      if (!isFinger && placeOf(event) !== place) this.pointerLeft.emit();
    });
  }
}
