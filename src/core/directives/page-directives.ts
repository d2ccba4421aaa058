import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';
import { Helpers } from '../helpers';

/** A link that leads nowhere stays on the page instead of going to its top. */
@Directive({ selector: '[href]', host: { '(click)': 'check($event)' } })
export class HrefDirective {
  private readonly link = inject<ElementRef<Element>>(ElementRef).nativeElement;

  check(event: Event): void {
    if (['', '#'].includes(this.link.getAttribute('href') ?? '')) event.preventDefault();
  }
}

/** Takes the element out of its parent, and the parent out of the page. */
@Directive({ selector: '[appunwraptag]' })
export class UnwrapTagDirective {
  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    afterNextRender(() => Helpers.unwrapTag(element));
  }
}

/** Marks the bar that shows where the learner is. */
@Directive({ selector: '[appBreadCrumb]' })
export class BreadCrumbDirective {}
