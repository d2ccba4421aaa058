import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { Latest } from '@/core/latest';
import { isSame } from '@/wire/answers';
import { inWords, type Column, type Sheet } from '../report-records';
import { dateText, isRange, masterIds, mastersOf } from './team-filters';
import { TeamPerformanceService } from './team-performance-service';
import type { OrgReportRow, TeamType } from './team-records';

interface Choice {
  type: TeamType;
  masters: string;
  /** "" or "0" for all. */
  course: string;
  from: string;
  to: string;
}

const everything: Omit<Choice, 'type'> = { masters: '0', course: '', from: '', to: '' };

const columns: Column[] = [
  { field: 'UserName', heading: _('NAME') },
  { field: 'USERCODEE', heading: _('USER_CODE') },
  { field: 'Name', heading: _('REPORT_ABOUT') },
  { field: 'Status', heading: _('STATUS'), isTranslated: true },
  { field: 'Score', heading: _('SCORE'), holds: 'number' },
  { field: 'Date', heading: _('DATE'), holds: 'day' },
];

/** What a manager has chosen of the team's reports, and what came. */
@Injectable()
export class TeamReports {
  private readonly _teamPerformanceService = inject(TeamPerformanceService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);

  readonly ddlTeamType = signal<TeamType>('1');
  readonly ddlTeamTypeId = signal<TeamType>('1');
  readonly ddlTeamCourse = signal('0');
  readonly teamPerformanceSubTitle = signal('');
  readonly fromDate = signal('');
  readonly toDate = signal('');
  readonly isWrongRange = signal(false);
  private readonly chosenMasters = signal<Readonly<Record<string, string>>>({});

  private readonly lists = new Latest(() => {
    const [userId, domainId] = this.ids();
    const service = this._teamPerformanceService;
    return this.logged(
      'bindTeamPerformanceDropDown()',
      firstValueFrom(service.getTeamPerformanceDropdown(userId, domainId, domainId)),
    );
  });
  private readonly masterData = new Latest(() => {
    const [userId, domainId] = this.ids();
    const ask = this._teamPerformanceService.getMasterData(domainId, userId);
    return this.logged('bindMasterData()', firstValueFrom(ask));
  });
  readonly teamDropData = computed(() =>
    (this.lists.value() ?? []).filter(({ TableFlag }) => isSame(TableFlag, this.ddlTeamType())),
  );
  readonly masters = computed(() => mastersOf(this.masterData.value() ?? [], this.chosenMasters()));

  /** Asked for once; holds the counts, too. */
  private readonly whole = new Map<TeamType, Promise<OrgReportRow[]>>();
  /** The whole team's, whatever is chosen. */
  readonly counts = new Latest((type: TeamType) => this.countsOf(type));
  readonly report = new Latest((choice: Choice) => this.sheet(choice));

  open(): void {
    void this.lists.load();
    void this.masterData.load();
    void this.counts.load('1');
    void this.report.load({ type: '1', ...everything });
  }

  ddlTeamTypeChange(type: TeamType): void {
    this.ddlTeamType.set(type);
    this.ddlTeamCourse.set('0');
  }

  /** Fields after it may lose their choice. */
  choose(master: string, value: string): void {
    this.chosenMasters.update((all) => ({ ...all, [master]: value }));
  }

  /** False: the range of days is wrong, and nothing is asked. */
  teamViewReport(): boolean {
    const type = this.ddlTeamType();
    this.isWrongRange.set(!isRange(this.fromDate(), this.toDate()));
    if (this.isWrongRange()) {
      this.toDate.set('');
      return false;
    }
    const course = this.ddlTeamCourse();
    this.ddlTeamTypeId.set(type);
    this.teamPerformanceSubTitle.set(
      this.teamDropData().find(({ Ref_Id }) => isSame(Ref_Id, course))?.Name ?? '',
    );
    void this.counts.load(type);
    void this.report.load({
      type,
      masters: masterIds(this.masters()),
      course,
      from: dateText(this.fromDate()),
      to: dateText(this.toDate()),
    });
    return true;
  }

  teamReset(): void {
    this.ddlTeamTypeChange('1');
    this.fromDate.set('');
    this.toDate.set('');
    this.chosenMasters.set({});
    void this.masterData.load();
    this.teamViewReport();
  }

  private async sheet({ type, masters, course, from, to }: Choice): Promise<Sheet> {
    const [userId, domainId] = this.ids();
    const service = this._teamPerformanceService;
    const isCourse = type === '1';
    const key = isCourse ? 'RefCourseId' : 'Ref_assestment_id';
    const table = firstValueFrom(
      isCourse
        ? service.getTeamPerformanceCourse(userId, domainId, domainId, masters, from, to)
        : service.getTeamPerformanceAssessment(userId, domainId, domainId, masters, from, to),
    );
    const [chart, { Table }] = await this.logged(
      isCourse ? 'bindTeamPerformanceCourseTable()' : 'bindTeamPerformanceAssessmentTable()',
      Promise.all([
        masters === everything.masters
          ? this.wholeTeam(type)
          : this.organisationReport({ type, masters, course, from, to }),
        table,
      ]),
    );
    const rows = (Table ?? [])
      .filter((row) => ['', '0'].includes(course) || isSame(row[key], course))
      .sort((one, other) => String(one['USERCODEE']).localeCompare(String(other['USERCODEE'])));
    const bars = chart.filter(({ TableFlag }) => TableFlag === (isCourse ? 'C1' : 'A1'));
    return {
      columns,
      rows: inWords(rows, 'Status'),
      chart: {
        kind: 'bars',
        points: bars.map(({ Name = '', Value = 0 }) => ({ text: Name, value: Value })),
      },
    };
  }

  private async countsOf(type: TeamType) {
    const rows = await this.logged(
      type === '1' ? 'bindCourseOrgReport()' : 'bindAssessmentOrgReport()',
      this.wholeTeam(type),
    );
    return rows.find(({ TableFlag }) => TableFlag === (type === '1' ? 'C2' : 'A2'));
  }

  private wholeTeam(type: TeamType): Promise<OrgReportRow[]> {
    const known = this.whole.get(type);
    if (known) return known;
    const asked = this.organisationReport({ type, ...everything });
    this.whole.set(type, asked);
    asked.catch(() => this.whole.delete(type));
    return asked;
  }

  private async organisationReport(choice: Choice): Promise<OrgReportRow[]> {
    const { type, masters, course, from, to } = choice;
    const [userId, domainId] = this.ids();
    const values = [userId, domainId, domainId, masters, course, from, to] as const;
    const service = this._teamPerformanceService;
    const ask =
      type === '1'
        ? service.getTeamCourseOrgReport(...values)
        : service.getTeamAssessmentOrgReport(...values);
    return (await firstValueFrom(ask)) ?? [];
  }

  private ids(): [userId: string, domainId: string] {
    return [this.session.userId, this.session.domainId];
  }

  private async logged<T>(operation: string, answer: Promise<T>): Promise<T> {
    try {
      return await answer;
    } catch (error) {
      this.errors.logError(error, 'reportmodule', 'index.component', operation);
      throw error;
    }
  }
}
