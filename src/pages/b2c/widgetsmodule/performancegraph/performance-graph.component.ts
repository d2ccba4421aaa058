/*
 * Shows charts of learning progress in two views, the learner's own and the team's. Each view has
 * its own loader made by charts(), and the view signal picks the one whose state and charts are
 * shown. The learner's figures load at construction, the team's when a manager turns to that view.
 * Every request is logged as an activity, and its answer is turned into charts together with the
 * charts before it.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { defer, map, type Observable } from 'rxjs';
import { enAppSession, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { activityLog } from '@/logging/activity-log';
import { CarouselComponent } from '@/ui/carousel.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { PieComponent } from '@/ui/pie.component';
import { widgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import { chartsOf, type Chart } from './charts';
import { PerformanceGraphService, type PerformanceGraphRecord } from './performance-graph-service';

/** How far the learner is with all that they learn; managers see their team's standing, too. */
@Component({
  selector: 'app-widgets-performancegraph-component',
  imports: [
    CarouselComponent,
    DecimalPipe,
    IconButtonComponent,
    PieComponent,
    TranslatePipe,
    WidgetComponent,
  ],
  providers: [PerformanceGraphService],
  templateUrl: './performance-graph.component.html',
  styleUrl: './performance-graph.component.css',
})
export class PerformanceGraphComponent extends BaseComponent {
  private readonly log = activityLog({ type: 'MYPERFORMANCEREPORT', section: 'VIEWREPORT' });
  private readonly service = inject(PerformanceGraphService);

  /**
   * The session keeps the flag as text, so it is compared with 'true'. Any other text, 'false'
   * included, would count as true if it were merely tested.
   */
  protected readonly isManager =
    this._base._appSessionObject.text(enAppSession.isManager) === 'true';
  protected readonly view = signal<'INDIVIDUAL' | 'TEAM'>('INDIVIDUAL');
  private readonly individual = this.charts('getIndividualPerformanceGraph', 'USER');
  private readonly team = this.charts('getTeamPerformanceGraph', 'TEAM');
  /**
   * Hands out the loader itself, not its value, so that its state and its charts change together
   * with the view.
   */
  protected readonly data = computed(() => (this.view() === 'TEAM' ? this.team : this.individual));
  protected readonly shown = computed(() => this.data().value() ?? []);

  constructor() {
    super();
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_PERFORMANCEGRAPH);
    this.loadIndividualData();
  }

  protected loadIndividualData(): void {
    void this.individual.load();
  }

  protected loadTeamData(): void {
    // Learners who are not managers send no request for a team, whoever calls this.
    if (this.isManager) void this.team.load();
  }

  protected show(view: 'INDIVIDUAL' | 'TEAM'): void {
    // Choosing the open view again changes nothing and sends no request. Turning to the team loads
    // it each time, while turning back shows the learner's charts as they are.
    if (view === this.view()) return;
    this.view.set(view);
    if (view === 'TEAM') this.loadTeamData();
  }

  protected goToReport(): void {
    this._base._navigation.navigate(['report']);
  }

  private charts(
    operation: 'getIndividualPerformanceGraph' | 'getTeamPerformanceGraph',
    type: 'USER' | 'TEAM',
  ) {
    // Each call of charts() has its own memory, so the two views do not mix. If Assess had figures
    // at first and has only zeros in the next answer, its chart stays with a total of 0 instead of
    // vanishing.
    let before: Chart[] = [];
    const ask = (): Observable<PerformanceGraphRecord> => {
      const report = 'PERFORMANCEREPORT';
      this.log({ action: report, alert: report });
      return this.service[operation](this._base._appSessionObject.domainId, type);
    };
    // defer runs ask() on subscription, so the log entry is written when the request is really
    // made. The assignment in map both remembers the new charts and passes them on.
    return widgetData(
      () => defer(ask).pipe(map((record) => (before = chartsOf(record, before)))),
      ['performancegraph', 'performancegraph.component', `${operation}()`],
    );
  }
}
