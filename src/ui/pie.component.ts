/*
 * Turns a list of values into ring slices and a legend, both drawn from the same computed array so
 * that colours and order agree. Each slice is a full circle of which a dash pattern shows only its
 * share, moved along by the shares before it. The radius 15.9155 makes the circumference 100, so
 * percentages serve directly as dash lengths. The drawing is turned by 90 degrees to start at the
 * top.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { coloursOf, type FigurePart } from './figure';

/**
 * How something divides, as a ring with its numbers beside it:
 * `<app-pie [parts]="[{ text: 'COMPLETED', value: 3, look: 'good' }]" />`.
 * What the page puts inside stands in the middle of the ring.
 */
@Component({
  selector: 'app-pie',
  imports: [DecimalPipe, TranslatePipe],
  template: `
    <div class="ring">
      <svg viewBox="0 0 42 42" aria-hidden="true">
        <circle class="track" cx="21" cy="21" r="15.9155" />
        @for (slice of slices(); track $index) {
          <circle
            cx="21"
            cy="21"
            r="15.9155"
            [style.stroke]="slice.colour"
            [attr.stroke-dasharray]="slice.share + ' ' + (100 - slice.share)"
            [attr.stroke-dashoffset]="-slice.from"
          />
        }
      </svg>
      <div class="middle"><ng-content /></div>
    </div>
    <dl>
      @for (slice of slices(); track $index) {
        <div>
          <dt>
            <i [style.background]="slice.colour"></i><bdi>{{ slice.text | translate }}</bdi>
          </dt>
          <dd>{{ slice.value | number }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--gap) var(--gap-l);
      align-items: center;
    }
    .ring {
      position: relative;
      flex: none;
      width: var(--pie-size, 128px);
    }
    svg {
      display: block;
      rotate: -90deg;
    }
    circle {
      fill: none;
      stroke-width: 6;
    }
    .track {
      stroke: var(--line);
    }
    .middle {
      position: absolute;
      inset: 20%;
      display: grid;
      place-content: center;
      text-align: center;
    }
    dl {
      flex: 1 1 160px;
      display: grid;
      gap: 6px;
      max-width: 20rem;
      margin: 0;
    }
    dl div {
      display: flex;
      gap: 12px;
      justify-content: space-between;
    }
    dt {
      display: flex;
      gap: var(--gap-s);
      align-items: baseline;
      min-width: 0;
      overflow-wrap: break-word;
    }
    i {
      flex: none;
      width: 10px;
      height: 10px;
      border-radius: 3px;
    }
    dd {
      margin: 0;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class PieComponent {
  /**
   * Values may be on any scale, as only their proportion to the sum counts, but they should not be
   * negative: a share is used as a length.
   */
  readonly parts = input.required<readonly FigurePart[]>();

  /**
   * Values 3 and 1 give a total of 4: the first slice has share 75 from 0, the second share 25
   * from 75. Their dash patterns are "75 25" and "25 75", with offsets 0 and -75.
   */
  protected readonly slices = computed(() => {
    const total = this.parts().reduce((sum, { value }) => sum + value, 0);
    const colours = coloursOf(this.parts());
    // Starts again at 0 with each computation and relies on `map` going through the parts in
    // order.
    let from = 0;
    return this.parts().map((part, at) => {
      // With no parts or only zeros there is nothing to divide by; shares of 0 leave the bare
      // track, while the legend still lists the parts.
      const share = total > 0 ? (part.value / total) * 100 : 0;
      const slice = { ...part, colour: colours[at], share, from };
      // Comes after the slice is built, so that the slice keeps its own start and the next one
      // begins where it ends.
      from += share;
      return slice;
    });
  });
}
