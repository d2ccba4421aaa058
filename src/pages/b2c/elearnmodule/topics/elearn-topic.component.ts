import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import type { TopicRecord } from '@/core/learning/courses/course-record';
import { isCourseDone } from '@/core/learning/courses/course-rules';
import { onPageEnter } from '@/core/navigation/page-entry';
import {
  ListsModule,
  ListView,
  progressByTopic,
  TopicLevel,
  wayInto,
} from '@/pages/shared/lists/lists.module';
import { TourModule } from '@/pages/shared/tour/tour.module';
import { CarryOnComponent } from '../lists/carry-on.component';
import { courseFilters, storedCourseChoices } from '../lists/course-filters';
import { CoursePage, topicOf } from '../lists/course-page';
import { isOnPhone } from '../lists/on-phone';

interface Tile {
  topic: TopicRecord;
}

/** Where courses are found: the topics, one level at a time. */
@Component({
  selector: 'app-elearntopic',
  imports: [CarryOnComponent, ListsModule, TourModule],
  templateUrl: './elearn-topic.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElearnTopicComponent extends CoursePage {
  private readonly tenancy = inject(MultiTenancy);
  private isLogged = false;

  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ELEARN_ELEARNTOPIC,
      view: 'evt_vpv_tracking_coursetopic',
      failure: ['Elearn', 'elearntopic', 'getTopicData'],
    },
    () => this.lists.load('topics'),
  );

  private readonly level = computed(() => new TopicLevel(this.now().topics, this.topicId, topicOf));
  protected readonly list = new ListView(
    () => this.level().rowsBelow(this.now().courses),
    () => courseFilters,
    storedCourseChoices(),
  );
  private readonly progress = computed(() =>
    progressByTopic(this.now().topics, this.now().courses, topicOf, isCourseDone),
  );
  private readonly downloads = computed(() =>
    progressByTopic(this.now().topics, this.now().courses, topicOf, isOnPhone),
  );
  protected readonly tiles = computed(() =>
    this.level()
      .topicsWith(this.list.fitting(), this.list.choices().order)
      .map((topic, at) => ({
        topic,
        at,
        link: wayInto(topic, this.topicId, 'courses', this.encrypt),
        // The catalogue is the same for everybody.
        onPhone: this.downloads().get(String(topic.Topic_ID))?.done,
        progress: this.isCatalogue ? undefined : this.progress().get(String(topic.Topic_ID)),
      })),
  );
  protected readonly idOf = ({ topic }: Tile) => topic.Topic_ID;
  protected readonly tour = ['TOUR_TOPIC', 'TOUR_FILTER', 'TOUR_CONTINUE'];

  constructor() {
    super();
    // The filters go down with the learner.
    if (this.topicId !== 0) this.list.restore();
    else this.list.reset();
  }

  protected override entered(): void {
    if (this.topicId === 0) this.trail.showRoot();
    if (this.isLogged) return;
    this.isLogged = true;
    this.log.record('ELEARNTOPIC', 'ELEARNTOPICCLICKED', 'USERCLICKEDONELEARNTOPIC');
  }

  protected override shown(): void {
    if (this.topicId !== 0) this.trail.show(this.path());
    this.redirectToElearnModuleWithNoMenu();
  }

  /** Where courses are all that the organisation offers, and lie in one topic, nobody has to choose. */
  private redirectToElearnModuleWithNoMenu(): void {
    const [first] = this.now().courses;
    if (this.tenancy.isCompleteVersion !== 'no' || !first) return;
    const [topic, course] = [first.topicId, first.id].map((id) => this.encrypt(String(id)));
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
