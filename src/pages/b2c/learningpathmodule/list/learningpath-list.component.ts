/*
 * Lists learning paths, either the learner's own or those of the catalogue, and suggests the one
 * to do next. Rows come from data once the server has answered and from early until then; the
 * list, its filters and the suggestion are all computed from that one source. Changes such as a
 * bookmark are written into data and reach the page from there. The component also stays alive
 * beneath an open path, so it reads again when the learner returns.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { LearningOpener } from '@/core/learning/learning-opener';
import { onPathsCounted } from '@/core/learning/paths/step-news';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { activityLog } from '@/logging/activity-log';
import {
  AreaTrail,
  LeadCardComponent,
  ListsModule,
  ListView,
} from '@/pages/shared/lists/lists.module';
import { AlertComponent } from '@/ui/alert.component';
import { PathBookmarks } from '../path-bookmarks';
import { PathReader } from '../path-reader';
import { linkTo, PathCardComponent } from './path-card.component';
import {
  isBookmarked,
  leadCardOf,
  type PathListRow,
  pathListRules,
  pathToDoNext,
} from '@/pages/shared/paths/paths.exports';

/** The learning paths of the learner, or in the catalogue all of the organisation's. */
@Component({
  selector: 'app-index',
  imports: [
    AlertComponent,
    LeadCardComponent,
    ListsModule,
    PathCardComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './learningpath-list.component.html',
})
export class LearningPathListComponent extends BaseComponent {
  private readonly log = activityLog({ type: 'LEARNINGPATH', section: 'LEARNINGPATH' });
  private readonly bookmarks = inject(PathBookmarks);
  private readonly opener = inject(LearningOpener);
  private readonly reader = inject(PathReader);
  private readonly route = inject(ActivatedRoute);
  private readonly trail = new AreaTrail(pageNames.learningPaths);

  /**
   * Read once, when the component is built; it decides the request, the filters and whether a
   * stored copy is used.
   */
  protected readonly isCatalogue = location.href.includes('catalogue/learningpath');
  /** Consumers have no catalogue: all that they may learn is in this list. */
  protected readonly offersCatalogue =
    !this.isCatalogue && inject(MultiTenancy).currentDomainModel !== 'b2c';
  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_LEARNINGPATH_INDEX,
      failure: ['LearningPath', 'Index', 'getLearningPathList'],
    },
    () => this.reader.list(this.isCatalogue),
  );
  /** Shown until the list has come: what a phone has kept, or what was read while a path stood before it. */
  private readonly early = signal<PathListRow[]>([]);
  private readonly contentTypes = signal<string[]>([]);
  /**
   * Only a missing value falls back to the early rows. An empty list from the server counts as an
   * answer and replaces them.
   */
  private readonly rows = computed(() => this.data.value() ?? this.early());
  /**
   * The rules are passed as a function, so the filters can follow when rows or content types come
   * in later.
   */
  protected readonly list = new ListView(this.rows, () =>
    pathListRules(this.rows(), this.contentTypes(), this.isCatalogue),
  );
  /**
   * Stays empty when pathToDoNext finds nothing, so that no card is built for a missing path.
   */
  protected readonly next = computed(() => {
    const path = pathToDoNext(this.rows());
    return path && { path, card: leadCardOf(path, linkTo(this.opener, path)) };
  });
  protected readonly notices = {
    empty: { heading: 'NO_PATHS', text: 'NO_PATHS_TEXT', action: '' },
    failed: { heading: 'PATHS_FAILED' },
  };
  protected readonly idOf = ({ REF_LP_ID }: PathListRow) => REF_LP_ID;

  constructor() {
    super();
    onPageEnter(() => this.entered());
    // Below a path the list waits, and is read when the learner comes back to it.
    onPathsCounted(() => this.route.snapshot.firstChild || this.data.again());
    // The address led straight to a path. The list is read ahead, so that coming back shows rows
    // at once.
    if (this.route.snapshot.firstChild) {
      // A failure is passed over here, as the list is read again on return.
      this.reader.list(this.isCatalogue).then(
        (rows) => this.early.set(rows),
        () => undefined,
      );
    }
  }

  protected bookmarkObject(path: PathListRow): void {
    // The row keeps the server's words 'Yes' and 'No', so the boolean is turned back into them.
    void this.bookmarks.press(path.REF_LP_ID, isBookmarked(path), (isMarked) =>
      this.change(path, { isBookmarked: isMarked ? 'Yes' : 'No' }),
    );
  }

  protected change({ REF_LP_ID }: PathListRow, fields: Partial<PathListRow>): void {
    // Makes a new array and a new row object, because a signal notices only a new reference. The
    // other rows keep their identity, and a list that has not come yet stays undefined.
    this.data.value.update((rows) =>
      rows?.map((row) => (row.REF_LP_ID === REF_LP_ID ? { ...row, ...fields } : row)),
    );
  }

  /**
   * Only writes the log entries; it neither navigates nor changes the row.
   */
  protected opened(path: PathListRow): void {
    const { _loggingService } = this._base;
    void _loggingService.setEventslog('event_learningpath_view', 'Success', path.LearningPath_Name);
    _loggingService.setPageEventslog('evt_vpv_tracking_learningpath');
  }

  private entered(): void {
    // A phone shows its copy until the news are there.
    if (!this.isCatalogue) {
      // An empty copy is not taken over, so it cannot wipe out rows that are there already. A copy
      // that comes after the server's answer does no harm, because rows prefers data.
      void this.reader.storedList().then((rows) => rows.length > 0 && this.early.set(rows));
    }
    this.trail.showRoot();
    this.log({ action: 'LEARNINGPATHCLICK' });
    // Not awaited: the list can be used before the types are there, and its filters are worked out
    // again when they come.
    void this.reader.contentTypes().then((types) => this.contentTypes.set(types));
  }
}
