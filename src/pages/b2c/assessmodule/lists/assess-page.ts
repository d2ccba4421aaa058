import { computed, Directive, effect, inject, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BaseComponent } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { onPageEnter, type PageData } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { pathTo } from '@/pages/shared/lists/lists.module';
import { AssessLog } from '../assess-log';
import type { AssessmentData, AssessmentRow } from '../assessment-record';
import { inCatalogue } from '../assessment-shared-data-service';
import { AssessLists } from './assess-lists';
import { AssessTrail } from './assess-trail';

export const topicOf = ({ Topic_ID }: AssessmentRow): Id => Topic_ID;

/** What the topics page and the list have in common. */
@Directive()
export abstract class AssessPage extends BaseComponent {
  protected readonly lists = inject(AssessLists);
  protected readonly log = inject(AssessLog);
  protected readonly route = inject(ActivatedRoute);
  protected readonly trail = inject(AssessTrail);

  readonly isCatalogue = inCatalogue();
  /** The topic that the page shows; 0 at the top. */
  readonly topicId: Id = routeId(this.route.snapshot.paramMap, 'topicID') || 0;

  protected abstract readonly data: PageData<AssessmentData>;
  /** What another page has just loaded shows until the answer is there. */
  protected readonly now = computed(
    (): AssessmentData =>
      this.data.value() ?? this.lists.held ?? { topics: [], assessmentList: [] },
  );
  protected readonly path = computed(() => pathTo(this.now().topics, this.topicId));
  protected readonly heading = computed(
    () => this.path().at(-1)?.Topic_Name ?? (this.isCatalogue ? 'CATALOGUE' : 'ASSESS'),
  );
  protected readonly notices = {
    failed: { heading: 'ASSESSMENTS_FAILED', text: 'COURSES_FAILED_TEXT' },
    empty: { heading: 'NO_ASSESSMENTS', text: 'NO_ASSESSMENTS_TEXT' },
  };

  constructor() {
    super();
    onPageEnter(() => this.entered());
    effect(() => {
      // A page below this one lays its own trail.
      if (this.now().topics.length > 0 && !this.route.firstChild) untracked(() => this.shown());
    });
  }

  protected readonly encrypt = (id: string): string => this._base._encryptedStorage.encrypt(id);

  protected abstract entered(): void;
  /** The assessments are there, or have come anew. */
  protected abstract shown(): void;
}
