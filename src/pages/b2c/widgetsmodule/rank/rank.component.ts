import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { defer, from, map, of, switchMap } from 'rxjs';
import { PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { widgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import { RankService } from './rank-service';

const shown = 10;
const failure = ['widget', 'rank', 'getTopicData'] as const;

/** The ten with the most points: of everybody, and of the learner's department. */
@Component({
  selector: 'app-widgets-rank-component',
  imports: [DecimalPipe, TranslatePipe, WidgetComponent],
  providers: [RankService],
  templateUrl: './rank.component.html',
  styleUrl: './rank.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RankComponent extends BaseComponent {
  private readonly service = inject(RankService);
  private readonly session = this._base._appSessionObject;

  /** The lists that the organisation offers. */
  protected readonly panes = signal<('overall' | 'department')[]>([]);
  protected readonly pane = signal<'overall' | 'department'>('department');

  private readonly overall = widgetData(
    () => this.service.getTop10rank(shown, this.session.domainId).pipe(map((rows) => rows ?? [])),
    failure,
    0,
  );
  /** Whoever belongs to no department has no list. */
  private readonly department = widgetData(
    () =>
      defer(() => from(this.session.getUserMasterData('Department'))).pipe(
        switchMap(([own]) => {
          const name = own?.UserMasterData_Name;
          if (!name) return of([]);
          return this.service
            .GetDepartmentWiseRankers(shown, this.session.domainId)
            .pipe(map((rows) => rows.filter(({ Master_Name }) => Master_Name === name)));
        }),
      ),
    failure,
    0,
  );
  protected readonly data = computed(() =>
    this.pane() === 'overall' ? this.overall : this.department,
  );
  protected readonly rows = computed(() => this.data().value() ?? []);

  constructor() {
    super();
    const switches = inject(Switches);
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_RANK);
    void this._base._commonService.isAppInitialized().then(async () => {
      const chosen = await switches.checked('chkRankingCriteria');
      if (chosen.includes('Overall')) this.panes.update((panes) => [...panes, 'overall']);
      if (chosen.includes('Master Wise')) this.panes.update((panes) => [...panes, 'department']);
      if (chosen.includes('Overall')) this.pane.set('overall');
    });
    void this.overall.load();
    void this.department.load();
  }

  /** A list that is opened again loads again. */
  protected show(pane: 'overall' | 'department'): void {
    this.pane.set(pane);
    void this.data().again();
  }
}
