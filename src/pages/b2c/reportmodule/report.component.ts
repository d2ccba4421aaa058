import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { _, TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AppSessionObject, enAppSession, MultiTenancy, PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import { readFlag } from '@/wire/answers';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { NoticeComponent } from '@/ui/notice.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { ReportCertificatesComponent } from './certificates/report-certificates.component';
import { ReportFiles } from './files/report-files';
import { isMastermind } from './mastermind';
import { PerformanceReports } from './performance/performance-reports';
import { QuizReports } from './quizzes/quiz-reports';
import { ReportLog } from './report-log';
import { type Narrowed, reports, type ReportType } from './reports';
import { ReportState } from './report-state';
import { ReportSheetComponent } from './sheet/report-sheet.component';
import { TeamReportsComponent } from './team/team-reports.component';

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
  providers: [ReportState, PerformanceReports, QuizReports, ReportFiles, ReportLog],
  templateUrl: './report.component.html',
  styleUrl: './report.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReportComponent extends BaseComponent {
  protected readonly tenancy = inject(MultiTenancy);
  protected readonly state = inject(ReportState);
  readonly quizzes = inject(QuizReports);
  protected readonly log = inject(ReportLog);
  readonly performance = inject(PerformanceReports);
  private readonly files = inject(ReportFiles);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  /** Nobody else has a team to report on. */
  protected readonly isManager = readFlag(this.session.text(enAppSession.isManager));
  protected readonly reports = reports;

  protected readonly report = new Latest(({ type, ...to }: Choice) =>
    this.logged(reports[type].sheet!(this, to)),
  );
  /** What the chosen report can be narrowed to. */
  private readonly courses = new Latest((type: ReportType) =>
    this.logged(this.performance.choices(type)),
  );

  constructor() {
    super();
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_REPORT_INDEX,
        view: 'evt_vpv_tracking_learningpathreport',
        name: pageNames.reports,
      },
      async () => {
        this.log.record({ type: _('OPENREPORT'), action: _('REPORTLODE') });
        this.performance.forget();
        this.show(this.state.perfomanceDivReset);
        await Promise.all([this.readSwitches(), this.files.domainData()]);
      },
    );
  }

  protected ddlTypeChange(event: Event): void {
    const type = Number((event.target as HTMLSelectElement).value) as ReportType;
    this.state.ddlType.set(type);
    this.state.ddlCourse.set('0');
    void this.loadCourses(type);
    this.myPerFormance_ViewReport();
    // Rankings come with their figures first, all others with their rows.
    this.state.myPerformanceSwitch.set(reports[type].narrowedTo === 'quiz');
  }

  protected ddlCourseChange(event: Event): void {
    this.state.ddlCourse.set((event.target as HTMLSelectElement).value);
  }

  protected myPerFormance_ViewReport(): void {
    this.log.record({ type: _('MYPERFORMANCEREPORT'), action: _('VIEWREPORT') });
    const event = 'event_myperformancereport_learningpathcompletion';
    const { viewedAs } = this.state.report();
    if (viewedAs) this.log.send(event, viewedAs);
    this.show(this.state.ddlType());
  }

  protected myPerFormance_Reset(): void {
    this.state.ddlType.set(6);
    this.state.ddlCourse.set('0');
    this.state.perfomanceDivReset = 6;
    this.myPerFormance_ViewReport();
  }

  protected assessDrivenLPChange(event: Event): void {
    this.quizzes.ddlSelectedLP.set((event.target as HTMLSelectElement).value);
    this.quizzes.ddlSelectedStep.set('0');
    this.loadReport();
  }

  protected masterMindGridBind(event: Event): void {
    this.quizzes.ddlSelectedStep.set((event.target as HTMLSelectElement).value);
    this.loadReport();
  }

  protected switchView(isChart: boolean): void {
    this.state.myPerformanceSwitch.set(isChart);
    this.log.send(`event_learningpathcompletion_${isChart ? 'chart' : 'table'}view`);
  }

  private show(type: ReportType): void {
    const { state } = this;
    if (!reports[type].isGrid || !state.report().isGrid) state.activeIndex.set(0);
    state.ddlTypeId.set(type);
    state.performanceSubTitle.set(
      type === state.ddlType() ? state.chosenText(this.translate.instant('ALL') as string) : '',
    );
    this.quizzes.ddlSelectedLP.set('');
    this.quizzes.ddlSelectedStep.set('0');
    if (reports[type].sheet) this.loadReport();
  }

  private loadReport(): void {
    void this.report.load({
      type: this.state.ddlTypeId(),
      course: this.state.ddlCourse(),
      path: this.quizzes.ddlSelectedLP(),
      quiz: this.quizzes.ddlSelectedStep(),
    });
  }

  private async loadCourses(type: ReportType): Promise<void> {
    this.state.myDropData.set([]);
    if (reports[type].narrowedTo !== 'course') return;
    await this.courses.load(type);
    if (this.state.ddlType() === type) this.state.myDropData.set(this.courses.value() ?? []);
  }

  private async readSwitches(): Promise<void> {
    const [modules, isOn, applicability, [userType]] = await Promise.all([
      this.switches.checked('chkModules'),
      this.switches.value('rbtQMYMastermindReport'),
      this.switches.value('txtQMYMastermindReportApplicability'),
      this.session.getUserMasterData('User Type'),
    ]);
    this.state.moduletDataValue.set(modules.includes('TMS') ? 'TMS' : undefined);
    const isFor = isMastermind(isOn, applicability, userType?.UserMasterData_Name);
    this.state.isMasterMindReportOn.set(isFor ? 'YES' : 'NO');
  }

  private async logged<T>(answer: Promise<T>): Promise<T> {
    try {
      return await answer;
    } catch (error) {
      const operation = 'bindMyPerformanceTable()';
      this._base._globalErrorHandler.logError(error, 'reportmodule', 'index.component', operation);
      throw error;
    }
  }
}
