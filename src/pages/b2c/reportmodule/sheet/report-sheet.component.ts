import {
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChoiceComponent } from '@/ui/choice.component';
import { IconComponent } from '@/ui/icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { ReportFiles } from '../files/report-files';
import type { Sheet } from '../report-records';
import { ReportChartComponent } from './report-chart.component';
import { ReportTableComponent } from './report-table.component';

/** What somebody took away, or asked for on a phone, which has no files of it. */
export type Export = 'image' | 'chart pdf' | 'table pdf' | 'excel' | 'print';

/** A report as chart or table, with what can be saved of it. */
@Component({
  selector: 'app-report-sheet',
  imports: [
    ChoiceComponent,
    IconComponent,
    NoticeComponent,
    ReportChartComponent,
    ReportTableComponent,
    TranslatePipe,
  ],
  templateUrl: './report-sheet.component.html',
  styleUrl: './report-sheet.component.css',
  host: { class: 'stack' },
})
export class ReportSheetComponent {
  readonly sheet = input.required<Sheet>();
  /** The report's name; files are called so. */
  readonly heading = input.required<string>();
  /** What it was narrowed to. */
  readonly subheading = input('');
  /** A chart's PDF is called otherwise. */
  readonly chartName = input<string>();
  /** The printed page names the organisation. */
  readonly withCompany = input(false);
  readonly isChart = model(true);
  readonly activeIndex = model(0);
  readonly exported = output<Export>();

  protected readonly files = inject(ReportFiles);
  private readonly chart = viewChild(ReportChartComponent);
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');

  protected readonly looks = [
    { value: true, text: 'CHART_VIEW' },
    { value: false, text: 'TABLE_VIEW' },
  ];
  protected readonly shown = linkedSignal(() => this.sheet().views?.[0]?.value ?? this.sheet());
  protected readonly title = computed(() =>
    this.subheading() ? `${this.heading()} - ${this.subheading()}` : this.heading(),
  );
  /** Charts of nothing say nothing. */
  protected readonly chartOnScreen = computed(() => {
    const { chart, rows } = this.shown();
    return this.isChart() && rows.length ? chart : undefined;
  });

  protected save(kind: Exclude<Export, 'print'>): void {
    const picture = this.chart()?.picture();
    const name = this.heading();
    this.exported.emit(kind);
    if (kind === 'table pdf') void this.files.saveTable('pdf', name, this.shown());
    else if (kind === 'excel') void this.files.saveTable('xlsx', name, this.shown());
    else if (!picture) return;
    else if (kind === 'image') void this.files.savePicture(picture, name);
    else void this.files.savePDF(picture, this.chartName() ?? name);
  }

  protected print(): void {
    this.exported.emit('print');
    const content = this.chartOnScreen()
      ? this.content().nativeElement
      : this.files.tableOf(this.shown());
    this.files.print(content, this.title(), this.withCompany());
  }
}
