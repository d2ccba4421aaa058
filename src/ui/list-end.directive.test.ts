/*
 * Feeds the directive batches of reports, as a busy browser would, and counts how often it asks
 * for the next piece.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ListEndDirective } from './list-end.directive';

@Component({
  imports: [ListEndDirective],
  template: `<div [appListEnd]="1" (near)="pieces = pieces + 1"></div>`,
})
class ListComponent {
  pieces = 0;
}

it('the list goes on also when a busy browser tells late that its end has come near', () => {
  let tell: (entries: { isIntersecting: boolean }[]) => void = () => undefined;
  // Has to be in place before the component's effect creates its observer; it keeps the callback
  // so that the test can report in the browser's stead.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
      constructor(callback: typeof tell) {
        tell = callback;
      }
    },
  );
  const list = TestBed.createComponent(ListComponent);
  list.detectChanges();
  // Only the last entry counts: this batch ends near and emits, the next one ends away and leaves
  // the count at 1.
  tell([{ isIntersecting: false }, { isIntersecting: true }]);
  expect(list.componentInstance.pieces).toBe(1);
  tell([{ isIntersecting: true }, { isIntersecting: false }]);
  expect(list.componentInstance.pieces).toBe(1);
});
