import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { PageKeys } from '@/appservices';
import type { TopicRecord } from '@/core/learning/courses/course-record';
import { onPageEnter } from '@/core/navigation/page-entry';
import {
  ListsModule,
  ListView,
  progressByTopic,
  TopicLevel,
  wayInto,
} from '@/pages/shared/lists/lists.module';
import { isPassed } from '../assess-rules';
import {
  assessCatalogueFilters,
  assessFilters,
  storedAssessChoices,
} from '../lists/assess-filters';
import { AssessPage, topicOf } from '../lists/assess-page';
import { NextDueComponent } from '../lists/next-due.component';

interface Tile {
  topic: TopicRecord;
}

/** Where assessments are found: the topics, one level at a time. */
@Component({
  selector: 'app-assesstopic',
  imports: [ListsModule, NextDueComponent],
  templateUrl: './assess-topic.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssessTopicComponent extends AssessPage {
  private isLogged = false;

  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ASSESS_ASSESSTOPIC,
      view: 'evt_vpv_tracking_assessmenttopic',
      failure: ['Assessment', 'assesstopic', 'getTopicData'],
    },
    () => this.lists.load(),
  );

  private readonly level = computed(() => new TopicLevel(this.now().topics, this.topicId, topicOf));
  protected readonly list = new ListView(
    () => this.level().rowsBelow(this.now().assessmentList),
    () => (this.isCatalogue ? assessCatalogueFilters : assessFilters),
    storedAssessChoices(),
  );
  private readonly progress = computed(() => {
    const { topics, assessmentList } = this.now();
    return progressByTopic(topics, assessmentList, topicOf, isPassed);
  });
  protected readonly tiles = computed(() =>
    this.level()
      .topicsWith(this.list.fitting(), this.list.choices().order)
      .map((topic, at) => ({
        topic,
        at,
        link: wayInto(topic, this.topicId, 'assesslist', this.encrypt),
        // The catalogue is the same for everybody.
        progress: this.isCatalogue ? undefined : this.progress().get(String(topic.Topic_ID)),
      })),
  );
  protected readonly idOf = ({ topic }: Tile) => topic.Topic_ID;

  constructor() {
    super();
    // The filters go down with the learner.
    if (this.topicId !== 0) this.list.restore();
    else this.list.reset();
  }

  protected redirectToAssessList(): void {
    this.log.record('ASSESSTOPIC', 'ASSESSTOPICCLICKED', 'NAVIGATEBUTTONCLICKED');
  }

  protected override entered(): void {
    if (this.topicId === 0) this.trail.showRoot();
    if (this.isLogged) return;
    this.isLogged = true;
    this.log.record('ASSESSTOPIC', 'ASSESSTOPICCLICKED', 'USERCLICKEDONASSESSTOPIC');
  }

  protected override shown(): void {
    if (this.topicId !== 0) this.trail.show(this.path());
  }
}
