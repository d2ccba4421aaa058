import { Component, computed, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconButtonComponent } from '@/ui/icon-button.component';
import type { Column, Row } from '../report-records';

const buttons = 10;

/** A long table, a page at a time. Too wide for the screen, it scrolls in itself, and the first column stays. */
@Component({
  selector: 'app-report-table',
  imports: [IconButtonComponent, TranslatePipe],
  templateUrl: './report-table.component.html',
  styleUrl: './report-table.component.css',
  host: { class: 'stack' },
})
export class ReportTableComponent {
  readonly name = input.required<string>();
  readonly columns = input.required<readonly Column[]>();
  readonly rows = input.required<readonly Row[]>();
  readonly pageSize = input(100);
  /** From 0. A table with fewer pages shows its last one. */
  readonly activeIndex = model(0);

  protected readonly pages = computed(() =>
    Math.max(1, Math.ceil(this.rows().length / this.pageSize())),
  );
  protected readonly page = computed(() => Math.min(this.activeIndex(), this.pages() - 1));
  protected readonly shown = computed(() => {
    const start = this.page() * this.pageSize();
    return this.rows().slice(start, start + this.pageSize());
  });
  /** Ten page buttons at a time. */
  protected readonly numbers = computed(() => {
    const start = Math.floor(this.page() / buttons) * buttons;
    return Array.from({ length: Math.min(buttons, this.pages() - start) }, (_, at) => start + at);
  });
  protected readonly staying = computed(
    () => this.columns().find(({ stays }) => stays) ?? this.columns()[0],
  );
  /** What the first line of headings holds: columns that stand alone, and names of several together. */
  protected readonly heads = computed(() => {
    const heads: { column: Column; span: number }[] = [];
    for (const column of this.columns()) {
      const last = heads.at(-1);
      if (column.group && last?.column.group === column.group) last.span++;
      else heads.push({ column, span: 1 });
    }
    return heads;
  });
  protected readonly grouped = computed(() => this.columns().filter(({ group }) => group));

  protected textOf(row: Row, { field }: Column): string {
    const value = row[field];
    return value === null || value === undefined || typeof value === 'object'
      ? ''
      : String(value as string | number);
  }

  protected turn(step: -1 | 1): void {
    const page = this.page() + step;
    if (page >= 0 && page < this.pages()) this.activeIndex.set(page);
  }
}
