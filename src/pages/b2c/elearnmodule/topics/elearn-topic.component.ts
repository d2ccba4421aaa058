import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { RouterLink, RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { isSame, type Id, type TopicRecord } from '@/core/learning/courses/course-record';
import { CarryOnComponent } from '../lists/carry-on.component';
import { FilterBarComponent } from '../lists/filter-bar.component';
import { ListFilters } from '../lists/list-filters-service';
import { ListNoticeComponent } from '../lists/list-notice.component';
import { ListPage } from '../lists/list-page';
import { TopicTourComponent } from './topic-tour.component';
import { pathTo, progressByTopic, topicList } from './topic-list';

/** Where courses are found: the topics, one level at a time. */
@Component({
  selector: 'app-elearntopic',
  imports: [
    CarryOnComponent,
    FilterBarComponent,
    ListNoticeComponent,
    RouterLink,
    RouterOutlet,
    TopicTourComponent,
    TranslatePipe,
  ],
  providers: [ListFilters],
  templateUrl: './elearn-topic.component.html',
  styleUrls: ['../lists/list-page.css', './elearn-topic.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElearnTopicComponent extends ListPage {
  private readonly tenancy = inject(MultiTenancy);

  /** The topic whose topics show; 0 at the top. */
  readonly topicId: Id = this.topicOfRoute();
  private isLogged = false;

  protected readonly path = computed(() => pathTo(this.data().topics, this.topicId));
  protected readonly list = computed(() =>
    topicList(this.data(), this.topicId, this.filters.state()),
  );
  private readonly progress = computed(() => progressByTopic(this.data()));
  protected readonly tiles = computed(() =>
    this.list().shown.map((topic, at) => ({
      topic,
      colour: ['bg_one', 'bg_two', 'bg_three', 'bg_four'][at % 4]!,
      link: this.linkTo(topic),
      ...(this.progress().get(String(topic.Topic_ID)) ?? { done: 0, total: 0 }),
    })),
  );

  constructor() {
    super('topics', PageKeys.PG_B2C_USER_ELEARN_ELEARNTOPIC, 'evt_vpv_tracking_coursetopic');
    // The filters go down with the learner.
    if (this.topicId !== 0) this.filters.getFilterDataFromLocalStorage();
    else {
      this.filters.saveFiltersInLocalStorage();
      this.trail.showRoot();
    }
  }

  protected hasRows(): boolean {
    return this.list().shown.length > 0;
  }

  protected hasCourses(): boolean {
    return this.topicId === 0
      ? this.data().courses.length > 0
      : this.progress().has(String(this.topicId));
  }

  protected entered(): void {
    localStorage.setItem('currenttopicId', String(this.topicId));
    if (this.topicId === 0) this.trail.showRoot();
    if (this.isLogged) return;
    this.isLogged = true;
    this.log.record('ELEARNTOPIC', 'ELEARNTOPICCLICKED', 'USERCLICKEDONELEARNTOPIC');
  }

  protected loaded(): void {
    if (this.topicId !== 0) this.trail.show(this.path());
    this.redirectToElearnModuleWithNoMenu();
  }

  protected logFailure(error: unknown): void {
    this._base._globalErrorHandler.logError(error, 'Elearn', 'elearntopic', 'getTopicData');
  }

  /** A topic that only holds courses leads to their list, any other one to its own topics. */
  private linkTo(topic: TopicRecord): string[] {
    const id = this._base._encryptedStorage.encrypt(String(topic.Topic_ID));
    const isLast = Number(topic.IsContentAvailable) === 1 && Number(topic.IsParent) === 0;
    if (isLast || isSame(topic.Topic_ID, this.topicId)) return ['courses', id];
    return this.topicId === 0 ? ['subtopic', id] : ['..', id];
  }

  /** Where courses are all that the organisation offers, and lie in one topic, nobody has to choose. */
  private redirectToElearnModuleWithNoMenu(): void {
    const [first] = this.data().courses;
    if (this.tenancy.isCompleteVersion !== 'no' || !first) return;
    const [topic, course] = [first.topicId, first.id].map((id) =>
      this._base._encryptedStorage.encrypt(String(id)),
    );
    const toList = ['elearn', 'courses', topic!];
    // Going back must not lead here again.
    const extras = { replaceUrl: true };
    const { topicStructure } = this.tenancy;
    if (topicStructure === 'Single Topic Multiple Object') {
      this._base._navigation.navigate(toList, null, extras);
    } else if (topicStructure === 'Single Topic Single Object') {
      this._base._navigation.navigate([...toList, 'details', course!], null, extras);
    }
  }
}
