import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { ServerDatePipe } from '@/core/language/server-date';
import { LearningOpener } from '@/core/learning/learning-opener';
import { UserModules } from '@/core/session/user-modules';
import { NoticeComponent } from '@/ui/notice.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { widgetClass, widgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import { lists, type Item, type ListRules, type Tab } from './learning-lists';
import { visibleTabs } from './visible-tabs';
import { WidgetCoursesService } from './widget-courses-service';

const step = 5;

const areas: Record<Tab, { heading: string; path: string }> = {
  course: { heading: _('ELEARN'), path: 'elearn' },
  assessment: { heading: _('ASSESS'), path: 'assess' },
  learningpath: { heading: _('LEARNINGPATH'), path: 'learningpath' },
};

/** What the learner can go on with, in short lists that grow. */
@Component({
  selector: 'app-widgets-courses-component',
  imports: [
    NoticeComponent,
    ServerDatePipe,
    TabDirective,
    TabsComponent,
    TranslatePipe,
    WidgetComponent,
  ],
  providers: [WidgetCoursesService],
  templateUrl: './widget-courses.component.html',
  styleUrl: './widget-courses.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WidgetCoursesComponent extends BaseComponent {
  private readonly opener = inject(LearningOpener);
  private readonly service = inject(WidgetCoursesService);

  protected readonly areas = areas;
  protected readonly rbtRecentAssignments = widgetClass('rbtRecentAssignments');
  protected readonly tabs = signal<Tab[]>([]);
  protected readonly tab = signal<Tab | ''>('');
  private readonly expiryOf = signal<Tab[]>([]);

  private readonly all = lists.map((rules) => this.listOf(rules));
  /** The open tab's lists. */
  protected readonly shown = computed(() =>
    this.all.filter(
      ({ rules }) =>
        rules.tab === this.tab() && (!rules.expires || this.expiryOf().includes(rules.tab)),
    ),
  );
  protected readonly isEmpty = computed(() =>
    this.shown().every(({ data }) => data.value()?.length === 0),
  );

  constructor() {
    super();
    const [modules, switches] = [inject(UserModules), inject(Switches)];
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_COURSES);
    void this._base._commonService.isAppInitialized().then(async () => {
      const expiry = await switches.checked('chkModuleExpiry');
      if (expiry.includes('ELEARN')) this.expiryOf.update((tabs) => [...tabs, 'course']);
      if (expiry.includes('ASSESS')) this.expiryOf.update((tabs) => [...tabs, 'assessment']);
      const names = (await modules.stored()).map(({ Name }) => Name);
      this.tabs.set(visibleTabs(await switches.checked('chkModules'), names));
      this.tabDisplay(this.tabs()[0] ?? '');
    });
  }

  /** Each list begins anew with its tab. */
  protected tabDisplay(tab: string): void {
    if (tab === this.tab()) return;
    this.tab.set(tab as Tab);
    for (const list of this.shown()) list.show(step);
  }

  protected open({ id, under }: Item): void {
    if (this.tab() === 'course') this.opener.openOwnCourse(under, id);
    else if (this.tab() === 'assessment') this.opener.openAssessment(under, id);
    else this.opener.openLearningPath(id, under);
  }

  protected goToRedirectPage(tab: Tab): void {
    this._base._navigation.navigate([areas[tab].path]);
  }

  private listOf(rules: ListRules) {
    const count = signal(step);
    const data = widgetData(
      () => rules.load(this.service, this._base._appSessionObject.domainId, count()),
      ['Widget', 'Course', rules.operation],
      rules.repeats,
    );
    const show = (rows: number) => {
      count.set(rows);
      void data.load();
    };
    return {
      rules,
      data,
      show,
      viewMore: () => show(count() + step),
      rows: computed(() => (data.value() ?? []).slice(0, count())),
      hasMore: computed(() => rules.hasMore(data.value()?.length ?? 0, count())),
    };
  }
}
