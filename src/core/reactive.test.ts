import { computed } from '@angular/core';
import { reactive } from './reactive';

class Lamp {
  lit = false;
  constructor() {
    reactive(this);
  }
}

describe('a reactive field', () => {
  it('tells its readers of a change, each instance for itself', () => {
    const [hall, attic] = [new Lamp(), new Lamp()];
    const shown = computed(() => [hall.lit, attic.lit]);
    expect(shown()).toEqual([false, false]);
    hall.lit = true;
    expect(shown()).toEqual([true, false]);
  });
});
