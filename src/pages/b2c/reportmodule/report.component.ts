/*
 * Runs the report page: the selectors write signals, show() settles which report is on the screen,
 * and loadReport() asks for its sheet with all current choices. The selector's report (ddlType)
 * and the shown one (ddlTypeId) are kept apart, and show() alone carries a type over to the
 * screen. The chosen learning path and quiz live in QuizReports, where show() resets them. On
 * entry the first report is shown before the switches are read that decide which reports the
 * selector offers.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { _, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AppSessionObject, MultiTenancy, PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { isSame } from '@/wire/answers';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { NoticeComponent } from '@/ui/notice.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { ReportCertificatesComponent } from './certificates/report-certificates.component';
import { ReportFiles } from './files/report-files';
import { isMastermind } from './mastermind';
import { PerformanceReports } from './performance/performance-reports';
import { QuizReports } from './quizzes/quiz-reports';
import { ReportLog } from './report-log';
import { type Narrowed, reports, type ReportType, reportTypes } from './reports';
import { ReportSheetComponent } from './sheet/report-sheet.component';
import { TeamReportsComponent } from './team/team-reports.component';

/**
 * All that one load depends on, in one value. The loader takes the type off and passes the rest to
 * the report's sheet function.
 */
interface Choice extends Narrowed {
  type: ReportType;
}

/** How the learner does, how their team does, and their certificates. */
@Component({
  selector: 'app-index',
  imports: [
    ControlDirective,
    FieldComponent,
    NoticeComponent,
    PageNameComponent,
    ReportCertificatesComponent,
    ReportSheetComponent,
    TabDirective,
    TabsComponent,
    TeamReportsComponent,
    TranslatePipe,
  ],
  providers: [PerformanceReports, QuizReports, ReportFiles, ReportLog],
  templateUrl: './report.component.html',
  styleUrl: './report.component.css',
})
export class ReportComponent extends BaseComponent {
  protected readonly tenancy = inject(MultiTenancy);
  /**
   * This and performance can't be private: the component hands itself to the sheet functions as
   * their source, and they read both.
   */
  readonly quizzes = inject(QuizReports);
  protected readonly log = inject(ReportLog);
  readonly performance = inject(PerformanceReports);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  protected readonly reports = reports;

  /** The organisation has classes. */
  private readonly moduletDataValue = signal<'TMS' | undefined>(undefined);
  private readonly isMasterMindReportOn = signal<'YES' | 'NO'>('NO');
  /** What the selector offers. */
  protected readonly types = computed(() => {
    const has = {
      classes: this.moduletDataValue() === 'TMS',
      ranking: this.isMasterMindReportOn() === 'YES',
    };
    // A report without needs is always offered. Those for classes and for the full ranking join
    // once readSwitches has set their signals.
    return reportTypes.filter((type) => {
      const { needs } = reports[type];
      return !needs || has[needs];
    });
  });

  /** The report that the selector names, and "View report" brings. */
  protected readonly ddlType = signal<ReportType>(6);
  /** The report on the screen. At first they differ: the page opens with the certificates. */
  private readonly ddlTypeId = signal<ReportType>(7);
  /** What the page opens with. */
  private perfomanceDivReset: ReportType = 7;
  /** The course, assessment or class that the report is about; "0" for all. */
  protected readonly ddlCourse = signal('0');
  /** What the chosen report can be narrowed to. */
  private readonly courses = new Latest((type: ReportType) =>
    this.logged(this.performance.choices(type)),
  );
  /**
   * Empty until the first choices have come, so that the search for a chosen name needs no check.
   */
  protected readonly myDropData = computed(() => this.courses.value() ?? []);

  /** What shows. */
  protected readonly shown = computed(() => reports[this.ddlTypeId()]);
  /**
   * The "!" holds only for reports with a sheet function. The certificates have none, and show()
   * doesn't load for them.
   */
  protected readonly report = new Latest(({ type, ...to }: Choice) =>
    this.logged(reports[type].sheet!(this, to)),
  );
  /** The name of what it is narrowed to; "" for reports that never are. */
  protected readonly performanceSubTitle = signal('');
  /** Chart (true) or table. */
  protected readonly myPerformanceSwitch = signal(true);
  /** The page of the table; other grids open there, too. */
  protected readonly activeIndex = signal(0);

  constructor() {
    super();
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_REPORT_INDEX,
        view: 'evt_vpv_tracking_learningpathreport',
        name: pageNames.reports,
      },
      () => {
        this.log.record({ type: _('OPENREPORT'), action: _('REPORTLODE') });
        this.show(this.perfomanceDivReset);
        return this.readSwitches();
      },
    );
  }

  protected ddlTypeChange(event: Event): void {
    // A select gives its value as text, while the type is a number, so "9" becomes 9.
    const type = Number((event.target as HTMLSelectElement).value) as ReportType;
    const { narrowedTo } = reports[type];
    this.ddlType.set(type);
    // An id from the former report's list means nothing for the new one, so it goes back to all
    // before the report loads.
    this.ddlCourse.set('0');
    // Not awaited: the report is asked for right away with course "0", and the list may come
    // later.
    if (narrowedTo === 'course') void this.courses.load(type);
    this.myPerFormance_ViewReport();
    // Rankings come with their figures first, all others with their rows.
    this.myPerformanceSwitch.set(narrowedTo === 'quiz');
  }

  /**
   * Stores the choice only. The report on the screen keeps its rows until myPerFormance_ViewReport
   * passes the new course on.
   */
  protected ddlCourseChange(event: Event): void {
    this.ddlCourse.set((event.target as HTMLSelectElement).value);
  }

  protected myPerFormance_ViewReport(): void {
    this.log.record({ type: _('MYPERFORMANCEREPORT'), action: _('VIEWREPORT') });
    const { viewedAs } = this.shown();
    if (viewedAs) this.log.send('event_myperformancereport_learningpathcompletion', viewedAs);
    this.show(this.ddlType());
  }

  protected myPerFormance_Reset(): void {
    this.ddlType.set(6);
    this.ddlCourse.set('0');
    // From here on, the callback for entering the page also opens report 6 instead of the
    // certificates.
    this.perfomanceDivReset = 6;
    this.myPerFormance_ViewReport();
  }

  protected assessDrivenLPChange(event: Event): void {
    this.quizzes.ddlSelectedLP.set((event.target as HTMLSelectElement).value);
    // The quiz belonged to the former path. Calling loadReport and not show() matters as well,
    // since show() would clear the path that was just chosen.
    this.quizzes.ddlSelectedStep.set('0');
    this.loadReport();
  }

  protected masterMindGridBind(event: Event): void {
    this.quizzes.ddlSelectedStep.set((event.target as HTMLSelectElement).value);
    this.loadReport();
  }

  protected switchView(isChart: boolean): void {
    this.myPerformanceSwitch.set(isChart);
    this.log.send(`event_learningpathcompletion_${isChart ? 'chart' : 'table'}view`);
  }

  private show(type: ReportType): void {
    // Must run before ddlTypeId changes, because shown() still has to give the former report.
    // Going from 9 to 11, both grids, keeps the page of the table; going from 9 to 7 returns to
    // the first.
    if (!reports[type].isGrid || !this.shown().isGrid) this.activeIndex.set(0);
    this.ddlTypeId.set(type);
    // When no entry matches the course, perhaps because the list hasn't come yet, the subtitle
    // falls back to the word for all.
    const chosen = this.myDropData().find(({ Ref_Id }) => isSame(Ref_Id, this.ddlCourse()));
    this.performanceSubTitle.set(
      reports[type].narrowedTo === 'course'
        ? (chosen?.Name ?? (this.translate.instant('ALL') as string))
        : '',
    );
    // Both must be reset before loadReport, which reads them.
    this.quizzes.ddlSelectedLP.set('');
    this.quizzes.ddlSelectedStep.set('0');
    if (reports[type].sheet) this.loadReport();
  }

  /**
   * Takes the type on the screen and not the selector's, so a change of path or quiz reloads what
   * is being shown.
   */
  private loadReport(): void {
    void this.report.load({
      type: this.ddlTypeId(),
      course: this.ddlCourse(),
      path: this.quizzes.ddlSelectedLP(),
      quiz: this.quizzes.ddlSelectedStep(),
    });
  }

  private async readSwitches(): Promise<void> {
    const { session, switches } = this;
    // Set before the wait below, so the attendance report needn't wait for the user's data.
    this.moduletDataValue.set(switches.checked('chkModules').includes('TMS') ? 'TMS' : undefined);
    // The list may be empty; userType is then undefined, and isMastermind gets undefined for the
    // name.
    const [userType] = await session.getUserMasterData('User Type');
    const isFor = isMastermind(
      switches.value('rbtQMYMastermindReport'),
      switches.value('txtQMYMastermindReportApplicability'),
      userType?.UserMasterData_Name,
    );
    this.isMasterMindReportOn.set(isFor ? 'YES' : 'NO');
  }

  /**
   * The choices and the sheets both pass through here, so the error handler sees the same place
   * for either.
   */
  private logged<T>(answer: Promise<T>): Promise<T> {
    const place = ['reportmodule', 'index.component', 'bindMyPerformanceTable()'] as const;
    return this._base._globalErrorHandler.watched(answer, ...place);
  }
}
