/*
 * Draws a chart beside a table of the same numbers, so that both always show the same points. An
 * effect redraws whenever the chart, its points or the canvas change: it works out the colours at
 * once, loads the drawing code and then draws. The promise of the latest drawing is kept in drawn,
 * and picture() waits for it before it hands the canvas out. If the drawing code can't be loaded,
 * the table remains.
 */
import {
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { DecimalPipe } from '@angular/common';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { coloursOf } from '@/ui/figure';
import type { Chart, Point } from '../report-records';

/** Colours of the page's style sheets as numbers, which the library can lighten and darken. */
function plainColours(points: readonly Point[], element: HTMLElement, differ: boolean): string[] {
  // The pixel is read back for each point, and willReadFrequently makes the browser keep the
  // canvas where that is cheap.
  const pen = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  const colours = coloursOf(points);
  return points.map((point, at) => {
    // A point's own colour goes through as it is, without being turned into numbers.
    if (point.colour) return point.colour;
    // The colour is put on the element itself, so that the variables of the style sheets resolve
    // as they do in its place on the page. Unless the colours should differ, all points take the
    // first one.
    element.style.color = colours[differ ? at : 0]!;
    pen.fillStyle = getComputedStyle(element).color;
    // Painting one pixel and reading it gives plain numbers, in whatever notation the browser
    // states the colour. The fourth number, the opacity, is dropped: 51, 102, 204, 255 becomes
    // "rgb(51 102 204)".
    pen.fillRect(0, 0, 1, 1);
    return `rgb(${[...pen.getImageData(0, 0, 1, 1).data.slice(0, 3)].join(' ')})`;
  });
}

/** More bars than these nobody compares, and no browser draws a thousand of them. */
const mostBars = 30;

/** A chart, and its numbers as a table. */
@Component({
  selector: 'app-report-chart',
  imports: [DecimalPipe, TranslatePipe],
  template: `
    <div class="chart" [style.height.px]="height()">
      <canvas #canvas role="img" [attr.aria-label]="name()"></canvas>
    </div>
    <table>
      <caption class="sr-only">
        {{
          name()
        }}
      </caption>
      <tbody>
        @for (point of points(); track $index) {
          <tr>
            <th scope="row">
              <bdi>{{ chart().isPlain ? point.text : (point.text | translate) }}</bdi>
            </th>
            <td>{{ point.value | number }}</td>
          </tr>
        }
      </tbody>
    </table>
    @if (points().length < chart().points.length) {
      <p class="small quiet">
        {{
          'CHART_SHOWS_FIRST' | translate: { shown: points().length, count: chart().points.length }
        }}
      </p>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(280px, 100%), 1fr));
      gap: var(--gap-l);
      align-items: center;
    }
    .chart {
      position: relative;
      min-width: 0;
    }
    table {
      border-collapse: collapse;
      align-self: center;
    }
    th,
    td {
      padding: 10px 4px;
      border-block-end: 1px solid var(--line);
      text-align: start;
      font-weight: 400;
      overflow-wrap: anywhere;
    }
    td {
      text-align: end;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
    p {
      grid-column: 1 / -1;
    }
  `,
})
export class ReportChartComponent {
  readonly chart = input.required<Chart>();
  /** For those who don't see it. */
  readonly name = input.required<string>();
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly translate = inject(TranslateService);
  /**
   * Resolved from the start, so picture() doesn't hang when it is called before the first drawing.
   */
  private drawn: Promise<void> = Promise.resolve();
  /**
   * Of 40 lying bars the first 30 remain, the template says so below the table, and the height
   * becomes 44 * 30 + 40 = 1360 pixels. Columns and pies keep all their points.
   */
  protected readonly points = computed(() => {
    const { kind, points } = this.chart();
    return kind === 'bars' ? points.slice(0, mostBars) : points;
  });
  /** Each lying bar needs its line. */
  protected readonly height = computed(() =>
    this.chart().kind === 'bars' ? Math.max(200, 44 * this.points().length + 40) : 300,
  );

  constructor() {
    effect((onCleanup) => {
      // The signals are read here, before the import, because an effect doesn't track what is read
      // after it has returned.
      const { kind, isPlain } = this.chart();
      const points = this.points();
      const canvas = this.canvas().nativeElement;
      const colours = plainColours(points, canvas, kind === 'pie');
      let drawing: { destroy(): void } | undefined;
      let isGone = false;
      // Chart.js refuses a canvas that another chart still holds, so the old one must go before
      // the next is drawn.
      onCleanup(() => {
        isGone = true;
        drawing?.destroy();
      });
      this.drawn = import('./draw-chart').then(({ drawChart }) => {
        // The inputs may have changed, or the component gone, while the code was loading; drawing
        // now would take the canvas from the newer run.
        if (isGone) return;
        const labels = points.map(({ text }) =>
          isPlain || !text ? text : (this.translate.instant(text) as string),
        );
        const values = points.map(({ value }) => value);
        // Kept for the cleanup above, which has nothing to destroy until this line has run.
        drawing = drawChart(canvas, { kind, labels, values, colours });
      });
      // Without the library the numbers beside it say it all.
      this.drawn.catch(() => undefined);
    });
  }

  /** Rejects when there is none. */
  async picture(): Promise<HTMLCanvasElement> {
    // Passes on a failed import or drawing, so that nobody saves a blank canvas as a picture.
    await this.drawn;
    return this.canvas().nativeElement;
  }
}
