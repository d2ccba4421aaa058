/*
 * Keeps a manager's filters as signals and turns them into a sheet with rows, bars and counts.
 * `open` starts three independent loads: the courses and assessments to choose from, the master
 * fields, and a first report on everything. Changing a filter asks for no report; `teamViewReport`
 * checks the dates, takes a snapshot of the filters and loads `report` with it. `sheet` then joins
 * two answers, one on people and one on the organisation, and `kinds` tells which calls and field
 * names belong to the chosen type.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { Latest } from '@/core/latest';
import { answerOf } from '@/core/server/answer-of';
import { isSame, rowsOf } from '@/wire/answers';
import { inWords, type Column, type Row, type Sheet } from '../report-records';
import { dateText, isRange, masterIds, mastersOf } from './team-filters';
import { TeamPerformanceService } from './team-performance-service';
import type { OrgReportRow, TeamType } from './team-records';
import { reportOf } from '../asked-once';

/**
 * A snapshot of the filters for one load. `sheet` reads this and not the signals, so what somebody
 * changes while the answers are on their way can't mix into the report.
 */
interface Choice {
  type: TeamType;
  masters: string;
  /** "" or "0" for all. */
  course: string;
  from: string;
  to: string;
}

const everything: Omit<Choice, 'type'> = { masters: '0', course: '', from: '', to: '' };

/** What differs between the reports on courses (1) and on assessments (2). */
const kinds = {
  1: {
    people: { ask: 'getTeamPerformanceCourse', name: 'bindTeamPerformanceCourseTable()' },
    organisation: { ask: 'getTeamCourseOrgReport', name: 'bindCourseOrgReport()' },
    about: 'RefCourseId',
    bars: 'C1',
    counts: 'C2',
  },
  2: {
    people: { ask: 'getTeamPerformanceAssessment', name: 'bindTeamPerformanceAssessmentTable()' },
    organisation: { ask: 'getTeamAssessmentOrgReport', name: 'bindAssessmentOrgReport()' },
    about: 'Ref_assestment_id',
    bars: 'A1',
    counts: 'A2',
  },
} as const;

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

  /**
   * The type in the form. `ddlTeamTypeId` below is the type of the report that was last asked for:
   * it follows in `teamViewReport`, so the two differ while somebody has switched the type but not
   * yet asked.
   */
  readonly ddlTeamType = signal<TeamType>('1');
  readonly ddlTeamTypeId = signal<TeamType>('1');
  readonly ddlTeamCourse = signal('0');
  readonly teamPerformanceSubTitle = signal('');
  readonly fromDate = signal('');
  readonly toDate = signal('');
  readonly isWrongRange = signal(false);
  private readonly chosenMasters = signal<Readonly<Record<string, string>>>({});

  /**
   * One answer holds the courses and the assessments together. `teamDropData` picks by
   * `TableFlag`, so a switch of type needs no new request.
   */
  private readonly lists = new Latest(() => {
    const ask = this._teamPerformanceService.getTeamPerformanceDropdown(...this.asker());
    return this.logged('bindTeamPerformanceDropDown()', answerOf(ask));
  });
  /**
   * This call takes the organisation first and the user second, the other way round than `asker`
   * gives them, so the values can't simply be spread here.
   */
  private readonly masterData = new Latest(() => {
    const [userId, domainId] = this.asker();
    const ask = this._teamPerformanceService.getMasterData(domainId, userId);
    return this.logged('bindMasterData()', answerOf(ask));
  });
  readonly teamDropData = computed(() =>
    (this.lists.value() ?? []).filter(({ TableFlag }) => isSame(TableFlag, this.ddlTeamType())),
  );
  readonly masters = computed(() => mastersOf(this.masterData.value() ?? [], this.chosenMasters()));

  readonly report = new Latest((choice: Choice) => this.sheet(choice));

  /**
   * Nothing waits for these loads: the first report needs neither list, because it asks for
   * everything.
   */
  open(): void {
    void this.lists.load();
    void this.masterData.load();
    void this.report.load({ type: '1', ...everything });
  }

  /**
   * A course's id means nothing among the assessments, so the choice goes back to "0". Otherwise
   * `sheet` would filter the new type's rows by an id of the old one.
   */
  ddlTeamTypeChange(type: TeamType): void {
    this.ddlTeamType.set(type);
    this.ddlTeamCourse.set('0');
  }

  /** Fields after it may lose their choice. */
  choose(master: string, value: string): void {
    // A new object each time, because a signal tells its readers nothing when the same object is
    // altered in place; `masters` is computed from it.
    this.chosenMasters.update((all) => ({ ...all, [master]: value }));
  }

  teamViewReport(): void {
    const type = this.ddlTeamType();
    // A wrong range empties the end date and stops here, before the type, the subtitle or the
    // report change, so the earlier report stays with its own title. The flag stays set until the
    // next check.
    this.isWrongRange.set(!isRange(this.fromDate(), this.toDate()));
    if (this.isWrongRange()) {
      this.toDate.set('');
      return;
    }
    const course = this.ddlTeamCourse();
    this.ddlTeamTypeId.set(type);
    this.teamPerformanceSubTitle.set(
      this.teamDropData().find(({ Ref_Id }) => isSame(Ref_Id, course))?.Name ?? '',
    );
    void this.report.load({
      type,
      masters: masterIds(this.masters()),
      course,
      from: dateText(this.fromDate()),
      to: dateText(this.toDate()),
    });
  }

  /**
   * Resets the filters but asks for no report: the one on screen stays until `teamViewReport` runs
   * again.
   */
  teamReset(): void {
    this.ddlTeamTypeChange('1');
    this.fromDate.set('');
    this.toDate.set('');
    this.chosenMasters.set({});
    void this.masterData.load();
  }

  private async sheet(choice: Choice): Promise<Sheet & { counts?: OrgReportRow }> {
    const { type, masters, course, from, to } = choice;
    const { people, about, bars, counts } = kinds[type];
    const ask = this._teamPerformanceService[people.ask](...this.asker(), masters, from, to);
    // Both requests run side by side, and the sheet needs both: if either fails, the whole load
    // fails.
    const [chart, answer] = await Promise.all([
      this.organisationReport(choice),
      this.logged(people.name, reportOf(ask)),
    ]);
    // The request for people carries no course, so the choice is applied here. "" and "0" keep all
    // rows; "12" keeps those whose `about` field matches 12. The codes are sorted as text, which
    // puts "10" before "9".
    const rows = rowsOf<Row>(answer.Table ?? [])
      .filter((row) => ['', '0'].includes(course) || isSame(row[about], course))
      .sort((one, other) => String(one['USERCODEE']).localeCompare(String(other['USERCODEE'])));
    // The organisation's answer mixes kinds of rows, told apart by `TableFlag`. For courses, each
    // "C1" row becomes a bar, so `Name` "Safety" with `Value` 5 gives the text "Safety" and the
    // value 5, and the first "C2" row gives the counts. "C3" rows are passed over.
    return {
      columns,
      rows: inWords(rows, 'Status'),
      counts: chart.find(({ TableFlag }) => TableFlag === counts),
      chart: {
        kind: 'bars',
        points: chart
          .filter(({ TableFlag }) => TableFlag === bars)
          .map(({ Name = '', Value = 0 }) => ({ text: Name, value: Value })),
      },
    };
  }

  private async organisationReport(choice: Choice): Promise<OrgReportRow[]> {
    const { type, masters, course, from, to } = choice;
    const { ask, name } = kinds[type].organisation;
    const values = [...this.asker(), masters, course, from, to] as const;
    const answer = reportOf(this._teamPerformanceService[ask](...values));
    return rowsOf((await this.logged(name, answer)) ?? []);
  }

  /** Who asks, for which organisation, and of which one they see the people. */
  private asker(): [userId: string, domainId: string, accessIds: string] {
    const { userId, domainId } = this.session;
    return [userId, domainId, domainId];
  }

  private logged<T>(operation: string, answer: Promise<T>): Promise<T> {
    return this.errors.watched(answer, 'reportmodule', 'index.component', operation);
  }
}
