import { _ } from '@ngx-translate/core';
import { withLooks } from '@/core/learning/standing';
import type { FigurePart } from '@/ui/figure';
import type { LearningKind, PerformanceGraphRecord } from './performance-graph-service';

export interface Chart {
  kind: LearningKind;
  /** A translation key. */
  heading: string;
  parts: FigurePart[];
  total: number;
}

const kinds: readonly [LearningKind, heading: string][] = [
  ['Elearn', _('ELEARN')],
  ['Assess', _('ASSESS')],
  ['Training', _('CLASSROOMTRAINING')],
];

/** A chart for each kind of learning that has figures, or has had some in an earlier answer. */
export function chartsOf(record: PerformanceGraphRecord | null, before: readonly Chart[]): Chart[] {
  return kinds.flatMap(([kind, heading]) => {
    const parts = withLooks(
      (record?.[kind] ?? []).map(({ name, value }) => ({ text: name || '-', value })),
    );
    const total = parts.reduce((sum, { value }) => sum + value, 0);
    const hasFigures = parts.some(({ value }) => value !== 0);
    return hasFigures || before.some((chart) => chart.kind === kind)
      ? { kind, heading, parts, total }
      : [];
  });
}
