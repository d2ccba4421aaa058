/*
 * Shows attendance figures as a grid of tiles, for one scope: the learner, the team or the
 * organisation. Once the app is initialized, the settings decide the scope, which names the list
 * in the tag and is passed to the loader. Each row of the answer becomes a grid of its own, drawn
 * from the fixed table of tiles. A tile says which field it reads and how that number is written.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { widgetClass, widgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import { TeamAchievementService, type Figures, type Scope } from './team-achievement-service';

/**
 * One cell of the grid. The text is a translation key, and the value names the field of Figures to
 * read.
 */
interface Tile {
  text: string;
  value: keyof Figures;
  /**
   * The number is itself a percentage, so it is written as one, and a 0 may turn into a dash.
   */
  isShare?: true;
  /** What part of the classes it is. */
  share?: keyof Figures;
}

/**
 * The order here is the order on screen. The template tracks tiles by their text, so no key may
 * occur twice, and it compares with 'ATTENDANCE' by name, so a changed key must change there too.
 * An Attendance of 0 with 3 classes not attended shows 0 per cent; with none not attended it shows
 * a dash. An AverageScore of 0 is a dash in either case. For Attended, 8 with an AttendedPercent
 * of 80 shows 8 and then 80 per cent.
 */
const tiles: readonly Tile[] = [
  { text: _('BATCHESASSIGNED'), value: 'Assigned' },
  { text: _('BATCHESATTENDED'), value: 'Attended', share: 'AttendedPercent' },
  { text: _('BATCHESNOTATTENDED'), value: 'NotAttended', share: 'NotAttendedPercent' },
  { text: _('ATTENDANCE'), value: 'Attendance', isShare: true },
  { text: _('AVERAGERSCORE'), value: 'AverageScore', isShare: true },
  { text: _('MD'), value: 'ManDays' },
];

/** The first one that the organisation has chosen counts. */
const scopes: readonly { scope: Scope; setting: string; text: string }[] = [
  { scope: 'UserAchievement', setting: 'My Achievement', text: _('ACHIEVEMENTS_OWN') },
  { scope: 'TeamAchievement', setting: 'Team Achievement', text: _('ACHIEVEMENTS_TEAM') },
  {
    scope: 'OrganisationAchievement',
    setting: 'Organisation Achievement',
    text: _('ACHIEVEMENTS_DEPARTMENT'),
  },
];

/** How the learner, their team or their department does in classes. */
@Component({
  selector: 'app-widgets-teamachievements-component',
  imports: [DecimalPipe, TranslatePipe, WidgetComponent],
  providers: [TeamAchievementService],
  template: `
    <app-widget
      heading="CLASSROOMTRAIN"
      empty="ACHIEVEMENTS_NONE"
      [class]="rbtAchievements()"
      [data]="data"
      [isEmpty]="data.value()?.length === 0"
    >
      <span widgetAction class="tag">{{ whose().text | translate }}</span>
      @for (figures of data.value(); track $index) {
        <dl>
          @for (tile of tiles; track tile.text) {
            <div>
              <dt class="small quiet">{{ tile.text | translate }}</dt>
              <dd>
                @let value = figures[tile.value] | number;
                @if (!tile.isShare) {
                  {{ value }}
                } @else if (
                  figures[tile.value] || (tile.text === 'ATTENDANCE' && figures.NotAttended)
                ) {
                  {{ 'PERCENT' | translate: { value } }}
                } @else {
                  <!-- A share of nothing: there was no class or test yet. -->
                  –
                }
                @if (tile.share; as share) {
                  <span class="small quiet">{{
                    'PERCENT' | translate: { value: figures[share] | number }
                  }}</span>
                }
              </dd>
            </div>
          }
        </dl>
      }
    </app-widget>
  `,
  styles: `
    app-widget {
      height: 100%;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(max(30%, min(46%, 170px)), 1fr));
      gap: var(--gap-s);
      margin: 0;
    }
    dl + dl {
      margin-top: var(--gap);
    }
    dl div {
      display: flex;
      flex-direction: column-reverse;
      justify-content: center;
      min-width: 0;
      overflow-wrap: anywhere;
      padding: 12px var(--gap);
      border-radius: var(--radius-s);
      background: var(--page);
    }
    dd {
      margin: 0;
      font-size: var(--title);
      font-weight: 700;
      line-height: 1.3;
      font-variant-numeric: tabular-nums;
    }
    dd span {
      font-weight: 500;
    }
  `,
})
export class TeamAchievementsComponent extends BaseComponent {
  private readonly service = inject(TeamAchievementService);
  /**
   * A template reaches only members of its class, so the table is repeated here.
   */
  protected readonly tiles = tiles;
  protected readonly rbtAchievements = widgetClass('rbtAchievements');
  /**
   * Begins with the learner's own scope, so that the tag has a text before the settings are known.
   */
  protected readonly whose = signal(scopes[0]!);
  /**
   * The scope comes in with each load. While there is no value the widget does not count as empty;
   * that takes a loaded list of length 0.
   */
  protected readonly data = widgetData((scope: Scope) => this.service.figuresOf(scope));

  constructor() {
    super();
    const switches = inject(Switches);
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_TEAMACHIVEMENTS);
    // The settings are read only after initialization. The constructor cannot wait for that, so
    // the load hangs on the promise.
    void this._base._commonService.isAppInitialized().then(async () => {
      const chosen = switches.checked('chkLeaderBoard');
      // The order of scopes decides, not that of the settings: with the team's and the
      // organisation's both chosen, the team's is shown. If none matches, it is the learner's own.
      this.whose.set(scopes.find(({ setting }) => chosen.includes(setting)) ?? scopes[0]!);
      // Reads the scope just set, so that the tag and the figures speak of the same people.
      await this.getAchievement(this.whose().scope);
    });
  }

  private getAchievement(scope: Scope): Promise<void> {
    return this.data.load(scope);
  }
}
