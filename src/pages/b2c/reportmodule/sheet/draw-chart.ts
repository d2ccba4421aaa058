// What charts need of the library; loaded with the first one.
import {
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Chart as Drawing,
  Legend,
  LinearScale,
  PieController,
  type Scale,
  Tooltip,
} from 'chart.js';

Drawing.register(
  ArcElement,
  BarController,
  BarElement,
  CategoryScale,
  Legend,
  LinearScale,
  PieController,
  Tooltip,
);

export interface Drawn {
  kind: 'columns' | 'bars' | 'pie';
  labels: string[];
  values: number[];
  /** One for each value. */
  colours: string[];
}

export function drawChart(
  canvas: HTMLCanvasElement,
  { kind, labels, values, colours }: Drawn,
): Drawing {
  const isRtl = getComputedStyle(canvas).direction === 'rtl';
  const font = { family: 'system-ui, sans-serif', size: 13 };
  const legend = { display: kind === 'pie', position: 'bottom', rtl: isRtl } as const;
  const isLying = kind === 'bars';
  // Lines between the pieces of a pie, where there are several.
  const borderWidth = kind === 'pie' && values.filter(Boolean).length > 1 ? 2 : 0;
  const names = {
    grid: { display: false },
    ticks: {
      font,
      // Beside lying bars there is room for half the width. The table has the whole name.
      callback(this: Scale, at: string | number) {
        let name = this.getLabelForValue(Number(at));
        const { ctx, width } = this.chart;
        ctx.font = `${font.size}px ${font.family}`;
        // In a window that is hidden there is no room at all.
        while (isLying && name.length > 1 && ctx.measureText(name).width > 0.45 * width)
          name = `${name.slice(0, -2)}…`;
        return name;
      },
    },
  };
  const numbers = { beginAtZero: true, ticks: { precision: 0, font } };
  return new Drawing<'bar' | 'pie', number[], string>(canvas, {
    type: kind === 'pie' ? 'pie' : 'bar',
    data: {
      labels,
      datasets: [{ data: values, backgroundColor: colours, borderWidth }],
    },
    options: {
      animation: false,
      maintainAspectRatio: false,
      // Sharp also as a file and on paper.
      devicePixelRatio: Math.max(2, devicePixelRatio),
      font,
      plugins: { legend: { ...legend, labels: { font } }, tooltip: { rtl: isRtl } },
      ...(kind !== 'pie' && {
        indexAxis: isLying ? 'y' : 'x',
        datasets: { bar: { maxBarThickness: 48, borderRadius: 4 } },
        scales: {
          x: { ...(isLying ? numbers : names), reverse: isRtl },
          y: { ...(isLying ? names : numbers), position: isRtl ? 'right' : 'left' },
        },
      }),
    },
  });
}
