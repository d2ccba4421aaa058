/*
 * Draws a list of numbers as labelled bars in a shared scale. The scale is either given or taken
 * from the largest number, and each bar's width is its number's percentage of it. All of it
 * derives from the inputs, so a new list redraws the bars without further calls.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { colourOf, type FigurePart } from './figure';

/** Numbers beside each other, as bars that carry them: `<app-bars [parts]="ratings()" />` */
@Component({
  selector: 'app-bars',
  imports: [DecimalPipe, TranslatePipe],
  template: `
    <dl>
      @for (part of parts(); track $index) {
        <div>
          <dt>
            <bdi>{{ part.text | translate }}</bdi>
          </dt>
          <dd>
            <span class="bar">
              <i [style.width.%]="share(part.value)" [style.background]="colourOf(part)"></i>
            </span>
            <span class="value">{{ part.value | number }}{{ unit() }}</span>
          </dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
    }
    dl {
      display: grid;
      grid-template-columns: fit-content(45%) minmax(0, 1fr) auto;
      gap: 6px 12px;
      align-items: center;
      margin: 0;
    }
    div,
    dd {
      display: contents;
    }
    dt {
      overflow-wrap: anywhere;
    }
    .bar {
      height: 8px;
    }
    .value {
      text-align: end;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BarsComponent {
  /**
   * A new array is needed for a change to show; a part altered in place notifies nobody.
   */
  readonly parts = input.required<readonly FigurePart[]>();
  /** What a full bar stands for: 100 for percentages; without it, the largest value. */
  readonly full = input(0);
  /** Follows each number, such as "%". */
  readonly unit = input('');

  /**
   * A scale of 0 counts as not given. The 0 in the comparison keeps an empty list from yielding
   * minus infinity.
   */
  private readonly most = computed(
    () => this.full() || Math.max(0, ...this.parts().map(({ value }) => value)),
  );
  /**
   * Templates reach only members of their class, hence this way to the imported function.
   */
  protected readonly colourOf = (part: FigurePart) => colourOf(part);

  /**
   * With 2, 5 and 10 and no given scale the bars take 20, 50 and 100 percent. With a scale of 100,
   * a value of 120 stops at 100. A scale of 0 gives 0 instead of a division by zero.
   */
  protected share(value: number): number {
    return this.most() > 0 ? Math.min(100, (value / this.most()) * 100) : 0;
  }
}
