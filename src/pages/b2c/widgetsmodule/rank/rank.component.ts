/*
 * Shows two leaderboards, one over everybody and one for the learner's own department, and lets
 * the user change between them. Both start loading at construction, while the settings that decide
 * which panes are offered are read once the app is initialized. The pane signal selects the
 * loader, and the rows follow from it.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { defer, from, map, of, switchMap } from 'rxjs';
import { PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { ChoiceComponent } from '@/ui/choice.component';
import { widgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import { RankService } from './rank-service';

const shown = 10;
type Pane = 'overall' | 'department';
/**
 * The value is the pane's name in this code, while the setting is the text looked for among the
 * organisation's chosen criteria. The order here is the order in which panes are offered.
 */
const panes: readonly { value: Pane; text: string; setting: string }[] = [
  { value: 'overall', text: _('MONTHLYDEPARTMENTS'), setting: 'Overall' },
  { value: 'department', text: _('MONTHLYDEPARTMENTSWISE'), setting: 'Master Wise' },
];
const failure = ['widget', 'rank', 'getTopicData'] as const;

/** The ten with the most points: of everybody, and of the learner's department. */
@Component({
  selector: 'app-widgets-rank-component',
  imports: [ChoiceComponent, DecimalPipe, TranslatePipe, WidgetComponent],
  providers: [RankService],
  templateUrl: './rank.component.html',
  styleUrl: './rank.component.css',
})
export class RankComponent extends BaseComponent {
  private readonly service = inject(RankService);
  private readonly session = this._base._appSessionObject;

  /** The lists that the organisation offers. */
  protected readonly panes = signal<typeof panes>([]);
  /**
   * Stands until the settings are read, and stays if 'Overall' is not among them.
   */
  protected readonly pane = signal<Pane>('department');

  private readonly overall = widgetData(
    () => this.service.getTop10rank(shown, this.session.domainId),
    failure,
    0,
  );
  /** Whoever belongs to no department has no list. */
  private readonly department = widgetData(
    () =>
      defer(() => from(this.session.getUserMasterData('Department'))).pipe(
        switchMap(([own]) => {
          const name = own?.UserMasterData_Name;
          // An empty list, not an error, and the rankers are not asked for at all.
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
  /**
   * Null or undefined, as before the first answer, reads as no rows.
   */
  protected readonly rows = computed(() => this.data().value() ?? []);

  constructor() {
    super();
    const switches = inject(Switches);
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_RANK);
    void this._base._commonService.isAppInitialized().then(() => {
      // With 'Overall' and 'Master Wise' both chosen, two panes are offered and 'overall' opens.
      // With 'Master Wise' alone, one is offered and the pane stays 'department'.
      const chosen = switches.checked('chkRankingCriteria');
      this.panes.set(panes.filter(({ setting }) => chosen.includes(setting)));
      if (chosen.includes('Overall')) this.pane.set('overall');
    });
    // Neither list waits for the settings, so both are requested even if only one is offered in
    // the end.
    void this.overall.load();
    void this.department.load();
  }

  /** A list that is opened again loads again. */
  protected show(pane: Pane): void {
    // Has to come first: data() follows the pane, so in the other order the list being left would
    // load again.
    this.pane.set(pane);
    void this.data().again();
  }
}
