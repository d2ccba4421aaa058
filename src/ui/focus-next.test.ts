/*
 * Checks that a requested focus waits for the next rendering and gives way to a person who has
 * moved on by then.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstMistake, focusNext } from './focus-next';

@Component({
  template: `<input id="name" /><input id="code" aria-invalid="true" /><button>Send</button>`,
})
class FormComponent {
  readonly focus = focusNext();
}

it.each([
  ['takes people to the first mistake', 'button', 'code'],
  ['leaves them in a field that they have gone to meanwhile', '#name', 'name'],
])('%s', async (_name, meanwhile, at) => {
  const fixture = TestBed.createComponent(FormComponent);
  const host = fixture.nativeElement as HTMLElement;
  document.body.append(host);
  await fixture.whenStable();
  host.querySelector('button')!.focus();
  fixture.componentInstance.focus(firstMistake);
  // Comes between the request and the rendering. Focusing the button again changes nothing, so the
  // mistake gets the focus; going to #name counts as having moved.
  host.querySelector<HTMLElement>(meanwhile)!.focus();
  fixture.detectChanges();
  await fixture.whenStable();
  expect(document.activeElement?.id).toBe(at);
});
