/*
 * Shows the learner's lists one tab at a time, along with a course to carry on with. Each entry of
 * lists becomes an object with its own row count and its own loaded data. Once the app is
 * initialized, the constructor works out the visible tabs and opens the first, which loads that
 * tab's lists. What the page shows is computed from these signals, so a list grows by raising its
 * count and loading again.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { ServerDatePipe } from '@/core/language/server-date';
import { LearningOpener } from '@/core/learning/learning-opener';
import { UserModules } from '@/core/session/user-modules';
import { type LeadCard, LeadCardComponent } from '@/pages/shared/lists/lists.module';
import { NoticeComponent } from '@/ui/notice.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { widgetClass, widgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import {
  areas,
  expiring,
  hasMore,
  lists,
  type ListRules,
  type Tab,
  visibleTabs,
} from './learning-lists';
import { type Item, WidgetCoursesService } from './widget-courses-service';

/**
 * How many rows a list begins with, and how many more each viewMore asks for.
 */
const step = 5;
/**
 * A number, so that a subtraction can sort by it: 0 stands before 1.
 */
const isDone = ({ standing }: Item): number => Number(standing.look === 'good');

/** What the learner can go on with: the course that they were at, what stands inside, and short lists that grow. */
@Component({
  selector: 'app-widgets-courses-component',
  imports: [
    DatePipe,
    LeadCardComponent,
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
  host: { class: 'stack' },
})
export class WidgetCoursesComponent extends BaseComponent {
  protected readonly opener = inject(LearningOpener);
  private readonly service = inject(WidgetCoursesService);
  private readonly switches = inject(Switches);

  protected readonly areas = areas;
  protected readonly expiring = expiring;
  protected readonly rbtRecentAssignments = widgetClass('rbtRecentAssignments');
  protected readonly tabs = signal<Tab[]>([]);
  protected readonly tab = signal<Tab | ''>('');

  /**
   * Keeps the order of lists. The lead relies on it: it takes entry 0, the recently opened
   * courses.
   */
  private readonly all = lists.map((rules) => this.listOf(rules));
  /** The open tab's lists; what expires only where the organisation wants that. */
  protected readonly shown = computed(() => {
    // Holds module names: the expiring courses show only if ELEARN is among them.
    const expiry = this.switches.checked('chkModuleExpiry');
    return this.all.filter(
      ({ rules: { tab, heading } }) =>
        tab === this.tab() && (heading !== expiring || expiry.includes(areas[tab].module)),
    );
  });
  /**
   * A list that hasn't loaded has no length and doesn't count as empty. If no list is shown at
   * all, this is true.
   */
  protected readonly isEmpty = computed(() =>
    this.shown().every(({ data }) => data.value()?.length === 0),
  );
  /** Those in which there is nothing come last. */
  protected readonly columns = computed(() => {
    // Sorts a copy, since sort works in place and would disturb the array that shown keeps. Equal
    // ones stay in order: if the first of three is empty, the result is second, third, first.
    const isEmpty = ({ data }: (typeof this.all)[number]) => data.value()?.length === 0;
    return [...this.shown()].sort((one, other) => Number(isEmpty(one)) - Number(isEmpty(other)));
  });
  /**
   * The first recently opened course that is under way, whichever tab is open; undefined while
   * nothing is loaded or when there is none.
   */
  protected readonly lead = computed(() => {
    const opened = this.all[0]!.data.value()?.find(({ standing }) => standing.look === 'now');
    const texts = { of: 'course', why: { text: 'CARRY_ON' }, facts: [], action: 'CONTINUE' };
    return opened && { ...opened, card: { ...texts, name: opened.name } satisfies LeadCard };
  });

  constructor() {
    super();
    // Injected here because inject no longer works in the callback below, which runs after
    // construction.
    const modules = inject(UserModules);
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_COURSES);
    void this._base._commonService.isAppInitialized().then(async () => {
      const names = (await modules.stored()).map(({ Name }) => Name);
      this.tabs.set(visibleTabs(this.switches.checked('chkModules'), names));
      // Without a visible tab this passes an empty string, which equals the tab's first value, so
      // nothing is loaded.
      this.tabDisplay(this.tabs()[0] ?? '');
    });
  }

  /** Each list begins anew with its tab. */
  protected tabDisplay(tab: string): void {
    // Choosing the open tab again neither loads its lists anew nor shortens them.
    if (tab === this.tab()) return;
    // Set before the loop, because shown follows the tab; the other way round the old tab's lists
    // would load.
    this.tab.set(tab as Tab);
    for (const list of this.shown()) list.show(step);
  }

  /**
   * An Item doesn't tell its own kind, so the open tab decides. Courses and assessments are opened
   * by topic and then id, learning paths by id and then assignment.
   */
  protected open({ id, under }: Item): void {
    if (this.tab() === 'course') this.opener.openOwnCourse(under, id);
    else if (this.tab() === 'assessment') this.opener.openAssessment(under, id);
    else this.opener.openLearningPath(id, under);
  }

  protected goToRedirectPage(tab: Tab): void {
    // The page's address is the module's name in small letters, such as elearn for ELEARN.
    this._base._navigation.navigate([areas[tab].module.toLowerCase()]);
  }

  private listOf(rules: ListRules) {
    const count = signal(step);
    // The request is a function, so that each load reads the count and the domain of that moment.
    const data = widgetData(
      () => this.service[rules.ask](this._base._appSessionObject.domainId, count()),
      ['Widget', 'Course', rules.operation ?? rules.ask],
      rules.repeats ?? 0,
    );
    // The count is set first because the load reads it. Lists are asked for from their start
    // again, so growing from 5 fetches 10 rows and not just the next 5.
    const show = (rows: number) => {
      count.set(rows);
      void data.load();
    };
    // The rows are cut to the count before they are sorted, so of 6 learning paths for a count of
    // 5 the sixth stays hidden and only makes hasMore true. The cut also makes a copy, which
    // leaves the loaded data in the server's order.
    return {
      rules,
      data,
      show,
      viewMore: () => show(count() + step),
      /** What is done stands behind the rest. */
      rows: computed(() =>
        (data.value() ?? []).slice(0, count()).sort((one, other) => isDone(one) - isDone(other)),
      ),
      hasMore: computed(() => hasMore(rules, data.value()?.length ?? 0, count())),
    };
  }
}
